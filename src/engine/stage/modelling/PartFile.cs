using System.Globalization;
using System.Numerics;
using System.Text;

namespace Engine;

/// <summary>
/// Reads the text format of parts, monsters, props and rooms: one solid per line, `shape colour numbers… options…`.
/// </summary>
sealed class PartFile
{
    static readonly string[] Flags = ["mirror", "face", "ghost"];
    static readonly string[] Options =
        ["turn", "blend", "round", "thick", "flat", "axis", "oval", "soft", "bow", "rough", "grain", "detail"];

    readonly StringBuilder source = new();
    readonly string pattern;
    string bone = "body";
    bool pair;

    PartFile(string pattern) => this.pattern = pattern;

    /// <summary>Empty for hero parts: they use <see cref="Palette.HeroSlots"/>.</summary>
    public Palette Colours { get; } = new();
    public List<Joint> Joints { get; } = [];
    public List<Piece> Pieces { get; } = [];

    /// <summary>These only cast soft shade.</summary>
    public List<Piece> Ghosts { get; } = [];
    public List<string[]> Lights { get; } = [];

    /// <summary>All other lines, by their first word.</summary>
    public Dictionary<string, string[]> Settings { get; } = [];

    /// <summary>All lines that count, those of included files too.</summary>
    public string Source => source.ToString();

    /// <param name="pattern">Lines below <c>in A,B</c> count only for these variations, until <c>in all</c>.</param>
    public static PartFile Load(string path, string pattern = "")
    {
        var part = new PartFile(pattern);
        part.Read(path, new Place(Vector3.Zero, 0, 1));
        foreach (var piece in part.Pieces.Concat(part.Ghosts))
            piece.Measure();
        return part;
    }

    /// <summary>Where a file is put when another one says `use`.</summary>
    public readonly record struct Place(Vector3 At, float Turn, float Size)
    {
        public Vector3 Apply(Vector3 v) => At + Vector3.Transform(v * Size, Rotation);

        public Quaternion Rotation => Quaternion.CreateFromAxisAngle(Vector3.UnitY, Turn * MathF.PI / 180);
    }

    void Read(string path, Place place)
    {
        var number = 0;
        var counts = true;
        foreach (var line in File.ReadLines(Path.Combine(ArtFolder.Path, path)))
        {
            number++;
            var words = line.Split(" # ")[0].Split(' ', StringSplitOptions.RemoveEmptyEntries);
            if (words.Length == 0 || words[0].StartsWith('#'))
                continue;
            if (words[0] == "in")
                counts = words[1] == "all" || words[1].Split(',').Contains(pattern);
            if (!counts || words[0] == "in")
                continue;
            source.AppendJoin(' ', words).Append('\n');
            try
            {
                Line(words, place);
            }
            catch (Exception exception) when (exception is not FormatException { InnerException: not null })
            {
                throw new FormatException($"{path}, line {number}: {line.Trim()}\n  {exception.Message}", exception);
            }
        }
    }

    public void Line(string[] w, Place place)
    {
        switch (w[0])
        {
            case "colour":
                Colours.Set(w[1], w[2], w.Length > 3 ? w[3] : "matte");
                break;
            case "joint":
                Joints.Add(new(w[1], Vec(w[2]), w.ElementAtOrDefault(3)));
                break;
            case "joints": // a left and a right one
                Joints.Add(new(w[1] + "L", Vec(w[2]), w.ElementAtOrDefault(3)));
                Joints.Add(new(w[1] + "R", Vec(w[2]) * new Vector3(-1, 1, 1), w.ElementAtOrDefault(3)));
                break;
            case "on":
                (bone, pair) = (w[1], false);
                break;
            // What follows is built for L and mirrored for R.
            case "pair":
                (bone, pair) = (w[1], true);
                break;
            case "use":
                Read(
                    w[1],
                    new(
                        place.Apply(Vec(w[2])),
                        place.Turn + Num(w.ElementAtOrDefault(3) ?? "0"),
                        place.Size * Num(w.ElementAtOrDefault(4) ?? "1")
                    )
                );
                break;
            case "light":
                Lights.Add(w);
                break;
            case "tiles" or "bricks":
                Patterns.Tiles(this, w);
                break;
            case "row":
                Patterns.Row(this, w, place);
                break;
            case "+" or "-" or "&":
                Melt(w, place);
                break;
            case "ball" or "box" or "ring" or "tube" or "lathe" or "plate":
                Start(w, place);
                break;
            default:
                Settings[w[0]] = w;
                break;
        }
    }

    /// <summary>A new piece with its own colour.</summary>
    void Start(string[] w, Place place)
    {
        var colour = ColourIndex(w[1]);
        var (solid, options) = Solid([w[0], .. w[2..]], place);
        var piece = new Piece
        {
            Colour = colour,
            Bone = pair ? bone + "L" : bone,
            Face = options.ContainsKey("face"),
            Detail = Number(options, "detail", 1),
        };
        piece.Steps.Add(('+', solid, 0));
        (options.ContainsKey("ghost") ? Ghosts : Pieces).Add(piece);
        if (!pair)
            return;
        var twin = new Piece
        {
            Colour = colour,
            Bone = bone + "R",
            Detail = piece.Detail,
        };
        twin.Steps.Add(('+', solid.Flip(), 0));
        Pieces.Add(twin);
    }

    /// <summary>`+ shape`, `- shape`, `&amp; shape`: changes the piece above.</summary>
    void Melt(string[] w, Place place)
    {
        var (solid, options) = Solid(w[1..], place);
        var blend = MathF.Max(place.Size * Number(options, "blend", .04f), .001f);
        Pieces[^1].Steps.Add((w[0][0], pair ? solid.Flip() : solid, blend));
        if (pair)
            Pieces[^2].Steps.Add((w[0][0], solid, blend));
    }

    public int ColourIndex(string name)
    {
        var i = Colours.Names.Count > 0 ? Colours.Names.IndexOf(name) : Palette.HeroSlots.IndexOf(name);
        return i >= 0 ? i : throw new($"unknown colour '{name}'");
    }

    static (Solid, Dictionary<string, string>) Solid(string[] w, Place place)
    {
        var numbers = w.Skip(1).TakeWhile(s => char.IsDigit(s[0]) || s[0] is '-' or '.').ToArray();
        var options = ReadOptions(w[(1 + numbers.Length)..], Options, Flags);
        var size = place.Size;
        var thick = Number(options, "thick", 0) * size;
        var round = Number(options, "round", w[0] == "lathe" ? .01f : .02f) * size;
        var soft = (int)Number(options, "soft", w[0] == "lathe" ? 2 : 0);
        var bow = options.TryGetValue("bow", out var b) ? Parse(b) : [0, 0];
        Vector2[] Outline() => numbers[1..].Select(s => new Vector2(Parse(s)[0], Parse(s)[1]) * size).ToArray();

        Solid solid = w[0] switch
        {
            "ball" => new Ball(Vec(numbers[1]) * size),
            "box" => new Block(Vec(numbers[1]) * size, round),
            "ring" => new Ring(Parse(numbers[1])[0] * size, Parse(numbers[1])[1] * size),
            "lathe" => new Lathe(Outline(), thick, round, Number(options, "oval", 1), soft),
            "plate" => new Plate(
                Outline(),
                thick > 0 ? thick : .04f * size,
                round,
                new Vector2(bow[0], bow[1]) / size,
                soft
            ),
            "tube" => new Tube(
                numbers
                    .Select(s =>
                    {
                        var v = Parse(s);
                        return new Vector4(v[0], v[1], v[2], v[3]) * size;
                    })
                    .ToArray(),
                Number(options, "flat", 1),
                options.TryGetValue("axis", out var a) ? Vector3.Normalize(Vec(a)) : Vector3.UnitZ
            ),
            _ => throw new($"unknown shape '{w[0]}'"),
        };
        // A tube brings its own position: its first point.
        if (w[0] != "tube")
            solid.At = Vec(numbers[0]) * size;
        if (options.TryGetValue("turn", out var turn))
        {
            var t = Vec(turn) * (MathF.PI / 180);
            solid.Turn = Quaternion.CreateFromYawPitchRoll(t.Y, t.X, t.Z);
        }
        solid.Mirror = options.ContainsKey("mirror");
        solid.Rough = Number(options, "rough", 0) * size;
        solid.Grain = Number(options, "grain", 6) / size;
        if (place.At != default || place.Turn != 0)
        {
            if (solid.Mirror)
                throw new("`mirror` works only around x = 0, not in props that are placed elsewhere");
            solid.At = place.Apply(solid.At / size);
            solid.Turn = place.Rotation * solid.Turn;
        }
        return (solid, options);
    }

    /// <summary>`name value name value flag …`; a misspelt name is an error, not a silent default.</summary>
    public static Dictionary<string, string> ReadOptions(string[] w, string[] known, string[] flags)
    {
        var options = new Dictionary<string, string>();
        for (var i = 0; i < w.Length; i++)
            if (flags.Contains(w[i]))
                options[w[i]] = "";
            else if (known.Contains(w[i]) && i + 1 < w.Length)
            {
                options[w[i]] = w[i + 1];
                i++;
            }
            else
                throw new($"unknown option '{w[i]}'");
        return options;
    }

    public static float Number(Dictionary<string, string> options, string name, float fallback) =>
        options.TryGetValue(name, out var s) ? Num(s) : fallback;

    public static float Num(string s) => float.Parse(s, CultureInfo.InvariantCulture);

    public static float[] Parse(string s) => s.Split(',').Select(Num).ToArray();

    public static Vector3 Vec(string s)
    {
        var v = Parse(s);
        return v.Length == 1 ? new(v[0]) : new(v[0], v[1], v[2]);
    }
}
