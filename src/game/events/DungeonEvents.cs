namespace OSTREL.InGame;

/// <summary>Gives the events their place in the dungeon's picture.</summary>
public sealed class DungeonEvents : IInGameRunner
{
    public DungeonEvents(InGameLayout layout, EventSideButtonUI buttons, BeginnerMissionGuideUI guide)
    {
        layout.RightMenu.Insert(0, buttons);
        layout.Speech.Propose(guide);
    }

    public InGameOrder Order => InGameOrder.Event;

    public Updater GetUpdater() => Updater.Batch();
}
