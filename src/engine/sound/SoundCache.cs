using System.Security.Cryptography;
using System.Text;

namespace GameSound;

/// <summary>
/// Where the rendered sounds of a machine lie: one folder for each state of their texts, so no build makes them twice.
/// </summary>
static class SoundCache
{
    public static string FolderFor(string texts, string cache)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        var files = Directory.GetFiles(texts, "*.txt", SearchOption.AllDirectories);
        foreach (var file in files.Order(StringComparer.Ordinal))
        {
            hash.AppendData(Encoding.UTF8.GetBytes(Path.GetFileName(file)));
            hash.AppendData(File.ReadAllBytes(file));
        }
        return Path.Combine(cache, "sound-" + Convert.ToHexStringLower(hash.GetHashAndReset())[..16]);
    }
}
