using Microsoft.Extensions.DependencyInjection;
using OSTREL.Cache;
using OSTREL.InGame;
using OSTREL.Town;

namespace Tests;

public sealed class FooterTests
{
    [Fact]
    public void One_tab_is_open_and_whoever_presses_it_or_is_led_to_it_sees_all_of_it()
    {
        using var stage = new PlayerStage();
        var run = stage.Run;
        var layout = run.Get<InGameLayout>();
        void Tap(string what)
        {
            run.Screen.Tap(what);
            run.Play(0.2f);
        }
        void LeadTo(FooterType tab)
        {
            run.Send(new InGameFooterRunner.CheckSliderWindowLoadMessage(
                ShouldGetState: false, IsUseButton: false, IsLockScaling: true, HalfSize: false, (int)tab));
            run.Play(0.2f);
        }
        (int, bool, int) Now()
        {
            var panel = run.Look<InGameFooterRunner.SliderWindowAnimState>();
            return (panel.CurrentTypeIndex, panel.HalfSize, layout.PanelContent.Children.Count);
        }

        Assert.Equal((1, false, 1), Now());
        Tap("Handle");
        Assert.Equal((1, true, 1), Now());
        Tap("Master"); // it is open already
        Assert.Equal((1, false, 1), Now());
        Tap("Handle");
        Tap("Party");
        Assert.Equal((2, false, 1), Now());
        Tap("Handle");
        LeadTo(FooterType.PartyInfo); // it is open already
        Assert.Equal((2, false, 1), Now());
        Tap("Handle");
        LeadTo(FooterType.PlayerInfo);
        Assert.Equal((1, false, 1), Now());
    }

    [Fact]
    public void The_panel_gives_way_to_a_feast_but_not_under_a_hand_that_buys()
    {
        using var stage = new PlayerStage();
        var layout = stage.Run.Get<InGameLayout>();
        void Celebrate()
        {
            stage.Run.Send(new InGameFooterRunner.StepAsideMessage());
            stage.Run.Play(0.2f);
        }
        stage.Run.Screen.Tap("Master");
        Celebrate();
        Assert.False(layout.IsPanelLow);
        stage.Run.Play(4);
        Celebrate();
        Assert.True(layout.IsPanelLow);

        stage.Run.Play(20);
        Assert.True(layout.IsPanelLow, "The panel has risen by itself.");
        stage.Run.Screen.Tap("Master");
        stage.Run.Play(0.2f);
        Assert.False(layout.IsPanelLow);
    }

    [Fact]
    public void A_tab_is_never_seen_without_its_values()
    {
        using var stage = new PlayerStage();
        var screen = stage.Run.Screen;
        var seen = "Tap damage";
        foreach (var (tab, value) in new[] { ("Relics", "0 / 56 found"), ("Party", "Tobrin"), ("Master", seen) })
        {
            screen.Tap(tab);
            for (var step = 0; step < 6; step++)
            {
                stage.Run.Step();
                Assert.True(screen.Shows(value) || screen.Shows(seen));
            }
            Assert.True(screen.Shows(value));
            seen = value;
        }
    }

    [Fact]
    public void Who_cannot_leave_for_the_shop_fights_on()
    {
        var line = new Line();
        using var stage = new PlayerStage(line);
        GameContext.Current.Set(new SceneList([new Shop()]));
        stage.Run.Change<InGameBattleRunner.State>((ref battle) => battle.IsInProgress = true);
        var run = stage.Run.Look<InGameBattleRunner.State>().UserDungeonId;
        line.Answer($"users/me/dungeons/{run}/update_dungeon", 400, """{"error_code":"0102"}""");
        CacheManager.Set(CacheKey.TownPlace, new TownPlace(MintContentsRunner.ContentsType.Ashe)); // he was led
        stage.Run.Screen.Tap("Guild");
        stage.Run.Play(3);

        Assert.True(stage.Run.Look<InGameBattleRunner.State>().IsInProgress);
        Assert.Null(CacheManager.Get<TownPlace>(CacheKey.TownPlace));
        line.Mend();
        stage.CloseMessages();
        stage.Run.Screen.Tap("Guild");
        stage.Run.PlayUntil(() => stage.Run.Next == InGameNextSceneType.MintContents, seconds: 5);
    }

    sealed class Shop() : SceneDefinition(nameof(InGameNextSceneType.MintContents))
    {
        public override void Configure(IServiceCollection services)
        {
        }
    }
}
