using System.Globalization;

namespace OSTREL.Server;

/// <summary>What things cost in UT. The client sends a price too, but only to say which one it has shown.</summary>
static class Prices
{
    /// <summary>The client works with shorter numbers and may round to the second decimal.</summary>
    const decimal Rounding = 0.01m;

    /// <summary>A price of the settings, exactly as it is written there.</summary>
    public static decimal Setting(string label) => Exact(MasterData.GameFloatSetting.GetDataByLabel(label));

    public static decimal Exact(float price) => decimal.Parse(
        price.ToString(CultureInfo.InvariantCulture), NumberStyles.Float, CultureInfo.InvariantCulture);

    /// <summary>Refuses a player who was shown less than he would pay.</summary>
    public static void Check(decimal price, double shown, decimal tolerance = 0) =>
        Reasons.NotAllowed.Unless(IsCovered(price, shown, tolerance));

    public static bool IsCovered(decimal price, double shown, decimal tolerance = 0) =>
        double.IsFinite(shown) && Math.Abs(shown) < 1e12 && (decimal)shown >= price - tolerance - Rounding;
}
