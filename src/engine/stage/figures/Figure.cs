using System.Numerics;

namespace Engine;

/// <summary>
/// Anything with joints: heroes (several parts on one rig) and monsters (one file with its own rig).
/// </summary>
sealed class Figure
{
    readonly List<(Model Model, Dictionary<string, List<Mesh>> Bones, string? Hold)> parts = [];
    public Subject Subject { get; private set; } = new();
    Joint[] joints = [];

    // Turn in degrees; 0 looks along +z, to the camera.
    public Vector3 At;
    public float Turn;

    public float Size = 1;

    public float LookUp;

    // Race: width, height, head size.
    public Vector3 Build = Vector3.One;

    // Seconds since the act began; Phase shifts the idle.
    public Act Act;
    public float Clock;

    public float Phase;
    public readonly HashSet<string> Hidden = [];

    /// <summary>Radius of the dark spot under the feet.</summary>
    public float Girth = .62f;
    public IEnumerable<Model> Models => parts.Select(p => p.Model);

    static readonly Lazy<PartFile> rig = new(() => PartFile.Load("hero-rig.txt"));

    public static Figure Hero(HeroLook look)
    {
        var figure = new Figure();
        var body = look.Woman ? Physique.Woman : Physique.Man;
        figure.joints = rig.Value.Joints.Select(j => j with { Pivot = body.Fit(j.Name, j.Pivot) }).ToArray();
        void Wear(string? id, string? hold = null)
        {
            if (id == null)
                return;
            var model = Model.Get($"parts/{id}.txt");
            var settings = model.File.Settings;
            figure.parts.Add((model, id == look.Body ? body.Fit(model) : model.Bones, hold));
            if (settings.TryGetValue("build", out var b))
                figure.Build = PartFile.Vec(b[1]);
            if (settings.TryGetValue("hides", out var h))
                figure.Hidden.UnionWith(h[1..]);
        }
        Wear(look.Body);
        Wear(look.Head);
        Wear(look.Hair);
        Wear(look.Gear);
        Wear(look.Weapon, "handR");
        Wear(look.OffHand, "handL");
        if (!figure.Hidden.Contains("crown"))
            figure.Hidden.Add("fringe");
        foreach (var slot in Palette.HeroSlots)
        {
            var (hex, finish) = HeroLook.Defaults[slot];
            figure.Subject.Colours.Set(slot, look.Colours.GetValueOrDefault(slot, hex), finish);
        }
        string Tone(string name, string fallback) => look.Colours.GetValueOrDefault(name, fallback);
        figure.Subject.Face = new Face(
            look.Face,
            new()
            {
                ["eye"] = Tone("eye", "#3f7fc4"),
                ["hair"] = Tone("hair", HeroLook.Defaults["hair"].Hex),
                ["skin"] = Tone("skin", HeroLook.Defaults["skin"].Hex),
                ["ink"] = "#2a1830",
            }
        );
        return figure;
    }

    public static Figure Monster(string id)
    {
        var model = Model.Get($"monsters/{id}.txt");
        var f = new Figure { joints = model.File.Joints.ToArray(), Girth = 1.4f };
        f.Subject.Colours = model.File.Colours;
        f.parts.Add((model, model.Bones, null));
        if (model.File.Settings.TryGetValue("size", out var s))
            f.Size = PartFile.Num(s[1]);
        f.Girth *= f.Size;
        return f;
    }

    /// <summary>The same figure, to be posed on another thread.</summary>
    public Figure Twin()
    {
        var twin = (Figure)MemberwiseClone();
        twin.Subject = new()
        {
            Colours = Subject.Colours,
            Face = Subject.Face,
            Shine = Subject.Shine,
            Ink = Subject.Ink,
            Shut = Subject.Shut,
        };
        return twin;
    }

    /// <summary>Recomputes all matrices for the current moment and returns the item to paint.</summary>
    public Subject Pose()
    {
        var root =
            Matrix4x4.CreateScale(Size * Build.X, Size * Build.Y, Size * Build.X)
            * Matrix4x4.CreateRotationY(Turn * MathF.PI / 180)
            * Matrix4x4.CreateTranslation(At);
        var placed = new Dictionary<string, Matrix4x4>();
        foreach (var joint in joints)
        {
            var (turn, shift, scale) = Animation.Of(joint.Name, Act, Clock, Phase);
            if (joint.Name == "head")
            {
                turn.X -= LookUp;
                scale *= new Vector3(Build.Z / Build.X, Build.Z / Build.Y, Build.Z / Build.X);
            }
            var t = turn * (MathF.PI / 180);
            var local =
                Matrix4x4.CreateTranslation(-joint.Pivot)
                * Matrix4x4.CreateScale(scale)
                * Matrix4x4.CreateFromYawPitchRoll(t.Y, t.X, t.Z)
                * Matrix4x4.CreateTranslation(joint.Pivot + shift);
            placed[joint.Name] = local * (joint.Parent != null ? placed[joint.Parent] : root);
        }
        Subject.Meshes.Clear();
        // The blade is in the air.
        var thrown =
            Act == Act.Throw && Clock > Animation.WindUp + Animation.Strike / 2 && Clock < Animation.Total - .14f;
        foreach (var (model, bones, hold) in parts)
        {
            if (thrown && hold == "handR")
                continue;
            var lean = Matrix4x4.Identity;
            // Weapons lean away from the head, so that both stay readable.
            if (hold != null)
            {
                var v =
                    (model.File.Settings.TryGetValue("hold", out var h) ? PartFile.Vec(h[1]) : new(16, 0, 26))
                    * (MathF.PI / 180);
                float side = hold == "handR" ? 1 : -1;
                lean =
                    Matrix4x4.CreateFromYawPitchRoll(v.Y * side, v.X, v.Z * side)
                    * Matrix4x4.CreateTranslation(joints.First(x => x.Name == hold).Pivot)
                    * placed[hold];
            }
            foreach (var (bone, meshes) in bones)
            {
                if (Hidden.Contains(bone))
                    continue;
                var at = hold != null ? lean : placed.GetValueOrDefault(bone, root);
                foreach (var mesh in meshes)
                    Subject.Meshes.Add((mesh, at));
            }
        }
        Subject.Shut |= Act == Act.Hurt && Clock < .3f;
        return Subject;
    }
}
