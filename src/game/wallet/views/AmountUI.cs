namespace OSTREL.SpendingWallet;

/// <summary>How much of a token to move: never more than there is.</summary>
public sealed class AmountUI : Column
{
    readonly TextField field = new()
    {
        Name = "Amount", MaxLength = 40, Allows = letter => char.IsAsciiDigit(letter) || letter is '.' or ',',
    };
    readonly Label balance = new("", TextStyle.Small) { Colour = Skin.Text2, Least = 28 };
    readonly Label caution = new("", TextStyle.Small.Bold) { Colour = Skin.Bad, Lines = 2 };
    readonly Emitter<string> onChange = new();
    decimal available, minimum;
    AssetType type;

    public AmountUI()
    {
        Gap = 10;
        field.OnChange = OnTyped;
        Children =
        [
            new Row
            {
                Children =
                [
                    new Label(LocalLocalizer.Localize("WALLET_Common_AMOUNT"), TextStyle.Small.Bold)
                    {
                        Colour = Skin.Text2, Grow = 1,
                    },
                    balance,
                ],
            },
            field, caution,
        ];
    }

    public Listenable<string> OnAmountChange => onChange;

    /// <param name="minimum">What moves at the least; 0 for any amount.</param>
    public void Show(AssetType type, decimal available, decimal minimum)
    {
        var isNew = type != this.type || minimum != this.minimum;
        (this.type, this.available, this.minimum) = (type, available, minimum);
        balance.Text = LocalLocalizer.GetLocalizeFormat(
            "WALLET_Common_BLANCE", SpendingWalletContents.WalletToString(available, WalletToStringType.Normal),
            WalletTexts.AssetTypeToString(type));
        if (isNew)
            field.Write("");
    }

    void OnTyped(string typed)
    {
        var (_, text) = SpendingWalletContents.AmountInputCalculate(available, typed.Replace(',', '.'));
        if (text != typed)
        {
            field.Write(text); // and comes back here
            return;
        }
        var isTooLittle = text != "" && SpendingWalletContents.ReadAmount(text) < minimum;
        caution.Text = isTooLittle
            ? LocalLocalizer.Localize(type == AssetType.MATIC
                ? "WALLET_ExternalTransferUI_WITHDRAWAL_MIN_NUM_BT"
                : "WALLET_ExternalTransferUI_WITHDRAWAL_MIN_NUM_UT")
                .Replace("00", SpendingWalletContents.Write(minimum))
            : "";
        onChange.Emit(text);
    }
}
