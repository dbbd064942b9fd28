using Dapper;
using OSTREL.InGame;

namespace Tests;

/// <summary>
/// Whatever breaks off what in the middle: the server has done all of it or nothing, and the player goes on from there.
/// </summary>
public sealed class InterruptionTests
{
    const string Run = "users/me/dungeons/1";

    static readonly Dictionary<string, (string Call, Action<TownStage> Do)> Deeds = new()
    {
        ["go home"] = ($"{Run}/prestige", stage => stage.GoHome()),
        ["buy many relic levels"] = (
            $"{Run}/legacy_items/level_up_multiple",
            stage => stage.Run.Send(new LegacyItemShopRunner.LegacyItemLevelUp(1))),
        ["furnish a room"] = ($"{Run}/skillboards/level_up", FurnishRoom),
        ["clear the board"] = ($"{Run}/skillboards/reset", ClearBoard),
    };

    /// <summary>What becomes of the call, and whether the game is killed before it learns of it.</summary>
    static readonly (int Status, bool IsKilled)[] Troubles =
    [
        (400, false), (0, false), (Line.Unheard, false), (0, true), (Line.Unheard, true),
    ];

    [Theory]
    [InlineData("go home")]
    [InlineData("buy many relic levels")]
    [InlineData("furnish a room")]
    [InlineData("clear the board")]
    public void All_or_nothing_has_happened_and_the_player_goes_on(string deed)
    {
        var (call, act) = Deeds[deed];
        var (before, after) = Undisturbed(act);
        foreach (var (status, isKilled) in Troubles)
        {
            var line = new Line();
            using var stage = Open(line);
            line.Answer(call, status);
            act(stage);
            if (isKilled)
                stage.Run.PlayUntil(() => line.Asked.Contains(call), seconds: 60);
            else
                ReadMessage(stage, line);
            if (isKilled || stage.Run.Next is not null)
                stage.StartGameAgain();

            Assert.Equal(status == Line.Unheard ? after : before, Saved(stage));
            if (status != Line.Unheard)
                act(stage);
            stage.Run.PlayUntil(() => Saved(stage) == after, seconds: 60);
            stage.Run.Play(1);
            Assert.Equal(
                (stage.Run.Saved<double>("ap"), stage.Run.Saved<int>("skill_point")),
                ((double)stage.Player.Ap, stage.Player.SkillPoint));
        }
    }

    static void FurnishRoom(TownStage stage)
    {
        stage.OpenBoard();
        stage.Run.Send(new InGameSkillBoardRunner.MinusAndPlusMsg(IsPlus: true));
        stage.Run.Send(new InGameSkillBoardRunner.OnApllyMsg());
    }

    static void ClearBoard(TownStage stage)
    {
        stage.OpenBoard();
        stage.Run.Send(new InGameSkillBoardRunner.CheckedResetSkillBoardMessage());
    }

    static (string Before, string After) Undisturbed(Action<TownStage> act)
    {
        using var stage = Open(new());
        var before = Saved(stage);
        act(stage);
        stage.Run.PlayUntil(() => Saved(stage) != before, seconds: 60);
        return (before, Saved(stage));
    }

    static void ReadMessage(TownStage stage, Line line)
    {
        stage.Run.PlayUntil(() => stage.Run.Screen.Shows("OK"), seconds: 60);
        line.Mend();
        stage.Run.Screen.Tap("OK");
        stage.Run.Play(2);
    }

    static TownStage Open(Line line)
    {
        var stage = new TownStage("ap = '1e9', skill_point = 8, player_level = '50'", line, write: db => db.Execute(
            """
            INSERT INTO user_dungeon_legacy_item (user_dungeon_id, legacy_item_id) VALUES (1, 2);
            INSERT INTO user_dungeon_skillboard (user_dungeon_id, skillboard_id, level) VALUES (1, 1, 2);
            INSERT OR REPLACE INTO user_point VALUES (1, 'ut', '15')
            """));
        Preferences.SetInt(InGameContents.BUYCOUNT_LEGACYITEMSHOP_KEY, BuyCountUI.Max);
        return stage;
    }

    /// <summary>All that any of it changes.</summary>
    static string Saved(TownStage stage) => stage.Run.Saved<string>(
        """
        concat_ws(' ', ap, skill_point, elevator_key, player_level, prestige_num,
            (SELECT level FROM user_dungeon_legacy_item), (SELECT level FROM user_dungeon_skillboard),
            (SELECT balance FROM user_point WHERE asset = 'ut'))
        """);
}
