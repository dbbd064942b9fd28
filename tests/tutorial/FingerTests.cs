using OSTREL.InGame;
using OSTREL.Localization;

namespace Tests;

/// <summary>Somebody who waits until the finger shows him where, and taps exactly there.</summary>
public sealed class FingerTests : IDisposable
{
    /// <summary>For so many seconds the finger leaves the player time, and then it comes for so many.</summary>
    const float Patience = 8.5f, Visit = 1.1f;

    const int MostSeconds = 200, LongestWait = 12;

    const string Beginning = "gold = '1000'";
    const string Learning = "gold = '1e9', player_level = '10', mp = 35";

    readonly RunStage stage = new(isNewcomer: true);
    bool hasStruck;

    public void Dispose() => stage.Dispose();

    uint Task => stage.Look<TutorialRunner.TaskState>().Data?.Id ?? 0;

    [Theory]
    [InlineData(1, Beginning)]
    [InlineData(4, Beginning)]
    [InlineData(6, Beginning)]
    [InlineData(11, Beginning)]
    [InlineData(12, Learning)]
    [InlineData(13, Learning)]
    public void Whoever_follows_the_finger_gets_on_from_everywhere(int task, string run)
    {
        Start(task, run);
        // The party soon gets to its first boss, whose lesson would lie on all that is looked at here.
        stage.PlayUntil(() => stage.Look<EnemyState>() is { Spawned: true } enemy && enemy.Hp > 0);
        stage.Change((ref EnemyState enemy) => enemy.Hp = 1e30);
        stage.PlayUntil(() => PlaceShown() is not null, seconds: Patience);
        foreach (var tab in (FooterType[])[FooterType.PartyInfo, FooterType.Artifact, FooterType.PlayerInfo])
            foreach (var isLow in (bool[])[true, false])
            {
                Open(tab, isLow);
                Assert.True(PlaceShown() is not null, $"Nothing is shown in {tab}, low: {isLow}.");
            }

        stage.Change((ref EnemyState enemy) => enemy.Hp = 1);
        Open(FooterType.Artifact, isLow: true);
        FollowUntil(() => Task != task);
    }

    /// <summary>The panel rises neither under a hand that taps nor under one that has only rested.</summary>
    [Fact]
    public void The_panel_does_not_rise_until_the_player_wants_it()
    {
        Start(1, Beginning);
        bool IsLow() => stage.Look<InGameFooterRunner.SliderWindowAnimState>().HalfSize;
        for (var (taps, atLesson4) = (0, 0); atLesson4 < 12; taps++)
        {
            Assert.True(taps < 200 && IsLow());
            atLesson4 += Task >= 4 ? 1 : 0;
            Press(new(1000, 1200));
            stage.Play(0.4f);
        }
        stage.Play(20);
        Assert.True(IsLow());
        CloseWindows();
        FollowUntil(() => !IsLow());
        Assert.Equal(4u, Task);
    }

    [Fact]
    public void Whoever_has_spent_the_gold_sees_what_is_missing_and_is_sent_nowhere()
    {
        Start(12, Learning.Replace("1e9", "35"));
        stage.Play(Patience);
        Assert.Null(PlaceShown());
        Assert.Matches(@"\b3\d/\d+", string.Join('|', stage.Screen.Texts()));
        stage.Change((ref PlayerState player) =>
            player.Coin = player.Coin.WithAdded(200, CoinChangeReason.EnemyDefeat));
        FollowUntil(() => Task != 12);
    }

    /// <summary>The present came while the player saw his people home. Only a small number tells of it.</summary>
    [Fact]
    public void Whoever_has_been_home_once_is_told_of_the_present_for_it()
    {
        Preferences.SetInt("GIFT_PRESENTS", 1);
        Preferences.SetInt("EVENTS_MET", 1);
        Start(99, "prestige_num = 1");
        stage.Change((ref EnemyState enemy) => enemy.Hp = 1e30);
        var isTold = false;
        stage.Act(() => stage.Get<InGameLayout>().Speech.Say(
            new("gold", "Once upon a time…") { IsLasting = true, IsOver = () => isTold }));
        stage.PlayUntil(() => Preferences.HasKey("GIFT_HOME"), seconds: 200);
        stage.Play(1);
        Assert.Null(PlaceShown()); // nobody would know what the finger means
        isTold = true;
        stage.PlayUntil(() => stage.Screen.Shows(Localizer.GetString("GIFT_HOME")) && PlaceShown() is not null);
    }

    /// <summary>What he has found he takes, and what he has read he closes, without being shown.</summary>
    void FollowUntil(Func<bool> isReached)
    {
        string[] wayOut = ["Collect", "Close"];
        var waited = 0;
        for (var seconds = 0; !isReached(); stage.Play(1))
        {
            Assert.True(++seconds < MostSeconds, $"The finger leads round in circles at lesson {Task}.");
            if (PlaceShown() is { } place)
            {
                Press(place);
                waited = 0;
            }
            else if (++waited > LongestWait && wayOut.FirstOrDefault(stage.Screen.Shows) is { } button)
                stage.Act(() => stage.Screen.Tap(button));
        }
    }

    void Start(int task, string run)
    {
        stage.Write(db => Dapper.SqlMapper.Execute(db, $"UPDATE user SET current_tutorial_id = {task}"));
        stage.Save(run);
        if (task == 13)
            stage.Write(db => Dapper.SqlMapper.Execute(
                db,
                "INSERT INTO user_dungeon_active_skill (user_dungeon_id, active_skill_id, level) "
                    + "SELECT id, 1, 1 FROM user_dungeon"));
        stage.Screen.HasMotion = true;
        stage.Start();
        var layout = stage.Get<InGameLayout>();
        layout.Fight.Insert(0, new Overlay
        {
            Name = "Fight", Left = 0, Right = 0, Top = 0, Bottom = 0, OnClick = () => hasStruck = true,
        });
        layout.Strike = _ => hasStruck = true;
        stage.Screen.Content = layout;
        stage.Play(1.5f);
        CloseWindows();
    }

    void CloseWindows()
    {
        while (stage.Screen.Windows.Count > 0)
        {
            stage.Act(() => stage.Screen.Tap("OK"));
            stage.Play(0.6f);
        }
    }

    void Open(FooterType tab, bool isLow)
    {
        stage.Send(new InGameFooterRunner.CheckSliderWindowLoadMessage(
            ShouldGetState: false, IsUseButton: false, IsLockScaling: false, HalfSize: isLow, (int)tab));
        stage.Send(new InGameFooterRunner.OnSliderWindowScalingMessage(isLow));
        stage.Play(Visit);
    }

    /// <summary>Where its tip is, which must be on something that can be pressed.</summary>
    SKPoint? PlaceShown()
    {
        if (stage.Screen.Find("Finger") is not PointingFinger finger)
            return null;
        var place = finger.Tip;
        Assert.True(stage.Screen.PressableAt(place) is { IsOff: false }, $"The finger points at nothing at {place}.");
        return place;
    }

    void Press(SKPoint place)
    {
        stage.Act(() => stage.Screen.Point(place, isNowDown: true));
        stage.Play(0.1f);
        stage.Act(() => stage.Screen.Point(place, isNowDown: false));
        if (hasStruck)
            stage.Send(new InGameTapRunner.TapMessage());
    }
}
