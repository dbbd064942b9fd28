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

    public Updater GetUpdater() => Updater.Batch();
}
