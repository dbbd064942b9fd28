using OSTREL.InGame;

namespace Tests;

/// <summary>What the adviser names first, with the shipped tables.</summary>
public class AdviserTests
{
    public AdviserTests()
    {
        GameContext.Current = new();
        MasterContent.Load();
    }

    [Theory]
    [InlineData(60, AdviceKind.OpenPlace)] // levels alone would do as much, but another friend grows with them
    [InlineData(45, AdviceKind.RaiseLevels)] // he costs 50
    [InlineData(5, AdviceKind.None)]
    public void Gold_goes_where_it_does_most(double gold, AdviceKind first) =>
        Assert.Equal(first, FirstOf(Standing(gold)));

    [Theory]
    [InlineData(45, AdviceKind.None)]
    [InlineData(60, AdviceKind.OpenPlace)]
    public void Gold_given_for_a_friend_is_kept_for_him(double gold, AdviceKind first) =>
        Assert.Equal(first, FirstOf(Standing(gold) with { AwaitsFriend = true }));

    /// <summary>Gold can always do something. Once the player has to hear what shards are for.</summary>
    [Theory]
    [InlineData(45, true, AdviceKind.TeachFriend)]
    [InlineData(45, false, AdviceKind.RaiseLevels)]
    [InlineData(5, false, AdviceKind.TeachFriend)]
    public void News_of_a_shard_come_first_and_after_that_last(double gold, bool isNews, AdviceKind first)
    {
        var counsel = Adviser.Advise(Standing(gold) with { Pupil = new(1, "Olga", isNews) });
        Assert.Equal((first, isNews || gold > 5), (counsel.Best[0].Kind, counsel.IsDue));
    }

    /// <summary>No tab shows that somebody can be trained.</summary>
    [Theory]
    [InlineData(5, AdviceKind.TrainFriend)]
    [InlineData(1, AdviceKind.None)]
    public void Training_is_named_when_it_does_much(int step, AdviceKind first)
    {
        var guild = Standing(gold: 0);
        Assert.Equal(first, FirstOf(guild with { Seats = [guild.Seats[0] with { Trained = step }] }));
    }

    [Theory]
    [InlineData(true, AdviceKind.TrainFriend)]
    [InlineData(false, AdviceKind.RaiseLevels)]
    public void Whoever_has_never_heard_of_training_does_so_before_he_spends_gold(bool isNews, AdviceKind first)
    {
        var guild = Standing(gold: 45);
        Assert.Equal(first, FirstOf(guild with
        {
            HasTrainingNews = isNews, Seats = [guild.Seats[0] with { Trained = 4 }],
        }));
    }

    [Theory]
    [InlineData(3, AdviceKind.RaiseMaster)]
    [InlineData(0, AdviceKind.RaiseLevels)] // he only watches
    public void Own_levels_pay_for_who_taps_along(double taps, AdviceKind first)
    {
        var guild = Standing(gold: 100);
        Assert.Equal(first, FirstOf(guild with { Seats = [guild.Seats[0]], TapsPerSecond = taps }));
    }

    [Theory]
    [InlineData(0, false)]
    [InlineData(3, true)]
    [InlineData(30, false)]
    public void Who_can_spend_his_gold_in_two_good_ways_decides_himself(double taps, bool hasChoice)
    {
        var guild = Standing(gold: 1e4) with { RaisesTogether = true, TapsPerSecond = taps };
        var counsel = Adviser.Advise(guild with { Seats = [guild.Seats[0] with { Level = 40 }] });
        Assert.True(hasChoice == counsel.HasChoice, string.Join(" ", counsel.Best));
    }

    /// <summary>A great boss has struck everybody, and for some seconds the taps are all that is left.</summary>
    [Fact]
    public void Own_levels_are_no_better_while_the_party_is_out()
    {
        var guild = Standing(gold: 1e5) with { TapsPerSecond = 3 };
        Counsel For(SeatState state) =>
            Adviser.Advise(guild with { Seats = [guild.Seats[0] with { Level = 200, State = state }] });
        Assert.Equal(For(SeatState.Fights).Due, For(SeatState.Struck).Due);
    }

    /// <summary>Whoever reads how much levels do finds just that on the party tab, which counts all who belong to it.</summary>
    [Fact]
    public void Levels_do_no_more_while_somebody_is_out_who_helps_everybody()
    {
        var guild = Standing(gold: 1e4);
        var helper = MasterData.CommonAdventurer.GetAll().Select(guest => guest.AdventurerData!).First(born =>
            guild.Rules.WithParty([SeatOf(born).Fighter], guild.Dungeon.Id) is var rules
            && guild.Seats[0].StrengthFor(rules) > guild.Seats[0].StrengthFor(guild.Rules));
        Seat SeatOf(AdventurerData born) => guild.Seats[0] with
        {
            Adventurer = born, Level = 300, Slot = MasterData.PartySlots.GetAll()[1],
        };
        double GainWhile(SeatState state)
        {
            Seat[] seats = [guild.Seats[0], SeatOf(helper) with { State = state }];
            return Adviser.Advise(guild with
            {
                Seats = seats,
                Rules = guild.Rules.WithParty(
                    seats.Where(seat => seat.State == SeatState.Fights).Select(seat => seat.Fighter), guild.Dungeon.Id),
            }).Best.Single(way => way.Kind == AdviceKind.RaiseLevels).Gain;
        }
        Assert.Equal(GainWhile(SeatState.Fights), GainWhile(SeatState.Struck));
    }

    /// <summary>
    /// The sentence over the fight, the light on the button and the window all speak of the same purchase.
    /// </summary>
    /// <param name="level">Of the one who fights.</param>
    [Theory]
    [InlineData(60, 1, AdviceKind.OpenPlace)] // the newcomer costs 50
    [InlineData(60, 40, AdviceKind.OpenPlace)] // no level can be paid
    [InlineData(5e4, 60, AdviceKind.OpenPlace)] // levels would do more, but he costs next to nothing
    [InlineData(120, 4, AdviceKind.OpenPlace)] // a level does more now, but he grows with all later gold
    [InlineData(45, 1, AdviceKind.RaiseLevels)]
    [InlineData(30, 1, AdviceKind.LearnSkill, 5)]
    [InlineData(2, 1, AdviceKind.None)]
    public void One_purchase_is_praised_everywhere(
        double gold, int level, AdviceKind kind, double lesson = 1e9)
    {
        var guild = Standing(gold) with { Lesson = new("Blaze", 1, lesson) };
        var counsel = Adviser.Advise(guild with { Seats = [guild.Seats[0] with { Level = level }, guild.Seats[1]] });
        Assert.Equal(kind, counsel.Due.Kind);
        Assert.Equal(counsel.Due, counsel.Best.FirstOrDefault(way => way.TakesGold));
    }

    [Theory]
    [InlineData(10, "You can learn Fatal Assault, and have the gold for it.")]
    [InlineData(9, "Raise yourself to level 10 and learn Fatal Assault. You have gold for both.")]
    public void A_skill_is_named_once_it_costs_little(int level, string words)
    {
        var guild = Standing(gold: 900) with
        {
            Seats = [], MasterLevel = (uint)level, Lesson = new("Fatal Assault", 10, 200),
        };
        Assert.Equal(words, AdviceWords.LineOf(Adviser.Advise(guild)));
        Assert.Equal(AdviceKind.None, FirstOf(guild with { Gold = 700 }));
        // He does not hear of the skills that he knows while this one can be had for half of the gold.
        Assert.Equal(
            AdviceKind.LearnSkill, FirstOf(guild with { Gold = 700, Drill = new(Skills: 3, Name: "", Gain: 2.5) }));
    }

    [Theory]
    [InlineData(150, 5000, "You can learn all your skills, and have the gold for it.")]
    [InlineData(149, 1e12, "Level 150 brings all your skills. You can pay for it.")]
    [InlineData(150, 900, "House points: 13. Spend them on your house!")]
    public void After_a_return_all_skills_are_named_at_once(int level, double gold, string words) =>
        Assert.Equal(words, AdviceWords.LineOf(Adviser.Advise(Standing(gold) with
        {
            Seats = [], MasterLevel = (uint)level, Lesson = new("Fatal Assault", 10, 200),
            Refresher = new("", 150, 1000), SkillPoints = 13, HasNewPoints = true,
        })));

    [Fact]
    public void Nobody_is_sent_home_while_his_gold_can_beat_the_boss()
    {
        var stuck = Standing(gold: 0) with { Room = 60, Boss = new(1e5, Pace.BossSeconds), HiddenRelics = 9 };
        Assert.Equal(AdviceKind.GoHome, FirstOf(stuck));
        Assert.True(Adviser.Advise(stuck).IsDue);

        var rich = Adviser.Advise(stuck with { Gold = 1e5 });
        Assert.Equal(
            [AdviceKind.OpenPlace, AdviceKind.GoHome], rich.Best.Select(advice => advice.Kind));
    }

    [Theory]
    [InlineData(0, AdviceKind.None)]
    [InlineData(1e5, AdviceKind.RaiseLevels)] // a boss has shown that it was not enough
    public void Who_spends_his_gold_himself_is_told_only_when_he_asks(double winner, AdviceKind due)
    {
        var counsel = Adviser.Advise(Standing(gold: 45) with
        {
            ChoosesLevels = true, Boss = winner > 0 ? new(winner, Pace.BossSeconds) : null,
        });
        Assert.Equal((due, AdviceKind.RaiseLevels), (counsel.Due.Kind, counsel.Best[0].Kind));
    }

    /// <summary>One press after the other, with as much gold again each time.</summary>
    /// <param name="strong">The level of the first.</param>
    [Theory]
    [InlineData(1, 3)]
    [InlineData(60, 3)] // he has had all of the gold so far
    [InlineData(60, 6)]
    public void Everybody_counts_who_is_raised_together(int strong, int people)
    {
        var first = Standing(gold: 0).Seats[0];
        Seat[] seats =
        [
            .. Enumerable.Range(0, people).Select(place => first with
            {
                Slot = MasterData.PartySlots.GetAll()[place], Level = place == 0 ? strong : 1,
            }),
        ];
        var (rules, together, alone) = (new Rules(), seats, seats);
        double Of(Seat seat) => (double)seat.StrengthFor(rules);
        double Party(Seat[] members) => members.Sum(Of);
        LargeNumber purse = 0;
        for (var gold = 1e3; gold < 1e10; gold *= 3)
        {
            var press = Together.Of(rules, dungeon: 1, together, purse += gold);
            (together, purse) = (press.Members, purse - press.Price);
            var best = Enumerable.Range(0, people).MaxBy(place =>
                (double)(alone[place].RaisedBy(gold, rules).StrengthFor(rules) - alone[place].StrengthFor(rules)));
            alone = [.. alone.Select((seat, place) => place == best ? seat.RaisedBy(gold, rules) : seat)];
        }
        Assert.InRange(together.Max(Of) / Party(together), 0, 0.55);
        Assert.InRange(together.Max(Of) / together.Min(Of), 1, 5);
        Assert.InRange(Party(together) / Party(alone), 0.7, double.PositiveInfinity);
    }

    [Fact]
    public void Whoever_fights_beside_a_legend_still_counts()
    {
        var seats = BesideLegend(times: 3);
        for (var gold = 1e6; gold < 1e13; gold *= 3)
            seats = Together.Of(new(), dungeon: 1, seats, gold).Members;
        var strengths = seats.Select(seat => (double)seat.StrengthFor(new())).ToArray();
        Assert.InRange(strengths.Max() / strengths.Min(), 1, 20);
    }

    /// <summary>Otherwise the large button would be a bad adviser, and everybody can read the rows.</summary>
    [Theory]
    [InlineData(1e9)] // the legend lies behind
    [InlineData(1e11)]
    [InlineData(1e13)] // he is far ahead
    public void No_row_that_can_be_paid_brings_more_than_the_press_for_all(double spent)
    {
        var seats = BesideLegend(times: 5)
            .Select((seat, place) => seat.RaisedBy(place == 2 ? spent : 1e11 / (place + 1), new())).ToArray();
        var rules = new Rules().WithParty(seats.Select(seat => seat.Fighter), dungeon: 1);
        for (var gold = 1e10; gold < 1e14; gold *= 1.1)
        {
            var all = Together.Of(rules, dungeon: 1, seats, gold);
            var gains = seats.Select(seat => (Seat: seat, Leap: seat.NextLeap(gold, rules)))
                .Where(row => row.Leap.Price <= gold)
                .Select(row => Math.Floor((double)PartyGain.Of(rules, 1, seats, row.Seat, row.Leap.Raised)));
            Assert.InRange((double)all.Gain, gains.Append(0).Max(), double.MaxValue);
        }
    }

    static Seat[] BesideLegend(int times)
    {
        var first = Standing(gold: 0).Seats[0];
        var legend = first.Adventurer with { Dps = first.Adventurer.Dps * times };
        return
        [
            .. Enumerable.Range(0, 6).Select(place => first with
            {
                Slot = MasterData.PartySlots.GetAll()[place], Adventurer = place == 2 ? legend : first.Adventurer,
            }),
        ];
    }

    [Fact]
    public void The_price_for_all_stands_still_until_there_is_clearly_more_gold()
    {
        var first = Standing(gold: 0).Seats[0];
        Seat[] seats =
        [
            .. new[] { 60, 25, 1 }.Select((level, place) => first with
            {
                Slot = MasterData.PartySlots.GetAll()[place], Level = level,
            }),
        ];
        var prices = Enumerable.Range(0, 300).Select(step => 1e4 * Math.Pow(1.03, step))
            .Select(gold => (Gold: gold, Price: (double)Together.Of(new(), dungeon: 1, seats, gold).Price)).ToArray();
        Assert.All(prices, now => Assert.InRange(now.Price, now.Gold * 0.25, now.Gold));
        Assert.InRange(prices.Select(now => now.Price).Distinct().Count(), 10, 15);
    }

    /// <summary>Single levels do next to nothing, and would take the gold for which a row does much.</summary>
    [Theory]
    [InlineData(SeatState.Fights)]
    [InlineData(SeatState.IsForSale)] // his price is kept, but not if nothing else could be had
    public void The_press_for_all_waits_for_the_next_leap(SeatState third)
    {
        var guild = Standing(gold: 0);
        Seat[] seats =
        [
            guild.Seats[0] with { Level = 200 },
            guild.Seats[0] with { Slot = MasterData.PartySlots.GetAll()[1], Level = 180 },
            guild.Seats[1] with { Slot = MasterData.PartySlots.GetAll()[2], Level = 190, State = third },
        ];
        Together For(LargeNumber gold) => Together.Of(new(), dungeon: 1, seats, gold);
        var next = seats.Where(seat => seat.IsInParty).Min(seat => seat.NextLeap(gold: 0, new()).Price);
        Assert.Equal((next, 0), (For(next * 0.99).Price, For(next * 0.99).Leaping));
        Assert.Equal((next, 1), (For(next).Price, For(next).Leaping));
    }

    /// <summary>Levels of an epic friend do most. The others' are cheaper, and would take the gold for ever.</summary>
    [Theory]
    [InlineData(1e9, 1e10, true)]
    [InlineData(1e11, 1e10, true)]
    [InlineData(1e9, 1e9, false)] // that would take minutes
    public void The_gold_for_a_near_leap_is_not_asked_for_small_steps(double gold, double income, bool waits)
    {
        var first = Standing(gold: 0).Seats[0];
        var epic = first.Adventurer with { Dps = first.Adventurer.Dps * 100 };
        Seat[] seats =
        [
            .. MasterData.PartySlots.GetAll().Take(6).Select((slot, place) => first with
            {
                Slot = slot, Level = 185 - 10 * place, Adventurer = place == 5 ? epic : first.Adventurer,
            }),
        ];
        var now = Together.Of(new(), dungeon: 1, seats, gold);
        var offer = now.OrNextLeap(new(), dungeon: 1, seats, gold, income, isSaving: false);
        Assert.Equal(waits, offer.Price > gold);
        Assert.Equal(waits, offer.Gain > now.Gain);
        // Nor does the adviser say that all is well.
        var counsel = Adviser.Advise(
            Standing(gold) with { Seats = seats, Income = income, RaisesTogether = true });
        Assert.Equal(waits, counsel.Goal.Kind == AdviceKind.RaiseLevels);
    }

    /// <summary>All the gold would do more for the strongest alone. But it is not he who would be named.</summary>
    [Fact]
    public void The_sixth_friend_goes_before_a_level_that_does_less()
    {
        var guild = Standing(gold: 0);
        Seat SeatOf(int place, int level, int strength) => guild.Seats[place / 5] with
        {
            Slot = MasterData.PartySlots.GetAll()[place], Level = level,
            Adventurer = guild.Seats[0].Adventurer with { Dps = guild.Seats[0].Adventurer.Dps * strength },
        };
        Seat[] seats =
        [
            SeatOf(0, 68, 4), SeatOf(1, 25, 4), SeatOf(2, 45, 40), SeatOf(3, 1, 4), SeatOf(4, 20, 4), SeatOf(5, 1, 16),
        ];
        Assert.Equal(
            AdviceKind.OpenPlace, FirstOf(guild with { Gold = seats[5].PriceFor(guild.Rules) * 1.7, Seats = seats }));
    }

    [Theory]
    [InlineData(1)]
    [InlineData(12)]
    [InlineData(203)]
    [InlineData(1003)] // 47 levels away
    public void The_way_to_a_milestone_is_offered_before_it_can_be_paid(int level)
    {
        var seat = Standing(gold: 0).Seats[0] with { Level = level };
        var (price, raised) = seat.NextLeap(gold: 0, new());
        Assert.Equal(MasterData.PartySlotBoostData.GetNextLevel(slotId: 1, level), raised.Level);
        Assert.All([0.5, 1], part => Assert.Equal((price, raised), seat.NextLeap(price * part, new())));
    }

    [Theory]
    [InlineData(3, "", 2.5, "Level up 3 skills for little gold: 2.5 times the damage while they run.")]
    [InlineData(1, "Blaze", 1.9, "Level up Blaze: 1.9 times the damage while it runs.")]
    [InlineData(1, "Blaze", 1.6, "Reach floor 2 to go home and earn relics. Room 1 of 49.")]
    public void Cheap_levels_of_skills_are_named_when_they_are_felt(
        int skills, string name, double gain, string words) =>
        Assert.Equal(words, AdviceWords.LineOf(Adviser.Advise(
            Standing(gold: 0) with { Drill = new(skills, name, gain) })));

    [Theory]
    [InlineData(true, AdviceKind.FurnishRoom)]
    [InlineData(false, AdviceKind.None)] // he saves them
    public void New_skill_points_are_spoken_of_once(bool areNew, AdviceKind due) => Assert.Equal(
        due, Adviser.Advise(Standing(gold: 0) with { SkillPoints = 10, HasNewPoints = areNew }).Due.Kind);

    [Theory]
    [InlineData(true, AdviceKind.Cure)]
    [InlineData(false, AdviceKind.LineUp)] // he lacks what it takes
    public void Whoever_is_out_is_cured_before_others_move(bool canCure, AdviceKind first)
    {
        var guild = Standing(gold: 0);
        Seat[] seats = [guild.Seats[0], guild.Seats[0] with { State = SeatState.Struck }];
        Assert.Equal(first, FirstOf(guild with { Seats = seats, GainOfAuto = 9, CanCure = canCure }));
    }

    [Fact]
    public void After_a_return_friends_are_called_before_gold_or_points_do_anything_else()
    {
        var guild = Standing(gold: 50) with { TapsPerSecond = 9, RelicPoints = 1e9, HiddenRelics = 9 };
        var waiting = guild.Seats[1] with { State = SeatState.Waits };
        Assert.Equal(AdviceKind.CallFriends, FirstOf(guild with { Seats = [guild.Seats[0], waiting] }));
    }

    [Theory]
    [InlineData(5, 3.5, AdviceKind.CallFriends)]
    [InlineData(6, 3.5, AdviceKind.RaiseLevels)]
    [InlineData(6, 5, AdviceKind.CallFriends)] // it hardly feels the price
    public void A_full_party_looks_what_does_more(int fighting, double prices, AdviceKind first)
    {
        var guild = Standing(gold: 0);
        var (strong, waiting) = (
            guild.Seats[0].Adventurer with { Dps = 30 },
            guild.Seats[1] with { State = SeatState.Waits, Slot = MasterData.PartySlots.GetAll()[9] });
        Assert.Equal(first, FirstOf(guild with
        {
            Gold = waiting.PriceFor(guild.Rules) * prices,
            Seats = [.. Enumerable.Repeat(guild.Seats[0] with { Adventurer = strong, Level = 250 }, fighting), waiting],
        }));
    }

    /// <summary>Whoever follows the advice raises one after the other, not one alone.</summary>
    [Fact]
    public void Levels_leave_gold_for_others()
    {
        var guild = Standing(gold: 1e10);
        guild = guild with
        {
            Seats = [.. Enumerable.Range(0, 3).Select(place => guild.Seats[0] with
            {
                Slot = MasterData.PartySlots.GetAll()[place],
            })],
        };
        var raised = new HashSet<int>();
        while (Adviser.Advise(guild).Best
            .FirstOrDefault(way => way.Kind == AdviceKind.RaiseLevels) is { Slot: > 0 } way)
        {
            raised.Add(way.Slot);
            var (seats, seat) = (guild.Seats.ToArray(), guild.Seats[way.Slot - 1]);
            seats[way.Slot - 1] = seat with { Level = seat.Level + way.Count };
            guild = guild with
            {
                Seats = seats, Gold = guild.Gold - seat.PriceUpTo(seat.Level + way.Count, guild.Rules),
            };
        }
        Assert.InRange(raised.Count, 2, 3);
    }

    [Fact]
    public void The_boss_is_called_back_when_the_party_beats_him_alone()
    {
        var guild = Standing(gold: 0) with { Boss = new(10, Pace.BossSeconds) };
        Assert.Equal(AdviceKind.FightBoss, FirstOf(guild));
        var rallied = new Rules { Moment = new() { AllADDmgSkillEffect = 1e6 } };
        Assert.NotEqual(
            AdviceKind.FightBoss, FirstOf(guild with { Boss = new(1e6, Pace.BossSeconds), Rules = rallied }));
    }

    /// <summary>The boss strikes down one after the other, and only one of the party does much.</summary>
    [Theory]
    [InlineData(1, true)]
    [InlineData(30, false)]
    public void Nobody_is_promised_a_victory_that_needs_luck(int strongest, bool isSure)
    {
        var boss = MasterData.Monster.GetAll().First(
            one => one is { AtkTrigger: 5, AtkLimit: 2 } && MasterData.MonsterAttack.TryGetData(
                one.AttackPattern1Id, out var attack) && attack.Target == 1);
        var fighters = Enumerable.Range(0, 6).Select(
            place => (Party: 1, Share: (place == 0 ? strongest : 1) / (strongest + 5.0))).ToArray();
        var usual = BossFight.SecondsOfParty(boss, Pace.BossSeconds, new(Parties: 1, Fighters: 6));
        var guild = Standing(gold: 0);
        var needs = Adviser.Advise(guild with { Boss = new(1e3, usual) }).BossNeeds;
        var counsel = Adviser.Advise(guild with
        {
            Boss = new(1e3 / needs * 0.75, usual)
            {
                LeastSeconds = BossFight.SecondsInBadLuck(boss, Pace.BossSeconds, fighters),
            },
        });
        Assert.Equal((AdviceKind.FightBoss, isSure), (counsel.Due.Kind, double.IsInfinity(counsel.Due.Gain)));
    }

    /// <summary>One level brings ×1.2, and four more for some gold together ×3.4.</summary>
    [Theory]
    [InlineData(5, 200, 0, "1.2", true)]
    [InlineData(5, 200, 3, "1.2", true)] // that takes too long
    [InlineData(5, 200, 15, "3.4", false)]
    [InlineData(50, 1e5, 0, "1.3", true)]
    [InlineData(50, 1e5, 1e3, "1.8", false)]
    public void Gold_is_kept_for_what_does_much_more_in_a_moment(
        int level, double gold, double income, string gain, bool isDue)
    {
        var guild = Standing(gold) with { Income = income };
        var counsel = Adviser.Advise(guild with { Seats = [guild.Seats[0] with { Level = level }] });
        Assert.Equal((gain, isDue), (AdviceWords.Times(counsel.Best[0].Gain), counsel.IsDue));
    }

    /// <summary>The gold at hand would bring ×2 at once, but then the player would have to begin anew.</summary>
    [Fact]
    public void Whoever_has_nearly_enough_for_one_of_the_first_six_keeps_it()
    {
        Counsel With(double gold) => Adviser.Advise(Standing(gold) with { Income = 2.5 });
        Assert.Equal(AdviceKind.OpenPlace, With(45).Goal.Kind);
        Assert.True(With(46).LeavesTrue(With(45)));
        Assert.False(With(100).LeavesTrue(With(45))); // it is enough
    }

    /// <summary>The gold lasts for the levels now, and waits for somebody else.</summary>
    [Fact]
    public void Nobody_waits_any_longer_for_levels_that_he_can_pay()
    {
        static Counsel WaitFor(AdviceKind kind, int slot) =>
            new([new(kind, Gain: 1.6, Count: 1, slot) { IsSoon = true }], IsDue: false, Aim: null, BossNeeds: 0);
        Assert.False(WaitFor(AdviceKind.OpenPlace, 6).LeavesTrue(WaitFor(AdviceKind.RaiseLevels, 5)));
    }

    /// <summary>The income of a moment decides nothing once he saves.</summary>
    [Theory]
    [InlineData(false, AdviceKind.None)]
    [InlineData(true, AdviceKind.OpenPlace)]
    public void Whoever_saves_for_a_friend_goes_on_when_gold_comes_slowly(bool isSaving, AdviceKind goal)
    {
        var guild = Standing(gold: 10) with { Income = 0.7, SavesForFriend = isSaving };
        Assert.Equal(goal, Adviser.Advise(guild).Goal.Kind);
    }

    [Fact]
    public void Nobody_is_told_to_wait_for_a_friend_whom_he_can_pay()
    {
        var guild = Standing(gold: 0);
        foreach (var level in Enumerable.Range(1, 30))
            for (var gold = 50; gold < 400; gold += 10)
                Assert.NotEqual(AdviceKind.OpenPlace, Adviser.Advise(guild with
                {
                    Gold = gold, Income = 10, Seats = [guild.Seats[0] with { Level = level }, guild.Seats[1]],
                }).Goal.Kind);
    }

    /// <summary>The boss wants a party twice as strong. Only what is enough is named.</summary>
    [Theory]
    [InlineData(3, 3, 0, AdviceKind.UseSkills)]
    [InlineData(1, 3, 0, AdviceKind.FillMp)]
    [InlineData(1.3, 1.3, 0, AdviceKind.None)]
    [InlineData(1.3, 1.3, 9, AdviceKind.FightBoss)]
    [InlineData(3, 3, 0, AdviceKind.UseSkills, true)] // but he has not asked
    [InlineData(1.3, 1.3, 9, AdviceKind.None, true)]
    public void What_the_player_can_do_is_named_where_it_beats_the_boss(
        double skills, double withDrink, double taps, AdviceKind first, bool isHere = false)
    {
        var guild = Standing(gold: 0);
        var needs = Adviser.Advise(guild with { Boss = new(1e3, Pace.BossSeconds) }).BossNeeds;
        var counsel = Adviser.Advise(guild with
        {
            SkillGain = skills, FullSkillGain = withDrink, TapsPerSecond = taps, MasterLevel = 10,
            Boss = new(1e3 / needs * 2, Pace.BossSeconds, isHere),
        });
        Assert.Equal(
            (first, !isHere && first != AdviceKind.None), (counsel.Best.FirstOrDefault().Kind, counsel.IsDue));
    }

    [Theory]
    [InlineData(12, 1, 2, 1, 38, 0)] // the way home, from the first room on
    [InlineData(50, 1, 3, 1, 49, 10)] // it is open, and two floors count when he returns from the third
    [InlineData(60, 99, 3, 14, 52, 0)] // after a deep journey it opens later
    public void There_is_always_an_aim(int room, int paid, int floor, int place, int left, int points)
    {
        var home = paid > 50 ? 112 : 50;
        var aim = Adviser.Advise(Standing(gold: 0) with { Room = room, PaidRoom = paid, HomeRoom = home }).Aim;
        Assert.Equal(new Aim(floor, place, left, points), aim);
    }

    /// <summary>The next points are worth a few minutes. After that the way home is worth more.</summary>
    [Theory]
    [InlineData(60, 11, false, "Home from floor 3: 10 more house points. Room 11 of 49.")]
    [InlineData(60, 16, false, "Floor 3 can wait. Go home: you are soon back here, and stronger.")]
    [InlineData(60, 10, true, "Floor 3 can wait. Go home: you are soon back here, and stronger.")] // he has bought something
    [InlineData(95, 30, false, "Home from floor 3: 10 more house points. Room 46 of 49.")]
    [InlineData(30, 60, false, "Reach floor 2 to go home and earn relics. Room 30 of 49.")]
    public void Whoever_gets_on_slowly_hears_of_home(int room, double seconds, bool isTired, string line) =>
        Assert.Equal(line, AdviceWords.LineOf(Adviser.Advise(
            Standing(gold: 0) with { Room = room, SecondsPerRoom = seconds, IsTired = isTired })));

    /// <summary>The line over the fight and the first row of the window say the same.</summary>
    [Theory]
    [InlineData(false, AdviceKind.GoHome)]
    [InlineData(true, AdviceKind.DiscoverRelic)]
    public void Home_comes_first_unless_the_player_has_just_been_there(bool hasJustReturned, AdviceKind first) =>
        Assert.Equal(first, FirstOf(Standing(gold: 0) with
        {
            Room = 60, SecondsPerRoom = 16, HiddenRelics = 1, RelicPoints = 1e3, HasJustReturned = hasJustReturned,
        }));

    [Fact]
    public void Home_is_named_with_what_its_relics_bring() => Assert.Matches(
        @"^Floor 3 can wait. Go home: you are soon back here, [\d.]+ times as strong\.$",
        AdviceWords.LineOf(Adviser.Advise(
            Standing(gold: 0) with { Room = 60, SecondsPerRoom = 16, HiddenRelics = 9 })));

    /// <summary>A relic found at home is as good in the next journey.</summary>
    [Fact]
    public void What_can_wait_keeps_nobody_from_going_home()
    {
        var counsel = Adviser.Advise(
            Standing(gold: 0) with { Room = 60, SecondsPerRoom = 16, HiddenRelics = 1, RelicPoints = 1e3 });
        Assert.Contains(counsel.Best, advice => advice is { Kind: AdviceKind.DiscoverRelic, Gain: >= 1.5 });
        Assert.True(counsel.Aim!.Value.IsFar);
    }

    [Fact]
    public void The_pace_is_that_of_the_last_rooms_and_begins_anew_with_the_journey()
    {
        static TimeSpan At(int seconds) => TimeSpan.FromSeconds(seconds);
        var pace = default(RoomPace).Enter(10, At(5)).Enter(11, At(15)).Enter(13, At(515)) // a boss was lost
            .Enter(14, At(535));
        Assert.Equal((10, 30), (pace.SecondsAt(At(540)), pace.SecondsAt(At(775))));
        Assert.Equal(20, pace.SecondsAt(At(540), isSlow: true)); // one fast room changes nobody's mind, nor a slow one
        Assert.Equal(1, pace.Enter(2, At(700)).SecondsAt(At(708)));
        // New relics have made the party six times as strong.
        Assert.Equal(0, pace.Grow(10, At(520)).Grow(60, At(525)).SecondsAt(At(525)));
    }

    [Fact]
    public void One_line_tells_what_nobody_should_miss_and_else_the_aim()
    {
        Assert.Equal("Reach floor 2 to go home and earn relics. Room 12 of 49.", LineFor(gold: 0));
        Assert.Matches(@"^Level Tobrin up by \d: the party deals [\d.]+ times the damage\.$", LineFor(gold: 450));

        static string LineFor(double gold) => AdviceWords.LineOf(Adviser.Advise(
            Standing(gold) with { Room = 12, Seats = [Standing(gold).Seats[0]] }));
    }

    [Fact]
    public void The_level_for_a_skill_is_asked_for_until_it_is_reached()
    {
        static Counsel Learn(int level) => new(
            [new(AdviceKind.LearnSkill, Gain: 0, level, Name: "Fatal Assault")], IsDue: true, Aim: null, BossNeeds: 0);
        Assert.True(Learn(10).LeavesTrue(Learn(10)));
        Assert.False(Learn(0).LeavesTrue(Learn(10)));
        Assert.False(Learn(0).SaysTheSameAs(Learn(10)));
    }

    /// <summary>Otherwise the sentence would go on praising the small levels while large ones can be had.</summary>
    [Theory]
    [InlineData(1.4, true)]
    [InlineData(1.56, false)]
    public void Levels_are_advised_until_the_gold_lasts_for_much_better_ones(double gain, bool staysTrue)
    {
        static Counsel Raise(int slot, double gain) => new(
            [new(AdviceKind.RaiseLevels, gain, Count: 5, slot)], IsDue: true, Aim: null, BossNeeds: 0);
        Assert.Equal(staysTrue, Raise(1, gain).LeavesTrue(Raise(2, 1.3)));
    }

    static AdviceKind FirstOf(GuildStanding guild) => Adviser.Advise(guild).Best.FirstOrDefault().Kind;

    /// <summary>One friend fights, and the next one waits to be called.</summary>
    static GuildStanding Standing(double gold)
    {
        var people = MasterData.CommonAdventurer.GetAll().OrderBy(guest => guest.PartySlotId).ToArray();
        Seat SeatOf(int place, SeatState state) => new(
            MasterData.PartySlots.GetAll()[place], 1, "Tobrin", people[place].AdventurerData!, Proficiency: 1, state);
        return new()
        {
            Rules = new(), Dungeon = MasterData.Dungeon.GetData(1),
            Seats = [SeatOf(0, SeatState.Fights), SeatOf(1, SeatState.IsForSale)], Gold = gold, Room = 1, PaidRoom = 1,
            HomeRoom = 50,
        };
    }
}
