namespace OSTREL.InGame;

/// <summary>Gives the events their place in the dungeon's picture.</summary>
public sealed class DungeonEvents : IInGameRunner
{
    public DungeonEvents(InGameLayout layout, EventSideButtonUI buttons, BeginnerMissionGuideUI guide)
    {
        // Nothing is written below it, so the next button may stand closer: all have to fit above the high panel.
        buttons.Margin = (0, 0, 0, -28);
        layout.LeftMenu.Insert(0, buttons);
        layout.Speech.Rest(guide);
    }

    public InGameOrder Order => InGameOrder.Event;

    public Updater GetUpdater() => Updater.Batch();
}
