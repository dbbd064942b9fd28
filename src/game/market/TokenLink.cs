using OSTREL.SpendingWallet;
using OSTREL.Title;

namespace OSTREL.InGame;

/// <summary>The name of the money in which something is paid. A tap says what it is and how one earns it.</summary>
sealed class TokenLink : Overlay
{
    public TokenLink() => Name = "Token";

    /// <param name="currency">The icon that stands beside the price.</param>
    public void Show(string currency)
    {
        var token = currency == ShopLooks.IconOf(AssetType.UT) ? AssetType.UT : AssetType.MATIC;
        Children =
        [
            new LinkLabel(TokenTip.NameOf(token), TextStyle.Small.Bold, Skin.Azure.Low)
            {
                OnClick = () => TokenTip.Show(this, token),
            },
        ];
    }
}
