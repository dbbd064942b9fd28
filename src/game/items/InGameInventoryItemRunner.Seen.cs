namespace OSTREL.InGame;

/// <summary>Which boxes are no longer news.</summary>
public sealed partial class InGameInventoryItemRunner
{
    internal static IReadOnlySet<uint> SeenBy(ReadOnlyWorld world) =>
        world.Entities.First<ItemBoxNotificationState>().Unwrap(state => state.ReadedID, []);

    /// <summary>The player has seen these of his boxes. Those that he no longer has are forgotten.</summary>
    internal static void MarkSeen(World world, Func<UserItemBox, ItemBoxData, bool> isSeen) =>
        world.Entities.InspectFirst<ItemBoxNotificationState>((ref state) =>
        {
            var seen = state.ReadedID;
            // Another set each time, for whoever counts what is new looks whether it has changed.
            state.ReadedID =
            [
                .. PlayerData.UserItemBoxes.GetAll()
                    .Where(box => seen.Contains(box.Id)
                        || (MasterData.ItemBoxData.TryGetData(box.Item_Box_Id, out var kind) && isSeen(box, kind)))
                    .Select(box => box.Id),
            ];
            Preferences.SetString(InGameContents.ITEMBOX_NOTIFICATION_READED, Json.Write(state.ReadedID));
        });
}
