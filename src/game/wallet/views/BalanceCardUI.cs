/*
 * Shows a token's icon, name and balance on a card, where the owner sets the balance through
 * Amount as finished text.
 */
namespace OSTREL.SpendingWallet;

/// <summary>How much there is of one token. A tap says what it is, unless it leads on.</summary>
public sealed class BalanceCardUI : Row
{
    readonly Label amount = new("", TextStyle.Price) { Least = 34, Name = "Balance" };

    /// <summary>
    /// leadsOn decides only the picture at the right end, an arrow or a help mark; the tap set here
    /// opens the token tip either way. The help button is inert because the card as a whole takes
    /// the tap.
    /// </summary>
    public BalanceCardUI(AssetType type, bool leadsOn = false)
    {
        (Grow, Height, Gap, Padding) = (1, 186, 24, (36, 0, 28, 12));
        Ground = Skin.Card;
        (Name, SinksIn, OnClick) = ($"Balance{type}", true, () => TokenTip.Show(this, type));
        Children =
        [
            new Icon(WalletTexts.IconOf(type), 112),
            new Column
            {
                Grow = 1, Shrink = 1,
                Children =
                [
                    new Label(WalletTexts.AssetTypeToString(type), TextStyle.Small.Bold)
                    {
                        Colour = Skin.Text2, Least = 32,
                    },
                    amount,
                ],
            },
            leadsOn ? new Icon("arrow_next", 48) : new RoundButton("help", Skin.Azure, 72) { IsInert = true },
        ];
    }

    public string Amount { set => amount.Text = value; }
}
