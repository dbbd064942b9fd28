using System.Text.RegularExpressions;
using Dapper;
using OSTREL.Cache;
using OSTREL.DEBUG;
using OSTREL.InGame;
using OSTREL.Town;

namespace Tests;

public sealed class PlayerTabTests
{
    public enum Trouble { TooLittleGold, RefusingServer, DeadServer, TwoTapsInOneFrame }

    /// <summary>The guild master's own level, a skill to learn, and a skill to raise.</summary>
    public static IEnumerable<object[]> Purchases =>
        from what in new[] { "Buy levels", "Buy Golden Touch", "Buy Fatal Assault" }
        from trouble in Enum.GetValues<Trouble>()
        select new object[] { what, trouble };

    [Theory, MemberData(nameof(Purchases))]
    public void A_button_lives_on_after_every_trouble(string what, Trouble trouble)
    {
        var line = new Line();
        using var stage = new PlayerStage(line);
        stage.Learn(1);
        (stage.Gold, stage.Level) = (1e9, 100);
        var price = PriceOn(stage, what);
        switch (trouble)
        {
            case Trouble.TooLittleGold: stage.Gold = price - 1; break;
            case Trouble.RefusingServer: line.Answer("", 400, """{"error_code":"0102"}"""); break;
            case Trouble.DeadServer: line.Answer("", 0); break;
        }
        var before = (stage.Gold, Levels(stage));

        stage.ScrollTo(what);
        stage.Run.Screen.Tap(what);
        if (trouble == Trouble.TwoTapsInOneFrame)
            stage.Run.Screen.Tap(what);
        stage.Run.Play(5);
        Assert.Equal(
            trouble == Trouble.TooLittleGold ? before : (before.Gold - price, before.Item2 + 1),
            (stage.Gold, Levels(stage)));

        line.Mend();
        stage.CloseMessages();
        stage.Gold = 1e12;
        var levels = Levels(stage);
        stage.Run.Screen.Tap(what);
        stage.Run.Play(0.2f);
        Assert.Equal(levels + 1, Levels(stage));
        foreach (var other in Purchases.Select(purchase => (string)purchase[0]).Distinct())
            Assert.False(Button(stage, other) is { IsOff: true } or { IsWaiting: true }, other);
    }

    [Theory]
    [InlineData(1, 0, 1u, 1u, 0u)] // it would do for all three, but the dear one shall be a choice
    [InlineData(1, 1e200, 1u, 1u, 1u)]
    [InlineData(BuyCountUI.Max, 1e200, 1u, 1u, 1u)] // whoever learns does not mean to spend all his gold
    public void One_press_brings_back_all_skills_for_which_there_is_plenty_of_gold(
        int count, double gold, params uint[] expected)
    {
        using var stage = new PlayerStage();
        stage.Run.Change((ref FloorInfoState floor) => floor.PrestigeNum = 1); // the first time, each is a choice
        LargeNumber PriceOf(uint skill) => stage.Run.Rules.ActiveSkillLevelUpCost(0, 1, 0, 20, skill).Price;
        stage.Level = (uint)MasterData.ActiveSkill.GetData(3).SkillUnlockPlayerLevel;
        stage.Gold = gold > 0 ? gold : PriceOf(1) + PriceOf(2) + PriceOf(3);
        stage.Run.Send(new PlayerInfoUIRunner.OnBuyCountChangedMessage(count));
        stage.Run.Step(3);
        stage.ScrollTo("All skills");
        stage.Run.Screen.Tap("All skills");
        stage.Run.Play(0.3f);
        Assert.Equal(expected, new uint[] { 1, 2, 3 }.Select(stage.SkillLevel));
    }

    /// <summary>Each level alone is hardly felt by somebody who only watches.</summary>
    [Fact]
    public void Levels_of_skills_that_cost_next_to_nothing_are_not_forgotten()
    {
        using var stage = new PlayerStage();
        stage.Learn(1, 2, 3, 4, 5);
        stage.Gold = 25e9;
        stage.Run.PlayUntil(
            () => stage.Run.Look<AdviceRunner.State>().Counsel.Best.Any(way => way.Kind == AdviceKind.RaiseSkills),
            seconds: 30);
    }

    /// <summary>The player taps, and knows them all.</summary>
    [Fact]
    public void The_adviser_leads_to_the_press_that_raises_all_known_skills()
    {
        using var stage = new PlayerStage();
        stage.Learn(1, 2, 3, 4, 5);
        stage.Run.Change((ref FloorInfoState floor) => floor.PrestigeNum = 1);
        Advice Found() => Array.Find(
            stage.Run.Look<AdviceRunner.State>().Counsel.Best, advice => advice.Kind == AdviceKind.RaiseSkills);
        stage.Run.PlayUntil(
            () =>
            {
                stage.Run.Change((ref AdviceRunner.State adviser) => adviser.UsualPace = 3);
                return Found().Gain > 1;
            },
            seconds: 15);
        var found = Found();
        stage.Run.Do(world => PopupRunner.Open(
            world, "ADVICE_TITLE", new AdviceRunner.WindowState(new([found], false, null, 0))));
        stage.Run.PlayUntil(() => stage.Run.Screen.FindFree("Follow 1") is not null, seconds: 3);
        stage.Run.Screen.Tap("Follow 1");
        stage.Run.Play(3);
        Assert.True(stage.Run.Screen.Shows("Level up 5 skills"));
        stage.Run.Screen.Tap("All skills");
        stage.Run.Play(0.3f);
        Assert.All(new uint[] { 1, 2, 3, 4, 5 }, skill => Assert.Equal(2u, stage.SkillLevel(skill)));
        stage.Run.Screen.Tap("All skills"); // a quick hand goes on
        stage.Run.Play(0.3f);
        Assert.All(new uint[] { 1, 2, 3, 4, 5 }, skill => Assert.Equal(3u, stage.SkillLevel(skill)));
    }

    /// <summary>A chest may pay out while the finger is on its way.</summary>
    [Fact]
    public void A_hand_that_is_on_its_way_when_the_leap_grows_gets_the_one_it_has_read()
    {
        using var stage = new PlayerStage { Level = 12, Gold = 2000 };
        stage.Run.Play(1);
        string Words() => stage.View.Status.All().OfType<Button>().Single(button => button.Name == "Leap").Text;
        var (read, words) = (stage.View.Status.LeapLevel, Words());
        stage.Gold = 1e6;
        stage.Run.PlayUntil(() => Words() != words, seconds: 15);
        stage.Run.Screen.Tap("Leap");
        stage.Run.Step(3);
        Assert.Equal(read, stage.Level);
    }

    [Fact]
    public void Prices_and_gains_keep_up_with_streaming_gold()
    {
        using var stage = new PlayerStage();
        stage.Learn(1, 2, 3);
        stage.Level = 40;
        stage.Run.Send(new PlayerInfoUIRunner.OnBuyCountChangedMessage(BuyCountUI.Max));
        var rules = stage.Run.Rules;
        for (var frame = 0; frame < 60 * 30 / 4; frame++)
        {
            LargeNumber gold = Math.Pow(10, frame / 20.0);
            stage.Gold = gold;
            var levels = gold < rules.CoinsConsumesForPlayer(40, 41)
                ? 1 : rules.MaxUpgradeLevelsForPlayer(gold, 40);
            var cost = rules.CoinsConsumesForPlayer(40, 40 + levels);
            Assert.Equal((double)cost, PriceOn(stage, "Buy levels"));
            Assert.Equal(gold < cost, Button(stage, "Buy levels").IsOff);
            Assert.True(levels < 2 || stage.Run.Screen.Shows($"Level up ×{levels}"));
            for (var skill = 1u; skill <= 3; skill++)
            {
                var name = $"Buy {Skills[skill - 1]}";
                var price = rules.ActiveSkillLevelUpCost(gold, BuyCountUI.Max, 1, 20, skill).Price;
                Assert.Equal((double)price, PriceOn(stage, name));
                Assert.Equal(gold < price, Button(stage, name).IsOff);
            }
        }
    }

    [Fact]
    public void Whoever_raises_a_skill_knows_before_what_it_will_cost_in_MP()
    {
        using var stage = new PlayerStage();
        stage.Learn(1);
        stage.Gold = 1e12;
        stage.Run.Send(new PlayerInfoUIRunner.OnBuyCountChangedMessage(BuyCountUI.Max));
        stage.Run.Play(1.1f); // whoever presses sooner gets what stood there before
        var told = stage.View.Skills[0].All().OfType<Label>().Single(
            label => Regex.IsMatch(label.Text, @"^\d+ → \d+$")).Text;

        stage.Run.Screen.Tap("Buy Fatal Assault");
        stage.Run.Play(0.3f);
        stage.Mp = 35;
        stage.Run.Screen.Tap("Fatal Assault");
        stage.Run.Play(0.2f);
        Assert.EndsWith($" → {35 - stage.Mp}", told);
    }

    static readonly string[] Skills = ["Fatal Assault", "Golden Touch", "Blaze"];

    [Fact]
    public void A_name_travels_to_the_server_and_a_blank_one_changes_nothing()
    {
        using var stage = new PlayerStage();
        foreach (var (typed, expected) in new[] { ("   ", null), ("Marielle", "Marielle") })
        {
            var before = stage.Run.Look<UserState>().Name;
            stage.Run.Screen.Tap("Profile");
            stage.Run.Play(0.3f);
            stage.Run.Screen.Tap("Rename");
            stage.Run.Play(0.3f);
            var name = (TextField)stage.Run.Screen.Find("Name")!;
            name.Write("Al ");
            Assert.True(stage.Run.Screen.Find("OK")!.IsOff); // the server would keep two letters, which are too few
            name.Write(typed);
            stage.Run.Screen.Tap("OK");
            stage.Run.Play(0.5f);

            Assert.Equal(expected ?? before, stage.Run.Look<UserState>().Name);
            Assert.True(stage.Run.Screen.Shows(expected ?? before)); // in the profile, which is still open
            Assert.Single(stage.Run.Screen.Windows);
            stage.Run.Screen.PressKey(Key.Escape);
            stage.Run.Play(0.3f);
        }
        Assert.Equal("Marielle", stage.Run.Saved<string>("name", "user"));
    }

    [Fact]
    public void A_bottle_fills_the_magic_points_once_and_only_when_they_are_wanted()
    {
        using var stage = new PlayerStage();
        stage.Learn(1);
        var bottle = (uint)MasterData.GameIntSetting.GetDataByLabel("MP_MAX_RECOVERY_ITEM_ID");
        stage.Run.Write(db => db.Execute(
            $"INSERT INTO user_item (user_id, item_id, num) SELECT id, {bottle}, 2 FROM user"));
        stage.Run.Send(new InGameInventoryItemRunner.RefreshItemStateMessage());
        stage.Run.Step(4);

        stage.Run.Screen.Tap("Refill MP");
        stage.Run.Play(0.3f);
        Assert.True(stage.Run.Screen.Find("Use")!.IsOff || stage.Run.Screen.Find("Use")!.Parent!.IsOff); // full
        stage.Mp = 5;
        stage.Run.Screen.Tap("Use");
        stage.Run.Play(1);

        Assert.Equal(stage.Run.Look<MpState>().MaxMp, stage.Mp);
        Assert.Empty(stage.Run.Screen.Windows);
        Assert.Equal(1, stage.Run.Saved<int>("num", $"user_item WHERE item_id = {bottle}"));

        stage.Mp = 5;
        stage.Run.Send(new InGameInventoryItemRunner.OnClickSlotItemMessage(new() { ItemId = bottle, Count = "1" }));
        stage.Run.Play(0.3f);
        stage.Run.Screen.Tap("Drink one now");
        stage.Run.Play(1);
        Assert.Equal(stage.Run.Look<MpState>().MaxMp, stage.Mp);

        stage.Run.Write(db => db.Execute("DELETE FROM user_item"));
        stage.Run.Send(new InGameInventoryItemRunner.RefreshItemStateMessage());
        stage.Run.Step(4);
        stage.Run.Write(db => db.Execute("REPLACE INTO user_point SELECT id, 'ut', '9' FROM user"));
        stage.Run.Send(new InGameRunner.GetBCGPointMessage(ChangeUtType.None));
        stage.Run.Play(0.3f);
        stage.Run.Send(new PlayerInfoUIRunner.OpenMpRecoveryUIMessage()); // from a skill that wants more
        stage.Run.Play(1);
        stage.Mp = 5;
        stage.Run.Screen.Tap("Buy and drink");
        stage.Run.Play(1);
        Assert.Equal(stage.Run.Look<MpState>().MaxMp, stage.Mp);
        Assert.Equal("1", stage.Run.Saved<string>("balance", "user_point WHERE asset = 'ut'"));

        stage.Run.Send(new PlayerInfoUIRunner.OpenMpRecoveryUIMessage()); // and now he is poor
        stage.Run.Play(1);
        stage.Run.Change<InGameBattleRunner.State>((ref battle) => battle.IsInProgress = true);
        stage.Run.Screen.Tap("Buy lemonade");
        stage.Run.PlayUntil(() => stage.Run.Next == InGameNextSceneType.MintContents);
        Assert.Equal(bottle, CacheManager.GetOnce<TownPlace>(CacheKey.TownPlace)!.Ware!.Value.Id);
    }

    static uint Levels(PlayerStage stage) => stage.Level + stage.SkillLevel(1) + stage.SkillLevel(2);

    static BuyButton Button(PlayerStage stage, string name) =>
        stage.View.All().OfType<BuyButton>().Single(button => button.Name == name);

    static double PriceOn(PlayerStage stage, string name) =>
        Button(stage, name).All().OfType<Number>().First().Value.Figures;
}
