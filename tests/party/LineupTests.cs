using Dapper;
using Loomwork;
using OSTREL.Database;
using OSTREL.InGame;
using OSTREL.Localization;

namespace Tests;

/// <summary>Who fights: what Auto proposes, whom the player keeps, and who comes along from the gate.</summary>
public sealed class LineupTests
{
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
        stage.Run.PlayUntil(() => !stage.Run.Get<FooterUI>().Loaded); // the guild has looked for better places
        stage.Run.PlayUntil(() => stage.Run.Get<FooterUI>().Loaded);
        Assert.Equal(
            isThere, stage.Run.Screen.Shows(Localizer.GetString("INGAME_PartyInfo_AUTOSAME")));

        line.Mend();
        stage.CloseMessages();
        stage.Buy(3);
        stage.Run.PlayUntil(() => stage.Slot(3).IsUnlock);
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
        stage.Run.PlayUntil(() => Auto().Known.Length > 0);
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

    /// <summary>Somebody better is at home all the time.</summary>
    [Fact]
    public void Whoever_has_come_for_a_new_lamp_is_left_there_for_a_while()
    {
        using var stage = new PartyStage(slots: 2);
        stage.StopFight();
        HireOlga(stage);
        stage.HearOf(99);
        double Call() => stage.Run.Look<AutoPartyRunner.State>().GainToCallFor(
            stage.Run.Read(_ => Frames.Current.RealTime));
        stage.Run.PlayUntil(() => Call() > 1);
        stage.Gold = stage.Cost(3);
        stage.Run.Step(2);
        stage.Buy(3);
        stage.Run.PlayUntil(() => stage.Slot(3).IsUnlock);
        stage.Run.PlayUntil(() => stage.Run.Look<AutoPartyRunner.State>().Helps);
        Assert.Equal(1, Call());
        stage.Run.Play(20); // and what he would feel at once waits no longer
        Assert.True(Call() > 1);
    }

    /// <summary>Olga would be better in the newcomer's place, and worse in that of the friend beside him.</summary>
    [Fact]
    public void Whoever_has_just_come_makes_way_only_when_the_player_asks_and_nobody_else_could()
    {
        using var stage = new PartyStage(slots: 3);
        stage.StopFight();
        HireOlga(stage);
        stage.HearOf(99);
        stage.Run.Do(world => world.Entities.ForEach<InGamePartyRunner.SlotState>(
            (ref slot) => slot.Level = slot.Order == 2 ? 3 : slot.Level));
        var (newcomer, friend) = (
            PlayerData.UserAdventurer.GetData(stage.Adventurer(2)),
            PlayerData.UserAdventurer.GetData(stage.Adventurer(3)));
        PlayerData.UserAdventurer.Replace(newcomer with { JoinedAt = GameTimer.Now });
        PlayerData.UserAdventurer.Replace(friend with { Adventurer = friend.Adventurer! with { Dps = 100 } });

        stage.Tap("INGAME_PartyInfo_AUTO");
        stage.Run.PlayUntil(() => stage.Run.Screen.Shows("TakePlaces"));
        Assert.True(stage.Run.Screen.Shows(Localizer.GetStringFormat("INGAME_Lineup_KEEP", newcomer.Name)));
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
            return stage.Run.Screen.Shows("Selanei: Good. I have a book to finish.");
        });
        stage.Run.PlayUntil(() => stage.Run.Screen.Texts().Any(text => text.StartsWith("Damage ×")));
    }

    [Fact]
    public void Whomever_the_player_keeps_stays_while_the_guild_places_the_others()
    {
        using var stage = new PartyStage(slots: 3);
        stage.StopFight();
        HireOlga(stage);
        stage.HearOf(99);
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

    /// <summary>Else the player would be asked twice, or send home whom he has just kept.</summary>
    [Fact]
    public void Nobody_presses_anything_while_the_guild_looks_for_places()
    {
        using var stage = new PartyStage(slots: 3);
        stage.StopFight();
        HireOlga(stage);
        stage.HearOf(99);
        var screen = stage.Run.Screen;
        AssertWaits("INGAME_PartyInfo_AUTO", next: "INGAME_PartyInfo_AUTO");
        stage.Run.PlayUntil(() => screen.Shows("TakePlaces"));
        stage.Run.Step(5);
        AssertWaits(Localizer.GetStringFormat("INGAME_Lineup_KEEP", PlayerData.UserAdventurer.GetAll().Single(
            one => screen.Shows(Localizer.GetStringFormat("INGAME_Lineup_KEEP", one.Name))).Name), next: "TakePlaces");

        void AssertWaits(string button, string next)
        {
            var windows = screen.Windows.Count;
            screen.Tap(button);
            stage.Run.Step();
            Assert.Equal((windows, null), (screen.Windows.Count, screen.FindFree(next)));
        }
    }

    [Fact]
    public void Whoever_refuses_one_exchange_has_not_refused_the_other()
    {
        using var stage = new PartyStage(slots: 3);
        stage.StopFight();
        var friend = PlayerData.UserAdventurer.GetData(stage.Adventurer(2));
        foreach (var newcomer in new uint[] { 98, 99 })
            PlayerData.UserAdventurer.AddOrUpdateData(friend with
            {
                Id = newcomer, Adventurer = friend.Adventurer! with { Dps = 90 },
            });
        var before = stage.Run.Read(Lineup.Of).Keeping(friend.Id);
        Lineup Party(params uint[] people) => before.With(before.Slots.Zip(people, (slot, person) => slot with
        {
            UserDungeonAdventurer = before.People.Single(one => one.UserAdventurerId == person),
        }));
        var first = stage.Adventurer(1);
        Assert.True(before.RestOf(Party(first, 98, 99)).IsSameAs(Party(first, friend.Id, 99)));

        // After a return his place waits to be bought back, and until then nothing is better.
        before = before with { Slots = [.. before.Slots.Select(slot => slot with { Enable = slot.SlotId != 3 })] };
        Assert.StartsWith("Once all are back: <good>Party", Party(first, friend.Id, 99).GainSince(before));
    }

    /// <summary>All the levels are in the first party.</summary>
    [Fact]
    public void Whoever_changes_places_reads_where_he_goes_and_what_it_does()
    {
        using var stage = new PartyStage(slots: 8);
        stage.StopFight();
        stage.Run.Do(world => world.Entities.ForEach<InGamePartyRunner.SlotState>(
            (ref slot) => slot.Level = slot.Order == 1 ? 5000 : 1));
        var before = stage.Run.Read(Lineup.Of);
        var after = before.With(before.Slots.Select(slot => slot with
        {
            UserDungeonAdventurer = before.Slots[slot.SlotId switch { 1 => 7, 8 => 0, var same => same - 1 }]
                .UserDungeonAdventurer,
        }));
        Assert.Equal(
            [
                "Galbur moves to party 1, place 1 | Stronger: All damage | ",
                "Tobrin moves to party 2, place 2 |  | Asleep until Lv 10: All damage",
            ],
            after.MovesSince(before).Select(move => string.Join(" | ", move.Where, move.Why, move.Asleep)));
    }

    [Fact]
    public void The_player_gets_the_party_for_gold_when_he_prefers_it()
    {
        using var stage = new PartyStage(slots: 6);
        stage.StopFight();
        HireOlga(stage);
        stage.HearOf(99);
        stage.Run.Do(world => world.Entities.ForEach<InGamePartyRunner.SlotState>(
            (ref slot) => slot.Level = slot.Order is 2 or 3 ? 200 : slot.Level));
        var bishop = stage.Adventurer(5); // what he does for gold needs a higher place
        stage.Tap("INGAME_PartyInfo_AUTO");
        stage.Run.PlayUntil(() => stage.Run.Screen.Shows("TakePlaces"));
        stage.Tap(Localizer.GetString("INGAME_Lineup_GOLD"), "TakePlaces");
        stage.Run.PlayUntil(() => stage.View.Slots.Take(3).Any(slot => slot.UserAdventurerId == bishop));

        stage.Run.Play(5);
        uint[] Places() => [.. stage.View.Slots.Select(slot => slot.UserAdventurerId)];
        var forGold = Places();
        stage.Tap("INGAME_PartyInfo_AUTO");
        stage.Run.PlayUntil(() => stage.Run.Screen.Shows("TakePlaces"));
        stage.Tap("TakePlaces"); // for damage again
        stage.Run.PlayUntil(() => !Places().SequenceEqual(forGold));
    }

    [Fact]
    public void Whoever_makes_the_party_stronger_can_come_along_from_the_gate()
    {
        using var stage = new PartyStage(slots: 2);
        stage.StopFight();
        HireOlga(stage);
        BringOlga(stage);
        stage.Run.PlayUntil(() => stage.Run.Screen.Shows("ChooseWho"));
        Assert.False(stage.Run.Screen.Shows("TakeAlong")); // the next lamp is kept for a friend
        stage.Tap("ChooseWho", "TakePlace 2");
        stage.Run.PlayUntil(() => stage.View.Slots.Any(slot => slot.UserAdventurerId == 99));
    }

    /// <summary>A young guild has several lists, and the last one who comes is soon there.</summary>
    [Theory]
    [InlineData(true, "rare", false)]
    [InlineData(true, "epic", true)]
    [InlineData(false, "rare", true)]
    public void Of_several_who_come_one_after_the_other_the_player_is_asked_only_about_the_last_or_a_great_one(
        bool hasList, string rarity, bool isAsked)
    {
        using var stage = new PartyStage(slots: 6);
        stage.StopFight();
        HireOlga(stage);
        stage.Run.Write(db => db.Execute(
            "UPDATE user_adventurer SET adventurer = json_set(adventurer, '$.rarity', @rarity) WHERE id = 99",
            new { rarity }));
        PlayerData.UserItemBoxes.Update(hasList ? [new() { Id = 1, Item_Box_Id = 301 }] : []);
        BringOlga(stage);
        stage.Run.PlayUntil(() => stage.Run.Screen.Shows("GoOn"));
        Assert.Equal(isAsked, stage.Run.Screen.Shows("ChooseWho"));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_player_can_say_who_makes_way_for_a_newcomer(bool isOnPage)
    {
        using var stage = new PartyStage(slots: 6); // no lamp is left for her
        stage.StopFight();
        HireOlga(stage);
        BringOlga(stage);
        stage.Tap(
        [
            // Whoever has only looked is back on the page.
            .. isOnPage ? ["Details", "ChooseWho", "Close"] : Array.Empty<string>(), "ChooseWho", "TakePlace 1", "GoOn",
        ]);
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
        BringOlga(stage);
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
    /// Nobody has to make way for Olga, and those who have waited for the lamp live in the house: the friend who always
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
        BringOlga(stage);
        if (!isPaidAtOnce)
        {
            stage.Run.PlayUntil(() => stage.Run.Screen.Shows("ChooseWho"));
            Assert.False(stage.Run.Screen.Shows("TakeAlong")); // a young guild is not asked what can wait
            stage.Run.Screen.Tap("Details");
        }
        var join = isPaidAtOnce ? "TakeAlong" : "JoinParty";
        stage.Run.PlayUntil(() => stage.Run.Screen.Shows(join));
        stage.Gold = stage.Cost(4); // the fight goes on while the player reads
        stage.Run.Screen.Tap(join);
        if (!isPaidAtOnce)
        {
            stage.Run.PlayUntil(() => !stage.Run.Screen.Shows(join) && stage.Run.Screen.Shows("Olga"));
            stage.Run.Play(1);
            Assert.Equal(stage.Cost(4), stage.Gold);
            stage.Buy(4);
        }
        stage.Run.PlayUntil(() => stage.View.Slots[3].UserAdventurerId == 99);
        Assert.Equal(98u, NextGuest.Promised?.Id); // he comes after her
        Assert.Equal(6, PlayerData.UserAdventurer.GetAll().Count());
    }

    [Theory]
    [InlineData(3, false)]
    [InlineData(6, true)] // the next lamp is far away
    public void Nobody_makes_way_for_a_guest_who_gets_a_place_of_her_own(int lamps, bool canSwap)
    {
        using var stage = new PartyStage(slots: lamps);
        HireOlga(stage);
        BringOlga(stage);
        stage.Run.PlayUntil(() => PlayerData.UserAdventurer.TryGetData(99, out _));
        bool IsWeighed() => stage.Run.Read(world => Lineup.Of(world).People.Any(one => one.UserAdventurerId == 99));
        Assert.True(IsWeighed());
        NextGuest.Promise(99);
        Assert.Equal(canSwap, IsWeighed());
    }

    /// <summary>The server knows nothing of promises, and would put her in a friend's place.</summary>
    [Fact]
    public void Where_the_guild_finds_no_better_places_nobody_goes_home()
    {
        using var stage = new PartyStage(slots: 2);
        stage.StopFight();
        HireOlga(stage);
        stage.HearOf(99);
        NextGuest.Promise(99);
        uint[] Party() => [.. Enumerable.Range(1, 2).Select(stage.Adventurer)];
        var before = Party();
        stage.Tap("INGAME_PartyInfo_AUTO");
        stage.Run.PlayUntil(() => !stage.Run.Get<FooterUI>().Loaded);
        stage.Run.PlayUntil(() => stage.Run.Get<FooterUI>().Loaded);
        Assert.Equal(before, Party());
        Assert.True(stage.Run.Screen.Shows(Localizer.GetString("INGAME_PartyInfo_AUTOSAME")));
    }

    [Fact]
    public void Whoever_waits_to_be_called_back_can_make_way_as_well()
    {
        using var stage = new PartyStage(slots: 6);
        stage.Run.Change((ref InGamePartyRunner.SlotState slot) => slot.IsEnbale = slot.Order == 1);
        HireOlga(stage);
        BringOlga(stage);
        stage.Run.PlayUntil(() => PlayerData.UserAdventurer.TryGetData(99, out _));
        Assert.Equal(6, stage.Run.Read(world =>
            Companions.Of(world)!.ChoicesFor(PlayerData.UserAdventurer.GetData(99)).Length));
    }

    /// <summary>Strong, rare, and not in the party yet.</summary>
    static void HireOlga(PartyStage stage) => stage.Run.Write(db => db.Execute(
        """
        INSERT INTO user_adventurer (id, user_id, name, adventurer, alchemical_power, mining_power)
        SELECT 99, 1, 'Olga', json_set(adventurer, '$.rarity', 'rare', '$.dps', 90), 500, 100
        FROM user_adventurer LIMIT 1
        """));

    /// <summary>The player meets her at the gate.</summary>
    static void BringOlga(PartyStage stage) => stage.Run.Send(new InGameInventoryItemRunner.GainedMessage(
        [], [new() { Type = "adventurer", Id = 99, Resource_Num = "1" }]));
}
