namespace OSTREL.InGame;

/// <summary>What the guild remembers of a monster. It is kept with the settings.</summary>
/// <param name="monster">The id of its row.</param>
public sealed class Acquaintance(uint monster)
{
    const int Met = 1, Beaten = 2;

    /// <summary>The player has been told who it is.</summary>
    public bool HasMet
    {
        get => Preferences.GetInt(MeetingKey) != 0;
        set => Preferences.SetInt(MeetingKey, value ? Met : 0);
    }

    /// <summary>A great boss has lost to the party, and has had his last word.</summary>
    public bool IsBeaten
    {
        get => Preferences.GetInt(MeetingKey) == Beaten;
        set => Preferences.SetInt(MeetingKey, value ? Beaten : Met);
    }

    /// <summary>It has stood still before a party that would strike it down at once.</summary>
    public bool HasPosed
    {
        get => Preferences.GetInt($"InGame/HasPosed{First}") != 0;
        set => Preferences.SetInt($"InGame/HasPosed{First}", value ? 1 : 0);
    }

    /// <summary>The party has felt its blow.</summary>
    public bool HasStruck
    {
        get => Preferences.GetInt($"InGame/HasFelt{monster}") != 0;
        set => Preferences.SetInt($"InGame/HasFelt{monster}", value ? 1 : 0);
    }

    /// <summary>What a great boss had when the party met him for the first time; 0 if it never has.</summary>
    public LargeNumber Health
    {
        get => LargeNumber.TryParse(Preferences.GetString($"InGame/Health{First}"), out var health) ? health : 0;
        set => Preferences.SetString($"InGame/Health{First}", value.ToString());
    }

    string MeetingKey => $"InGame/HasMet{First}";

    /// <summary>Some monsters have two rows of one name. Whoever knows one of them knows the other.</summary>
    uint First
    {
        get
        {
            var name = MasterData.Monster.GetData(monster).Name;
            return MasterData.Monster.GetAll().First(other => other.Name == name).Id;
        }
    }
}
