using OSTREL.Common;
using OSTREL.Database.Master;

namespace Bench;

public static class NumberMeasurements
{
    const int Batch = 1_000_000;

    /// <summary>Additions, products and comparisons of large numbers, millions a second on one core.</summary>
    [Measure("number-ops")]
    public static Figure NumberOps()
    {
        var time = Measure.Time(() => Work(Batch), runs: 50);
        return new(3 * Batch / time.Value / 1000, "million/s");
    }

    [Measure("number-garbage")]
    public static Figure NumberGarbage() => Measure.Garbage(() => Work(1000));

    /// <summary>The damage of all slots computed anew, with relics, skill board and party in place.</summary>
    [Measure("slots-refresh")]
    public static Figure SlotsRefresh()
    {
        GameContext.Current = new();
        MasterContent.Load();
        var rules = new Rules
        {
            RelicValues = EffectValues.None.With(MasterData.Legacy.GetAll()
                .Select(relic => ValueOf(SkillEffect.ConvertTypeFormString(relic.Effect), 1.5))),
            SkillValues = EffectValues.None.With(Enum.GetValues<SkillEffectType>().Select(type => ValueOf(type, 1.25))),
        };

        var slots = MasterData.PartySlots.GetAll()
            .Select(slot => (Cost: LargeNumber.Parse(slot.GoldCost), Multiplier: slot.DPSMultiplier)).ToArray();
        LargeNumber damage = 0;
        var time = Measure.Time(() =>
        {
            for (var order = 1; order <= slots.Length; order++)
            {
                var (cost, multiplier) = slots[order - 1];
                damage += rules.SlotDamage(
                    rules.SlotDPS(cost, 200, order, multiplier), (order - 1) % 6 + 1, 6);
            }
        });
        return damage > 0 ? new(time.Value * 1000, "µs") : throw new UnreachableException();
    }

    static KeyValuePair<SkillEffectType, LargeNumber?> ValueOf(SkillEffectType type, double value) => new(type, value);

    // The numbers cross the end of a double on their way, so the slow paths take part.
    static LargeNumber Work(int rounds)
    {
        LargeNumber sum = 1, growth = 1.0001, largest = 0;
        for (var i = 0; i < rounds; i++)
        {
            sum += i;
            sum *= growth;
            if (sum > largest)
                largest = sum;
        }
        return largest;
    }
}
