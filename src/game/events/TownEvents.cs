using OSTREL.Town;

namespace OSTREL.InGame;

/// <summary>Gives the events their place in the hall.</summary>
public sealed class TownEvents : IMintContentsRunner
{
    public TownEvents(MintContentsLayout layout, EventSideButtonUI buttons)
    {
        (buttons.Left, buttons.Top) = (32, 156);
        layout.Hall.Add(buttons);
    }

    public MintContentsOrder MintOrder => MintContentsOrder.Event;

    public Updater GetUpdater() => Updater.CaseOf<InGameDungeonSwitchRunner.OnSwitchClickedMessage>(OnWayClicked);

    /// <summary>Nobody is torn out of a fight, so only who does not know the place is asked.</summary>
    static Command OnWayClicked(World world, InGameDungeonSwitchRunner.OnSwitchClickedMessage message)
    {
        var go = Dispatch.Just(_ => new MintContentsRunner.ReturnToDungeonMessage(message.DestinationDungeonId));
        return message.IsMeant
            ? go
            : SubTutorialRunner.Explain(MasterData.Dungeon.GetData(message.DestinationDungeonId), go).WithDefault(go);
    }
}
