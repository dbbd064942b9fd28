namespace OSTREL.Town;

/// <summary>Everybody who leaves has a flower in the garden, until the pot is needed for somebody else.</summary>
public static class FriendsFlowers
{
    /// <summary>Each has a letter in the room, and a flower of its own.</summary>
    const string Pots = "ABCDEFGH";

    /// <summary>Whose flower stands in each pot; empty where there is bare earth.</summary>
    public static string[] Names =>
        [.. Pots.Select((_, pot) => Preferences.GetString(KeyOf(pot)))];

    /// <summary>The variation of the garden with these flowers.</summary>
    public static string Pattern => Pots[..Math.Min(Planted, Pots.Length)];

    /// <summary>The letter of the flower that was planted last.</summary>
    public static string Latest => $"{Pots[Math.Max(0, Planted - 1) % Pots.Length]}";

    static int Planted => Preferences.GetInt(Key);

    static string Key => $"Garden_{(PlayerData.UserDungeon.GetAll() is [var first, ..] ? first.UserId : 0)}";

    static string KeyOf(int pot) => $"{Key}_{pot}";

    public static void Plant(IEnumerable<string> names)
    {
        foreach (var name in names)
        {
            var planted = Planted;
            Preferences.Change((KeyOf(planted % Pots.Length), name), (Key, $"{planted + 1}"));
        }
    }
}
