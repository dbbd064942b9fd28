namespace Tests;

/// <summary>How texts break, shrink and end when room is scarce.</summary>
static class WordsSheet
{
    [Picture("words", height: 720)]
    static Node Words() => new Column
    {
        Padding = 40, Gap = 24, Ground = Skin.Plain(Skin.Paper),
        Children =
        [
            Text("留守の8 h 12 min、パーティは進み続けました。", 920, Align.Center),
            Text("An address has no blanks: https://example.org/a-very-long-path/that/goes/on/and/on/for/ever", 700),
            Text("Read the <link terms>terms</>, earn <icon gold><good>+22 %</> or lose <bad>everything</>.", 600),
            new Label("Borgrim Ironhand the Third of the Long River", TextStyle.Head) { Width = 700 },
            new Label("Borgrim Ironhand the Third of the Long River", TextStyle.Head) { Width = 700, Least = 32 },
            Text("鉄壁のボルグリム・アイアンハンド三世がパーティに加わりました！", 500, Align.Center),
        ],
    };

    static Label Text(string text, float width, Align align = Align.Start) =>
        new(text) { Lines = 5, Width = width, TextAlign = align, IsMarkup = true, Self = Align.Start };
}
