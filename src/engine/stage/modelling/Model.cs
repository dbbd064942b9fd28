using System.Collections.Concurrent;
using System.Runtime.InteropServices;
using System.Security.Cryptography;
using System.Text;

namespace Engine;

/// <summary>
/// An art file, meshed once and shared by every figure that wears it. Meshes are kept on disk under a name made from
/// their text, so a changed file is meshed anew and an unchanged one never again. So monsters and rooms may be
/// forgotten while nobody paints them.
/// </summary>
sealed class Model
{
    // Raise it when the mesher changes.
    const string Format = "4";
    static readonly ConcurrentDictionary<(string, string), WeakReference<Model?>> All = [];

    /// <summary>All adventurers wear the same parts, and some of them are always to be painted.</summary>
    static readonly ConcurrentBag<Model> Wardrobe = [];

    Model(string path, string pattern)
    {
        File = PartFile.Load(path, pattern);
        var isRoom = path.StartsWith("rooms/");
        var text = Encoding.UTF8.GetBytes(Format + isRoom + File.Source);
        var stored = Path.Combine(ArtFolder.Cache, Convert.ToHexString(SHA256.HashData(text))[..24] + ".mesh");
        if (Read(stored) is { } kept)
        {
            Bones = kept;
            return;
        }
        Bones = Mesher.Build(File, isRoom);
        Write(stored);
    }

    public PartFile File { get; }
    public Dictionary<string, List<Mesh>> Bones { get; }
    public int Triangles => Bones.Values.Sum(meshes => meshes.Sum(mesh => mesh.Corners.Length / 3));

    /// <summary>Any thread may ask; the first one does the work.</summary>
    public static Model Get(string path, string pattern = "")
    {
        var known = All.GetOrAdd((path, pattern), _ => new(null));
        lock (known)
        {
            if (known.TryGetTarget(out var model))
                return model;
            known.SetTarget(model = new(path, pattern));
            if (path.StartsWith("parts/"))
                Wardrobe.Add(model);
            return model;
        }
    }

    /// <summary>A name that the art does not know gives a stand-in: a strange fighter is better than none.</summary>
    public static Model Find(string path, string standIn, string pattern = "")
    {
        if (System.IO.File.Exists(Path.Combine(ArtFolder.Path, path)))
            return Get(path, pattern);
        ArtFolder.Report($"{path} is missing; {standIn} takes its place.");
        return Get(standIn);
    }

    /// <summary>The disk may be full or closed to us; then the next start takes a second longer.</summary>
    void Write(string path)
    {
        try
        {
            Directory.CreateDirectory(ArtFolder.Cache);
            var fresh = $"{path}.{Environment.ProcessId}-{Environment.CurrentManagedThreadId}";
            using (var writer = new BinaryWriter(System.IO.File.Create(fresh)))
                Write(writer);
            System.IO.File.Move(fresh, path, overwrite: true);
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            ArtFolder.Report($"Meshes cannot be kept in {ArtFolder.Cache}: {fault.Message}");
        }
    }

    void Write(BinaryWriter writer)
    {
        writer.Write(Bones.Count);
        foreach (var (bone, meshes) in Bones)
        {
            writer.Write(bone);
            writer.Write(meshes.Count);
            foreach (var mesh in meshes)
            {
                writer.Write(mesh.Colour);
                writer.Write(mesh.Face);
                writer.Write(mesh.Vertices.Length);
                writer.Write(mesh.Corners.Length);
                writer.Write(MemoryMarshal.AsBytes(mesh.Vertices.AsSpan()));
                writer.Write(MemoryMarshal.AsBytes(mesh.Corners.AsSpan()));
            }
        }
    }

    /// <summary>Nothing if the file is not there or was cut off.</summary>
    static Dictionary<string, List<Mesh>>? Read(string path)
    {
        try
        {
            using var reader = new BinaryReader(new MemoryStream(System.IO.File.ReadAllBytes(path)));
            var bones = new Dictionary<string, List<Mesh>>();
            for (var count = reader.ReadInt32(); count > 0; count--)
            {
                var meshes = bones[reader.ReadString()] = [];
                for (var left = reader.ReadInt32(); left > 0; left--)
                    meshes.Add(ReadMesh(reader));
            }
            return bones;
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    static Mesh ReadMesh(BinaryReader reader)
    {
        var (colour, isFace) = (reader.ReadByte(), reader.ReadBoolean());
        var (vertices, corners) = (new Vertex[reader.ReadInt32()], new ushort[reader.ReadInt32()]);
        reader.BaseStream.ReadExactly(MemoryMarshal.AsBytes(vertices.AsSpan()));
        reader.BaseStream.ReadExactly(MemoryMarshal.AsBytes(corners.AsSpan()));
        return new(vertices, corners, colour, isFace);
    }
}
