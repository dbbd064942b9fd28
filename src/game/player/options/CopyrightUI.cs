namespace OSTREL.InGame;

/// <summary>Whose work is in the game.</summary>
public sealed class CopyrightUI : Column
{
    /// <summary>Names with which the libraries beside the program begin, and their licence.</summary>
    internal static readonly (string Names, string Licence)[] Works =
    [
        ("Roboto", "SIL OFL 1.1"), ("Raylib", "zlib"), ("Skia", "BSD 3-Clause"), ("SkiaSharp", "MIT"),
        (".NET, System, Microsoft", "MIT"), ("Newtonsoft.Json", "MIT"), ("Tmds.DBus", "MIT"),
        ("NBitcoin, Nethereum", "MIT"), ("BouncyCastle", "MIT"), ("QRCoder, OggVorbisEncoder", "MIT"),
        ("Dapper, SQLitePCLRaw", "Apache 2.0"), ("SQLite", "Public domain"),
    ];

    public CopyrightUI() => Children = [.. Works.Select(work => new Row
    {
        Height = 84, Gap = 24,
        Children =
        [
            new Label(work.Names, TextStyle.Body.Bold) { Grow = 1 },
            new Label(work.Licence, TextStyle.Small) { Colour = Skin.Text2 },
        ],
    })];
}
