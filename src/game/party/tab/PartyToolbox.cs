namespace OSTREL.InGame;

/// <summary>
/// A newcomer gets each tool when it first helps him, and keeps it from then on. Whoever has been taught has them all.
/// </summary>
sealed class PartyToolbox
{
    const string Key = "PARTY_TOOLS";

    /// <summary>So many are work to fill again, and no longer seen at one glance.</summary>
    const int ManyPlaces = 4;

    PartyTools owned = (PartyTools)Preferences.GetInt(Key);

    /// <param name="places">How many are the player's.</param>
    public PartyTools Look(ReadOnlyEntityCollection entities, int places, bool isAnybodyStruck, bool isAnybodyTired)
    {
        // In that phase nobody gets tired.
        var open = GameStatus.GetGameFase == GamePhase.Beta ? PartyTools.All & ~PartyTools.Refill : PartyTools.All;
        if (TutorialRunner.TutorialProgressState.Of(entities).IsCompleted)
            return open;
        var people = PlayerData.UserAdventurer.GetCount;
        var isCrowd = places >= ManyPlaces || people > InGameContents.MAX_PARTY_ADVENTURER_NUM;
        var useful = (places > 0 && people > places ? PartyTools.Members : 0)
            | (entities.First<AutoPartyRunner.State>().Unwrap(auto => auto.Helps, false) ? PartyTools.Auto : 0)
            | (isAnybodyStruck ? PartyTools.Cure : 0)
            | (isAnybodyTired ? PartyTools.Refill : 0)
            | (isCrowd ? PartyTools.Save | PartyTools.Overview : 0)
            | (PlayerData.UserPartyPresets.GetCount > 0 ? PartyTools.Presets : 0);
        if ((useful & ~owned) != 0)
            Preferences.SetInt(Key, (int)(owned |= useful));
        return owned & open;
    }
}
