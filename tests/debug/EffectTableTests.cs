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
        SkillBoardEffect.SetDummyEffect(SkillEffectType.all_gold, 2.5);

        var texts = EffectTable.All.ToDictionary(quantity => quantity.Title, EffectTable.Describe);
        Assert.Equal(
            "(def x LI_allGold x PS_allGold x Adv_allGold x goldenTouchEffect)\n1 x 1 x 2.5 x 1 x 1 = 2.5",
            texts["allGold"]);
        Assert.Equal("(def + PS_monstersPerStage) \n0 - 0 = 0", texts["monstersPerStage"]);
    }

    [Fact]
    public void The_numbers_of_every_quantity_come_to_its_total()
    {
        using var thread = new ViewThread();
        for (var type = SkillEffectType.all_damage; type < SkillEffectType.max; type++)
        {
            LegacyItemEffects.SetDummyEffect(type, 2);
            SkillBoardEffect.SetDummyEffect(type, 3);
            AdventurerSkillEffects.SetDummyEffect(type, 5);
        }
        LegacyItemEffects.SetDummyEffect(SkillEffectType.damage_per_owned_legacy, 1.001);
        var now = LogicParameters.Instance;
        (now.TapDmgSkillEffect, now.AllADDmgSkillEffect, now.AllADSpeedSkillEffect) = (7, 11, 13);
        (now.BashDmgSkillEffect, now.BashChanceSkillEffect, now.AllGoldSkillEffect) = (17, 19, 23);
        (now.BashChanceActiveSkill, now.AllADSpeedActiveSkill, now.BashDmgActiveSkill) = (29, 31, 37);
        (now.AllGoldActiveSkill, now.TapDmgActiveSkill, now.AllADDmgActiveSkill) = (41, 43, 47);
        (now.MirrorBladeDamageActiveSkill, now.MimicDamageBonus, now.AllLegacyItemBonus) = (53, 59, 61);
        EffectTable.ActiveSkillCount = 3;

        var texts = EffectTable.All.ToDictionary(quantity => quantity.Title, EffectTable.Describe);
        Assert.Equal(72, texts.Count);
        Assert.True(texts.Remove("monstersPerStage", out var fewer) && fewer.EndsWith("\n0 - 3 = 3"), fewer);
        Assert.True(texts.Remove("damagePerOwnedLegacy", out var power) && power.EndsWith("^ 75) = 1.07785"), power);
        Assert.DoesNotContain(texts, text => !IsRight(text.Value.Split('\n')[1]));
    }

    static bool IsRight(string line)
    {
        var (sum, total) = line.Split(" = ") is [var left, var right] ? (left, right) : throw new FormatException(line);
        return Math.Abs(Compute(sum) / Compute(total) - 1) < 1e-4;
    }

    static double Compute(string text) => Convert.ToDouble(new DataTable().Compute(
        text.Replace('x', '*').Replace("FLOOR", "").Replace(",", "").Replace("%", "/100"), ""));
}
