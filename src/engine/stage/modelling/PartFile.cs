using System.Numerics;
using System.Text;

namespace Engine;

/// <summary>
/// Reads the text format of parts, monsters, props and rooms: one solid per line, `shape colour numbers… options…`.
/// </summary>
sealed class PartFile
{
    readonly StringBuilder source = new();
    readonly string pattern;
    string bone = "body";
    bool pair;

    PartFile(string pattern) => this.pattern = pattern;

    /// <summary>Empty for hero parts: they use <see cref="Palette.HeroSlots"/>.</summary>
    public Palette Colours { get; } = new();
    public List<Joint> Joints { get; } = [];
    public List<Piece> Pieces { get; } = [];

    /// <summary>Pieces that only cast soft shade.</summary>
    public List<Piece> Ghosts { get; } = [];
    public List<string[]> Lights { get; } = [];

    /// <summary>All other lines, by their first word.</summary>
    public Dictionary<string, string[]> Settings { get; } = [];

    /// <summary>All lines that count, those of included files too.</summary>
    public string Source => source.ToString();

    /// <param name="pattern">
    /// A variation, and in the dungeon the stretch of its floor, such as A2. Lines below <c>in A,B</c> or <c>in 2</c>
    /// count only there, until <c>in all</c>.
    /// </param>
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
                counts = words[1] == "all" || words[1].Split(',').Any(pattern.Contains);
            if (!counts || words[0] == "in")
                continue;
            source.AppendJoin(' ', words).Append('\n');
            try
            {
                Line(words, place);
            }
            catch (Exception fault) when (fault is not FormatException { InnerException: not null })
            {
                throw new FormatException($"{path}, line {number}: {line.Trim()}\n  {fault.Message}", fault);
            }
        }
    }

    public void Line(string[] words, Place place)
    {
        switch (words[0])
        {
            case "colour":
                Colours.Set(words[1], words[2], words.Length > 3 ? words[3] : "matte");
                break;
            case "joint":
                Joints.Add(new(words[1], ArtWords.Vector(words[2]), words.ElementAtOrDefault(3)));
                break;
            case "joints": // a left and a right one
                var (left, parent) = (ArtWords.Vector(words[2]), words.ElementAtOrDefault(3));
                Joints.Add(new(words[1] + "L", left, parent));
                Joints.Add(new(words[1] + "R", left * new Vector3(-1, 1, 1), parent));
                break;
            case "on":
                (bone, pair) = (words[1], false);
                break;
            // What follows is built for L and mirrored for R.
            case "pair":
                (bone, pair) = (words[1], true);
                break;
            case "use":
                Read(words[1], new(
                    place.Apply(ArtWords.Vector(words[2])),
                    place.Turn + ArtWords.Number(words.ElementAtOrDefault(3) ?? "0"),
                    place.Size * ArtWords.Number(words.ElementAtOrDefault(4) ?? "1")));
                break;
            case "light":
                Lights.Add(words);
                break;
            case "tiles" or "bricks":
                Patterns.Tiles(this, words);
                break;
            case "row":
                Patterns.Row(this, words, place);
                break;
            case "+" or "-" or "&":
                Melt(words, place);
                break;
            case "ball" or "box" or "ring" or "tube" or "lathe" or "plate":
                Start(words, place);
                break;
            default:
                Settings[words[0]] = words;
                break;
        }
    }

    /// <summary>A new piece with its own colour.</summary>
    void Start(string[] words, Place place)
    {
        var colour = ColourIndex(words[1]);
        var (solid, options) = Shapes.Read([words[0], .. words[2..]], place);
        var piece = new Piece
        {
            Colour = colour,
            Bone = pair ? bone + "L" : bone,
            Face = options.ContainsKey("face"),
            Detail = ArtWords.Option(options, "detail", 1),
        };
        piece.Steps.Add(('+', solid, 0));
        (options.ContainsKey("ghost") ? Ghosts : Pieces).Add(piece);
        if (!pair)
            return;
        var twin = new Piece { Colour = colour, Bone = bone + "R", Detail = piece.Detail };
        twin.Steps.Add(('+', solid.Flip(), 0));
        Pieces.Add(twin);
    }

    /// <summary>`+ shape`, `- shape`, `&amp; shape`: changes the piece above.</summary>
    void Melt(string[] words, Place place)
    {
        var (solid, options) = Shapes.Read(words[1..], place);
        var blend = MathF.Max(place.Size * ArtWords.Option(options, "blend", .04f), .001f);
        Pieces[^1].Steps.Add((words[0][0], pair ? solid.Flip() : solid, blend));
        if (pair)
            Pieces[^2].Steps.Add((words[0][0], solid, blend));
    }

    public int ColourIndex(string name)
    {
        var index = Colours.Names.Count > 0 ? Colours.Names.IndexOf(name) : Palette.HeroSlots.IndexOf(name);
        return index >= 0 ? index : throw new FormatException($"unknown colour '{name}'");
    }
}
