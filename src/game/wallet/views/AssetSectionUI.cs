using Engine;
using Loomwork;
using OSTREL.Common;
using OSTREL.Localization;

namespace OSTREL.SpendingWallet;

/// <summary>People or things under one heading, which unfolds them.</summary>
public sealed class AssetSectionUI : Column
{
    readonly Emitter<TransferAsset> select = new();
    readonly Label count = new("", TextStyle.Strong) { IsOutlined = true };
    readonly Icon arrow = new("arrow_down", 56);
    readonly Column rows = new() { Gap = 12, IsVisible = false };
    TransferAsset[] shown = [];

    /// <param name="isChoice">Whether a tap on a row chooses it.</param>
    public AssetSectionUI(string icon, string label, bool isChoice = false)
    {
        IsChoice = isChoice;
        Gap = 12;
        Children =
        [
            new Row
            {
                Height = 124, Padding = (28, 0, 32, 14), Gap = 20, SinksIn = true, OnClick = Unfold, Name = label,
                Ground = Skin.Slab(Skin.Petrol, hasGlint: false),
                Children =
                [
                    new Icon(icon, 84),
                    new Label(LocalLocalizer.Localize(label), TextStyle.Strong) { IsOutlined = true, Grow = 1, Least = 34 },
                    count, arrow,
                ],
            },
            rows,
        ];
    }

    public Listenable<TransferAsset> OnSelect => select;

    bool IsChoice { get; }

    public void Show(TransferAsset[] assets)
    {
        (count.Text, arrow.Opacity) = ($"{assets.Length}", assets.Length > 0 ? 1 : 0.3f);
        if (assets.SequenceEqual(shown))
            return;
        shown = assets;
        rows.Children = [.. assets.Select(RowOf)];
        if (assets.Length == 0)
            Fold(isOpen: false);
    }

    Row RowOf(TransferAsset asset) => new()
    {
        Gap = 24, Padding = (24, 16, 32, 26), Ground = Skin.Card, SinksIn = IsChoice,
        OnClick = IsChoice ? () => select.Emit(asset) : null,
        Children =
        [
            new AssetPictureUI(asset, 124),
            new Label(asset.Name, TextStyle.Strong) { Grow = 1, Least = 32, Lines = 2 },
            new Label(asset.Detail, TextStyle.Strong) { Colour = Skin.Text2 },
        ],
    };

    void Unfold()
    {
        if (shown.Length == 0)
            return;
        if (Maybe.Just<IEngineObject>(this).GetComponentInParent<Window>().TryGet(out var window))
            window.HoldTop();
        Fold(!rows.IsVisible);
    }

    void Fold(bool isOpen) => (rows.IsVisible, arrow.Turn) = (isOpen, isOpen ? 180 : 0);
}

/// <summary>An adventurer's face, or what a thing looks like.</summary>
public sealed class AssetPictureUI : Overlay
{
    public AssetPictureUI(TransferAsset asset, float size)
    {
        (Width, Height) = (size, size);
        if (asset.Adventurer is { } adventurer)
        {
            var face = new ThumbnailUI(size);
            face.Init(adventurer);
            Children = [face];
        }
        else if (asset.IsNft)
            Children = [new ItemPicture(asset.Icon, size: size)];
        else
            Children = [new Icon(asset.Icon, size)];
    }
}
