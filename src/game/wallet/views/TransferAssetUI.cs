/*
 * Offers tokens, adventurers, items and tickets, and reports whichever one is picked through a
 * single emitter. The token buttons are made once in the constructor, while the three sections are
 * filled anew by each Show. InWallet builds the Look for what lies in the wallet; other callers
 * can pass a Look of their own.
 */
namespace OSTREL.SpendingWallet;

/// <summary>Everything that can be moved: tokens first, then people and things under their headings.</summary>
public sealed class TransferAssetUI : Column
{
    /// <param name="Tickets">Null where tickets cannot go.</param>
    /// <param name="OnlyPeople">Before the ledger opens, nothing else moves.</param>
    public readonly record struct Look(
        TransferAsset[] Adventurers, TransferAsset[] Items, TransferAsset[]? Tickets, bool OnlyPeople = false);

    readonly AssetSectionUI adventurers = new("adventurer", "WALLET_Common_ADVENTURERS", isChoice: true),
        items = new("box_wood", "WALLET_Common_ITEMS", isChoice: true),
        tickets = new("ticket", "WALLET_Common_TICKETS", isChoice: true);
    readonly Row tokens = new() { Gap = 24 };
    readonly Emitter<TransferAsset> select = new();

    public TransferAssetUI()
    {
        (Gap, Shrink) = (24, 1);
        // Listeners of OnSelect need not know which section a pick came from.
        foreach (var section in new[] { adventurers, items, tickets })
            section.OnSelect.Listen(select.Emit);
        // One button for each type in WalletAssets.Tokens, so that list decides which tokens are
        // offered and in what order.
        tokens.Children = [.. WalletAssets.Tokens.Select(type => new Button(
            WalletTexts.AssetTypeToString(type), Skin.Cream, WalletTexts.IconOf(type))
        {
            Grow = 1, Name = $"Token{type}", OnClick = () => select.Emit(TransferAsset.Of(type)),
        })];
        Children =
        [
            tokens,
            new ScrollView([.. adventurers.Parts, .. items.Parts, .. tickets.Parts])
            {
                Gap = 20, Inset = (0, 8), Grow = 0, Shrink = 1,
            },
        ];
    }

    public Listenable<TransferAsset> OnSelect => select;

    /// <summary>All that can leave the wallet.</summary>
    public static Look InWallet(SpendingWalletRunner.UserDataState data) => new(
        WalletAssets.AdventurersInWallet(data), WalletAssets.ThingsInWallet(data, AssetType.Item, AssetType.ItemBox),
        WalletAssets.ThingsInWallet(data, AssetType.ExchangeTicket));

    public void Show(Look look)
    {
        // Tokens and items are disabled, not hidden, and items are still filled below. Tickets are
        // not touched by OnlyPeople; leave them null or empty to keep them out.
        tokens.IsEnabled = items.IsEnabled = !look.OnlyPeople;
        adventurers.Show(look.Adventurers);
        items.Show(look.Items);
        tickets.Show(look.Tickets ?? []);
        // The pattern fails for null as well as for an empty array, so both hide the section.
        tickets.IsVisible = look.Tickets is { Length: > 0 };
    }
}
