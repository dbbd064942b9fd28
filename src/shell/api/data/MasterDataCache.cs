using System.IO.Compression;
using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json;

namespace OSTREL.Database.Master;

/// <summary>
/// The tables as they were last downloaded, one file each, and a registry of them. The files are scrambled against
/// curious eyes only: whatever matters, the server checks itself. A file that is not as it was written is none.
/// </summary>
public sealed class MasterDataCache
{
    readonly string folder;
    MasterDataRegistry registry;

    public MasterDataCache(string folder)
    {
        this.folder = folder;
        registry = ReadRegistry();
    }

    /// <summary>The language in which the tables were last complete.</summary>
    public string? LastLanguage => registry.LastLanguage;

    string RegistryPath => Path.Combine(folder, "mst_registry");

    /// <summary>The reply kept for this version of a table, or null when there is none to be trusted.</summary>
    public string? Read(string table, uint version)
    {
        if (registry.Entries.GetValueOrDefault(table) is not { } entry || entry.Version != version)
            return null;
        try
        {
            var file = File.ReadAllBytes(PathOf(table));
            return HashOf(file) == entry.Hash ? Unprotect(table, file) : null;
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException or FormatException
            or InvalidDataException)
        {
            return null;
        }
    }

    public void Write(string table, uint version, string reply)
    {
        var file = Protect(table, reply);
        Directory.CreateDirectory(folder);
        File.WriteAllBytes(PathOf(table), file);
        registry.Entries[table] = new(table, version, HashOf(file));
    }

    public void Forget(string table) => registry.Entries.Remove(table);

    /// <summary>Keeps the registry. Until then the next start knows nothing of what has been written.</summary>
    public void Save(string language)
    {
        registry = registry with { LastLanguage = language };
        Directory.CreateDirectory(folder);
        File.WriteAllText(RegistryPath, Json.Write(registry));
    }

    public void Clear()
    {
        registry = new();
        if (Directory.Exists(folder))
            foreach (var file in Directory.GetFiles(folder, "mst_*"))
                File.Delete(file);
    }

    // Without a readable registry everything is downloaded again, and the player plays on.
    MasterDataRegistry ReadRegistry()
    {
        try
        {
            var read = File.Exists(RegistryPath)
                ? Json.ReadWire<MasterDataRegistry?>(File.ReadAllText(RegistryPath))
                : null;
            return read?.Entries is null || read.Entries.Values.Contains(null) ? new() : read;
        }
        catch (Exception fault) when (fault is JsonException or IOException or UnauthorizedAccessException)
        {
            Log.Warning($"[MasterData] The registry is read anew from the server. {fault.Message}");
            return new();
        }
    }

    string PathOf(string table) => Path.Combine(folder, $"mst_{HashOf(Encoding.UTF8.GetBytes(table))[..16]}");

    static string HashOf(byte[] bytes) => Convert.ToHexString(SHA256.HashData(bytes));

    static byte[] Protect(string table, string text)
    {
        using var packed = new MemoryStream();
        using (var deflate = new DeflateStream(packed, CompressionLevel.Optimal))
            deflate.Write(Encoding.UTF8.GetBytes(text));
        return Encoding.ASCII.GetBytes(Convert.ToBase64String(Scramble(table, packed.ToArray())));
    }

    static string Unprotect(string table, byte[] file)
    {
        var packed = Scramble(table, Convert.FromBase64String(Encoding.ASCII.GetString(file)));
        using var text = new StreamReader(new DeflateStream(new MemoryStream(packed), CompressionMode.Decompress));
        return text.ReadToEnd();
    }

    /// <summary>Scrambles the bytes of a table, or puts them right again.</summary>
    static byte[] Scramble(string table, byte[] bytes)
    {
        var key = Encoding.ASCII.GetBytes(HashOf(Encoding.UTF8.GetBytes($"{table} of the guild"))[..32]);
        for (var i = 0; i < bytes.Length; i++)
            bytes[i] ^= key[i % key.Length];
        return bytes;
    }

    sealed record MasterDataRegistry
    {
        public Dictionary<string, MasterDataRegistryEntry?> Entries { get; init; } = [];
        public string? LastLanguage { get; init; }
    }

    sealed record MasterDataRegistryEntry(string TableName, uint Version, string Hash);
}
