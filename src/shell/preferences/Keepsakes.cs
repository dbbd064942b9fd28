namespace OSTREL.Common;

/// <summary>
/// Settings that exist only once and cannot be made anew: the key to a guild, a wallet. Nothing takes their place
/// before they are put away together, and they come back with their owner.
/// </summary>
/// <param name="names">What belongs together. One that ends with a star stands for all that begin like it.</param>
public sealed class Keepsakes(params string[] names)
{
    /// <summary>Holds all that has been put away, by whomever.</summary>
    public const string PutAwayKey = "PutAway";

    /// <summary>Puts away what lies here, and takes out what the next owner has left.</summary>
    /// <param name="isHis">Whether values that were put away, by their names, are the next owner's.</param>
    public void ChangeHands(Func<IReadOnlyDictionary<string, string>, bool> isHis)
    {
        PreferencesHelper.GetPreferencesList<Dictionary<string, string>>(PutAwayKey, out var putAway);
        var here = Preferences.Keys.Where(BelongsHere).ToDictionary(name => name, name => Preferences.GetString(name));
        var his = putAway.FindLast(things => isHis(things));
        if (his is not null)
            putAway.Remove(his);
        if (here.Count > 0)
            putAway.Add(here);
        // All at once: whatever ends the game now, nothing is lost and nothing is there twice.
        Preferences.Change(
        [
            (PutAwayKey, putAway.Count > 0 ? Json.Write(putAway) : null),
            .. here.Keys.Union(his?.Keys.Where(BelongsHere) ?? []).Select(name => (name, his?.GetValueOrDefault(name))),
        ]);
    }

    bool BelongsHere(string setting) => names.Any(name => name.EndsWith('*')
        ? setting.StartsWith(name[..^1], StringComparison.Ordinal)
        : setting == name);
}
