using OSTREL.Database;
using OSTREL.InGame;
using OSTREL.Localization;

namespace Tests;

/// <summary>What Auto makes of guilds that came about by chance, with the shipped tables.</summary>
public sealed class BestPartyTests
{
    readonly Rules rules;
    readonly DungeonData dungeon;

    public BestPartyTests()
    {
        GameContext.Current = new();
        MasterContent.Load();
        (rules, dungeon) = (new(), MasterData.Dungeon.GetData(1));
    }

    /// <summary>Who belongs to a guild, and the levels of its places.</summary>
    sealed record Guild(UserDungeonAdventurerData[] People, string[] Levels)
    {
        /// <summary>As if all had the same trade and only their strength differed.</summary>
        public UserDungeonAdventurerData[] Alike(Func<int, int> strengthOf)
        {
            var born = People[0].UserAdventurerData!;
            return
            [
                .. People.Select((one, place) => new UserDungeonAdventurerData
                {
                    UserAdventurerData = born with
                    {
                        Id = one.UserAdventurerId,
                        Adventurer = born.Adventurer! with { Dps = strengthOf(place) },
                    },
                }),
            ];
        }

        public UserDungeonPartySlotData[] Party(params UserDungeonAdventurerData[] members) =>
        [
            .. members.Select((member, place) => new UserDungeonPartySlotData
            {
                SlotId = place + 1, Enable = true, Level = Levels[place], UserDungeonAdventurer = member,
            }),
        ];
    }

    [Fact]
    public void A_second_press_moves_nobody_and_the_first_costs_nothing() => Assert.All(Guilds(), guild =>
    {
        var before = guild.Party(guild.People[..6]);
        var after = Auto(before, guild.People);
        Assert.Equal(after, Auto(after, guild.People));
        Assert.True(Strength(after) > 0.999 * Strength(before)); // the player sees their sum
        Assert.True(Worth(after) > 0.999 * Worth(before)); // gold in a second
    });

    [Fact]
    public void A_party_for_gold_gets_more_from_each_enemy_and_no_less_in_a_second()
    {
        var richer = 0;
        Assert.All(Guilds(), guild =>
        {
            var before = guild.Party(guild.People[..6]);
            var after = Auto(before, guild.People, Benefit.Gold);
            Assert.Equal(after, Auto(after, guild.People, Benefit.Gold));
            Assert.True(Gold(after) > 0.999 * Gold(before));
            Assert.True(Worth(after) > 0.999 * Worth(before));
            richer += Gold(after) > 1.05 * Gold(Auto(before, guild.People)) ? 1 : 0;
        });
        Assert.True(richer > 2);
    }

    /// <summary>Two newcomers come through the gate one after the other.</summary>
    [Fact]
    public void Nobody_is_offered_the_place_of_whoever_has_just_taken_it_and_is_stronger() =>
        Assert.All(Guilds(), guild =>
        {
            var people = guild.Alike(place => place switch { 6 => 300, 7 => 200, _ => 10 });
            var (first, second) = (people[6].UserAdventurerData!, people[7].UserAdventurerData!);
            Companions party = new(Run: 1, rules, dungeon, guild.Party(people[..6]));
            var taken = party.RoomFor(first)!.Place;
            Assert.Equal(taken, party.RoomFor(second)!.Place);
            Assert.NotEqual(taken, party.With(first, taken).RoomFor(second)?.Place);
        });

    [Theory]
    [InlineData(40, 42, 1)] // the player would not feel the difference
    [InlineData(10, 300, 2)]
    [InlineData(5, 60, 2)] // the other one would be missed
    public void Whoever_has_just_come_is_proposed_to_make_way_only_if_clearly_the_weakest(
        int strength, int newcomer, int proposed) =>
        Assert.All(Guilds(), guild =>
        {
            var people = guild.Alike(place => place switch { 0 => 40, 1 => strength, _ => newcomer });
            people[1] = people[1] with
            {
                UserAdventurerData = people[1].UserAdventurerData! with { JoinedAt = GameTimer.Now },
            };
            Companions party = new(
                Run: 1, rules, dungeon, [.. guild.Party(people[..2]).Select(slot => slot with { Level = "5" })]);
            Assert.Equal(proposed, party.ChoicesFor(people[6].UserAdventurerData!)[0].Place);
            Assert.Equal(proposed == 2, party.RoomFor(people[6].UserAdventurerData!) is not null);
        });

    [Theory]
    [InlineData(1e9, 10, 300, "PARTY_LAMP_LIGHT")] // nobody has to make way
    [InlineData(0, 10, 300, "PARTY_SWAP")]
    [InlineData(0, 1000, 300, "PARTY_LAMP_WAIT")]
    [InlineData(1e9, 1000, 1, null)] // the friend who waits for that lamp is better
    public void What_strengthens_the_party_soonest_is_recommended(double gold, int party, int newcomer, string? way) =>
        Assert.All(Guilds(), guild =>
        {
            var people = guild.Alike(place => place == 6 ? newcomer : party);
            Companions companions = new(Run: 1, rules, dungeon, guild.Party(people[..4])) { Gold = gold };
            var ways = companions.WaysFor(people[6].UserAdventurerData!);
            Assert.Equal(way is null ? null : Localizer.GetString(way), ways.Best?.Words);
            // A young guild is asked nothing else, and nothing that can wait.
            Assert.Equal(
                way is null or "PARTY_LAMP_WAIT" ? [] : [Localizer.GetString(way)],
                WordsOf(ways.Clearest));
            // Of somebody great it hears one answer, whatever he is good for.
            Assert.Equal([Localizer.GetString(way ?? "PARTY_SWAP")], WordsOf(ways.Foremost));
        });

    static IEnumerable<string> WordsOf(Companions.Ways ways) =>
        new[] { ways.Join, ways.Swap }.OfType<Companions.Way>().Select(way => way.Words);

    /// <summary>The second one's best place is the first friend's, whom nobody is advised to send home.</summary>
    [Fact]
    public void The_second_great_newcomer_can_fight_at_once_as_well()
    {
        var (dice, newcomers) = (new Random(2), new OSTREL.Generator.Newcomers());
        var friends = MasterData.CommonAdventurer.GetAll().Select(friend => friend.AdventurerData).ToArray();
        Assert.All(Enumerable.Range(0, 50), _ =>
        {
            Companions party = new(Run: 1, rules, dungeon,
            [
                .. new[] { friends[0], friends[1], Great() }.Select((born, place) => new UserDungeonPartySlotData
                {
                    SlotId = place + 1, Enable = true, Level = place == 0 ? "5" : "1", UserDungeonAdventurer = new()
                    {
                        UserAdventurerData = new() { Id = (uint)place + 1, ProficiencyNum = 1, Adventurer = born },
                    },
                }),
            ]);
            var ways = party.WaysFor(new() { Id = 99, ProficiencyNum = 1, Adventurer = Great() });
            Assert.Equal([Localizer.GetString("PARTY_SWAP")], WordsOf(ways.Foremost));
            Assert.StartsWith("×1.", ways.Foremost.Swap!.Worth);
        });

        AdventurerData Great() => newcomers.Create(AdventurerType.Rarity.epic, dice);
    }

    /// <summary>Some legends strike lightly, but twice as often.</summary>
    [Fact]
    public void Every_legend_is_worth_a_place_among_the_first_six()
    {
        Companions party = new(Run: 1, rules, dungeon,
        [
            .. MasterData.CommonAdventurer.GetAll().Take(6).Select((friend, place) => new UserDungeonPartySlotData
            {
                SlotId = place + 1, Enable = true, Level = $"{150 - 20 * place}", UserDungeonAdventurer = new()
                {
                    UserAdventurerData = new()
                    {
                        Id = (uint)place + 1, ProficiencyNum = 1, Adventurer = friend.AdventurerData,
                    },
                },
            }),
        ]);
        var (dice, newcomers) = (new Random(2), new OSTREL.Generator.Newcomers());
        Assert.All(Enumerable.Range(0, 50), _ => Assert.True(party.BestRoomFor(new()
        {
            Id = 99, ProficiencyNum = 1, Adventurer = newcomers.Create(AdventurerType.Rarity.legend, dice),
        })!.Gain > 1.5));
    }

    [Fact]
    public void Whoever_only_brings_gold_is_offered_a_place_but_not_advised()
    {
        var friends = MasterData.CommonAdventurer.GetAll().Select(friend => new UserAdventurerData
        {
            Id = friend.Id, ProficiencyNum = 1, Adventurer = friend.AdventurerData,
        }).ToArray();
        var bishop = friends.First(friend => friend.Adventurer!.Job == "bis");
        Companions party = new(Run: 1, rules, dungeon,
        [
            .. friends.Except([bishop]).Take(6).Select((friend, place) => new UserDungeonPartySlotData
            {
                SlotId = place + 1, Enable = true, Level = "15", UserDungeonAdventurer = new()
                {
                    UserAdventurerData = friend,
                },
            }),
        ]);
        var ways = party.WaysFor(bishop);
        Assert.Equal(("gold", null), (ways.Swap?.Icon, ways.Best));
    }

    [Fact]
    public void Whoever_is_out_for_a_moment_keeps_his_place_and_gets_no_better_one() =>
        Assert.All(Guilds().Index(), one =>
        {
            var (number, guild) = one;
            var before = guild.Party(guild.People[..6]);
            var best = Auto(before, guild.People);
            Assert.Equal(Struck(best), Auto(Struck(best), guild.People));
            // Blows as heavy, but perhaps fewer of them.
            Assert.True(Damage(Auto(Struck(before), guild.People)) > 0.7 * Damage(Struck(before)));

            UserDungeonPartySlotData[] Struck(UserDungeonPartySlotData[] party) =>
            [
                .. party.Select((slot, place) => place != number % 6 ? slot : slot with
                {
                    UserDungeonAdventurer = slot.UserDungeonAdventurer! with { StatusId = 1 },
                }),
            ];
        });

    [Fact]
    public void No_good_party_is_taken_apart() => Assert.All(Guilds(), guild =>
    {
        var few = guild.People[..5];
        var best = (from one in few from two in few from three in few
                    where one != two && two != three && three != one
                    select guild.Party(one, two, three)).MaxBy(Worth)!;
        Assert.True(Worth(Auto(best, few)) > 0.98 * Worth(best)); // it also looks at who strikes slowly
    });

    /// <summary>
    /// The player would be worse off with a stronger one: bosses are what stops a party, and some guilds live by their
    /// master's own strikes.
    /// </summary>
    [Theory]
    [InlineData(17, 1)]
    [InlineData(3, 2000)]
    public void Whoever_is_good_at_what_counts_makes_no_way_for_a_stronger_one(
        int skill, int masterLevel) => Assert.All(Guilds(), guild =>
    {
        var people = guild.Alike(place => place < 6 ? 30 : 90);
        var hunter = people[5].UserAdventurerData!;
        people[5] = new()
        {
            UserAdventurerData = hunter with
            {
                Adventurer = hunter.Adventurer!.WithSkill(
                    1, new() { SkillIndex = 1, SkillId = (uint)skill, BaseEffectParam = 9 }),
            },
        };
        var before = guild.Party(people[..6]);
        var after = Auto(before, people, masterLevel: masterLevel);
        Assert.True(Bosses(after) > 0.999 * Bosses(before));
        Assert.True(masterLevel == 1 || Taps(after) > 0.999 * Taps(before));
    });

    [Theory]
    [InlineData(32, true)]
    [InlineData(90, false)]
    public void Friends_stay_until_somebody_much_stronger_comes(int strength, bool stay) =>
        Assert.All(Guilds(), guild =>
        {
            var people = guild.Alike(place => place < 6 ? 30 : strength);
            var after = Auto(guild.Party(people[..6]), people);
            Assert.Equal(stay, people[..6].All(friend => after.Any(slot => slot.UserDungeonAdventurer == friend)));
        });

    /// <summary>Of two friends, one is the first, who always stays.</summary>
    [Theory]
    [InlineData(12, false)] // worth a move among old friends
    [InlineData(300, true)]
    public void Whoever_has_just_come_makes_way_only_for_somebody_much_stronger(int strength, bool makesWay) =>
        Assert.All(Guilds(), guild =>
        {
            var people = guild.Alike(place => place == 6 ? strength : place < 2 ? 10 : 1);
            var friend = people[1].UserAdventurerData! with { JoinedAt = GameTimer.Now };
            people[1] = new() { UserAdventurerData = friend };
            var after = Auto([.. guild.Party(people[..2]).Select(slot => slot with { Level = "5" })], people);
            Assert.Equal(makesWay, after.Any(slot => slot.UserDungeonAdventurer == people[6]));
        });

    /// <summary>Nobody strikes as hard from another place as whoever leads the second party.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_has_just_taken_the_lead_gives_it_away_only_when_the_player_asks(bool isAsked) =>
        Assert.All(Guilds(), guild =>
        {
            var people = guild.Alike(place => place == 6 ? 1 : 40);
            people[6] = new()
            {
                UserAdventurerData = people[6].UserAdventurerData! with { JoinedAt = GameTimer.Now },
            };
            var party = (guild with { Levels = [.. guild.Levels.Select(_ => "10"), "100"] }).Party(people[..7]);
            Assert.Equal(
                isAsked, Auto(party, people, isAsked: isAsked)[6].UserDungeonAdventurer != people[6]);
        });

    /// <summary>A great newcomer takes one place, and those who are only a little better take none.</summary>
    [Fact]
    public void One_great_newcomer_sends_nobody_else_home() => Assert.All(Guilds(), guild =>
    {
        var people = guild.Alike(place => place < 6 ? 30 : place == 6 ? 300 : 31);
        var after = Auto(guild.Party(people[..6]), people);
        Assert.Equal(5, after.Count(slot => people[..6].Contains(slot.UserDungeonAdventurer)));
    });

    /// <summary>How much it brings is told once, for the whole party.</summary>
    [Fact]
    public void The_reasons_for_an_exchange_contradict_neither_the_total_nor_each_other() =>
        Assert.All(Guilds(), guild =>
        {
            Lineup before = new(rules, dungeon, guild.Party(guild.People[..6]), guild.People);
            foreach (var (place, newcomer) in guild.People[6..].Index())
            {
                var after = before.With(guild.Party(
                    [.. guild.People[..place], newcomer, .. guild.People[(place + 1)..6]]));
                var exchange = after.ExchangesSince(before).Single();
                var (gained, lost) = (
                    after.WhyComes(exchange, Benefit.Damage), before.WhyStays(exchange.Comes, exchange.Goes));
                Assert.DoesNotContain('×', gained + lost);
                Assert.DoesNotContain(lost.Split(": ")[^1], gained.Split(": ")[1..]);
            }
        });

    static IEnumerable<Guild> Guilds()
    {
        var chance = new Random(1);
        var born = MasterData.CommonAdventurer.GetAll().Select(person => person.AdventurerData).ToArray();
        return Enumerable.Range(0, 20).Select(_ => new Guild(
            [
                .. Enumerable.Range(1, 12).Select(id => new UserDungeonAdventurerData
                {
                    UserAdventurerData = new()
                    {
                        Id = (uint)id, ProficiencyNum = 1,
                        Adventurer = born[chance.Next(born.Length)] with { Dps = chance.Next(10, 40) },
                    },
                }),
            ],
            [.. Enumerable.Range(0, 6).Select(_ => $"{chance.Next(1, 30) * 10}")])).ToArray();
    }

    /// <summary>Whoever stands in the party is there as he is now.</summary>
    UserDungeonPartySlotData[] Auto(
        UserDungeonPartySlotData[] party, UserDungeonAdventurerData[] people, Benefit aim = Benefit.Damage,
        int masterLevel = 1, bool isAsked = false)
    {
        var members = party.Select(slot => slot.UserDungeonAdventurer!).ToDictionary(one => one.UserAdventurerId);
        var known = people.Select(one => members.GetValueOrDefault(one.UserAdventurerId, one));
        return
        [
            .. BestParty.Search(rules, dungeon, masterLevel, party, known, new() { Aim = aim, IsAsked = isAsked })
                .Last().OrderBy(slot => slot.SlotId),
        ];
    }

    LargeNumber Strength(UserDungeonPartySlotData[] party) => BestParty.WorthOf(rules, dungeon, party).Damage;
    LargeNumber Bosses(UserDungeonPartySlotData[] party) => BestParty.WorthOf(rules, dungeon, party).Bosses;
    LargeNumber Taps(UserDungeonPartySlotData[] party) => BestParty.WorthOf(rules, dungeon, party).Taps;
    LargeNumber Damage(UserDungeonPartySlotData[] party) =>
        Pace.DamageOfParty(rules.WithParty(Fighter.In(party), dungeon.Id), party, dungeon, isBoss: false);
    LargeNumber Gold(UserDungeonPartySlotData[] party) =>
        rules.WithParty(Fighter.In(party), dungeon.Id).AllGold();
    LargeNumber Worth(UserDungeonPartySlotData[] party) => Damage(party) * Gold(party);
}
