namespace Tests;

public sealed class LineBreaksTests : IDisposable
{
    readonly Assets assets = new(TestContext.Content);

    public void Dispose() => assets.Dispose();

    [Theory]
    [InlineData(34, 9, "2026/12/24(木) 0:00から|2026/12/25(金) 0:00まで")]
    [InlineData(12, 9, "いまは|地下3階 14号室です")]
    [InlineData(8, 2, "地下4階 |17号室から")]
    [InlineData(14, 9, "スキルの欠片、|15 UTで仲間を招ける")]
    [InlineData(10, 9, "きょうは|「灯りの小道」に行く")]
    [InlineData(11, 9, "いまは|「レア」以上の仲間")]
    [InlineData(8, 9, "きょうは|この館の中を見る")]
    [InlineData(5, 9, "もうすぐ|ここへ")]
    [InlineData(4, 2, "ギルド|金庫")]
    [InlineData(8, 9, "新しい仲間を|もっと呼ぼう")]
    [InlineData(11, 9, "どんな状態異常も|すぐ治る。|あらゆる味がする。")]
    [InlineData(9, 9, "ヴィシカ：|三つ目のドアに")]
    [InlineData(7, 2, "攻撃スキルの|欠片")]
    [InlineData(12, 9, "持ちきれないものが|ありました。")]
    [InlineData(8, 2, "パスコード|（8文字以上）")]
    [InlineData(14, 9, "Relic points |+<b>14</>, +<b>3</>")]
    [InlineData(19, 9, "Refills your |fizzy MP.")]
    [InlineData(14, 9, "It ends on |Dec 31 2026 |(Thu) 11:59pm")]
    public void Lines_end_where_they_read_well(int width, int most, string lines)
    {
        var words = new WordReader(assets.Fonts, TextStyle.Body, default).Read(lines.Replace("|", ""), isMarkup: true)
            .ConvertAll(word => word with { Width = word.Text.Length });

        var found = LineBreaks.Find(words, width, most, isEven: false);

        Assert.Equal(
            lines.Replace("<b>", "").Replace("</>", ""),
            string.Join('|', found.Select(line => string.Concat(line.Select(word => word.Text)))));
    }
}
