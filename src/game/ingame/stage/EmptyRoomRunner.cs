namespace OSTREL.InGame;

/// <summary>Says that a room pays nothing any more, for whoever finds his party still practising there.</summary>
public sealed class EmptyRoomRunner : IInGameRunner
{
    readonly SpeechLine line = new("gold") { Name = "EmptyRoom", IsVisible = false };

    public EmptyRoomRunner(InGameLayout layout)
    {
        line.Show(Localizer.GetString("INGAME_EMPTY_ROOM"));
        layout.Speech.Rest(line);
    }

    public InGameOrder Order => InGameOrder.Stage;

    public Updater GetUpdater() => Updater.FromCommand(Render.OnChanged(
        world => Run.Find(world).Unwrap(run => run.Room is { IsSwitchEnemy: true, HasGold: false }, false),
        (isEmpty, _, _) => line.IsVisible = isEmpty));
}
