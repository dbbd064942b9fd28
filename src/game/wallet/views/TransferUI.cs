namespace OSTREL.SpendingWallet;

/// <summary>What moves between safe and wallet, and which way.</summary>
public sealed class TransferUI : Column
{
    /// <param name="CanSwap">Before the ledger opens, things only come into the safe.</param>
    public readonly record struct Look(Way Way, TransferAsset Asset, AmountUI.Look Amount, bool CanSwap = true);

    readonly Label from = Side(), to = Side();
    readonly Button swap = new("", Skin.Azure, "swap") { Name = "Swap" };
    readonly AssetButtonUI asset = new();
    readonly AmountUI amount = new();
    readonly Button confirm = new(LocalLocalizer.Localize("COMMON_Common_NEXT"), size: ButtonSize.Large)
    {
        Name = "Next",
    };

    public TransferUI()
    {
        Gap = 32;
        Children =
        [
            new Row
            {
                Gap = 20,
                Children = [Place("WALLET_Common_FROM", from), swap, Place("WALLET_Common_TO", to)],
            },
            asset, amount, confirm,
        ];
    }

    public Listenable<Unit> OnSawpButton => swap.ToListenable();
    public Listenable<Unit> OnAssetButton => asset.ToListenable();
    public Listenable<string> OnAmountChange => amount.OnAmountChange;
    public Listenable<Unit> OnConfirmButton => confirm.ToListenable();

    public void Show(Look look)
    {
        var (safe, wallet) = (
            LocalLocalizer.Localize("WALLET_SpendingWalletCanvas_SPENDING"),
            LocalLocalizer.Localize("WALLET_SpendingWalletCanvas_WALLET"));
        swap.IsEnabled = look.CanSwap;
        (from.Text, to.Text) = look.Way == Way.Withdrawal ? (safe, wallet) : (wallet, safe);
        asset.Show(look.Asset);
        amount.IsVisible = !look.Asset.IsNft;
        amount.Show(look.Amount);
    }

    static Label Side() => new("", TextStyle.Strong) { TextAlign = Align.Center, Least = 32, Lines = 2 };

    static Column Place(string label, Label side) => new()
    {
        Grow = 1, Padding = (20, 20, 20, 28), Gap = 4, Ground = Skin.Plain(Skin.Hollow, 28),
        Children =
        [
            new Label(LocalLocalizer.Localize(label), TextStyle.Small)
            {
                Colour = Skin.Text2, TextAlign = Align.Center,
            },
            side,
        ],
    };
}

/// <summary>What was chosen; a tap chooses something else.</summary>
public sealed class AssetButtonUI : Row
{
    readonly AssetPictureUI picture = new(116);
    readonly Label name = new("", TextStyle.Strong) { Grow = 1, Least = 32, Lines = 2 };
    readonly Label detail = new("", TextStyle.Strong) { Colour = Skin.Text2 };

    public AssetButtonUI(bool isChoice = true)
    {
        (Gap, Padding, SinksIn, Name) = (28, (28, 16, 32, 28), isChoice, "Asset");
        Ground = isChoice ? Skin.Slab(Skin.Cream, 34, hasGlint: false) : Skin.Plain(Skin.Hollow, 34);
        Children = [picture, name, detail, new Chevron { IsVisible = isChoice }];
    }

    public void Show(TransferAsset asset)
    {
        picture.Show(asset);
        (name.Text, detail.Text) = (asset.Name, asset.Type == AssetType.Adventurer || !asset.IsNft ? asset.Detail : "");
    }
}
