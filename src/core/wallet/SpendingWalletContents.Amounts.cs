using System.Globalization;
using OSTREL.Database.Master;

namespace OSTREL.Common;

/// <summary>Amounts as the wallet writes and reads them, and what a withdrawal costs.</summary>
public static partial class SpendingWalletContents
{
    public const int DECIMAL_PLACES_MAX = 18, DECIMAL_PLACES_NORMAL = 8, DECIMAL_PLACES_GAS = 4;

    /// <summary>What the ledger takes for whatever leaves a wallet, in MATIC.</summary>
    public const decimal NetworkFee = 0.003m;

    /// <summary>Cuts what comes after so many decimals.</summary>
    public static decimal TruncateDecimal(decimal number, int decimalPlaces) =>
        Math.Round(number, decimalPlaces, MidpointRounding.ToZero);

    public static string WalletToString(decimal value, WalletToStringType type) => type switch
    {
        WalletToStringType.Gas => WalletRoundToString(value),
        WalletToStringType.Max => Write(TruncateDecimal(value, DECIMAL_PLACES_MAX)),
        _ => Write(TruncateDecimal(value, DECIMAL_PLACES_NORMAL)),
    };

    /// <summary>A fee must not look smaller than it is.</summary>
    public static string WalletRoundToString(decimal value)
    {
        var cut = TruncateDecimal(value, DECIMAL_PLACES_GAS);
        return Write(value > cut ? cut + 0.0001m : cut);
    }

    /// <summary>What the player may type: no more than he has, and nothing that is no number.</summary>
    /// <returns>What would be left, and the text for the field.</returns>
    public static (string Remaining, string Input) AmountInputCalculate(decimal userAmount, string inputAmount)
    {
        var typed = string.Concat(inputAmount.Where(letter => char.IsAsciiDigit(letter) || letter == '.'));
        if (typed == "")
            return (WalletToString(userAmount, WalletToStringType.Normal), "");
        if (typed[0] == '.')
            typed = "0" + typed;
        var parts = typed.Split('.');
        var fraction = string.Concat(parts.Skip(1)); // a second point is none
        fraction = fraction[..Math.Min(fraction.Length, DECIMAL_PLACES_NORMAL)];
        // A number that is too long for the machine is more than anybody has.
        if (!TryRead($"{parts[0]}.{fraction}", out var amount) || amount > userAmount)
            return ("0", WalletToString(userAmount, WalletToStringType.Normal));
        var whole = Write(decimal.Truncate(amount));
        return (
            WalletToString(userAmount - amount, WalletToStringType.Normal),
            parts.Length > 1 ? $"{whole}.{fraction}" : whole);
    }

    /// <summary>What somebody typed, or nothing when it is no number.</summary>
    public static decimal ReadAmount(string? text) =>
        TryRead(text, out var amount) ? amount : 0;

    /// <summary>
    /// For a token a share of the amount, and in the same token; for anything else a fixed sum of UT.
    /// </summary>
    public static decimal WithdrawalFee(AssetType type, decimal amount)
    {
        var steps = FeeSteps(type);
        if (steps.Length == 0)
            return 0;
        if (steps[0].Category == "nft")
            return (decimal)steps[0].Fee;
        var step = steps.FirstOrDefault(row => !row.IsMaxNumData && (decimal)row.WithdrawalNum >= amount)
            ?? steps.FirstOrDefault(row => row.IsMaxNumData) ?? steps[^1];
        return amount * ((decimal)step.Fee / 100);
    }

    /// <summary>
    /// Whoever has too little for the fee pays none, or what lies in his wallet would be stuck there.
    /// </summary>
    /// <param name="coins">What the wallet has of MATIC.</param>
    public static decimal NetworkFeeFor(decimal coins) => coins < NetworkFee ? 0 : NetworkFee;

    /// <summary>The most that can be withdrawn of a token when its fee comes out of the same balance.</summary>
    public static decimal WithdrawalMost(AssetType type, decimal balance) => FeeSteps(type)
        .Select(step => Math.Min(
            step.IsMaxNumData ? balance : (decimal)step.WithdrawalNum, balance / (1 + (decimal)step.Fee / 100)))
        .Select(amount => TruncateDecimal(amount, DECIMAL_PLACES_NORMAL))
        // An amount worked out with one step's fee may belong to another step, whose fee is higher.
        .Where(amount => amount + WithdrawalFee(type, amount) <= balance)
        .DefaultIfEmpty(balance).Max();

    /// <summary>The least that can be withdrawn of a token.</summary>
    public static decimal WithdrawalMinimum(AssetType type) => type switch
    {
        AssetType.UT => (decimal)MasterData.GameFloatSetting.GetDataByLabel("WITHDRAWAL_MIN_NUM_UT"),
        AssetType.MATIC => (decimal)MasterData.GameFloatSetting.GetDataByLabel("WITHDRAWAL_MIN_NUM_BT"),
        _ => 0,
    };

    /// <summary>All digits and no more of them: 1.50 is 1.5.</summary>
    public static string Write(decimal amount) =>
        amount.ToString("0.############################", CultureInfo.InvariantCulture);

    static ExportFeesData[] FeeSteps(AssetType type)
    {
        var category = type switch { AssetType.UT => "ut", AssetType.MATIC => "bt", _ => "nft" };
        return
        [
            .. MasterData.ExportFeesData.GetAll().Where(row => row.Category == category)
                .OrderBy(row => row.WithdrawalNum),
        ];
    }

    static bool TryRead(string? text, out decimal amount) =>
        decimal.TryParse(text, NumberStyles.AllowDecimalPoint, CultureInfo.InvariantCulture, out amount);
}
