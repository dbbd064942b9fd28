using static OSTREL.Database.GivenResourceData;

namespace OSTREL.InGame;

/// <summary>What the player should know besides what was in the boxes that he has opened.</summary>
static class BoxNotes
{
    public static IEnumerable<string> Of(ItemBoxOpenResult result, ItemBoxOpenResponse reply, ReadOnlyWorld world) =>
    [
        .. OfTrap(result, reply), .. OfLimits(result, reply, world), .. OfPlace(reply.GivenResources, Run.IdOf(world)),
    ];

    /// <summary>The player has named the trap, and so it has struck nobody.</summary>
    public static bool IsForeseen(ItemBoxOpenResult result, ItemBoxOpenResponse reply) =>
        result.SelectTrap > TrapData.TrapType.Nothing && !result.UseKey
        && result.SelectTrap == TrapData.StringToType(reply.Trap_Type);

    static IEnumerable<string> OfTrap(ItemBoxOpenResult result, ItemBoxOpenResponse reply)
    {
        var (trap, victims) = (TrapData.StringToType(reply.Trap_Type), reply.EffectedUserDungeonAdventurers);
        string Name() => Localizer.GetString(TrapData.TypeToLabel(trap));
        string Outcome() => Turns.Next($"BOXTRAP_{(int)trap:000}_RESULT", $"Items/Trap{(int)trap}");
        if (victims.Length > 0)
        {
            yield return Localizer.GetStringFormat("TRAP_SPRUNG", Name(), Outcome());
            yield return Localizer.GetStringFormat(
                "TRAP_HIT",
                Localizer.ListOf(victims.Select(victim =>
                    PlayerData.UserAdventurer.TryGetData(victim.UserAdventurerId, out var person) ? person.Name : "?")),
                SentenceOf(victims[0].AdventurerStatusId));
        }
        else if (trap == TrapData.TrapType.Nothing)
            yield return Outcome();
        else if (IsForeseen(result, reply))
            yield return string.Format(Turns.Next("TRAP_DISARMED", "Items/TrapDisarmed"), Name());
    }

    /// <summary>What has happened to them, and for how long they are out.</summary>
    static string SentenceOf(uint status)
    {
        var kind = MasterData.AdventurerStatuses.GetData(status);
        return Localizer.GetStringFormat(
            "INGAME_PartyListSlot_OUT", Localizer.GetString(kind.Name),
            SlotLooks.TimeOf(TimeSpan.FromSeconds(kind.Duration)));
    }

    static IEnumerable<string> OfLimits(ItemBoxOpenResult result, ItemBoxOpenResponse reply, ReadOnlyWorld world)
    {
        if (reply.MaxLimitWarning)
            yield return Localizer.GetStringFormat("BOX_LIMIT", Localizer.ListOf(FullIn(result.ItemBoxData, world)));
        else if (reply.GivenResources.Length == 0)
            yield return Localizer.GetString("BOX_DUST");
    }

    /// <summary>The names of those of its prizes of which the player can carry no more.</summary>
    static IEnumerable<string> FullIn(ItemBoxData kind, ReadOnlyWorld world) =>
        BoxLottery.PrizesOf(kind, InGameInventoryItemRunner.Luck)
            .Select(prize => (Type: ConvertToRewardType(prize.RewardType), Id: prize.RewardId))
            .Where(prize => prize.Type switch
            {
                RewardType.Item =>
                    InGameInventoryItemRunner.CountOf(world, prize.Id) >= MasterData.Item.GetData(prize.Id).Max,
                RewardType.ItemBox => PlayerData.UserItemBoxes.GetAll().Count(box => box.Item_Box_Id == prize.Id)
                    >= MasterData.ItemBoxData.GetData(prize.Id).Max,
                _ => false,
            })
            .Select(prize => GivenResourcesHelper.GetRewardNameFromRewardType(prize.Type, prize.Id)).Distinct();

    /// <summary>Gold and points of an event's chest count in the dungeon of that event.</summary>
    static IEnumerable<string> OfPlace(GivenResourceData[] things, uint run)
    {
        if (things.FirstOrDefault(given => given.User_Dungeon_Id is { } home && home != run)
            is { User_Dungeon_Id: { } other } && PlayerData.UserDungeon.TryGetData(other, out var elsewhere))
            yield return PlayerData.UserDungeon.GetCount == 1
                ? Localizer.GetString("BOX_BELOW")
                : Localizer.GetStringFormat(
                    "BOX_ELSEWHERE", Localizer.GetString(MasterData.Dungeon.GetData(elsewhere.DungeonId).Label));
    }
}
