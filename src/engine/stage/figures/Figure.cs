using System.Numerics;

namespace Engine;

/// <summary>Anything with joints: heroes (several parts on one rig) and monsters (one file with its own rig).</summary>
sealed class Figure
{
    static readonly Lazy<PartFile> Rig = new(() => PartFile.Load("hero-rig.txt"));

    readonly List<Part> parts = [];
    readonly HashSet<string> hidden = [];
    Joint[] joints = [];
    float size = 1, weight;

    /// <summary>Width, height and size of the head, by race.</summary>
    public Vector3 Build { get; private set; } = Vector3.One;

    /// <summary>Whether the monster fills its side of the room, as no other does.</summary>
    public bool IsGreat { get; private set; }

    /// <summary>Radius of the dark spot under the feet.</summary>
    public float Girth { get; private set; } = .62f;

    public Subject Subject { get; private set; } = new();

    public Vector3 At { get; set; }

    /// <summary>How large it stands there, whatever its own size is.</summary>
    public float Size { get; set; } = 1;

    /// <summary>In degrees; 0 looks along +z, to the camera.</summary>
    public float Turn { get; set; }
    public float LookUp { get; set; }

    /// <summary>In degrees, over the shoulder.</summary>
    public float LookAside { get; set; }
    public Act Act { get; set; }

    /// <summary>Seconds since the act began.</summary>
    public float Clock { get; set; }

    public static Figure Hero(HeroLook look, bool isShiny = false)
    {
        var figure = new Figure();
        var physique = look.IsWoman ? Physique.Woman : Physique.Man;
        figure.joints =
        [
            .. Rig.Value.Joints.Select(joint => joint with { Pivot = physique.Fit(joint.Name, joint.Pivot) }),
        ];
        var body = FindPart(look.Body, "stand-in-body");
        figure.Wear(new(body, physique.Fit(body), Hand: null));
        Model? FindWorn(string kind) =>
            look.Worn.Where(name => name.StartsWith(kind)).Select(name => FindPart(name)).FirstOrDefault();
        var (hair, gear) = (FindWorn("hair-"), FindWorn("gear-"));
        foreach (var name in look.Worn)
        {
            var part = FindPart(name);
            var fitted = part == hair ? Headgear.Press(part, gear) : part == gear ? Headgear.Fit(part, hair) : null;
            figure.Wear(new(part, fitted, Hand: null));
        }
        if (look.Weapon is { } weapon)
            figure.Wear(new(FindPart(weapon), null, "handR"));
        if (look.OffHand is { } offHand)
            figure.Wear(new(FindPart(offHand), null, "handL"));
        // A fringe comes out under whatever hides the hair on top. A band on a bald head hides none.
        if (!figure.hidden.Contains("crown") || Headgear.LiesOnSkin(gear, hair))
            figure.hidden.Add("fringe");

        string Tone(string slot) => look.Colours.GetValueOrDefault(slot, Palette.HeroSlots[slot].Colour);
        foreach (var (slot, (_, finish)) in Palette.HeroSlots)
            figure.Subject.Colours.Set(slot, Tone(slot), finish);
        figure.Subject.Shine = isShiny ? 1 : 0;
        figure.Subject.Face = new(look.Face, new()
        {
            ["eye"] = look.Colours.GetValueOrDefault("eye", "#3f7fc4"), ["hair"] = Tone("hair"),
            ["skin"] = Tone("skin"),
            ["ink"] = "#2a1830",
        });
        return figure;
    }

    public static Figure Monster(string name) => Thing($"monsters/{name}.txt");

    /// <summary>Whatever has joints and colours of its own.</summary>
    public static Figure Thing(string path, string pattern = "")
    {
        var model = Model.Find(path, "monsters/stand-in.txt", pattern);
        float Setting(string name, float fallback) =>
            model.File.Settings.TryGetValue(name, out var line) ? ArtWords.Number(line[1]) : fallback;
        var size = Setting("size", 1);
        var figure = new Figure
        {
            joints = [.. model.File.Joints], size = size, weight = Setting("heavy", 0), Girth = 1.4f * size,
            IsGreat = model.File.Settings.ContainsKey("great"),
        };
        figure.Subject.Colours = model.File.Colours;
        figure.parts.Add(new(model, null, Hand: null));
        return figure;
    }

    public static Model FindPart(string name, string standIn = "stand-in") =>
        Model.Find($"parts/{name}.txt", $"parts/{standIn}.txt");

    /// <summary>The same figure, to be posed on another thread.</summary>
    public Figure Twin()
    {
        var twin = (Figure)MemberwiseClone();
        twin.Subject = new() { Colours = Subject.Colours, Face = Subject.Face, Shine = Subject.Shine };
        return twin;
    }

    /// <summary>Portraits end at the chest.</summary>
    public void HideLegs() => hidden.UnionWith(["legL", "legR"]);

    /// <summary>How high hair and headgear reach at this moment. What is in the hands does not count.</summary>
    public float FindTop()
    {
        var placed = PlaceJoints();
        return parts.Where(part => part.Hand is null).SelectMany(part => part.Bones ?? part.Model.Bones)
            .Where(bone => !hidden.Contains(bone.Key))
            .SelectMany(bone => bone.Value.SelectMany(mesh => mesh.Vertices).Select(vertex =>
                Vector3.Transform(vertex.At, placed.GetValueOrDefault(bone.Key, placed[""])).Y))
            .Max();
    }

    /// <summary>Puts all pieces where they are at this moment.</summary>
    public Subject Pose()
    {
        var placed = PlaceJoints();
        Subject.Meshes.Clear();
        // The blade is in the air.
        var isThrown = Act == Act.Throw
            && Clock is > Animation.WindUp + Animation.Strike / 2 and < Animation.Total - .14f;
        foreach (var part in parts)
        {
            if (isThrown && part.Hand == "handR")
                continue;
            Matrix4x4? held = part.Hand is { } hand ? HoldOf(part.Model, hand) * placed[hand] : null;
            foreach (var (bone, meshes) in part.Bones ?? part.Model.Bones)
                if (!hidden.Contains(bone))
                    foreach (var mesh in meshes)
                        Subject.Meshes.Add((mesh, held ?? placed.GetValueOrDefault(bone, placed[""])));
        }
        Subject.Shut |= Act == Act.Sit || Act == Act.Hurt && Clock < .3f;
        return Subject;
    }

    void Wear(Part part)
    {
        parts.Add(part);
        var settings = part.Model.File.Settings;
        if (settings.TryGetValue("build", out var build))
            Build = ArtWords.Vector(build[1]);
        if (settings.TryGetValue("hides", out var hides))
            hidden.UnionWith(hides[1..]);
    }

    Dictionary<string, Matrix4x4> PlaceJoints()
    {
        var whole = size * Size;
        var placed = new Dictionary<string, Matrix4x4>
        {
            [""] = Matrix4x4.CreateScale(whole * Build.X, whole * Build.Y, whole * Build.X)
                * Matrix4x4.CreateRotationY(Turn * MathF.PI / 180)
                * Matrix4x4.CreateTranslation(At),
        };
        foreach (var joint in joints)
        {
            var (turn, shift, scale) = Animation.Of(joint.Name, Act, Clock, weight);
            if (joint.Name == "head")
            {
                turn += new Vector3(-LookUp, LookAside, 0);
                scale *= new Vector3(Build.Z / Build.X, Build.Z / Build.Y, Build.Z / Build.X);
            }
            var angles = turn * (MathF.PI / 180);
            placed[joint.Name] = Matrix4x4.CreateTranslation(-joint.Pivot)
                * Matrix4x4.CreateScale(scale)
                * Matrix4x4.CreateFromYawPitchRoll(angles.Y, angles.X, angles.Z)
                * Matrix4x4.CreateTranslation(joint.Pivot + shift)
                * placed[joint.Parent ?? ""];
        }
        return placed;
    }

    /// <summary>Weapons lean away from the head, so that both stay readable.</summary>
    Matrix4x4 HoldOf(Model model, string hand)
    {
        var lean = model.File.Settings.TryGetValue("hold", out var line) ? ArtWords.Vector(line[1]) : new(16, 0, 26);
        lean *= MathF.PI / 180;
        var side = hand == "handR" ? 1 : -1;
        return Matrix4x4.CreateFromYawPitchRoll(lean.Y * side, lean.X, lean.Z * side)
            * Matrix4x4.CreateTranslation(joints.First(joint => joint.Name == hand).Pivot);
    }

    /// <param name="Bones">The meshes if they were fitted to this figure.</param>
    /// <param name="Hand">The hand that holds it.</param>
    sealed record Part(Model Model, Dictionary<string, List<Mesh>>? Bones, string? Hand);
}
