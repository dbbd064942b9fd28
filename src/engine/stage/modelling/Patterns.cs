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
    public static void Tiles(PartFile part, string[] w)
    {
        var wall = w[0] == "bricks";
        var colours = w[1].Split(',').Select(part.ColourIndex).ToArray();
        Vector3 corner = PartFile.Vec(w[2]);
        var count = PartFile.Parse(w[3]);
        var tile = PartFile.Parse(w[4]);
        var options = PartFile.ReadOptions(w[5..], TileOptions, []);
        float Option(string name, float fallback) => PartFile.Number(options, name, fallback);
        var gap = Option("gap", .04f);
        var jitter = Option("jitter", .03f);
        var deep = Option("deep", .2f);
        var round = Option("round", .05f);
        var vary = Option("vary", wall ? .3f : 0);
        var dice = new Random((int)(corner.X * 31 + corner.Y * 17 + corner.Z * 7) + (int)count[0]);
        float Wobble(float by) => (dice.NextSingle() * 2 - 1) * by;

        for (var row = 0; row < count[1]; row++)
        {
            var x = vary > 0 && row % 2 == 1 ? -tile[0] / 2 : 0;
            var end = count[0] * tile[0];
            while (x < end - .01f)
            {
                var width = MathF.Min(tile[0] * (1 + vary * (dice.NextSingle() * 2 - .85f)), end - x);
                var half = new Vector3(width - gap, tile[1] - gap, deep) / 2;
                var at = new Vector3(x + width / 2, (row + .5f) * tile[1], Wobble(jitter) - deep / 2);
                x += width;
                if (half.X < .03f)
                    continue;
                if (!wall)
                {
                    half = new(half.X, half.Z, half.Y);
                    at = new(at.X, at.Z, at.Y);
                }
                var piece = new Piece { Colour = colours[dice.Next(colours.Length)] };
                piece.Steps.Add(
                    (
                        '+',
                        new Block(half, round)
                        {
                            At = corner + at,
                            Turn = Quaternion.CreateFromYawPitchRoll(
                                Wobble(jitter * .4f),
                                Wobble(jitter * .4f),
                                Wobble(jitter * .4f)
                            ),
                        },
                        0
                    )
                );
                part.Pieces.Add(piece);
            }
        }
    }

    /// <summary>row &lt;colours&gt; &lt;start x,y,z&gt; &lt;length&gt; &lt;height&gt; &lt;half depth&gt;</summary>
    public static void Row(PartFile part, string[] w, PartFile.Place place)
    {
        var colours = w[1].Split(',');
        var at = PartFile.Vec(w[2]);
        var end = at.X + PartFile.Num(w[3]);
        var height = PartFile.Num(w[4]);
        var deep = PartFile.Num(w[5]);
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
                                + $"{wide - .006f},{tall},{deep} round .015"
                        )
                        .Split(' '),
                    place
                );
            at.X += wide * 2;
        }
    }
}
