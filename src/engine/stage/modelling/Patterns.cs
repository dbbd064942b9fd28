using System.Globalization;
using System.Numerics;

namespace Engine;

/// <summary>Many small boxes from one line: floors, walls, shelves full of books.</summary>
static class Patterns
{
    static readonly string[] TileOptions = ["gap", "jitter", "deep", "round", "vary"];

    /// <summary>
    /// tiles|bricks &lt;colours a,b,c&gt; &lt;corner x,y,z&gt; &lt;columns,rows&gt; &lt;width,depth&gt; [gap]
    /// [jitter] [deep] [round] [vary] Tiles lie in the x/z plane, bricks stand in x/y. `vary` makes widths uneven and
    /// shifts every second row.
    /// </summary>
    public static void Tiles(PartFile part, string[] words)
    {
        var isWall = words[0] == "bricks";
        var colours = words[1].Split(',').Select(part.ColourIndex).ToArray();
        var corner = ArtWords.Vector(words[2]);
        var (count, tile) = (ArtWords.Numbers(words[3]), ArtWords.Numbers(words[4]));
        var options = ArtWords.Options(words[5..], TileOptions, []);
        float Option(string name, float fallback) => ArtWords.Option(options, name, fallback);

        var (gap, deep, round) = (Option("gap", .04f), Option("deep", .2f), Option("round", .05f));
        var (jitter, vary) = (Option("jitter", .03f), Option("vary", isWall ? .3f : 0));
        var dice = new Random((int)(corner.X * 31 + corner.Y * 17 + corner.Z * 7) + (int)count[0]);
        float Wobble(float by) => (dice.NextSingle() * 2 - 1) * by;

        for (var row = 0; row < count[1]; row++)
        {
            var end = count[0] * tile[0];
            for (var x = vary > 0 && row % 2 == 1 ? -tile[0] / 2 : 0; x < end - .01f;)
            {
                var width = MathF.Min(tile[0] * (1 + vary * (dice.NextSingle() * 2 - .85f)), end - x);
                var half = new Vector3(width - gap, tile[1] - gap, deep) / 2;
                var at = new Vector3(x + width / 2, (row + .5f) * tile[1], Wobble(jitter) - deep / 2);
                x += width;
                if (half.X < .03f)
                    continue;
                var piece = new Piece { Colour = colours[dice.Next(colours.Length)] };
                var turn = Quaternion.CreateFromYawPitchRoll(
                    Wobble(jitter * .4f), Wobble(jitter * .4f), Wobble(jitter * .4f));
                var block = new Block(isWall ? half : Lying(half), round)
                {
                    At = corner + (isWall ? at : Lying(at)), Turn = turn,
                };
                piece.Steps.Add(('+', block, 0));
                part.Pieces.Add(piece);
            }
        }
    }

    static Vector3 Lying(Vector3 standing) => new(standing.X, standing.Z, standing.Y);

    /// <summary>row &lt;colours&gt; &lt;start x,y,z&gt; &lt;length&gt; &lt;height&gt; &lt;half depth&gt;</summary>
    public static void Row(PartFile part, string[] words, PartFile.Place place)
    {
        var colours = words[1].Split(',');
        var at = ArtWords.Vector(words[2]);
        var end = at.X + ArtWords.Number(words[3]);
        var height = ArtWords.Number(words[4]);
        var deep = ArtWords.Number(words[5]);
        var dice = new Random((int)(at.Y * 100 + at.X * 10 + place.At.X * 7));
        while (at.X < end)
        {
            var wide = .05f + dice.NextSingle() * .05f;
            var tall = height * (.72f + dice.NextSingle() * .28f) / 2;
            if (dice.Next(9) > 0)
                part.Line(
                    string.Create(
                        CultureInfo.InvariantCulture,
                        $"box {colours[dice.Next(colours.Length)]} {at.X + wide},{at.Y + tall},{at.Z} "
                        + $"{wide - .006f},{tall},{deep} round .015").Split(' '),
                    place);
            at.X += wide * 2;
        }
    }
}
