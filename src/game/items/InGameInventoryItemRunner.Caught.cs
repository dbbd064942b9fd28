using static OSTREL.Database.GivenResourceData;

namespace OSTREL.InGame;

/// <summary>
/// What a mimic has held lies in the bag while the fight goes on. A dot on the way there lasts until the player looks.
/// </summary>
public sealed partial class InGameInventoryItemRunner
{
    public record struct CaughtState(bool HasThing, bool HasBox) : IState
    {
        public readonly bool HasAny => HasThing || HasBox;

        public static CaughtState Of(ReadOnlyWorld world) => world.Entities.First<CaughtState>().WithDefault(default);
    }

    public readonly record struct CaughtMessage(RewardType Kind) : IMessage;

    static Command OnCaught(World world, CaughtMessage message)
    {
        world.Entities.InspectFirst<CaughtState>((ref caught) => caught = new(
            caught.HasThing || message.Kind == RewardType.Item, caught.HasBox || message.Kind == RewardType.ItemBox));
        return Command.None;
    }

    static void SeeCaught(World world, bool areBoxes) =>
        world.Entities.InspectFirst<CaughtState>((ref caught) => caught = areBoxes
            ? caught with { HasBox = false }
            : caught with { HasThing = false });
}
