namespace OSTREL.InGame;

/// <summary>Gives the events their place in the dungeon's picture, which a great boss needs for his head.</summary>
public sealed class DungeonEvents : IInGameRunner
{
    readonly Overlay place;

    public DungeonEvents(InGameLayout layout, EventSideButtonUI buttons, BeginnerMissionGuideUI guide)
    {
        layout.RightMenu.Insert(0, place = new() { Children = [buttons] });
        layout.Speech.Propose(guide);
    }

    public InGameOrder Order => InGameOrder.Event;

    public Updater GetUpdater() => Updater.FromCommand(Render.OnChanged(
        IsGreatBossThere, (isThere, _, _) => place.IsVisible = !isThere));

    static bool IsGreatBossThere(ReadOnlyWorld world) =>
        world.Entities.First<EnemyState>().WithDefault(default).IsGreat;
}
