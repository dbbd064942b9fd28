/*
 * Shows one address as a QR code and as shortened text, with a button to copy it. The address is
 * fixed at construction, so another one needs a new ReceiveUI. The nested Code node draws the
 * matrix once into a small image and scales that image up whenever it is painted.
 */
using QRCoder;

namespace OSTREL.SpendingWallet;

/// <summary>The own address, for others to read or to photograph.</summary>
public sealed class ReceiveUI : Column
{
    /// <summary>
    /// Only the label gets the shortened form; the code and the copy button use the full address.
    /// </summary>
    public ReceiveUI(string address)
    {
        (Gap, Align) = (28, Align.Center);
        Children =
        [
            new Label(LocalLocalizer.Localize("WALLET_NETWORK_TITLE"), TextStyle.Head),
            new Code(address),
            new Label(WalletTexts.Shorten(address), TextStyle.Strong),
            new Button(LocalLocalizer.Localize("WALLET_COPY_ADDRESS"), Skin.Azure, "copy")
            {
                OnClick = () => WalletTexts.Copy(address),
            },
            new Label(LocalLocalizer.Localize("WALLET_OWN_LEDGER"), TextStyle.Small)
            {
                Colour = Skin.Text2, Lines = 4, TextAlign = Align.Center, MaxWidth = 960,
            },
        ];
    }

    /// <summary>Without soft edges, at which cameras would have to guess.</summary>
    sealed class Code : Node
    {
        /// <summary>
        /// Side of the square on screen, whatever the size of the matrix: with 37 modules a side,
        /// each one is 20 wide.
        /// </summary>
        const float Edge = 740;

        readonly SKImage modules;

        public Code(string text)
        {
            (Width, Height) = (Edge, Edge);
            // Made once here, since the text does not change; Paint only scales it.
            modules = Draw(text);
        }

        protected override bool HasPicture => true;

        protected override void Paint(Painter painter) =>
            painter.Canvas.DrawImage(modules, Box, new SKSamplingOptions(SKFilterMode.Nearest));

        /// <summary>One pixel for each, with the white frame that belongs to it.</summary>
        static SKImage Draw(string text)
        {
            using var code = new QRCodeGenerator().CreateQrCode(text, QRCodeGenerator.ECCLevel.M);
            var rows = code.ModuleMatrix;
            // The matrix is square, so its row count serves as width and height.
            using var picture = new SKBitmap(rows.Count, rows.Count);
            for (var y = 0; y < rows.Count; y++)
                for (var x = 0; x < rows.Count; x++)
                    picture.SetPixel(x, y, rows[y][x] ? Skin.Ink : Skin.White);
            // The image gets its own copy of the pixels, so it outlives the bitmap that is
            // disposed on return.
            return SKImage.FromBitmap(picture);
        }
    }
}
