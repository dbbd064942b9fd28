using Dapper;
using OSTREL.Database;
using OSTREL.InGame;
using OSTREL.Localization;

namespace Tests;

public sealed class PartyTabTests
{
    public enum Trouble { TooLittleGold, RefusingServer, DeadServer, TwoTapsInOneFrame }

    public enum Purchase { Level, AllLevels, Lamp, Slot }

    public static IEnumerable<object[]> Purchases =>
        from what in Enum.GetValues<Purchase>()
        from trouble in Enum.GetValues<Trouble>()
        select new object[] { what, trouble };

    [Fact]
    public void What_the_next_level_brings_stands_still_beside_great_numbers()
    {
        using var assets = new Assets(TestContext.Content);
        using var thread = new ViewThread();
        var sample = new PartySample();
        using var screen = new Screen(assets) { Content = sample.Screen };
        (SKPoint, SKSize)[] Places()
        {
            screen.Step(1);
            return [.. sample.Slots.SelectMany(slot => slot.All().OfType<JumpLabel>())
                .Where(label => label.IsVisible).Select(label => (label.ToCanvas(default), label.Size))];
        }
        var before = Places();
        sample.Count(time: 1e12);
        Assert.Equal(before, Places());
    }

    [Fact]
    public void New_skills_of_friends_who_are_out_of_sight_lie_on_nothing_else()
    {
        using var assets = new Assets(TestContext.Content);
        using var thread = new ViewThread();
        var sample = new PartySample();
        using var screen = new Screen(assets) { Content = sample.Screen };
        using var picture = new SKBitmap(360, 640);
        screen.Resize(picture.Width, picture.Height);
        screen.Step(1);
        sample.List.Offset = 700;
        screen.Step(2); // the scroll bar has gone
        var list = screen.ToPixels(SKRect.Create(sample.List.ToCanvas(default), sample.List.Size)).Top * picture.Width;
        (SKColor[] Above, SKColor[] List) Look()
        {
            using var canvas = new SKCanvas(picture);
            screen.Draw(canvas);
            return (picture.Pixels[..list], picture.Pixels[list..]);
        }
        var before = Look();
        foreach (var slot in sample.Slots)
            slot.PlaySkillUnlocks([("passive_gold", "Gold from bosses")]);
        screen.Step(0.1f);
        screen.Step(0.5f);
        var after = Look();
        Assert.Equal(before.Above, after.Above);
        Assert.NotEqual(before.List, after.List);
    }

    /// <summary>The last two have no levels yet, and the list ends below the screen.</summary>
    [Fact]
    public void A_far_better_bargain_that_nobody_sees_is_one_press_away()
    {
        using var stage = new PartyStage(gold: 4e6, slots: 6);
        stage.Run.Do(world => world.Entities.ForEach<InGamePartyRunner.SlotState>(
            (ref slot) => slot.Level = slot.Order < 5 ? 60 : 1));
        stage.Run.PlayUntil(() => stage.Run.Screen.Shows("Bargain"));
        stage.Run.Screen.Tap("Bargain");
        stage.Run.Play(1);
        Assert.False(stage.Run.Screen.Shows("Bargain"));
        var press = stage.View.Slots[4].ConsumeButton;
        Assert.Equal(press, stage.Run.Screen.PressableAt(press.ToCanvas(new(10, press.Size.Height / 2))));
    }

    /// <summary>The skills of whoever is out help all others, so more is missing than his own damage.</summary>
    [Fact]
    public void The_party_shows_what_it_deals_while_somebody_is_out_and_while_a_skill_runs()
    {
        using var stage = new PartyStage(gold: 0, slots: 6);
        stage.StopFight();
        stage.Run.Do(world => world.Entities.ForEach<InGamePartyRunner.SlotState>((ref slot) => slot.Level = 300));
        stage.Run.Send(new InGamePartyRunner.CalculationAdventurerParameterMessage(
            InGamePartyRunner.UpdateType.Slot));
        stage.Run.Step(5);
        LargeNumber DamageWithout(uint member) => stage.Run.Read(world =>
        {
            LargeNumber sum = 0;
            world.Entities.ForEach<InGameCharacterRunner.CharacterState, InGameCharacterRunner.AttackState>(
                (fighter, attack) => sum += fighter.Id == member
                    ? 0
                    : Strikes.StrengthOf(Rules.Of(world), fighter, attack, world.Entities));
            return sum;
        });
        var others = DamageWithout(stage.Member(4));
        string Dealt() => stage.View.All().OfType<DealtDamageUI>().Single()
            .All().OfType<Number>().Single().Letters.ToString();
        // A level is bought for longer than he is out.
        string Gain() => stage.View.Slots[0].ConsumeButton.All().OfType<GainChip>().Single()
            .All().OfType<Number>().Single().Letters.ToString();
        var gain = Gain();

        stage.Strike(4);
        stage.Run.Step(5);
        Assert.Equal(gain, Gain());
        var left = DamageWithout(stage.Member(4));
        Assert.True(left < others);
        Assert.Equal(Numbers.Short(left.Shown), Dealt());
        Assert.True(stage.Run.Screen.Shows("1 down"));

        stage.Run.Send(new PlayerInfoUIRunner.StartupActiveSkillMessage([(uint)ActiveSkillType.Rally]));
        stage.Run.Step(5);
        var lent = stage.Run.Rules.LentStrength();
        Assert.Equal(Numbers.Short((left * lent).Shown), Dealt());
        Assert.True(stage.Run.Screen.Shows($"×{PartyChange.Times((double)lent)} for now"));
    }

    [Fact]
    public void Who_lies_in_the_party_that_nobody_watches_has_a_name_and_a_place()
    {
        using var stage = new PartyStage(slots: 8);
        stage.Strike(8);
        stage.Run.Step(5);
        var name = PlayerData.UserAdventurer.GetData(stage.Adventurer(8)).Name;
        Assert.True(stage.Run.Screen.Shows($"{name} down in party 2"));
        stage.Strike(7);
        stage.Run.Step(5);
        Assert.True(stage.Run.Screen.Shows("2 down in party 2"));
        stage.Watch(party: 2);
        stage.Run.Step(5);
        Assert.True(stage.Run.Screen.Shows("2 down"));
    }

    [Theory, MemberData(nameof(Purchases))]
    public void A_button_lives_on_after_every_trouble(Purchase what, Trouble trouble)
    {
        var line = new Line();
        using var stage = new PartyStage(gold: 1000, slots: 2, line);
        var slot = what switch { Purchase.Slot => 3, Purchase.Lamp => 2, _ => 1 };
        if (what == Purchase.Lamp)
            stage.PutOut(slot);
        if (what == Purchase.AllLevels)
            Preferences.SetInt(InGameContents.BUYCOUNT_PARTYINFO_KEY, BuyCountUI.Max);
        stage.StopFight();
        stage.Gold = 1000;
        stage.Run.Step();
        var cost = stage.Cost(slot);
        switch (trouble)
        {
            case Trouble.TooLittleGold: stage.Gold = what is Purchase.Level or Purchase.AllLevels ? 0 : cost - 1; break;
            case Trouble.RefusingServer: line.Answer("", 400, """{"error_code":"0102"}"""); break;
            case Trouble.DeadServer: line.Answer("", 0); break;
        }
        stage.Run.Step();
        var before = stage.Gold;

        stage.Buy(slot);
        if (trouble == Trouble.TwoTapsInOneFrame)
            stage.Buy(slot);
        stage.Run.Play(5);
        var isSold = trouble == Trouble.TwoTapsInOneFrame
            || (trouble != Trouble.TooLittleGold && what != Purchase.Slot);
        Assert.Equal(isSold ? before - cost : before, stage.Gold);

        line.Mend();
        stage.CloseMessages();
        if (trouble == Trouble.DeadServer)
        {
            // The message leads to the title, and from there to buttons that are new.
            Assert.Equal(InGameNextSceneType.Boot, stage.Run.Next);
            return;
        }
        foreach (var next in new[] { slot, 1, 2, 3 })
        {
            stage.Gold = 1e6;
            stage.Open(); // whoever has come has made it give way
            stage.Run.Play(0.2f);
            stage.Buy(next);
            stage.Run.Play(1);
            Assert.True(stage.Gold < 1e6, $"The button of slot {next} is dead.");
        }
        Assert.True(stage.Slot(3).IsUnlock && stage.Slot(2).IsEnbale && stage.Slot(1).Level > 1);
    }

    [Fact]
    public void A_newcomer_gets_a_tool_when_it_helps_and_keeps_it()
    {
        using var stage = new PartyStage(slots: 2, isNewcomer: true);
        string[] Tools() =>
        [
            .. stage.View.All().Select(node => node.Name).OfType<string>().Where(
                name => name.StartsWith("INGAME_PartyInfo_", StringComparison.Ordinal) && stage.Run.Screen.Shows(name)),
        ];
        Assert.Empty(Tools());
        Assert.True(stage.Run.Screen.Shows("2/6"), "Nothing but a hole stands where the tools will be.");

        ChangeHouse(
            "INSERT INTO user_adventurer (id, user_id, name, adventurer) "
            + "SELECT 99, user_id, 'Ida', adventurer FROM user_adventurer LIMIT 1");
        stage.Run.PlayUntil(() => Tools() is ["INGAME_PartyInfo_MEMBERS"]);
        ChangeHouse("DELETE FROM user_adventurer WHERE id = 99");
        stage.Run.PlayUntil(() => !PlayerData.UserAdventurer.TryGetData(99, out _));
        stage.Run.Step(5);
        Assert.Equal(["INGAME_PartyInfo_MEMBERS"], Tools());

        // A cure is no tool to keep.
        stage.Strike(2);
        stage.Run.PlayUntil(() => Tools() is ["INGAME_PartyInfo_CURE", "INGAME_PartyInfo_MEMBERS"]);
        var struck = stage.Member(2);
        stage.Run.Do(world => InGameBattleRunner.ClearStatusEffect(world, [struck]));
        stage.Run.PlayUntil(() => Tools() is ["INGAME_PartyInfo_MEMBERS"]);

        void ChangeHouse(string sql)
        {
            stage.Run.Write(db => db.Execute(sql));
            stage.Run.Act(() => _ = PlayerData.UserAdventurer.RequestAllData(default));
        }
    }

    [Fact]
    public void A_touch_puts_the_signs_of_somebody_into_words()
    {
        using var stage = new PartyStage(slots: 1);
        stage.Run.Screen.Tap("Traits 1");
        Assert.Contains(
            stage.Run.Screen.Texts(), text => new[] { "Fighter", "Human", "Good" }.All(text.Contains));
        stage.Run.Screen.Tap("Skills 1");
        Assert.Contains(
            stage.Run.Screen.Texts(), text => text.StartsWith("From Lv ", StringComparison.Ordinal));
    }

    [Fact]
    public void All_values_of_one_are_shown_when_asked_for_and_fold_away_again()
    {
        using var stage = new PartyStage(slots: 2, isNewcomer: true);
        var person = PlayerData.UserAdventurer.GetData(stage.Adventurer(1));
        PlayerData.UserAdventurer.Replace(person with
        {
            Adventurer = person.Adventurer! with { BaseGoldBoost = 0.01f },
        });
        stage.Tap("Slot 1");
        Assert.False(stage.Run.Screen.Shows("Luck"));
        stage.Tap("All values");
        stage.Run.PlayUntil(() => stage.Run.Screen.Shows("Luck"));
        stage.Tap("Extras");
        Assert.True(stage.Run.Screen.Shows(Localizer.GetString("INGAME_Common_GOLDBOOST")));
        Assert.False(stage.Run.Screen.Shows("Can introduce")); // he has nobody left
        stage.Tap("Close", "Close", "Slot 2");
        Assert.False(stage.Run.Screen.Shows("Luck"));
    }

    [Fact]
    public void Whoever_waits_at_the_gate_can_be_looked_at_before_he_is_let_in()
    {
        using var stage = new PartyStage(slots: 2);
        stage.Tap("Slot 3");
        stage.Run.PlayUntil(() => stage.Run.Screen.Windows is [{ TitleText: "Adventurer" }], seconds: 3);
        Assert.Null(stage.Run.Screen.FindFree("Train"));
    }

    [Theory]
    [InlineData(10, 10)]
    [InlineData(1000, 1)]
    [InlineData(BuyCountUI.Max, 1)]
    public void Only_a_small_count_holds_for_the_master_too(int count, int expected)
    {
        using var stage = new PartyStage();
        InGameContents.SetBuyCount(InGameContents.BUYCOUNT_PARTYINFO_KEY, count);
        Assert.Equal(
            (count, expected),
            (InGameContents.GetPartyBuyCount(), Preferences.GetInt(InGameContents.BUYCOUNT_PLAYERINFO_KEY, 1)));
    }

    [Fact]
    public void All_for_the_master_leaves_what_calls_a_friend_back()
    {
        using var stage = new PartyStage(gold: 1000, slots: 3);
        stage.PutOut(3); // he costs 500
        stage.StopFight();
        Preferences.SetInt(InGameContents.BUYCOUNT_PLAYERINFO_KEY, BuyCountUI.Max);
        stage.Gold = 650;
        stage.Tap("Master");
        stage.Tap("Buy levels");
        stage.Run.Step(3);
        Assert.InRange((double)stage.Gold, 500, 649);

        stage.Gold = 500;
        stage.Run.Step(3);
        Assert.True(stage.Run.Screen.Find("Buy levels")!.IsOff);
        Assert.True(stage.Run.Screen.Find("Leap")!.IsOff);
    }

    [Fact]
    public void Levels_that_were_offered_are_sold_though_a_friend_can_be_called_back_by_now()
    {
        using var stage = BackFromTown(slots: 2);
        (GoldPurchase Way, bool IsPayable) Offer() => stage.Run.Read(
            world => InGamePlayerRunner.JumpTo(15, Rules.Of(world), world.Entities));
        stage.Gold = 1e9;
        var call = stage.Run.Read(world => InGamePartyRunner.CanCall(Rules.Of(world), world.Entities).Price);
        stage.Gold = LargeNumber.Max(call, Offer().Way.Cost);
        Assert.False(Offer().IsPayable);
        stage.Run.Send(new InGamePlayerRunner.OnGuildMasterJumpMessage(15));
        stage.Run.Play(1);
        Assert.Equal(15u, stage.Run.Look<PlayerState>().Level);
    }

    [Fact]
    public void One_tap_calls_back_as_many_as_the_gold_lasts_for()
    {
        using var stage = BackFromTown(slots: 5);
        CallEverybody(stage, stage.Cost(2) + stage.Cost(3));
        Assert.Equal([true, true, false, false], Enumerable.Range(2, 4).Select(slot => stage.Slot(slot).IsEnbale));
        Assert.Equal(0, stage.Gold);

        // The next tap raises all of them, and must not meet another row.
        stage.Run.Change<FloorInfoState>((ref floor) => floor.PrestigeNum = 1);
        stage.Gold = 2e6;
        stage.Run.Step(3);
        var place = stage.View.Slots[2].Bounds;
        CallEverybody(stage, stage.Gold);
        Assert.Equal(place, stage.View.Slots[2].Bounds);
        var gold = stage.Gold;
        stage.Run.Screen.Tap("RaiseEverybody");
        stage.Run.Step(3);
        Assert.All(Enumerable.Range(1, 4), slot => Assert.True(stage.Slot(slot).Level > 1));
        Assert.InRange((double)(stage.Gold / gold), 0.05, 0.5);
    }

    [Fact]
    public void Six_do_not_wait_for_a_dear_seventh()
    {
        using var stage = BackFromTown(slots: 7);
        CallEverybody(stage, stage.Cost(7) * 1.5);
        Assert.Equal([true, false], new[] { 6, 7 }.Select(slot => stage.Slot(slot).IsEnbale));
        Assert.True(stage.Gold > stage.Cost(7));
    }

    [Theory]
    [InlineData(6, 1, true)] // six make a guild
    [InlineData(7, 1, false)]
    [InlineData(7, 1e20, true)] // there is gold for his levels, too
    public void After_six_only_friends_whom_the_party_will_feel_shine(int next, double prices, bool shines)
    {
        using var stage = new PartyStage(slots: next - 1);
        stage.Run.Do(world => world.Entities.ForEach<InGamePartyRunner.SlotState>(
            (ref slot) => slot.Level = slot.Order < next ? 400 : slot.Level));
        stage.StopFight();
        stage.Gold = stage.Cost(next) * prices;
        stage.Run.Play(4);
        Assert.Equal(shines, ((Button)stage.Run.Screen.Find(PartyInfoUI.LetIn)!).Enamel == Skin.Jade);
    }

    /// <summary>The press counts also where nobody has just turned the number, as with an advised one.</summary>
    [Fact]
    public void Ten_levels_at_a_press_are_a_first_step()
    {
        using var stage = new PartyStage(gold: 1e15);
        Preferences.SetInt(InGameContents.BUYCOUNT_PARTYINFO_KEY, 10);
        stage.Run.Step(2);
        stage.View.Slots[0].OnConsume!();
        stage.Run.PlayUntil(() => 1 == stage.Run.Saved<int>(
            "count(*)", "user_beginner_mission WHERE beginner_mission_id = 105"));
    }

    [Fact]
    public void A_skill_helps_from_the_level_on_that_opens_it()
    {
        using var stage = BuyingSkills(gold: 1e6);
        var before = stage.Run.Rules.AllDamage();
        stage.Buy(1);
        stage.Run.Play(1);
        Assert.True(stage.Run.Rules.AllDamage() > before);
    }

    [Theory]
    [InlineData("Buy 1", 6)]
    [InlineData("RaiseEverybody", 7)]
    public void A_button_counts_what_a_new_skill_does_for_the_others(string name, int slots)
    {
        using var stage = BuyingSkills(gold: 1e5, slots);
        var (before, others) = (Strength(), stage.Run.Rules.AllDamage());
        var gain = stage.View.All().Single(node => node.Name == name).All().OfType<GainChip>().Single()
            .All().OfType<Number>().Single().Value.Figures;
        stage.Run.Screen.Tap(name);
        stage.Run.Play(1);
        Assert.True(stage.Run.Rules.AllDamage() > others);
        Assert.Equal(Strength() - before, gain, tolerance: gain * 1e-6);

        double Strength() => stage.Run.Read(world => (double)Strikes.StrengthOfAll(world));
    }

    /// <summary>The sentence over the fight, the light on the button and the press speak of the same.</summary>
    [Fact]
    public void Only_the_button_to_which_the_player_was_led_glows()
    {
        using var stage = new PartyStage(gold: 5e4, slots: 4);
        stage.Run.Change<FloorInfoState>((ref floor) => floor.PrestigeNum = 1);
        stage.StopFight();
        stage.LearnAllSkills();
        stage.View.All().OfType<ScrollView>().First().Offset = 200;
        var place = stage.View.Slots[2].ToCanvas(default);
        string[] Glowing() =>
            [.. stage.Run.Get<InGameLayout>().All().OfType<AdviceLight>().Select(light => light.Parent!.Name)];

        void Press(string name) =>
            stage.Run.Act(() => stage.Run.Get<InGameLayout>().All().Single(node => node.Name == name).OnClick!());

        void FollowTo(AdviceKind kind)
        {
            stage.Run.PlayUntil(() => stage.Run.Look<AdviceRunner.State>().Counsel.Due.Kind == kind);
            stage.Run.Play(1);
            Assert.Empty(Glowing());
            Press("Aim");
        }

        FollowTo(AdviceKind.RaiseEverybody);
        stage.Run.PlayUntil(() => Glowing() is ["RaiseEverybody"]);
        Assert.Equal(place, stage.View.Slots[2].ToCanvas(default)); // nobody has scrolled
        Press("RaiseEverybody");
        stage.Run.PlayUntil(() => Glowing() is [], seconds: 1);
        Assert.All(Enumerable.Range(1, 2), slot => Assert.True(stage.Slot(slot).Level > 1));

        stage.Gold = 1e8;
        stage.Run.Play(4);
        Press("RaiseEverybody");
        stage.Run.Step(2);
        stage.Gold = 2e5; // too little for levels that one would feel
        FollowTo(AdviceKind.OpenPlace);
        stage.Run.PlayUntil(() => Glowing() is ["Buy 5"]);
    }

    [Fact]
    public void Whoever_follows_a_tip_that_has_gone_with_his_gold_hears_another_one()
    {
        using var stage = new PartyStage(gold: 5e4, slots: 4);
        stage.Run.Change<FloorInfoState>((ref floor) => floor.PrestigeNum = 1);
        stage.StopFight();
        stage.LearnAllSkills();
        stage.Run.PlayUntil(
            () => stage.Run.Look<AdviceRunner.State>().Counsel.Due.Kind == AdviceKind.RaiseEverybody);
        stage.Run.Play(1);
        stage.Run.Act(() =>
        {
            var button = stage.View.All().First(node => node.Name == "RaiseEverybody");
            button.Parent!.Remove(button);
            stage.Run.Get<InGameLayout>().All().Single(node => node.Name == "Aim").OnClick!();
        });
        stage.Run.PlayUntil(
            () => stage.Run.Read(world => world.Entities.Any<AdviceRunner.WindowState>(static _ => true)), seconds: 3);
    }

    /// <summary>In a list that has moved, presses for one friend would meet another.</summary>
    [Fact]
    public void Whoever_comes_back_to_the_tab_finds_the_list_as_he_left_it()
    {
        using var stage = new PartyStage(slots: 8);
        stage.View.All().OfType<ScrollView>().First().Offset = 500;
        stage.Run.Step(1);
        var (view, place) = (stage.View, stage.View.Slots[4].ToCanvas(default));
        stage.Tap(Localizer.GetString("INGAME_FooterUI_RELICS"));
        stage.Open();
        Assert.NotEqual(view, stage.View);
        Assert.Equal(place, stage.View.Slots[4].ToCanvas(default));
    }

    /// <summary>The hand has pressed what it saw.</summary>
    [Fact]
    public void A_panel_that_sinks_takes_no_press_away_from_a_hand()
    {
        using var stage = new PartyStage(gold: 1e6);
        var screen = stage.Run.Screen;
        stage.StopFight();
        screen.HasMotion = true;
        var place = screen.Locate("Buy 1");
        foreach (var early in new[] { 0f, 0.1f })
        {
            var level = stage.Slot(1).Level;
            stage.Open();
            stage.Run.Play(4); // the hand has bought enough
            stage.Run.Send(new InGameFooterRunner.StepAsideMessage());
            stage.Run.Play(early);
            stage.Run.Act(() => screen.Point(place, isNowDown: true));
            stage.Run.Play(0.2f);
            stage.Run.Act(() => screen.Point(place, isNowDown: false));
            stage.Run.Step(3);
            Assert.True(stage.Slot(1).Level > level);
        }

        // Whoever has lowered it himself wants to strike.
        var before = stage.Slot(1).Level;
        stage.Open();
        stage.Run.Play(1);
        screen.Tap("Handle");
        stage.Run.Play(0.1f);
        stage.Run.Act(() => screen.Point(place, isNowDown: true));
        stage.Run.Act(() => screen.Point(place, isNowDown: false));
        stage.Run.Step(3);
        Assert.Equal(before, stage.Slot(1).Level);
    }

    /// <summary>Whoever plans with the price finds it again.</summary>
    [Fact]
    public void The_tab_stands_by_its_price_for_all_until_there_is_much_more_gold()
    {
        using var stage = new PartyStage(slots: 7);
        stage.StopFight();
        string PriceWith(double gold)
        {
            stage.Gold = gold;
            stage.Run.Play(4);
            return PriceForAll(stage);
        }

        PriceWith(6e5); // what was offered before can still be read
        var price = PriceWith(6e5);
        Assert.Equal(price, PriceWith(1.1e6));
        stage.Run.Screen.Tap("RaiseEverybody");
        stage.Run.Step(2);
        Assert.Equal(price, Numbers.Short(((LargeNumber)1.1e6 - stage.Gold).Shown));
        Assert.NotEqual(price, PriceWith(2.4e6));
    }

    [Fact]
    public void A_hand_that_is_on_its_way_when_the_price_for_all_changes_pays_the_old_one()
    {
        using var stage = new PartyStage(slots: 7);
        stage.StopFight();
        stage.Gold = 6e5;
        stage.Run.Play(4);
        var price = PriceForAll(stage);
        stage.Gold = 1e9;
        stage.Run.PlayUntil(() => PriceForAll(stage) != price);
        stage.Run.Screen.Tap("RaiseEverybody");
        stage.Run.Step(2);
        Assert.Equal(price, Numbers.Short(((LargeNumber)1e9 - stage.Gold).Shown));
    }

    /// <summary>The first friends rise for least gold, and next to nothing comes of it beside the last one.</summary>
    [Fact]
    public void Nobody_saves_for_what_he_will_hardly_feel()
    {
        using var stage = new PartyStage(slots: 7);
        stage.StopFight();
        stage.Run.Play(4);
        Assert.Contains("Saving: Dorlet", stage.Run.Screen.Texts());
    }

    /// <summary>The gold is the same, but something else would be best for it now.</summary>
    [Fact]
    public void The_button_for_all_raises_those_whom_it_has_named()
    {
        using var stage = new PartyStage(gold: 6e5, slots: 7);
        stage.StopFight();
        stage.Run.Play(4);
        var (price, read) = (PriceForAll(stage), stage.Run.Read(world => InGamePartyRunner.RaiseAll(world, 6e5)));
        stage.Run.Do(world => world.Entities.ForEach<InGamePartyRunner.SlotState>(
            (ref slot) => slot.Level += slot.Order == 1 ? 100 : 0));
        stage.Run.PlayUntil(() => PriceForAll(stage) != price);
        stage.Run.Screen.Tap("RaiseEverybody");
        stage.Run.Step(2);
        Assert.Equal(
            read.Members.Skip(1).Select(member => member.Level),
            Enumerable.Range(2, 6).Select(slot => stage.Slot(slot).Level));
    }

    static string PriceForAll(PartyStage stage) => stage.View.All()
        .Single(node => node.Name == "RaiseEverybody").All().OfType<Label>()
        .Single(label => label is { IsPrice: true, IsVisible: true }).Text;

    /// <summary>Prices stand long enough to be read. After a purchase the next one is seen at once.</summary>
    [Fact]
    public void Prices_rest_while_gold_streams_and_a_press_buys_what_was_read()
    {
        using var stage = BuyingSkills(gold: 1e6, slots: 7);
        foreach (var slot in new[] { 1, 4 })
        {
            stage.Gold = 1e6;
            stage.Run.Play(1);
            var (read, level) = (stage.Label(slot), stage.Slot(slot).Level);
            stage.Gold = 1e12;
            stage.Run.Step(2);
            Assert.Equal(read, stage.Label(slot));
            stage.Buy(slot);
            stage.Run.Step(2);
            Assert.Equal(read, ($"×{stage.Slot(slot).Level - level:#,0}", (double)(1e12 - stage.Gold)));
            Assert.Equal(stage.LabelFor(stage.Slot(slot), stage.Gold), stage.Label(slot));
        }
    }

    [Fact]
    public void A_button_stands_by_its_word_while_gold_goes_elsewhere()
    {
        using var stage = BuyingSkills(gold: 1e12);
        stage.Buy(1); // up to his skill. From then on it depends on the gold how far a press goes
        stage.Run.Play(4);
        var (read, level) = (stage.Label(1), stage.Slot(1).Level);
        stage.Gold = 2.9e11;
        stage.Run.Play(4);
        Assert.NotEqual(read, stage.LabelFor(stage.Slot(1), stage.Gold));
        stage.Buy(1);
        stage.Run.Step(2);
        Assert.Equal(read.Levels, $"×{stage.Slot(1).Level - level:#,0}");

        stage.Gold = 10;
        stage.Run.Step(2);
        Assert.Equal(stage.LabelFor(stage.Slot(1), 10), stage.Label(1));
    }

    [Fact]
    public void Whoever_chose_ten_levels_is_soon_offered_all_that_he_can_pay()
    {
        using var stage = new PartyStage();
        Preferences.SetInt(InGameContents.BUYCOUNT_PARTYINFO_KEY, 10);
        stage.StopFight();
        stage.Gold = 1e30;
        var all = stage.Cost(1);
        stage.Gold = all * 0.7;
        stage.Run.Play(4);
        var read = stage.Label(1);
        stage.Gold = all * 1.2;
        stage.Run.Play(6);
        Assert.NotEqual(read, stage.Label(1));
        Assert.Equal((double)all, stage.Label(1).Price);
    }

    /// <summary>No more gold comes in, and a press buys levels up to the next skill.</summary>
    static PartyStage BuyingSkills(double gold, int slots = 1)
    {
        var stage = new PartyStage(slots: slots);
        Preferences.SetInt(InGameContents.BUYCOUNT_PARTYINFO_KEY, BuyCountUI.Max);
        stage.StopFight();
        stage.Gold = gold;
        stage.Run.Play(1); // a press buys what was read
        return stage;
    }

    /// <summary>Only the first fights.</summary>
    static PartyStage BackFromTown(int slots)
    {
        var stage = new PartyStage(slots: slots);
        for (var slot = 2; slot <= slots; slot++)
            stage.PutOut(slot);
        stage.StopFight();
        stage.Run.Play(1); // the last monster's gold still flies
        return stage;
    }

    static void CallEverybody(PartyStage stage, LargeNumber gold)
    {
        stage.Gold = gold;
        stage.Run.Step(3);
        stage.Run.Screen.Tap("CallEverybody");
        stage.Run.Play(3);
    }
}
