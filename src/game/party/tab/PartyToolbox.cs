namespace OSTREL.InGame;

/// <summary>
/// A newcomer gets each tool when it first helps him, one after the other, and keeps it from then on. Whoever has been
/// home once has them all.
/// </summary>
sealed class PartyToolbox
{
    internal const string Key = "PARTY_TOOLS";

    /// <summary>From this many places on, the overview is of use.</summary>
    const int ManyPlaces = 4;

    /// <summary>The pause after each new tool, in which the player finds out what it is good for.</summary>
    static readonly TimeSpan Between = TimeSpan.FromMinutes(1);

    /// <summary>The order in which tools come. Lessons and advice lead to the first, so it never waits.</summary>
    static readonly PartyTools[] InTurn =
    [
        PartyTools.Auto, PartyTools.Members, PartyTools.Presets, PartyTools.Overview,
    ];

    TimeSpan next;
    PartyTools? known;

    /// <param name="places">How many are the player's.</param>
    public PartyTools Look(ReadOnlyEntityCollection entities, int places)
    {
        if (Run.Of(entities).HasReturned)
            return PartyTools.All;
        var people = PlayerData.UserAdventurer.GetCount;
        var isCrowd = people > InGameContents.MAX_PARTY_ADVENTURER_NUM;
        var useful = (places > 0 && people > places ? PartyTools.Members : 0)
            | (entities.First<AutoPartyRunner.State>().Unwrap(auto => auto.Helps, false) ? PartyTools.Auto : 0)
            // While the party still grows, a saved one is soon out of date.
            | (isCrowd && places >= InGameContents.MAX_PARTY_ADVENTURER_NUM ? PartyTools.Presets : 0)
            | (isCrowd || places >= ManyPlaces ? PartyTools.Overview : 0);
        var (now, owned) = (Frames.Current.RealTime, known ??= (PartyTools)Preferences.GetInt(Key));
        if (Array.Find(InTurn, tool => (useful & ~owned & tool) != 0) is var tool and not PartyTools.None
            && (tool == PartyTools.Auto || now >= next))
        {
            next = now + Between;
            known = owned |= tool;
            Preferences.SetInt(Key, (int)owned);
        }
        return owned;
    }
}
