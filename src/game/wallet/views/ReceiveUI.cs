using Engine;
using OSTREL.Localization;
using QRCoder;

namespace OSTREL.SpendingWallet;

/// <summary>The own address, for others to read or to photograph.</summary>
public sealed class ReceiveUI : Column
{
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

    /// <summary>Each module is a square of whole pixels, or cameras would guess.</summary>
    sealed class Code : Node
    {
        const float Edge = 740;

        readonly bool[][] modules;

        public Code(string text)
        {
            (Width, Height) = (Edge, Edge);
            modules = Read(text);
        }

        protected override bool HasPicture => true;

        protected override void Paint(Painter painter)
        {
            painter.Fill(Box, 30, Skin.White);
            var pixel = Screen!.PixelSize;
            var module = MathF.Floor(Edge / modules.Length / pixel) * pixel;
            var start = MathF.Round((Edge - module * modules.Length) / 2 / pixel) * pixel;
            for (var y = 0; y < modules.Length; y++)
                for (var x = 0; x < modules.Length; x++)
                    if (modules[y][x])
                        painter.Fill(SKRect.Create(start + x * module, start + y * module, module, module), 0, Skin.Ink);
        }

        static bool[][] Read(string text) =>
        [
            .. new QRCodeGenerator().CreateQrCode(text, QRCodeGenerator.ECCLevel.M).ModuleMatrix
                .Select(row => row.Cast<bool>().ToArray()),
        ];
    }
}
