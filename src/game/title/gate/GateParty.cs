using Newtonsoft.Json;

namespace OSTREL.Title;

/// <summary>Who fought last. They wait at the gate before anybody has signed in.</summary>
public static class GateParty
{
    const string Key = "GATE_PARTY";

    public static void Keep(IEnumerable<UserAdventurerData> fighters) =>
        Preferences.SetString(Key, Json.Write(
            fighters.Take(InGameContents.MAX_PARTY_ADVENTURER_NUM).Select(fighter => fighter.Adventurer)));

    public static void Forget() => Preferences.DeleteKey(Key);

    /// <summary>The party that fought last; nobody for a new guild, which has the first six before it.</summary>
    public static AdventurerData[] Recall()
    {
        try
        {
            return Preferences.GetString(Key) is { Length: > 0 } text ? Json.ReadWire<AdventurerData[]>(text) : [];
        }
        catch (JsonException fault)
        {
            // It is a file that can be edited.
            Log.Error($"The last party cannot be read. {fault.Message}");
            return [];
        }
    }
}
