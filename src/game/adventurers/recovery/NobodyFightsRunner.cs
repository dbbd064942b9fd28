namespace OSTREL.InGame;

/// <summary>Says that the whole party is out of action, how long it lasts, and what can be done about it.</summary>
public sealed class NobodyFightsRunner : IInGameRunner
{
    readonly SpeechLine line = new("status_sleep", Skin.Wine.Low) { Name = "NobodyFights", IsVisible = false };

    public NobodyFightsRunner(InGameLayout layout) => layout.Speech.Warn(line);

    public InGameOrder Order => InGameOrder.AdventurerRecovery;

    public Updater GetUpdater() => Updater.FromCommand(Render.OnChanged(SecondsLeft, (seconds, _, _) =>
    {
        line.IsVisible = seconds > 0;
        var words = Recovery.IsNeeded(seconds) ? "CARE_NOBODY_FIGHTS" : "CARE_UP_AGAIN";
        line.Show(Localizer.GetString(words), amount: $"{seconds / 60}:{seconds % 60:00}");
    }));

    /// <summary>Until the first of them fights again; 0 while somebody does.</summary>
    static int SecondsLeft(ReadOnlyWorld world)
    {
        var least = double.PositiveInfinity;
        world.Entities.ForEach<InGameCharacterRunner.CharacterState, StatusEffect.State>((_, status) =>
            least = Math.Min(least, status.IsOn ? status.GetCurrentDuration() : 0));
        return double.IsFinite(least) ? (int)Math.Ceiling(least) : 0;
    }
}
