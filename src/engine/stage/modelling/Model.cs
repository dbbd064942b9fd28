using System.Collections.Concurrent;
using System.Runtime.InteropServices;
using System.Security.Cryptography;
using System.Text;

namespace Engine;

/// <summary>
/// A part file, meshed once and shared by every figure that wears it. Meshes are kept on disk under a name made from
/// their content, so a changed file is meshed anew and an unchanged one never again.
/// </summary>
sealed class Model
{
    // Raise it when the mesher changes.
    const string Format = "1";
    public static string Cache = "cache";
    static readonly ConcurrentDictionary<string, Lazy<Model>> all = [];
    public static int Built;

    public static int Loaded;

    public readonly PartFile File;
    public readonly Dictionary<string, List<Mesh>> Bones;

    Model(string path, bool ground)
    {
        File = PartFile.Load(path);
        var name = Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(Format + ground + File.Source)))[..24];
        var stored = Path.Combine(Cache, name + ".mesh");
        if (System.IO.File.Exists(stored))
        {
            Bones = Read(stored);
            Interlocked.Increment(ref Loaded);
            return;
        }
        Bones = Mesher.Build(File, ground);
        Interlocked.Increment(ref Built);
        Directory.CreateDirectory(Cache);
        var fresh = $"{stored}.{Environment.CurrentManagedThreadId}";
        Write(fresh);
        System.IO.File.Move(fresh, stored, true);
    }

    /// <summary>Any thread may ask; the first one does the work.</summary>
    public static Model Get(string path, bool ground = false) =>
        all.GetOrAdd(path, _ => new(() => new(path, ground))).Value;

    public int Triangles => Bones.Values.Sum(l => l.Sum(m => m.Corners.Length / 3));

    public static void Forget() => all.Clear();

    void Write(string path)
    {
        using var w = new BinaryWriter(System.IO.File.Create(path));
        w.Write(Bones.Count);
        foreach (var (bone, meshes) in Bones)
        {
            w.Write(bone);
            w.Write(meshes.Count);
            foreach (var m in meshes)
            {
                w.Write(m.Colour);
                w.Write(m.Face);
                w.Write(m.Vertices.Length);
                w.Write(m.Corners.Length);
                w.Write(MemoryMarshal.AsBytes(m.Vertices.AsSpan()));
                w.Write(MemoryMarshal.AsBytes(m.Corners.AsSpan()));
            }
        }
    }

    static Dictionary<string, List<Mesh>> Read(string path)
    {
        using var r = new BinaryReader(new MemoryStream(System.IO.File.ReadAllBytes(path)));
        var bones = new Dictionary<string, List<Mesh>>();
        for (var b = r.ReadInt32(); b > 0; b--)
        {
            var meshes = bones[r.ReadString()] = [];
            for (var i = r.ReadInt32(); i > 0; i--)
            {
                var colour = r.ReadByte();
                var face = r.ReadBoolean();
                var vertices = new Vertex[r.ReadInt32()];
                var corners = new ushort[r.ReadInt32()];
                r.BaseStream.ReadExactly(MemoryMarshal.AsBytes(vertices.AsSpan()));
                r.BaseStream.ReadExactly(MemoryMarshal.AsBytes(corners.AsSpan()));
                meshes.Add(new(vertices, corners, colour, face));
            }
        }
        return bones;
    }
}
