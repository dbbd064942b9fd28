using Dapper;
using OSTREL.Database;
using OSTREL.InGame;
using OSTREL.Localization;

namespace Tests;

/// <summary>The relic tab as a player uses it, with the real server behind it.</summary>
public sealed class RelicTests
{
    readonly Line line = new();

    /// <summary>Each level costs several times as much as the last, which nobody reads while he taps.</summary>
    [Theory]
    [InlineData(1000, 2, 0)]
    [InlineData(6, 1, 1)]
    public void Each_quick_tap_buys_except_one_that_would_suddenly_take_most_points(int points, int levels, int refused)
    {
        using var stage = Open(points);
        var refusals = 0;
        stage.Run.Screen.OnSound = name => refusals += name == "Cancel" ? 1 : 0;
        var level = Level;
        stage.Run.Screen.Tap("Level up ×1");
        stage.Run.Screen.Tap("Level up ×1");
        stage.Run.PlayUntil(() => Level == level + levels);
        Assert.Equal($"{stage.Player.Ap}", stage.Run.Saved<string>("ap"));
        Assert.True(stage.Player.Ap < points);
        stage.Run.Step(4);
        Assert.True(stage.Run.Screen.Shows($"Lv {Level}"));
        Assert.True(stage.Run.Screen.Shows($"All damage <goodlight>+{50 * Level}%</>"));
        Assert.Equal(refused, refusals);

        // Now he has seen it.
        stage.Run.Screen.Tap("Level up ×1");
        stage.Run.Play(1);
        Assert.Equal((level + levels + 1, refused), (Level, refusals));
    }

    [Fact]
    public void Many_quick_taps_buy_as_many_levels_each_as_the_button_said()
    {
        using var stage = Open(ap: 1000);
        var level = Level;
        for (var tap = 0; tap < 5; tap++)
            stage.Run.Screen.Tap("Level up ×1");
        stage.Run.Play(1);
        Assert.Equal(level + 5, Level);
        Assert.Equal($"{stage.Player.Ap}", stage.Run.Saved<string>("ap"));

        Preferences.SetInt(InGameContents.BUYCOUNT_LEGACYITEMSHOP_KEY, 2);
        stage.Run.Send(new LegacyItemShopRunner.LegacyItemLevelUp(Relic.Id));
        stage.Run.Play(1);
        Assert.Equal(level + 5 + 2, Level);
    }

    [Fact]
    public void A_tap_that_waits_is_not_spent_on_more_levels_than_the_button_said()
    {
        using var stage = Open(ap: 1000);
        var level = Level;
        stage.Run.Screen.Tap("Level up ×1");
        stage.Run.Screen.Tap("Level up ×1");
        stage.Run.Step();
        stage.Run.Screen.Content!.All().OfType<BuyCount>().First().OnChoose!(1);
        stage.Run.Play(1);
        Assert.Equal(level + 1, Level);
    }

    [Fact]
    public void A_relic_is_found_paid_for_and_let_go_again()
    {
        using var stage = Open(ap: 4);
        stage.Run.Write(db => db.Execute("INSERT OR REPLACE INTO user_point VALUES (1, 'ut', '20')"));
        stage.Run.Screen.Tap("Discover");
        stage.Run.Play(0.5f);
        line.Answer("users/me/dungeons/1/legacy_items", 400);
        stage.Run.Screen.Tap("Discover now");
        stage.Run.PlayUntil(() => stage.Run.Screen.Shows("OK"));
        Assert.Equal((1, 4), (PlayerData.UserLegacyItems.GetCount, (int)stage.Player.Ap));

        line.Mend();
        stage.Run.Screen.Tap("OK");
        stage.Run.Play(0.5f);
        stage.Run.Screen.Tap("Discover now");
        stage.Run.PlayUntil(() => stage.Run.Screen.Shows("Collect"));
        Assert.Equal((2, "1", "1"), (
            PlayerData.UserLegacyItems.GetCount, $"{stage.Player.Ap}", stage.Run.Saved<string>("ap")));

        stage.Run.Screen.Tap("Collect");
        stage.Run.Change((ref UserState user) => user.Ut = 20);
        stage.Run.Send(new LegacyItemShopRunner.RequestDisassemblyMessage(
            PlayerData.UserLegacyItems.LastData.LegacyItemId));
        stage.Run.PlayUntil(() => PlayerData.UserLegacyItems.GetCount == 1);
        Assert.Equal(($"{stage.Player.Ap}", 19), (stage.Run.Saved<string>("ap"), stage.Run.Look<UserState>().Ut));
    }

    [Fact]
    public void A_relics_share_is_that_of_all_points_the_player_ever_had()
    {
        const double All = 5000;
        using var stage = new TownStage($"ap = '{All}'");
        for (var find = 0; find < 12; find++)
            stage.Discover();
        Preferences.SetInt(InGameContents.BUYCOUNT_LEGACYITEMSHOP_KEY, 9);
        var before = stage.Player.Ap;
        stage.Raise(Relic.Id);
        var share = (double)(before - stage.Player.Ap) / All;

        stage.Run.Send(new LegacyItemShopRunner.OpenLegacyItemInfoWindowMessage(Relic.LegacyItemId));
        stage.Run.Play(0.5f);
        Assert.Contains(Localizer.GetStringFormat("RELIC_SHARE", share), stage.Run.Screen.Texts());
    }

    [Fact]
    public void Who_wonders_what_may_be_found_reads_how_it_will_begin()
    {
        using var stage = new TownStage("ap = '3'");
        stage.Run.Send(new LegacyItemShopRunner.OpenLegacyItemInfoWindowMessage(MasterItemID: 5));
        stage.Run.Play(0.5f);
        string[] begins = ["Lv 1", "Neutral adventurers’ damage <b>×1.2</>", "Shelf bonus: all damage <b>+50%</>"];
        Assert.Equal(begins, stage.Run.Screen.Texts().Intersect(begins));
    }

    [Fact]
    public void The_button_that_finds_relics_stays_in_its_place_however_few_are_left()
    {
        using var stage = new TownStage("ap = '1e9'");
        var all = MasterData.Legacy.GetLegacyGroup(1).OrderBy(relic => relic.LegacyGroup).ToArray();
        var places = new[] { 0, 5, 19, all.Length - 1 }.Select(owned =>
        {
            PlayerData.UserLegacyItems.Update(all.Take(owned).Select((relic, place) => new UserLegacyItemData
            {
                Id = (uint)place + 1, LegacyItemId = relic.Id, Level = 1,
            }));
            stage.Run.Send(new LegacyItemShopRunner.BuyArtifateProcess());
            stage.Run.Play(0.5f);
            var place = stage.Run.Screen.Locate("Discover now");
            stage.Run.Screen.Tap("Close");
            stage.Run.Play(0.5f);
            return place;
        });
        Assert.Single(places.Distinct());
    }

    [Fact]
    public void Whatever_is_found_was_among_what_the_player_was_shown()
    {
        using var stage = new TownStage("ap = '1e9'");
        for (var find = 0; find < 12; find++)
        {
            var shown = LegacyRules.FetchYetToDiscoverLegacyItems(
                PlayerData.UserLegacyItems.GetAll(), groupId: 1);
            stage.Discover();
            Assert.Contains(shown, relic => relic.Id == PlayerData.UserLegacyItems.LastData.LegacyItemId);
        }
    }

    [Fact]
    public void A_relic_that_raises_others_does_so_at_once()
    {
        using var stage = new TownStage("ap = '1e9'", write: db => db.Execute(
            """
            INSERT INTO user_dungeon_legacy_item (id, user_dungeon_id, legacy_item_id, level)
                VALUES (1, 1, 1, 5), (2, 1, 18, 1)
            """));
        LargeNumber Damage() => stage.Run.Rules.RelicValue(SkillEffectType.all_damage, isTeleportBoost: false);
        var before = Damage();
        stage.Raise(item: 2);
        stage.Run.Step(5);
        Assert.True(Damage() > before);
    }

    [Fact]
    public void A_find_says_the_same_as_the_shelf_and_its_page_what_the_party_adds()
    {
        using var stage = new TownStage();
        stage.Run.Rules = stage.Run.Rules with { Boosts = new() { DamageBoost = 0.5 } };
        var lantern = MasterData.Legacy.GetAll().First(relic => relic.Effect == "all_damage").Id;
        stage.Run.Send(new LegacyItemShopRunner.RequestDiscoverLegacyItemMessage(
            IsSuccessful: true, new() { Id = 1, LegacyItemId = lantern, Level = 1 }, ApCost: 0));
        stage.Run.PlayUntil(() => stage.Run.Screen.Shows("Collect"));
        Assert.True(stage.Run.Screen.Shows("All damage <b>×1.2</>"));

        stage.Run.Screen.Tap("Collect");
        stage.Run.Send(new LegacyItemShopRunner.OpenLegacyItemInfoWindowMessage(lantern));
        stage.Run.PlayUntil(() => stage.Run.Screen.Shows(
            "Now ×1.8: trained friends in your party make it 50% stronger."));
    }

    [Fact]
    public void Whoever_has_found_a_relic_sees_what_makes_most_of_his_points()
    {
        using var stage = new TownStage("ap = '18240'");
        stage.Run.Screen.Content = stage.Run.Get<InGameLayout>();
        stage.Run.Screen.HasMotion = true;
        Own((2, 24), (6, 17));
        stage.OpenTab(FooterType.Artifact);
        stage.Run.Play(1);
        Own((2, 24), (6, 17), (21, 9), (13, 30), (22, 1), (16, 14));
        stage.Run.Play(1);
        var best = stage.Run.Screen.Top.All().OfType<Label>().Single(label => label.Text == "Lv 1");
        Assert.InRange(
            best.ToCanvas(default).Y, 0, stage.Run.Screen.Size.Height - InGameLayout.FooterHeight - best.Size.Height);
    }

    [Picture("relics")]
    static Screen Tab()
    {
        var stage = new TownStage("ap = '18240'");
        stage.Run.Rules = stage.Run.Rules with { Boosts = new() { DamageBoost = 0.04, GoldBoost = 0.125 } };
        Own((22, 38), (2, 24), (6, 17), (21, 9), (13, 230), (16, 4));
        stage.OpenTab(FooterType.Artifact);
        return stage.Run.Screen;
    }

    static void Own(params (uint Relic, int Level)[] owned) =>
        PlayerData.UserLegacyItems.Update(owned.Select((item, place) => new UserLegacyItemData
        {
            Id = (uint)place + 1, LegacyItemId = item.Relic, Level = item.Level,
        }));

    [Picture("relics-none")]
    static Screen Empty()
    {
        var stage = new TownStage("ap = '3'");
        stage.OpenTab(FooterType.Artifact);
        return stage.Run.Screen;
    }

    [Picture("relics-discover")]
    static Screen Discover()
    {
        var stage = new TownStage("ap = '3'");
        stage.OpenTab(FooterType.Artifact);
        stage.Run.Send(new LegacyItemShopRunner.BuyArtifateProcess());
        stage.Run.Play(0.5f);
        return stage.Run.Screen;
    }

    [Picture("relics-found")]
    static Screen Found() => new RelicTests().Open(ap: 100, isTaken: false).Run.Screen;

    [Picture("relics-detail")]
    static Screen Detail()
    {
        var stage = new RelicTests().Open(ap: 100);
        stage.Run.Send(new LegacyItemShopRunner.OpenLegacyItemInfoWindowMessage(Relic.LegacyItemId));
        stage.Run.Play(0.5f);
        return stage.Run.Screen;
    }

    [Picture("relics-later")]
    static Screen Later()
    {
        var stage = new RelicTests().Open(ap: 100);
        var relic = MasterData.Legacy.GetAll().First(one => one.Effect == "mirror_blade_effect");
        stage.Run.Send(new LegacyItemShopRunner.OpenLegacyItemInfoWindowMessage(relic.Id));
        stage.Run.Play(0.5f);
        return stage.Run.Screen;
    }

    /// <summary>A newcomer would look for the blade that strikes harder now.</summary>
    [Fact]
    public void What_helps_a_skill_to_come_says_so_until_it_has_been_learned()
    {
        using var stage = new RunStage().Start();
        bool IsForLater(SkillEffectType effect) =>
            stage.Read(world => LaterSkill.Explain(effect, world)).Length > 0;

        Assert.False(IsForLater(SkillEffectType.all_damage));
        Assert.True(IsForLater(SkillEffectType.mirror_blade_duration));
        stage.Change((ref PlayerActiveSkillState first) => first.Level = 1);
        Assert.Equal(
            (false, true),
            (IsForLater(SkillEffectType.fatal_assault_MP), IsForLater(SkillEffectType.blaze_MP)));
    }

    [Theory, InlineData(Locale.English), InlineData(Locale.Japanese)]
    public void What_a_relic_does_is_written_as_large_on_each_card(Locale language)
    {
        using var stage = Open(ap: 100);
        Localizer.SetLocale(language);
        stage.Run.Play(0.5f);
        var effect = stage.Run.Screen.Content!.All().OfType<LegacyItemUI>().First().All().OfType<Label>()
            .First(label => label.IsMarkup);
        stage.Run.Act(() => Assert.Empty(
            from relic in MasterData.Legacy.GetAll()
            from level in new[] { 1, 2, 5, 9, 40, 99, 230 }
            where relic.MaxLevel == 0 || level < relic.MaxLevel
            let text = RelicLooks.EffectOf(stage.Run.Rules, relic, level, level + 1)
            where SizeOf(text) < TextStyle.Small.Size
            select text));

        float SizeOf(string text)
        {
            effect.Text = text;
            return effect.SizeFor(effect.Size.Width);
        }
    }

    static UserLegacyItemData Relic => PlayerData.UserLegacyItems.FirstData;
    static int Level => Relic.Level;

    /// <summary>The tab with one relic in it.</summary>
    TownStage Open(double ap, bool isTaken = true)
    {
        var stage = new TownStage($"ap = '{ap + 1}'", line);
        stage.Run.Send(new LegacyItemShopRunner.BuyArtifateProcess());
        stage.Run.Send(new LegacyItemShopRunner.DiscoverLegacyItemMessage());
        stage.Run.PlayUntil(() => stage.Run.Screen.Shows("Collect"));
        if (!isTaken)
            return stage;
        stage.Run.Screen.Tap("Collect");
        Preferences.SetInt(InGameContents.BUYCOUNT_LEGACYITEMSHOP_KEY, 1);
        stage.OpenTab(FooterType.Artifact);
        return stage;
    }
}
