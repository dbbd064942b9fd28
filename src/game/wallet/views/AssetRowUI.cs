/*
 * Shows one asset as picture, name and detail, and hands that asset to the callback when tapped;
 * without a callback the row neither sinks in nor reacts.
 */
namespace OSTREL.SpendingWallet;

/// <summary>One person, or things of one kind.</summary>
public sealed class AssetRowUI : Row
{
    public const float Tall = 166;

    readonly AssetPictureUI picture = new(124);
    readonly Label name = new("", TextStyle.Strong) { Grow = 1, Least = 32, Lines = 2 };
    readonly Label detail = new("", TextStyle.Strong) { Colour = Skin.Text2 };
    /// <summary>
    /// Null until the first Show. A tap passes it on unchecked, so a row that can be chosen must be
    /// filled before it is tapped.
    /// </summary>
    TransferAsset? shown;

    /// <param name="onChoose">Null where there is nothing to choose.</param>
    public AssetRowUI(Action<TransferAsset>? onChoose)
    {
        (Gap, Padding, Ground, SinksIn) = (24, (24, 16, 32, 26), Skin.Card, onChoose is not null);
        if (onChoose is not null)
            OnClick = () => onChoose(shown!);
        Children = [picture, name, detail];
    }

    public void Show(TransferAsset asset)
    {
        (shown, name.Text, detail.Text) = (asset, asset.Name, asset.Detail);
        picture.Show(asset);
    }
}
