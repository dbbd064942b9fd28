/*
 * Lays a face, a thing and a token picture of one size over each other, and Show makes visible
 * what fits: the face for an adventurer, the thing for any other NFT, the token for what is no
 * NFT.
 */
namespace OSTREL.SpendingWallet;

/// <summary>An adventurer's face, or what a thing or a token looks like.</summary>
public sealed class AssetPictureUI : Overlay
{
    readonly ThumbnailUI face;
    readonly ItemPicture thing;
    readonly Icon token;

    public AssetPictureUI(float size)
    {
        (Width, Height) = (size, size);
        Children = [face = new(size), thing = new(size: size), token = new("", size)];
    }

    public void Show(TransferAsset asset)
    {
        (face.IsVisible, thing.IsVisible, token.IsVisible) =
            (asset.Adventurer is not null, asset is { Adventurer: null, IsNft: true }, !asset.IsNft);
        (thing.Icon, token.Image) = (asset.Icon, asset.Icon);
        if (asset.Adventurer is { } adventurer)
            face.Init(adventurer);
    }
}
