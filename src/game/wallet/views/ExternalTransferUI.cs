/*
 * Gathers the receiver's address and the amount for sending an asset to somebody else. Typing,
 * pasting and tapping a guild all end in the address field, and Judge then explains what stands
 * there. Show fills in the asset, the limits and the guilds, and judges again because the guilds
 * may have changed. The amount is reported while it is typed, the address only with the Next
 * button.
 */
using DRUSK;

namespace OSTREL.SpendingWallet;

/// <summary>
/// To whom something goes, and how much of it. Whoever knows no address finds some guilds below the field.
/// </summary>
public sealed class ExternalTransferUI : Column
{
    public readonly record struct Look(
        TransferAsset Asset, AmountUI.Look Amount, BCGOnChainTokensResponse.Neighbour[] Neighbours);

    readonly AssetButtonUI asset = new(isChoice: false);
    readonly AmountUI amount = new();
    /// <summary>
    /// 42 characters are the length of an Ethereum address: "0x" and 40 hexadecimal digits.
    /// </summary>
    readonly TextField address = new()
    {
        Name = "Address", MaxLength = 42, Grow = 1, Allows = char.IsAsciiLetterOrDigit, IsEager = true,
    };
    readonly Label receiver = new("", TextStyle.Small.Bold) { Lines = 2 };
    readonly Row guilds = new() { Wraps = true, Gap = 12, LineGap = 12 };
    readonly Button paste = new(LocalLocalizer.Localize("WALLET_PASTE"), Skin.Azure, size: ButtonSize.Small)
    {
        Name = "Paste",
    };
    readonly Button confirm = new(LocalLocalizer.Localize("COMMON_Common_NEXT"), size: ButtonSize.Large)
    {
        Name = "Next",
    };
    readonly Emitter<string> onConfirm = new();
    /// <summary>
    /// Kept from the last Show so that Judge can put a name to an address typed later.
    /// </summary>
    BCGOnChainTokensResponse.Neighbour[] neighbours = [];

    public ExternalTransferUI()
    {
        Gap = 28;
        address.OnChange = _ => Judge();
        paste.OnClick = () => address.Write(Screen!.Clipboard.Read());
        // Sends the address just as it stands in the field. Judge only words and colours the hint
        // and holds nothing back, so the listener has to check the address.
        confirm.OnClick = () => onConfirm.Emit(address.Text);
        Children =
        [
            asset,
            new Column
            {
                Gap = 12,
                Children =
                [
                    new Label(LocalLocalizer.Localize("WALLET_RECEIVER"), TextStyle.Small.Bold)
                    {
                        Colour = Skin.Text2, Field = address,
                    },
                    new Row { Gap = 20, Children = [address, paste] }, receiver, guilds,
                ],
            },
            amount,
            new Label(
                LocalLocalizer.GetLocalizeFormat(
                    "WALLET_ExternalTransferUI_MESSAGE", LocalLocalizer.Localize("WALLET_NETWORK")), TextStyle.Small)
            {
                Colour = Skin.Text2, Lines = 4, TextAlign = Align.Center,
            },
            confirm,
        ];
    }

    public Listenable<string> OnAmountChange => amount.OnAmountChange;

    /// <summary>The address to which the player wants to send something.</summary>
    public Listenable<string> OnConfirmTrasferButton => onConfirm;

    public void Show(Look look)
    {
        // Set before Judge runs below, which looks for the receiver among them.
        neighbours = look.Neighbours;
        asset.Show(look.Asset);
        // An NFT moves as a whole, so its amount field is hidden.
        amount.IsVisible = !look.Asset.IsNft;
        amount.Show(look.Amount);
        guilds.Children =
        [
            .. neighbours.Select((guild, place) => new Row
            {
                Height = 76, Padding = (24, 0, 24, 8), SinksIn = true, Name = $"Neighbour{place + 1}",
                Ground = Skin.Slab(Skin.Petrol, 26, hasGlint: false), OnClick = () => address.Write(guild.Address),
                Children = [new Label(guild.Name, TextStyle.Caption) { IsOutlined = true }],
            }),
        ];
        Judge();
    }

    /// <summary>An address without capital letters cannot be checked for a slip of the finger.</summary>
    void Judge()
    {
        // A known guild wins over the format: an address in small letters brings the caution, but
        // if it belongs to a listed guild, that guild's name appears instead.
        var format = Wallet.ValidateAddressFormat(address.Text);
        // Case is ignored, since capitals in an Ethereum address serve only as a checksum and do
        // not change whose it is.
        var guild = neighbours.FirstOrDefault(
            guild => guild.Address.Equals(address.Text, StringComparison.OrdinalIgnoreCase));
        (receiver.Text, receiver.Colour) = (format, guild) switch
        {
            (_, not null) => (guild.Name, Skin.Good),
            (ValidateAddressFormatResult.EthereumAddressNotEIP55, _) =>
                (LocalLocalizer.Localize("WALLET_UNCHECKED_ADDRESS"), Skin.Brass2),
            _ => (LocalLocalizer.Localize("WALLET_RECEIVER_TIP"), Skin.Text2),
        };
    }
}
