using OSTREL.Generator;
using static OSTREL.Generator.GeneratorData;

namespace Tests;

public sealed class GeneratorTests
{
    static readonly List<int> Labels = [.. Enumerable.Range(1, 9)];

    [Fact]
    public void A_hundred_new_adventurers_look_like_a_hundred_people()
    {
        var generator = new AdventurerGenerator(new Random(5));

        var people = Enumerable.Range(1, 100)
            .Select(number => generator.Create((uint)number, tokenId: 0, AdventurerGenerator.AnyOne)).ToList();

        Assert.Equal(100, people.Select(person => person.CreateModelData().IconPath).Distinct().Count());
        Assert.Equal(8, people.Select(person => person.Job).Distinct().Count());
        Assert.All(people, person => Assert.True(person is { Dps: > 0, AttackInterval: > 0, PassiveSkillId_1: > 0 }));
    }

    [Theory]
    [InlineData(1, 11, 2, "neutral", 101112)]
    [InlineData(4, 14, 3, "evil", 104143)]
    public void The_last_label_tells_race_job_and_alignment(int race, int job, int drawn, string alignment, int label)
    {
        var rule = new AdventureGenerationRule
        {
            Rarity = "epic", Race = race == 1 ? "human" : "quessil", Job = job == 11 ? "bis" : "nin",
            AlignmentNutral = drawn == 2 ? 5 : 0, AlignmentEvil = drawn == 3 ? 5 : 0, Dps = 25,
        };

        var made = GenerateAdventurerData.Create(
            1, [race, 1, job, 1, 2, 3, 4, 5, 6, 7, 8], "epic", [rule], 0, "", "sale", true, "", Labels, 1, nameId: 0);

        Assert.Equal(
            (alignment, label, 25, "TRUE", null),
            (made.Alignment, made.LabelId10, made.Dps, made.IsNft, made.AdventurerNameId));
    }

    /// <summary>Somebody without stats would never hit anything.</summary>
    [Fact]
    public void The_same_seed_makes_the_same_people()
    {
        string People()
        {
            var generator = new AdventurerGenerator(new Random(7));
            return Json.Write(Enumerable.Range(1, 20)
                .Select(id => generator.Create((uint)id, id, AdventurerGenerator.AnyOne)));
        }

        Assert.Equal(People(), People());
    }

    [Fact]
    public void Nobody_is_made_without_a_rule() => Assert.Throws<ArgumentException>(() =>
        GenerateAdventurerData.Create(
            1, [1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1], "epic", [], 0, "", "sale", false, "", Labels, 1, 0));

    [Theory]
    [InlineData("human", "SkinParts_302_Common_male_Common")]
    [InlineData("quessil", "SkinParts_302_quessil_male_Common")]
    public void An_appearance_has_the_keys_that_pictures_are_known_by(string race, string face)
    {
        var data = new CharacterModelData.ModelData(race, "male", "fig", 3, 5, 2, 7, 1, 4, 0, 12, "epic", "");

        Assert.Equal(
            ($"SkinParts_105_{race}_male_fig", face, "SkinParts_407_Common_Common_fig",
                $"{race}!male!fig@3!1@5!4@2!0@7!12"),
            (data.BodyPath, data.FacePath, data.WeaponPath, data.IconPath));
    }
}
