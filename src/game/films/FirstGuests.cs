using OSTREL.InGame;
using OSTREL.Town;

namespace OSTREL.Films;

/// <summary>
/// On the first evening people come one after the other. The player is asked only once whether he takes one of them
/// along: for the best, when the last has come.
/// </summary>
static class FirstGuests
{
    const string UnaskedKey = "GUESTS_UNASKED";

    /// <summary>Ids of those about whom the player was not asked, for others were to come.</summary>
    static uint[] Unasked
    {
        get => [.. Preferences.GetString(UnaskedKey).Split(',').Select(id => uint.TryParse(id, out var one) ? one : 0)];
        set => Preferences.SetString(UnaskedKey, string.Join(',', value));
    }

    static bool HasLists => PlayerData.UserItemBoxes.GetAll().Any(box =>
        MasterData.ItemBoxData.TryGetData(box.Item_Box_Id, out var kind)
        && kind.GetDisplayType == ItemBoxData.DisplayItemBoxType.candidate_list);

    /// <summary>About whom the player is asked now that this guest has come. Nobody while others are to come.</summary>
    public static UserAdventurerData? WhomToAsk(UserAdventurerData guest, Companions party, bool areMoreThere)
    {
        if (TownDoors.HasEverReturned)
            return guest;
        var unasked = Unasked;
        if (areMoreThere || HasLists)
        {
            Unasked = [.. unasked, guest.Id];
            return null;
        }
        Unasked = [];
        return unasked.Select(id => PlayerData.UserAdventurer.TryGetData(id, out var one) ? one : null)
            .OfType<UserAdventurerData>()
            .Where(one => !one.IsOnMarket && !party.Fights(one) && party.AnswersTo(one).HasAny)
            .Append(guest).MaxBy(one => party.RoomsFor(one).Select(room => room.Change.Worth).DefaultIfEmpty().Max());
    }
}
