using Dapper;
using Loomwork;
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

    /// <summary>His skills help all others, so more is missing than his own damage.</summary>
    [Fact]
    public void Whoever_is_out_is_missed_with_all_that_he_does_for_others()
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
        var (whole, others) = (DamageWithout(member: 0), DamageWithout(stage.Member(4)));
        // A level is bought for longer than he is out.
        string Gain() => stage.View.Slots[0].ConsumeButton.All().OfType<GainChip>().Single()
            .All().OfType<Number>().Single().Letters.ToString();
        var gain = Gain();

        stage.Strike(4);
        stage.Run.Step(5);
        Assert.Equal(gain, Gain());
        var left = DamageWithout(stage.Member(4));
        Assert.True(left < others);
        Assert.Contains(
            Localizer.GetStringFormat("INGAME_PartyInfo_OUT_PARTY", Numbers.Short((whole - left).Shown), 1),
            stage.Run.Screen.Texts());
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

        stage.Strike(2);
        stage.Run.PlayUntil(() => Tools() is ["INGAME_PartyInfo_CURE"]);
        var struck = stage.Member(2);
        stage.Run.Do(world => InGameBattleRunner.ClearStatusEffect(world, [struck]));
        stage.Run.Step(5);
        stage.Open();
        Assert.Equal(["INGAME_PartyInfo_CURE"], Tools());
        stage.Run.Screen.Tap("INGAME_PartyInfo_CURE");
        Assert.Contains(
            stage.Run.Screen.Texts(), text => text.StartsWith("Nobody needs a cure.", StringComparison.Ordinal));
    }

    [Fact]
    public void A_touch_puts_the_signs_of_somebody_into_words()
    {
        using var stage = new PartyStage(slots: 1, isNewcomer: true);
        stage.Run.Screen.Tap("Traits 1");
        Assert.True(stage.Run.Screen.Shows("Fighter · Human · Good"));
        stage.Run.Screen.Tap("Skills 1");
        Assert.Contains(
            stage.Run.Screen.Texts(), text => text.StartsWith("From Lv ", StringComparison.Ordinal));
    }

    [Fact]
    public void All_values_of_one_are_shown_when_asked_for_and_fold_away_again()
    {
        using var stage = new PartyStage(slots: 2, isNewcomer: true);
        stage.Tap("Slot 1");
        Assert.False(stage.Run.Screen.Shows("Luck"));
        stage.Tap("All values");
        stage.Run.PlayUntil(() => stage.Run.Screen.Shows("Luck"));
        stage.Tap("Extras");
        Assert.True(stage.Run.Screen.Shows("Can introduce"));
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
    [InlineData(true)]
    [InlineData(false)]
    public void Auto_gives_the_tab_back_whatever_the_server_says(bool isThere)
    {
        var line = new Line();
        using var stage = new PartyStage(gold: 1000, slots: 2, line);
        if (!isThere)
            line.Answer("", 0);
        stage.Tap("INGAME_PartyInfo_AUTO");
        Assert.False(stage.Run.Get<FooterUI>().Loaded);
        stage.Run.PlayUntil(() => stage.Run.Get<FooterUI>().Loaded);

        line.Mend();
        stage.CloseMessages();
        stage.Buy(3);
        stage.Run.PlayUntil(() => stage.Slot(3).IsUnlock);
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

    /// <summary>With gold for a hundred levels of one slot.</summary>
    static PartyStage BeforeSpending(int slots)
    {
        var stage = new PartyStage(gold: 1e7, slots: slots);
        stage.StopFight();
        Preferences.SetInt(InGameContents.BUYCOUNT_PARTYINFO_KEY, 100);
        stage.Run.Step(2);
        return stage;
    }

    [Theory]
    [InlineData(10, false)] // a boss's blow
    [InlineData(1, true)]
    public void Only_who_is_out_for_long_may_lose_his_place(uint status, bool isOut)
    {
        using var stage = BeforeSpending(slots: 3);
        stage.Strike(2, status);
        Assert.Equal(isOut, stage.Run.Read(world => Lineup.Of(world).Slots.Any(
            slot => slot.UserDungeonAdventurer!.StatusId is not null)));
    }

    /// <summary>The strongest stands in the last slot, and all the levels are in the first.</summary>
    [Fact]
    public void Auto_brings_what_the_adviser_has_promised()
    {
        using var stage = BeforeSpending(slots: 3);
        stage.Buy(1);
        stage.Gold = 0;
        var strong = PlayerData.UserAdventurer.GetData(stage.Adventurer(3));
        PlayerData.UserAdventurer.Replace(strong with { Adventurer = strong.Adventurer! with { Dps = 90 } });
        stage.Run.Write(db => db.Execute(
            "UPDATE user_adventurer SET adventurer = json_set(adventurer, '$.dps', 90) WHERE id = @Id", strong));
        var member = stage.Member(3);
        stage.Run.Do(world => world.Entities
            .ForEach<InGameCharacterRunner.CharacterState, InGameCharacterRunner.AttackState>(
                (ref fighter, ref attack) =>
                {
                    if (fighter.Id == member)
                        attack.DpsBase = 90;
                }));
        PlayerData.UserAdventurer.AddOrUpdateData(strong with
        {
            Id = 99, IsOnMarket = true, Adventurer = strong.Adventurer with { Dps = 900 }, // he cannot help
        });
        Advice Promise() => Array.Find(
            stage.Run.Look<AdviceRunner.State>().Counsel.Best ?? [], advice => advice.Kind == AdviceKind.LineUp);
        stage.Run.PlayUntil(() => Promise().Gain > 1);

        // Whoever moves while it is being found out makes the answer worthless.
        AutoPartyRunner.State Auto() => stage.Run.Look<AutoPartyRunner.State>();
        void Move() => stage.Run.Send(new InGamePartyRunner.RequestedUpdatePartyDataMessage(
            IsSuccessful: true, IsSwap: false, [], Maybe<EntityId>.Nothing));
        Move();
        stage.Run.PlayUntil(() => Auto().IsTrying);
        Move();
        stage.Run.PlayUntil(() => !Auto().IsTrying);
        Assert.Equal(1, Auto().Gain);

        stage.Run.PlayUntil(() => Promise().Gain > 1);
        stage.Run.Play(12); // the server hears of the levels
        var (gain, before) = (AdviceWords.Times(Promise().Gain), Total());

        stage.Run.Screen.HasMotion = true; // words take time
        stage.Tap("INGAME_PartyInfo_AUTO");
        stage.Run.PlayUntil(() => stage.Run.Screen.Shows("TakePlaces"));
        stage.Run.Screen.Tap("TakePlaces");
        stage.Run.PlayUntil(() => stage.Run.Screen.Shows(
            Localizer.GetStringFormat("INGAME_PartyInfo_AUTOSTRONGER", gain)));
        stage.Run.PlayUntil(() => Promise().Kind == AdviceKind.None);
        Assert.Equal(gain, AdviceWords.Times(Total() / before));

        // More levels make another order better, and that is no reason to press again at once.
        stage.Run.Do(world => world.Entities.ForEach<InGamePartyRunner.SlotState>(
            (ref slot) => slot.Level = slot.Order == 2 ? 400 : slot.Level));
        var known = Auto().Known;
        stage.Run.PlayUntil(() => Auto().Known != known && !Auto().IsTrying);
        Assert.Equal(1, Auto().Gain);

        double Total() => stage.Run.Read(world => (double)Strikes.StrengthOfAll(world));
    }

    [Fact]
    public void Who_steps_back_says_a_word_and_then_Auto_says_what_it_has_brought()
    {
        using var stage = new PartyStage(slots: 2);
        stage.StopFight();
        stage.Run.Change((ref FloorInfoState floor) => floor.Floor = 3);
        HireOlga(stage);
        var second = PlayerData.UserAdventurer.GetData(stage.Adventurer(2));
        PlayerData.UserAdventurer.AddOrUpdateData(second with
        {
            Id = 99, AlchemicalPower = 500, Adventurer = second.Adventurer! with { Rarity = "rare", Dps = 90 },
        });
        stage.Run.Screen.HasMotion = true; // words take time
        stage.Tap("INGAME_PartyInfo_AUTO");
        stage.Run.PlayUntil(() => stage.Run.Screen.Shows("TakePlaces"));
        stage.Run.Screen.Tap("TakePlaces");
        stage.Run.PlayUntil(() =>
        {
            Portraits.Finish(); // his face is painted in real time
            return stage.Run.Screen.Shows("Selanei makes way")
                && stage.Run.Screen.Shows("Good. I have a book to finish.");
        });
        stage.Run.PlayUntil(() => stage.Run.Screen.Texts().Any(text => text.StartsWith("Party damage ×")));
    }

    [Fact]
    public void Whomever_the_player_keeps_stays_while_the_guild_places_the_others()
    {
        using var stage = new PartyStage(slots: 3);
        stage.StopFight();
        HireOlga(stage);
        stage.Run.Act(() => _ = PlayerData.UserAdventurer.RequestAllData(default));
        stage.Run.PlayUntil(() => PlayerData.UserAdventurer.TryGetData(99, out _));
        stage.Run.Screen.HasMotion = true; // words take time
        uint[] Party() => [.. Enumerable.Range(1, 3).Select(stage.Adventurer)];
        UserAdventurerData Leaving() => PlayerData.UserAdventurer.GetAll().Single(
            one => stage.Run.Screen.Shows(Localizer.GetStringFormat("INGAME_Lineup_KEEP", one.Name)));
        UserAdventurerData Keep()
        {
            stage.Run.PlayUntil(() => stage.Run.Screen.Shows("TakePlaces"));
            var friend = Leaving();
            stage.Tap(Localizer.GetStringFormat("INGAME_Lineup_KEEP", friend.Name));
            return friend;
        }

        var before = Party();
        stage.Tap("INGAME_PartyInfo_AUTO");
        var first = Keep();
        stage.Run.PlayUntil(() => stage.Run.Screen.Shows("TakePlaces") && Leaving() != first);
        var second = Keep();
        stage.Run.PlayUntil(() => stage.Run.Screen.Windows.Count == 0
            && stage.Run.Screen.Shows(Localizer.GetStringFormat("INGAME_Lineup_ALLSTAY", second.Name)));
        Assert.Equal(before, Party());

        // Some time later he thinks better of it, and a friend who stays also has to move.
        stage.Run.Do(world => world.Entities.ForEach<InGamePartyRunner.SlotState>(
            (ref slot) => slot.Level = slot.Order == 3 ? 200 : slot.Level));
        stage.Tap("INGAME_PartyInfo_AUTO", "LetGo");
        stage.Run.PlayUntil(() => !stage.Run.Screen.Shows("LetGo"));
        var kept = Keep();
        stage.Run.PlayUntil(() => stage.Run.Screen.Shows("LetGo"));
        Assert.NotEqual(kept, Leaving());
        stage.Tap("TakePlaces");
        stage.Run.PlayUntil(() => stage.View.Slots.Any(slot => slot.UserAdventurerId == 99));
        stage.Run.Play(1);
        Assert.Equal([before[0], kept.Id, 99], Party());
        Assert.Equal(Party(), stage.Run.Read(world => world.Entities
            .ToList((InGameCharacterRunner.CharacterState fighter) => (
                fighter.AdventurerId,
                world.Entities.Get<InGamePartyRunner.SlotState>(fighter.SlotEntityId).WithDefault(default).Order))
            .OrderBy(fighter => fighter.Order).Select(fighter => fighter.AdventurerId).ToArray()));
    }

    [Fact]
    public void Whoever_makes_the_party_stronger_can_come_along_from_the_gate()
    {
        using var stage = new PartyStage(slots: 2);
        stage.StopFight();
        HireOlga(stage);
        stage.Run.Send(new InGameInventoryItemRunner.GainedMessage(
            [], [new() { Type = "adventurer", Id = 99, Resource_Num = "1" }]));
        stage.Run.PlayUntil(() => stage.Run.Screen.Shows("ChooseWho"));
        Assert.False(stage.Run.Screen.Shows("TakeAlong")); // the next lamp is kept for a friend
        stage.Tap("ChooseWho", "TakePlace 2");
        stage.Run.PlayUntil(() => stage.View.Slots.Any(slot => slot.UserAdventurerId == 99));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_player_can_say_who_makes_way_for_a_newcomer(bool isOnPage)
    {
        using var stage = new PartyStage(slots: 6); // no lamp is left for her
        stage.StopFight();
        HireOlga(stage);
        stage.Run.Send(new InGameInventoryItemRunner.GainedMessage(
            [], [new() { Type = "adventurer", Id = 99, Resource_Num = "1" }]));
        stage.Tap([.. isOnPage ? ["Details"] : Array.Empty<string>(), "ChooseWho", "TakePlace 1", "GoOn"]);
        stage.Run.PlayUntil(() => stage.View.Slots[0].UserAdventurerId == 99);
    }

    [Fact]
    public void Whoever_has_joined_from_his_page_is_not_offered_again_at_the_gate()
    {
        using var stage = new PartyStage(slots: 3);
        stage.StopFight();
        HireOlga(stage);
        stage.Gold = stage.Cost(4);
        var screen = stage.Run.Screen;
        stage.Run.Send(new InGameInventoryItemRunner.GainedMessage(
            [], [new() { Type = "adventurer", Id = 99, Resource_Num = "1" }]));
        stage.Run.PlayUntil(() => screen.Shows("TakeAlong"));
        screen.Tap("Details");
        stage.Run.PlayUntil(() => screen.Shows("JoinParty"));
        screen.Tap("JoinParty");
        stage.Run.PlayUntil(() => screen.Shows("GoOn"));
        Assert.False(screen.Shows("TakeAlong"));
        screen.Tap("GoOn");
        stage.Run.PlayUntil(() => stage.View.Slots.Any(slot => slot.UserAdventurerId == 99));
    }

    /// <summary>
    /// Nobody has to make way for her, and those who have waited for the lamp live in the house: the friend who always
    /// comes for it, and somebody common to whom it was promised.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_next_lamp_can_be_lit_for_somebody_else(bool isPaidAtOnce)
    {
        using var stage = new PartyStage(slots: 3);
        stage.StopFight();
        HireOlga(stage);
        stage.Run.Write(db => db.Execute(
            """
            INSERT INTO user_adventurer (id, user_id, name, adventurer, alchemical_power, mining_power)
            SELECT 98, 1, 'Winlow', adventurer, 500, 100 FROM user_adventurer WHERE id < 98 LIMIT 1
            """));
        NextGuest.Promise(98);
        stage.Gold = isPaidAtOnce ? stage.Cost(4) : stage.Cost(4) / 5;
        stage.Run.Send(new InGameInventoryItemRunner.GainedMessage(
            [], [new() { Type = "adventurer", Id = 99, Resource_Num = "1" }]));
        stage.Run.PlayUntil(() => stage.Run.Screen.Shows("TakeAlong"));
        stage.Gold = stage.Cost(4); // the fight goes on while the player reads
        stage.Run.Screen.Tap("TakeAlong");
        if (!isPaidAtOnce)
        {
            stage.Run.PlayUntil(() => !stage.Run.Screen.Shows("TakeAlong") && stage.Run.Screen.Shows("Olga"));
            stage.Run.Play(1);
            Assert.Equal(stage.Cost(4), stage.Gold);
            stage.Buy(4);
        }
        stage.Run.PlayUntil(() => stage.View.Slots[3].UserAdventurerId == 99);
        Assert.Equal(98u, NextGuest.Promised?.Id); // he comes after her
        Assert.Equal(6, PlayerData.UserAdventurer.GetAll().Count());
    }

    /// <summary>Strong, rare, and not in the party yet.</summary>
    static void HireOlga(PartyStage stage) => stage.Run.Write(db => db.Execute(
        """
        INSERT INTO user_adventurer (id, user_id, name, adventurer, alchemical_power, mining_power)
        SELECT 99, 1, 'Olga', json_set(adventurer, '$.rarity', 'rare', '$.dps', 90), 500, 100
        FROM user_adventurer LIMIT 1
        """));

    [Fact]
    public void One_tap_calls_back_as_many_as_the_gold_lasts_for()
    {
        using var stage = new PartyStage(slots: 5);
        for (var slot = 2; slot <= 5; slot++)
            stage.PutOut(slot);
        stage.StopFight();
        stage.Run.Play(1); // the last monster's gold still flies
        stage.Gold = stage.Cost(2) + stage.Cost(3);
        stage.Run.Step(3);
        stage.Run.Screen.Tap("CallEverybody");
        stage.Run.Play(3);
        Assert.Equal([true, true, false, false], Enumerable.Range(2, 4).Select(slot => stage.Slot(slot).IsEnbale));
        Assert.Equal(0, stage.Gold);

        // The next tap raises all of them, and must not meet another row.
        stage.Run.Change<FloorInfoState>((ref floor) => floor.PrestigeNum = 1);
        stage.Gold = 1e6;
        stage.Run.Step(3);
        var place = stage.View.Slots[2].Bounds;
        stage.Run.Screen.Tap("CallEverybody");
        stage.Run.Play(3);
        Assert.Equal(place, stage.View.Slots[2].Bounds);
        var gold = stage.Gold;
        stage.Run.Screen.Tap("RaiseEverybody");
        stage.Run.Step(3);
        Assert.All(Enumerable.Range(1, 4), slot => Assert.True(stage.Slot(slot).Level > 1));
        Assert.InRange((double)(stage.Gold / gold), 0.05, 0.5);
    }

    [Fact]
    public void Whoever_comes_back_while_the_party_changes_is_seen_only_with_his_own()
    {
        using var stage = new PartyStage(slots: 8);
        foreach (var party in new[] { 2, 1 })
        {
            stage.PutOut(2);
            stage.Gold = 1e30;
            stage.Run.Step(3);
            stage.View.Slots[1].OnConsume!();
            stage.Run.Send(stage.Run.Read(world => new InGameStageRunner.OnPartyChangeMessage(
                ChangeParty: true, world.Entities
                    .FirstEntity<InGamePartyRunner.PartyState>((_, state) => state.Order == party)
                    .Unwrap(entity => entity.Id, EntityId.None))));
            stage.Run.Play(4);
            var seen = stage.Run.Read(world =>
                world.Entities.ToList<InGameBattleRenderRunner.CharacterRenderState, int>(fighter => fighter.Order));
            Assert.Equal(party == 1 ? [1, 2, 3, 4, 5, 6] : [7, 8], seen.Order());
        }
    }

    [Fact]
    public void The_sixth_lamp_is_celebrated_once_and_not_over_a_boss()
    {
        using var stage = new PartyStage(gold: 1e15, slots: InGameContents.MAX_PARTY_ADVENTURER_NUM - 1);
        bool IsFilmThere() => stage.Run.Screen.Covers.Children.OfType<SixLampsFilm>().Any();

        stage.Run.Change<EnemyState>((ref enemy) => (enemy.IsBoss, enemy.Hp) = (true, 1e300));
        stage.View.Slots[InGameContents.MAX_PARTY_ADVENTURER_NUM - 1].OnConsume!();
        stage.Run.Play(3);
        Assert.False(IsFilmThere());

        stage.Run.Change<EnemyState>((ref enemy) => enemy.IsBoss = false);
        stage.Run.PlayUntil(IsFilmThere);
        stage.SeeSixLamps();
        stage.Run.Send(new InGameRunner.SpawnLoadedMessage()); // as after a look into the hall
        stage.Run.Play(2);
        Assert.False(IsFilmThere());
    }

    /// <summary>Blows meant for the fight have ended it unseen, and a closed game has taken it along.</summary>
    [Fact]
    public void The_film_of_the_sixth_lamp_stays_due_until_the_player_goes_on()
    {
        using var stage = new PartyStage(gold: 1e15, slots: InGameContents.MAX_PARTY_ADVENTURER_NUM - 1);
        stage.View.Slots[InGameContents.MAX_PARTY_ADVENTURER_NUM - 1].OnConsume!();
        stage.Run.PlayUntil(() => IsFilmThere(stage.Run));
        for (var blow = 0; blow < 12; blow++)
        {
            foreach (var isDown in new[] { true, false })
                stage.Run.Act(() => stage.Run.Screen.Point(new(270, 200), isDown));
            stage.Run.Play(1);
        }
        Assert.True(IsFilmThere(stage.Run));

        using var closed = new RunStage(killed: stage.Run).Start();
        closed.PlayUntil(() => IsFilmThere(closed));
        closed.Screen.Tap("GoOn");
        closed.PlayUntil(() => !IsFilmThere(closed));
        using var later = new RunStage(killed: closed).Start();
        later.Play(3);
        Assert.False(IsFilmThere(later));

        static bool IsFilmThere(RunStage run) => run.Screen.Covers.Children.OfType<SixLampsFilm>().Any();
    }

    /// <summary>Also in the film, where a friend stood whom nobody had met.</summary>
    [Fact]
    public void Whoever_was_promised_the_sixth_lamp_stands_there_when_all_six_are_lit()
    {
        using var stage = new PartyStage(gold: 1e15, slots: InGameContents.MAX_PARTY_ADVENTURER_NUM - 1);
        stage.Run.Write(db => db.Execute(
            """
            INSERT INTO user_adventurer (id, user_id, name, adventurer)
                SELECT 99, user_id, 'Ida', adventurer FROM user_adventurer LIMIT 1
            """));
        stage.Run.Act(() => _ = PlayerData.UserAdventurer.RequestAllData(default));
        stage.Run.PlayUntil(() => PlayerData.UserAdventurer.TryGetData(99, out _));
        NextGuest.Promise(99);
        stage.View.Slots[InGameContents.MAX_PARTY_ADVENTURER_NUM - 1].OnConsume!();
        stage.Run.PlayUntil(() => stage.Run.Screen.Covers.Children.OfType<SixLampsFilm>().Any());
        Assert.Equal(99u, stage.Adventurer(InGameContents.MAX_PARTY_ADVENTURER_NUM));
    }

    [Fact]
    public void A_second_party_leaves_the_first_in_view_whoever_joins_it()
    {
        using var stage = new PartyStage(gold: 1e15, slots: InGameContents.MAX_PARTY_ADVENTURER_NUM);
        stage.Run.Step(2);
        int Watched() => stage.Run.Read(world => InGameStageRunner.NumberOfWatchedParty(world.Entities));

        stage.View.Slots[SecondPartyRunner.FirstPlace - 1].OnConsume!();
        stage.Tap(Localizer.GetString("INGAME_SixLamps_OK"));
        stage.Run.Play(3);
        Assert.Equal(1, Watched());
        stage.View.Slots[SecondPartyRunner.FirstPlace].OnConsume!();
        stage.Run.Play(3);
        Assert.Equal(1, Watched());
    }

    /// <summary>Also when nobody has turned the number just now, as with the adviser's offers.</summary>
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
        using var stage = new PartyStage(gold: 1000);
        Preferences.SetInt(InGameContents.BUYCOUNT_PARTYINFO_KEY, BuyCountUI.Max); // up to the next skill
        stage.StopFight();
        stage.Gold = 1e6;
        stage.Run.Step(2);
        var before = stage.Run.Rules.AllDamage();
        stage.Buy(1);
        stage.Run.Play(1);
        Assert.True(stage.Run.Rules.AllDamage() > before);
    }

    [Theory]
    [InlineData("Buy 1")]
    [InlineData("RaiseEverybody")]
    public void A_button_counts_what_a_new_skill_does_for_the_others(string name)
    {
        using var stage = new PartyStage(slots: 6);
        Preferences.SetInt(InGameContents.BUYCOUNT_PARTYINFO_KEY, BuyCountUI.Max); // up to the next skill
        stage.StopFight();
        stage.Gold = 1e5;
        stage.Run.Play(1);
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

        stage.Gold = 1e6;
        stage.Run.Step(2);
        Press("RaiseEverybody");
        stage.Run.Step(2);
        stage.Gold = 2e5; // too little for levels that one would feel
        FollowTo(AdviceKind.OpenPlace);
        stage.Run.PlayUntil(() => Glowing() is ["Buy 5"]);
    }

    [Fact]
    public void Whoever_comes_for_a_new_slot_says_a_word_and_leaves_the_panel_as_it_is()
    {
        using var stage = new PartyStage(gold: 60);
        var layout = stage.Run.Get<InGameLayout>();
        stage.Run.Screen.HasMotion = true; // words take time
        stage.Run.Screen.Tap("LetIn");
        stage.Run.PlayUntil(() => stage.Slot(2).IsEnbale);
        Portraits.Finish();
        stage.Run.PlayUntil(
            () => stage.Run.Screen.Shows("I lent this dungeon a book. It is overdue."), seconds: 3);
        Assert.False(layout.IsPanelLow);
    }

    /// <summary>It has pressed what it saw.</summary>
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
    }

    /// <summary>Whoever plans with it finds it again.</summary>
    [Fact]
    public void The_tab_stands_by_its_price_for_all_until_there_is_much_more_gold()
    {
        using var stage = new PartyStage(slots: 6);
        stage.StopFight();
        string PriceWith(double gold)
        {
            stage.Gold = gold;
            stage.Run.Play(4);
            return stage.View.All().Single(node => node.Name == "RaiseEverybody").All().OfType<Label>()
                .Single(label => label is { IsPrice: true, IsVisible: true }).Text;
        }

        var price = PriceWith(1e6);
        Assert.Equal(price, PriceWith(1.9e6));
        stage.Run.Screen.Tap("RaiseEverybody");
        stage.Run.Step(2);
        Assert.Equal(price, Numbers.Short(((LargeNumber)1.9e6 - stage.Gold).Shown));
        Assert.NotEqual(PriceWith(1e9), PriceWith(2.1e9));
    }

    /// <summary>In time to be read. Whoever has bought something sees at once what comes next.</summary>
    [Fact]
    public void Prices_rest_while_gold_streams_and_a_press_buys_what_was_read()
    {
        using var stage = new PartyStage(slots: 7);
        Preferences.SetInt(InGameContents.BUYCOUNT_PARTYINFO_KEY, BuyCountUI.Max);
        stage.StopFight();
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
}
