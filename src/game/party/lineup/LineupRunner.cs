namespace OSTREL.InGame;

/// <summary>Before the guild moves anybody, the player sees who comes, who goes home, and why.</summary>
public sealed class LineupRunner(PopUpUI ui) : IInGameRunner
{
    /// <summary>The player waits for it.</summary>
    const int WeighedInFrame = 40;

    /// <param name="Moved">Those who stay in the party and fight from another place.</param>
    /// <param name="Besides">What changes with it, other than the damage.</param>
    public readonly record struct State(
        IReadOnlyList<Exchange> Exchanges, IReadOnlyList<UserAdventurerData> Moved, double Gain, string Besides)
        : IState;

    /// <summary>The player wants to know what the guild would do.</summary>
    public readonly record struct AskMessage : IMessage;

    readonly record struct FoundMessage(Lineup Before, Lineup Best) : IMessage;

    public InGameOrder Order => InGameOrder.AutoParty;

    public Updater GetUpdater() => Updater.Batch(
        Updater.FromCommand(PopupRunner.SpawnContent<State, LineupUI>(ui, () => new(), BindWindow, width: 1240)),
        Updater.CaseOf<AskMessage>(OnAsk),
        Updater.CaseOf<FoundMessage>(OnFound));

    static Command OnAsk(World world, AskMessage _) => Dispatch.FromTask(async (now, cancel) =>
    {
        var before = Lineup.Of(now);
        return new FoundMessage(before, await before.Improve(WeighedInFrame, cancel));
    });

    static Command OnFound(World world, FoundMessage message)
    {
        var (before, best) = (message.Before, message.Best);
        if (best.IsSameAs(before))
            return Agree();
        return PopupRunner.Open(
            world, "INGAME_PartyInfo_AUTO",
            new State(
                best.ExchangesSince(before), best.MovedSince(before), best.GainOver(before),
                PartyChange.Of(before.Worth, best.Worth).Besides));
    }

    static Command Agree() => Command.Batch(
        Dispatch.Just(_ => new PartyInfoUIRunner.FooterUILoadingActiveMessage(IsActive: true)),
        Dispatch.Just<AutoPartyRunner.OnClickAutoPartyMessage>());

    Command BindWindow(State state, ReadOnlyEntity entity, ReadOnlyWorld world, LineupUI view)
    {
        var id = entity.Id;
        view.Show(state.Exchanges, state.Moved, state.Gain, state.Besides);
        return Command.Batch(
            // The answer must be known before the window has gone.
            Dispatch.OnEvent(view.Agree.ToListenable(), _ => new PopupRunner.OnOkClickedMessage(id, Agree())),
            Command.Just(() => view.Agree.ToListenable().Listen(_ => ui.Close(id, PopUpUI.CloseType.OK))));
    }
}
