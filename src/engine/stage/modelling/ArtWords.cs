using System.Globalization;
using System.Numerics;

namespace Engine;

/// <summary>Reads the numbers and options of art files. What is wrong is an error, never a silent default.</summary>
static class ArtWords
{
    public static float Number(string word) => float.Parse(word, CultureInfo.InvariantCulture);

    public static float[] Numbers(string word) => [.. word.Split(',').Select(Number)];

    /// <summary>One number stands for all three.</summary>
    public static Vector3 Vector(string word) => Numbers(word) switch
    {
        [var all] => new(all),
        var axes => new(axes[0], axes[1], axes[2]),
    };

    /// <summary>`name value name value flag …`</summary>
    public static Dictionary<string, string> Options(string[] words, string[] known, string[] flags)
    {
        var options = new Dictionary<string, string>();
        for (var i = 0; i < words.Length; i++)
            if (flags.Contains(words[i]))
                options[words[i]] = "";
            else if (known.Contains(words[i]) && i + 1 < words.Length)
                options[words[i]] = words[++i];
            else
                throw new FormatException($"unknown option '{words[i]}'");
        return options;
    }

    public static float Option(Dictionary<string, string> options, string name, float fallback) =>
        options.TryGetValue(name, out var word) ? Number(word) : fallback;
}
