using System.Numerics;

namespace Engine;

/// <summary>A room file: scenery plus light. No ink outlines, so that the actors stand out.</summary>
sealed class Scenery
{
    const uint Night = 0xff0f1528;
    const string StandIn = "rooms/stand-in.txt";

    readonly Subject subject = new() { Ink = 0 };
    readonly Mood mood;
    readonly (Vector3 At, Vector3 Colour, string Kind)[] lamps;
    readonly Vector3 moteColour;
    readonly int motes;

    /// <summary>How fast motes rise. Snow falls.</summary>
    readonly float lift;
    readonly Spark? beam;

    /// <summary>What gaps show, from the top of the picture to its middle: night, or the sky over the town.</summary>
    readonly (Vector3 Top, Vector3 Foot)? sky;

    Scenery(Model model)
    {
        subject.Colours = model.File.Colours;
        foreach (var mesh in model.Bones.Values.SelectMany(meshes => meshes))
            subject.Meshes.Add((mesh, Matrix4x4.Identity));

        var lines = model.File.Settings;
        mood = MoodOf(model.File);
        lamps = [.. model.File.Lights.Select(line => (ArtWords.Vector(line[1]), Palette.Rgb(line[3]), line[5]))];
        if (lines.TryGetValue("beam", out var ray))
            beam = new(
                ArtWords.Vector(ray[1]), ArtWords.Number(ray[2]), Palette.Rgb(ray[3]), ArtWords.Number(ray[4]),
                Glow.Shaft);
        if (lines.TryGetValue("spores", out var spores))
            (moteColour, motes, lift) = (
                Palette.Rgb(spores[1]), int.Parse(spores[2]), ArtWords.Number(spores.ElementAtOrDefault(3) ?? ".12"));
        if (lines.TryGetValue("sky", out var air))
            sky = (Palette.Rgb(air[1]), Palette.Rgb(air[2]));
    }

    /// <summary>Gaps stay empty where the room has no sky, for one that is no part of the picture.</summary>
    public bool IsOpen { get; set; }

    public static Scenery Load(string room, string pattern) => new(Model.Find(PathOf(room), StandIn, pattern));

    /// <summary>
    /// The light on whoever is in these rooms. On a whole floor it is that of the first stretch, so that nobody has to
    /// be painted anew at a door.
    /// </summary>
    public static Mood LoadMood(string room) => MoodOf(
        PartFile.Load(File.Exists(Path.Combine(ArtFolder.Path, PathOf(room))) ? PathOf(room) : StandIn, "1"));

    /// <summary>Soft dark spots under whoever is painted together with the room.</summary>
    public void PutFeet(IEnumerable<(Vector3 At, float Radius)> feet) => mood.Feet.AddRange(feet);

    /// <summary>The room with all light that never changes. Takes a moment.</summary>
    public Painting Paint(ScenePainter painter, View view, int threads, params Subject[] actors)
    {
        var painting = painter.Draw(view, mood, [subject, .. actors], threads: threads);
        if (!IsOpen || sky is not null)
            FillGaps(painting);
        var halos = lamps.Where(lamp => lamp.Kind != "none").Select(lamp => new Spark(lamp.At, 3.4f, lamp.Colour, .3f));
        SparkArt.AddTo(painting, view, beam is { } shaft ? halos.Append(shaft) : halos);
        return painting;
    }

    /// <summary>Forgets the meshes of a room that will not be painted again. The lights stay.</summary>
    public void PutAway() => subject.Meshes.Clear();

    /// <summary>Flames and drifting motes for this moment.</summary>
    public IEnumerable<Spark> Sparks(float time)
    {
        foreach (var (at, _, kind) in lamps)
            for (var i = 0; i < 5 && kind == "flame"; i++)
            {
                var life = (time * 1.4f + i * .2f) % 1;
                var drift = new Vector3(
                    MathF.Sin(i * 2.1f + time * 3) * .07f, -.18f + life * .55f, MathF.Cos(i * 1.7f) * .05f + .05f);
                var colour = Vector3.Lerp(new(1, .85f, .45f), new(1, .35f, .1f), life);
                yield return new(at + drift, .62f * (1 - life * .6f), colour, .9f * (1 - life), Glow.Flame);
            }
        var dice = new Random(5);
        for (var i = 0; i < motes; i++)
        {
            var x = dice.NextSingle() * 11 - 5.5f + MathF.Sin(time * .5f + i) * .2f;
            var y = (dice.NextSingle() * 4.5f + time * lift) % 4.5f;
            y += y < 0 ? 4.5f : 0;
            var z = dice.NextSingle() * 7 - 4;
            yield return new(
                new(x, y, z), .05f + dice.NextSingle() * .13f, moteColour, .35f + dice.NextSingle() * .5f);
        }
    }

    void FillGaps(Painting painting)
    {
        for (var y = 0; y < painting.Height; y++)
        {
            var part = Math.Min(1, 2f * y / painting.Height);
            var air = sky is { } tones ? Vector3.Lerp(tones.Top, tones.Foot, part) * 255 : default;
            foreach (ref var pixel in painting.Pixels.AsSpan(y * painting.Width, painting.Width))
                if (pixel >> 24 is < 255 and var cover)
                    pixel = sky is null ? Night : Under(pixel, air * (1 - cover / 255f));
        }
    }

    /// <summary>The sky behind an edge that covers only a part of its pixel.</summary>
    static uint Under(uint pixel, Vector3 air)
    {
        static uint Sum(uint part, float light) => Math.Min(255, (part & 255) + (uint)light);
        return Sum(pixel, air.Z) | Sum(pixel >> 8, air.Y) << 8 | Sum(pixel >> 16, air.X) << 16 | 255u << 24;
    }

    static string PathOf(string room) => $"rooms/{room}.txt";

    static Mood MoodOf(PartFile file)
    {
        var lines = file.Settings;
        var (key, ambient, rim, fog) = (lines["key"], lines["ambient"], lines["rim"], lines["fog"]);
        var mood = new Mood
        {
            KeyDir = Vector3.Normalize(ArtWords.Vector(key[1])), Key = Light(key[2], key[3]),
            Sky = Light(ambient[1], ambient[2]), Ground = Light(ambient[3], ambient[4]), Rim = Light(rim[1], rim[2]),
            Fog = Light(fog[1], "1"), FogRange = new(ArtWords.Number(fog[2]), ArtWords.Number(fog[3])),
            Spot = lines.TryGetValue("spot", out var spot)
                ? new(ArtWords.Number(spot[1]), ArtWords.Number(spot[2]))
                : new(3.2f, 8.5f),
        };
        // light x,y,z reach #colour strength flame|glow|none
        foreach (var line in file.Lights)
            mood.Lamps.Add((ArtWords.Vector(line[1]), ArtWords.Number(line[2]), Light(line[3], line[4])));
        return mood;
    }

    static Vector3 Light(string colour, string strength)
    {
        var rgb = Palette.Rgb(colour);
        return rgb * rgb * ArtWords.Number(strength);
    }
}
