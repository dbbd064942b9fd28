namespace OSTREL.InGame;

/// <summary>
/// Tells whoever comes back to the fight once who is out for minutes, and whose doing that is. Who taps one of them
/// learns for how long, and what helps.
/// </summary>
public sealed class StillOutRunner(InGameLayout layout, ICharacterViews views) : IInGameRunner
{
    /// <summary>No answer is repeated within this time: the player may be striking with the whole hand.</summary>
    static readonly TimeSpan Pause = TimeSpan.FromSeconds(8);

    readonly Dictionary<EntityId, TimeSpan> answered = [];

    public InGameOrder Order => InGameOrder.AdventurerRecovery;

    public Updater GetUpdater() => Updater.Batch(
        Updater.FromCommand(Render.OnEvent(views.OnAsk, Answer)),
        Updater.CaseOf<InGameRunner.SpawnLoadedMessage>(OnBegun));

    void Answer(ReadOnlyWorld world, EntityId fighter)
    {
        var now = Frames.Current.RealTime;
        if ((answered.TryGetValue(fighter, out var last) && now - last < Pause)
            || !world.Entities.Get<InGameBattleRenderRunner.CharacterRenderState>(fighter).TryGet(out var seen)
            || !InGameCharacterRunner.FindAdventurer(seen.Id, out var member, out var person))
            return;
        answered[fighter] = now;
        var status = InGameBattleRunner.StatusOf(world, member);
        if (status.IsOn)
            layout.Speech.Say(new(
                "potion_cure", Localizer.GetStringFormat("INGAME_Hurt_HELP", status.Ailment, status.TimeLeft),
                person.Name)
            {
                Turn = Saying.Rank.Answer, Patience = 3,
            });
    }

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

    static Saying SayingOf(string culprit, (UserDungeonAdventurerData Member, StatusEffect.State Status)[] struck)
    {
        var who = struck is [var only]
            ? only.Member.UserAdventurerData!.Name
            : Localizer.GetStringFormat("INGAME_AdventurerSpeechBalloon_MANY", struck.Length);
        return new("tab_party", StatusTexts.OfBlow(culprit, who, struck.Select(static one => one.Status), isOver: true))
        {
            Colour = Skin.Wine.Low, OnRead = () => Wounds.Tell(culprit),
        };
    }
}
