namespace OSTREL.InGame;

/// <summary>Whose work is in the game.</summary>
public sealed class CopyrightUI : Column
{
    static readonly (string Name, string Licence)[] Works =
    [
        ("raylib, Raylib-cs", "zlib/libpng"), ("Skia", "BSD 3-Clause"), ("SkiaSharp", "MIT"), ("Roboto", "Apache 2.0"),
        ("Newtonsoft.Json, Tmds.DBus", "MIT"), ("Dapper", "Apache 2.0"), ("SQLite", "Public domain"),
        (".NET, Microsoft.Data.Sqlite", "MIT"), ("NBitcoin, Nethereum, QRCoder", "MIT"), ("OggVorbisEncoder", "MIT"),
    ];

    public CopyrightUI() => Children = [.. Works.Select(work => new Row
    {
        Height = 84, Gap = 24,
        Children =
        [
            new Label(work.Name, TextStyle.Body.Bold) { Grow = 1 },
            new Label(work.Licence, TextStyle.Small) { Colour = Skin.Text2 },
        ],
    })];
}
