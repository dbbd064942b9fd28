using System.Data;
using OSTREL.DEBUG;

namespace Tests;

/// <summary>What developers read about the rules.</summary>
public sealed class EffectTableTests
{
    [Fact]
    public void Every_quantity_tells_how_it_stacks()
    {
        using var thread = new ViewThread();
        var texts = TextsOf(new()
        {
            Rules = new() { BoardValues = EffectValues.None.With(SkillEffectType.all_gold, 2.5) },
        });
        Assert.Equal(
            "(def x LI_allGold x PS_allGold x Adv_allGold x goldenTouchEffect)\n1 x 1 x 2.5 x 1 x 1 = 2.5",
            texts["allGold"]);
        Assert.Equal("(def + PS_monstersPerStage) \n0 - 0 = 0", texts["monstersPerStage"]);
    }

    [Fact]
    public void The_numbers_of_every_quantity_come_to_its_total()
    {
        using var thread = new ViewThread();
        static EffectValues All(double value) => EffectValues.None.With(
            Enum.GetValues<SkillEffectType>()[1..^1].Select(type => KeyValuePair.Create(type, (LargeNumber?)value)));
        var texts = TextsOf(new()
        {
            Rules = new()
            {
                RelicValues = All(2).With(SkillEffectType.damage_per_owned_legacy, 1.001), BoardValues = All(3),
                SkillValues = All(5), AllLegacyItemBonus = 61, Moment = new()
                {
                    TapDmgSkillEffect = 7, AllADDmgSkillEffect = 11, AllADSpeedSkillEffect = 13,
                    BashDmgSkillEffect = 17, BashChanceSkillEffect = 19, AllGoldSkillEffect = 23, MimicDamageBonus = 59,
                },
            },
            SkillLevels = Enum.GetValues<ActiveSkillType>()[1..].ToDictionary(
                skill => skill, skill => 3u + (uint)skill),
        });
        Assert.Equal(72, texts.Count);
        Assert.True(texts.Remove("monstersPerStage", out var fewer) && fewer.EndsWith("\n0 - 3 = 3"), fewer);
        Assert.True(texts.Remove("damagePerOwnedLegacy", out var power) && power.EndsWith("^ 75) = 1.07785"), power);
        Assert.DoesNotContain(texts, text => !IsRight(text.Value.Split('\n')[1]));
    }

    static Dictionary<string, string> TextsOf(RunValues run) =>
        EffectTable.All.ToDictionary(quantity => quantity.Title, quantity => EffectTable.Describe(run, quantity));

    static bool IsRight(string line)
    {
        var (sum, total) = line.Split(" = ") is [var left, var right] ? (left, right) : throw new FormatException(line);
        return Math.Abs(Compute(sum) / Compute(total) - 1) < 1e-4;
    }

    static double Compute(string text) => Convert.ToDouble(new DataTable().Compute(
        text.Replace('x', '*').Replace("FLOOR", "").Replace(",", "").Replace("%", "/100"), ""));
}
