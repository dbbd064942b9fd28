using Loomwork;
using OSTREL.Common;
using OSTREL.Shared;

namespace OSTREL.InGame;

/// <summary>Which boxes are no longer news.</summary>
public sealed partial class InGameInventoryItemRunner
{
    internal static IReadOnlySet<uint> SeenBy(ReadOnlyWorld world) =>
        world.Entities.First<ItemBoxNotificationState>().Unwrap(state => state.ReadedID, []);

    internal static void MarkSeen(World world, IEnumerable<uint> boxes) =>
        world.Entities.InspectFirst<ItemBoxNotificationState>((ref state) =>
        {
            state.ReadedID.UnionWith(boxes);
            Preferences.SetString(InGameContents.ITEMBOX_NOTIFICATION_READED, Json.Write(state.ReadedID));
        });
}
