namespace OSTREL.InGame;

/// <summary>People come and go, and the levels stay: whoever has stood somewhere says so there.</summary>
sealed partial class PartyLooks
{
    readonly List<(int Place, PartyListSlot.Person Former)> exchanged = [];

    /// <summary>Only once all places are known it shows who has left the party and who stands elsewhere.</summary>
    void ShowExchanges()
    {
        if (exchanged.Count == 0)
            return;
        view.ShowPartings([.. exchanged.Select(one => (one.Place, WordsOf(one.Former)))]);
        exchanged.Clear();
    }

    PartingWords WordsOf(PartyListSlot.Person former)
    {
        var stays = Array.Exists(people, place => place.Person?.UserAdventurerId == former.UserAdventurerId);
        return new(former.Born, stays
            ? Localizer.GetStringFormat("INGAME_PartyListSlot_BEFORE", former.Name)
            : Localizer.GetStringFormat(
                "INGAME_PartyListSlot_LEAVES", former.Name, PersonalWords.FarewellOf(former.Born)));
    }
}
