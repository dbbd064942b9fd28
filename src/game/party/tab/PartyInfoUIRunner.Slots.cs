using Loomwork;
using OSTREL.Common;
using OSTREL.Database.Master;

namespace OSTREL.InGame;

public sealed partial class PartyInfoUIRunner
{
    /// <summary>The party to which a slot belongs.</summary>
    public static int CurrentPartyOrder(int slotOrder) =>
        (slotOrder + InGameContents.MAX_PARTY_ADVENTURER_NUM - 1) / InGameContents.MAX_PARTY_ADVENTURER_NUM;

    /// <summary>The slot behind the last one that the player owns, with its party. (0, 0) when he owns all.</summary>
    public static (int PartyOrder, int SlotOrder) NextPartyOrderAndSlotOrder(int slotId)
    {
        var slots = MasterData.PartySlots.GetAll().OrderBy(row => row.PartyNum).ThenBy(row => row.Id).ToList();
        var next = slots.FindIndex(row => row.Id == slotId) + 1;
        return next < slots.Count ? (slots[next].PartyNum, next + 1) : (0, 0);
    }

    /// <summary>Something about the slots must be drawn anew. The count only rises, so no change gets lost.</summary>
    public static void UpdateSlotNotification(World world) =>
        world.Entities.InspectFirst<State>((ref tab) => tab.UpdateCount++);
}
