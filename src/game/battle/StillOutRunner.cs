namespace OSTREL.InGame;

/// <summary>Tells whoever comes back to the fight once who is out for minutes, and whose doing that is.</summary>
public sealed class StillOutRunner(InGameLayout layout) : IInGameRunner
{
    public InGameOrder Order => InGameOrder.AdventurerRecovery;

    public Updater GetUpdater() => Updater.CaseOf<InGameRunner.SpawnLoadedMessage>(OnBegun);

    Command OnBegun(World world, InGameRunner.SpawnLoadedMessage _)
    {
        Saying[] news =
        [
            .. AdventurerRecoveryRunner.Struck(world)
                .Select(one => (one.Member, one.Status, Wound: Wounds.Find(one.Member.Id, one.Status.Id)))
                .Where(static one => one.Wound is { IsTold: false }).GroupBy(static one => one.Wound!.Culprit)
                .Select(group => SayingOf(group.Key, [.. group.Select(static one => (one.Member, one.Status))])),
        ];
        return news.Length == 0 ? Command.None : Command.FromTask(async cancel =>
        {
            await Frames.Current.WaitUntil(ScreenManager.IsLoaded, cancel);
            foreach (var saying in news)
                layout.Speech.Say(saying);
        });
    }

    /// <summary>The same words as when it happened.</summary>
    static Saying SayingOf(string culprit, (UserDungeonAdventurerData Member, StatusEffect.State Status)[] struck)
    {
        var who = struck is [var only]
            ? only.Member.UserAdventurerData!.Name
            : Localizer.GetStringFormat("INGAME_AdventurerSpeechBalloon_MANY", struck.Length);
        return new("tab_party", StatusTexts.OfBlow(culprit, who, struck.Select(static one => one.Status)))
        {
            Colour = Skin.Wine.Low, OnRead = () => Wounds.Tell(culprit),
        };
    }
}
