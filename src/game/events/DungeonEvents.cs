namespace OSTREL.InGame;

/// <summary>
/// Gives the events their place in the dungeon's picture. It grows pale over the head of a great boss, and stays where
/// the finger looks for it.
/// </summary>
public sealed class DungeonEvents : IInGameRunner
{
    const float Pale = 0.5f;

    readonly Overlay place;

    public DungeonEvents(InGameLayout layout, EventSideButtonUI buttons, BeginnerMissionGuideUI guide)
    {
        layout.RightMenu.Insert(0, place = new() { Children = [buttons] });
        layout.Speech.Propose(guide);
    }

    public InGameOrder Order => InGameOrder.Event;

    public Updater GetUpdater() => Updater.FromCommand(Render.OnChanged(
        IsGreatBossThere, (isThere, _, _) => place.Opacity = isThere ? Pale : 1));

    static bool IsGreatBossThere(ReadOnlyWorld world) =>
        world.Entities.First<EnemyState>().WithDefault(default).IsGreat;
}
