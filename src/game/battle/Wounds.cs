namespace OSTREL.InGame;

/// <summary>
/// Whose doing it is that somebody is out for minutes. The player may not have looked when it happened, so it is kept
/// on this device until he is well.
/// </summary>
static class Wounds
{
    const string Key = "Fight/Wounds";

    /// <param name="Member">Whom it has struck.</param>
    /// <param name="Culprit">The label of a name.</param>
    /// <param name="IsTold">The player has read of it after he came back.</param>
    public sealed record Wound(uint Member, uint Status, string Culprit, bool IsTold = false);

    public static void Remember(IEnumerable<(uint Member, uint Status)> struck, string culprit)
    {
        Wound[] wounds =
        [
            .. struck.Where(static one => MasterData.AdventurerStatuses.TryGetData(one.Status, out var status)
                && Recovery.IsNeeded(status.Duration)).Select(one => new Wound(one.Member, one.Status, culprit)),
        ];
        if (wounds.Length > 0)
            Save([.. All().Where(old => IsOpen(old) && !wounds.Any(wound => wound.Member == old.Member)), .. wounds]);
    }

    public static Wound? Find(uint member, uint status) =>
        Array.Find(All(), wound => wound.Member == member && wound.Status == status);

    public static void Tell(string culprit) =>
        Save([.. All().Select(wound => wound.Culprit == culprit ? wound with { IsTold = true } : wound)]);

    /// <summary>What he has, and by whom if that is known.</summary>
    public static string TextOf(uint member, StatusEffect.State status) => Find(member, status.Id) is { } wound
        ? Localizer.GetStringFormat("CARE_AILMENT", status.Ailment, Localizer.GetString(wound.Culprit))
        : status.Ailment;

    static bool IsOpen(Wound wound) =>
        PlayerData.UserDungeonAdventurer.TryGetData(wound.Member, out var row) && row.StatusId == wound.Status;

    static Wound[] All() =>
        PreferencesHelper.GetPreferencesArray<Wound>(Key, out var wounds) ? wounds : [];

    static void Save(Wound[] wounds) => PreferencesHelper.SavePreferencesArray(Key, wounds);
}
