using static OSTREL.Database.GivenResourceData;

namespace OSTREL.InGame;

/// <summary>
/// What a mimic has held lies in the bag while the fight goes on. A dot on the way there lasts until the player looks.
/// </summary>
public sealed partial class InGameInventoryItemRunner
{
    const string CaughtThingKey = "CAUGHT_THING", CaughtBoxKey = "CAUGHT_BOX";

    public record struct CaughtState(bool HasThing, bool HasBox) : IState
    {
        public readonly bool HasAny => HasThing || HasBox;

        public static CaughtState Of(ReadOnlyWorld world) => world.Entities.First<CaughtState>().WithDefault(default);
    }

    public readonly record struct CaughtMessage(RewardType Kind) : IMessage;

    static CaughtState ReadCaught() => new(Preferences.HasKey(CaughtThingKey), Preferences.HasKey(CaughtBoxKey));

    static Command OnCaught(World world, CaughtMessage message)
    {
        if (message.Kind is RewardType.Item or RewardType.ItemBox)
            Note(world, message.Kind == RewardType.ItemBox, isNew: true);
        return Command.None;
    }

    static void SeeCaught(World world, bool areBoxes) => Note(world, areBoxes, isNew: false);

    static void Note(World world, bool areBoxes, bool isNew)
    {
        var key = areBoxes ? CaughtBoxKey : CaughtThingKey;
        if (isNew)
            Preferences.SetInt(key, 1);
        else
            Preferences.DeleteKey(key);
        world.Entities.InspectFirst<CaughtState>((ref caught) => caught = ReadCaught());
    }
}
