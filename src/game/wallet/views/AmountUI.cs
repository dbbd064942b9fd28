/*
 * Takes an amount as text and sends it on once it has been put in order. Show sets the limits in a
 * Look, and each change of the field runs through OnTyped, which corrects the text, picks the
 * caution and then emits. The Most button writes into the same field and so takes the same path.
 * Because OnTyped reads the current Look, that must be set before the field is written.
 */
using static OSTREL.SpendingWallet.SpendingWalletRunner;

namespace OSTREL.SpendingWallet;

/// <summary>How much of a token to move: never more than there is, and a word when its fee finds no room.</summary>
public sealed class AmountUI : Column
{
    /// <param name="Most">What can leave when its fee comes on top.</param>
    /// <param name="Minimum">What moves at the least; 0 for any amount.</param>
    /// <param name="Choice">Each new one begins with an empty field.</param>
    public readonly record struct Look(
        AssetType Type, decimal Available, decimal Most, decimal Minimum = 0, int Choice = 0);

    readonly TextField field = new()
    {
        Name = "Amount", MaxLength = 40, Grow = 1,
        Allows = letter => char.IsAsciiDigit(letter) || letter is '.' or ',',
    };
    readonly Button most = new(LocalLocalizer.Localize("WALLET_MOST"), Skin.Azure, size: ButtonSize.Small)
    {
        Name = "Most",
    };
    readonly Label balance = new("", TextStyle.Small) { Colour = Skin.Text2, Least = 32 };
    readonly Label caution = new("", TextStyle.Small.Bold) { Colour = Skin.Bad, Lines = 2 };
    readonly Emitter<string> onChange = new();
    /// <summary>
    /// The choice -1 differs from the default 0, so the first Show counts as new.
    /// </summary>
    Look look = new(AssetType.None, 0, 0, Choice: -1);

    public AmountUI()
    {
        Gap = 10;
        // The Most button reads the look when it is tapped, so it writes the limit shown last and
        // not the one from construction.
        field.OnChange = OnTyped;
        most.OnClick = () => field.Write(SpendingWalletContents.WalletToString(look.Most, WalletToStringType.Normal));
        Children =
        [
            new Row
            {
                Children =
                [
                    new Label(LocalLocalizer.Localize("WALLET_Common_AMOUNT"), TextStyle.Small.Bold)
                    {
                        Colour = Skin.Text2, Grow = 1, Field = field,
                    },
                    balance,
                ],
            },
            new Row { Gap = 20, Children = [field, most] }, caution,
        ];
    }

    public Listenable<string> OnAmountChange => onChange;

    /// <summary>
    /// The minimum applies to withdrawals; any other way gets 0, which no amount falls below.
    /// </summary>
    public static Look LookOf(Way way, UserDataState data, AssetType token, int choice = 0) => new(
        token, Transfer.BalanceOf(way, data, token), Transfer.MostOf(way, data, token),
        way == Way.Withdrawal ? SpendingWalletContents.WithdrawalMinimum(token) : 0, choice);

    public void Show(Look now)
    {
        // Compared before the look is replaced, or no choice would ever seem new. With the same
        // choice, a changed balance updates the label and keeps what was typed.
        var isNew = now.Choice != look.Choice;
        look = now;
        balance.Text = LocalLocalizer.GetLocalizeFormat(
            "WALLET_Common_BLANCE", WalletTexts.Balance(look.Available), WalletTexts.AssetTypeToString(look.Type));
        if (isNew)
            field.Write("");
    }

    /// <summary>
    /// Text that had to be corrected is written back and not emitted; the second pass, where
    /// nothing differs, does the rest.
    /// </summary>
    void OnTyped(string typed)
    {
        var (_, text) = SpendingWalletContents.AmountInputCalculate(look.Available, typed);
        if (text != typed)
        {
            field.Write(text); // and comes back here
            return;
        }
        // An empty field gets no caution. The minimum is judged before the fee: with 10 available
        // and 9 as the most, 9.5 may stand in the field but brings up the caution that names 9.
        caution.Text = text == "" ? "" : SpendingWalletContents.ReadAmount(text) switch
        {
            var amount when amount < look.Minimum => LocalLocalizer.Localize(look.Type == AssetType.MATIC
                ? "WALLET_ExternalTransferUI_WITHDRAWAL_MIN_NUM_BT"
                : "WALLET_ExternalTransferUI_WITHDRAWAL_MIN_NUM_UT")
                .Replace("00", SpendingWalletContents.Write(look.Minimum)),
            var amount when amount > look.Most => LocalLocalizer.GetLocalizeFormat(
                "WALLET_MOST_WITH_FEE", WalletTexts.Amount(look.Most, look.Type)),
            _ => "",
        };
        // A caution does not hold the text back; listeners receive it all the same and must judge
        // the amount themselves.
        onChange.Emit(text);
    }
}
