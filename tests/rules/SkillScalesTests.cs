using OSTREL.Database;
using static OSTREL.Common.SkillEffectType;

namespace Tests;

/// <summary>Skills of all kinds on the same scales, with the shipped tables: three good humans and an elf.</summary>
public sealed class SkillScalesTests
{
    readonly UserDungeonPartySlotData[] party;
    readonly SkillScales scales;

    public SkillScalesTests()
    {
        GameContext.Current = new();
        MasterContent.Load();
        party = [Place(1, "human"), Place(2, "human"), Place(3, "human"), Place(4, "elf")];
        scales = new(new(), MasterData.Dungeon.GetData(1), party, masterLevel: 10);
    }

    [Theory]
    [InlineData(all_damage, 1.2, Benefit.Damage, 0.2, 0.2)] // though he has one like it already
    [InlineData(nemesis_damage, 1.2, Benefit.Damage, 0.1, 0.1)]
    [InlineData(tap_damage, 1.2, Benefit.Damage, 0.005, 0.15)]
    [InlineData(human_damage, 1.2, Benefit.Damage, 0.01, 0.19)]
    [InlineData(dwarf_damage, 1.2, Benefit.Damage, 0, 0)]
    [InlineData(bash_chance, 0.05, Benefit.Damage, 0.03, 0.05)]
    [InlineData(all_gold, 1.2, Benefit.Gold, 0.2, 0.2)]
    [InlineData(nemesis_gold, 1.2, Benefit.Gold, 0.01, 0.19)]
    [InlineData(max_mp_cap, 20, Benefit.None, 0, 0)]
    public void A_skill_is_worth_what_the_whole_party_gains(
        SkillEffectType effect, double strength, Benefit benefit, double least, double most)
    {
        var owner = party[0].UserDungeonAdventurer!.UserAdventurerData!;
        var worth = scales.OfSkill(owner, place: 1, effect, strength);
        Assert.Equal(benefit, worth.Benefit);
        Assert.InRange(worth.Share, least - 1e-4, most + 1e-4);
    }

    [Fact]
    public void Each_skill_of_the_guild_master_helps_while_it_runs() => Assert.All(
        [
            (ActiveSkillType.FatalAssault, 2.5, 0.1), (ActiveSkillType.GoldenTouch, 2, 0),
            (ActiveSkillType.Blaze, 3, 0), (ActiveSkillType.Rally, 2, 1.5), (ActiveSkillType.MirrorBlade, 15, 0),
        ],
        ((ActiveSkillType Type, double First, double Second) skill) =>
            Assert.InRange(scales.OfActive(skill.Type, skill.First, skill.Second).Share, 0.02, 4));

    /// <summary>Of the same dearest points, one relic may bring far more than another.</summary>
    [Theory]
    [InlineData("all_damage", Benefit.Damage, 0.4, 3)]
    [InlineData("max_mp_cap", Benefit.Damage, 0.2, 0.34)] // only what every relic does
    [InlineData("all_gold", Benefit.Gold, 0.05, 1)]
    public void A_relic_is_worth_what_its_next_level_adds(string effect, Benefit benefit, double least, double most)
    {
        var relic = MasterData.Legacy.GetAll().First(one => one.Effect == effect);
        var worth = scales.OfRelic(relic, [new() { Id = 1, LegacyItemId = relic.Id, Level = 1 }], levels: 1);
        Assert.Equal(benefit, worth.Benefit);
        Assert.InRange(worth.Share, least, most);
    }

    static UserDungeonPartySlotData Place(int number, string race) => new()
    {
        SlotId = number, Enable = true, Level = "100",
        UserDungeonAdventurer = new()
        {
            UserAdventurerData = new()
            {
                Id = (uint)number, ProficiencyNum = 1,
                Adventurer = MasterData.CommonAdventurer.GetAll()[0].AdventurerData with
                {
                    Race = race, UserPassiveSkills = [new() { SkillId = 1, SkillIndex = 1, BaseEffectParam = 1.5 }],
                },
            },
        },
    };
}
