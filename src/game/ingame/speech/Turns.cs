namespace OSTREL.InGame;

/// <summary>Several lines for one occasion, each on its own line of the text.</summary>
static class Turns
{
    /// <summary>The lines take turns, in the next journey too: nobody hears one twice in a row.</summary>
    /// <param name="memory">The setting that keeps whose turn it is.</param>
    public static string Next(string text, string memory)
    {
        var lines = Localizer.GetString(text).Split('\n');
        var turn = Preferences.GetInt(memory) % lines.Length;
        Preferences.SetInt(memory, turn + 1);
        return lines[turn];
    }
}
