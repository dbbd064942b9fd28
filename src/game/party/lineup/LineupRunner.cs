namespace OSTREL.InGame;

/// <summary>
/// Before the guild moves anybody, the player sees who comes, who goes home, and why. Whomever he wants to keep stays,
/// and the others are placed anew around him.
/// </summary>
public sealed class LineupRunner(PopUpUI ui, InGameLayout layout) : IInGameRunner
{
    /// <summary>Lineups weighed in each frame: many, for the player waits for the result.</summary>
    const int WeighedInFrame = 250;

    /// <summary>
    /// The player's own taps are weighed as well, so what he reads as a tenth more from the party is less of it all.
    /// </summary>
    const double LeastOnAsking = 1.02;

    /// <summary>What the window proposes.</summary>
    /// <param name="Offers">The best party, or one for damage and another for gold.</param>
    /// <param name="Aim">What the player wants the party to be good at.</param>
    /// <param name="IsInFull">He has asked for the reasons.</param>
    public readonly record struct State(Lineup Before, Lineup[] Offers, Benefit Aim, bool IsInFull = false) : IState
    {
        public readonly Lineup Best => Aim == Benefit.Gold ? Offers[^1] : Offers[0];
        public readonly Lineup Agreed => Best.For(Aim);
        public readonly bool MovesNobody => Offers.All(Before.IsSameAs);
    }

    /// <summary>The player wants to know what the guild would do.</summary>
    public readonly record struct AskMessage : IMessage;

    /// <summary>Somebody shall not go home, or all may again.</summary>
    /// <param name="Before">The party as it is, with the ids of those who stay.</param>
    /// <param name="Proposed">The lineups that the player has read.</param>
    public readonly record struct KeepMessage(EntityId Window, Lineup Before, Lineup[] Proposed) : IMessage;

    readonly record struct AimMessage(EntityId Window, Benefit Aim) : IMessage;
    readonly record struct WhyMessage(EntityId Window) : IMessage;
    readonly record struct FoundMessage(State Found) : IMessage;
    readonly record struct FoundAnewMessage(EntityId Window, State Found) : IMessage;

    public InGameOrder Order => InGameOrder.AutoParty;

    public Updater GetUpdater() => Updater.Batch(
        Updater.FromCommand(PopupRunner.SpawnContent<State, LineupUI>(ui, () => new(), BindWindow, width: 1240)),
        Updater.CaseOf<AskMessage>(OnAsk),
        Updater.CaseOf<FoundMessage>(OnFound),
        Updater.CaseOf<AimMessage>(OnAim),
        Updater.CaseOf<WhyMessage>(OnWhy),
        Updater.CaseOf<KeepMessage>(OnKeep),
        Updater.CaseOf<FoundAnewMessage>(OnFoundAnew));

    static Command OnAsk(World world, AskMessage _) => Dispatch.FromTask(async (now, cancel) =>
    {
        // Whoever asks wants all of it at once, and can still keep whomever he likes.
        var party = Lineup.Of(now);
        party = party with
        {
            Wish = party.Wish with
            {
                IsAsked = true, LeastGain = LeastOnAsking, GivesGold = Lineup.WasChosenForGold,
            },
        };
        var found = await Find(party, [party], cancel);
        // Where nothing else is left, he may think better even of those he has kept. Somebody may come for gold alone:
        // that is no answer to the question of who would be stronger.
        return new FoundMessage(party.Wish.Staying.Length > 0 && party.IsSameAs(found.Offers[0])
            ? await Weigh(party.Settled.Keeping(), [party], cancel)
            : found);
    });

    /// <summary>
    /// Those who have only just come go home again where the player would feel it. He hears so at once: a second press
    /// must not find what the first has passed over.
    /// </summary>
    static async Task<State> Find(Lineup party, Lineup[] proposed, CancellationToken cancel)
    {
        var found = await Weigh(party, proposed, cancel);
        if (!party.HasNewcomers)
            return found;
        var bolder = await Weigh(party.Settled, [party.Settled], cancel);
        return bolder.Offers[0].GainOver(found.Offers[0]) >= PartyChange.LeastFelt ? bolder : found;
    }

    /// <param name="proposed">The last offers. Whoever refuses one exchange has not refused the others.</param>
    static async Task<State> Weigh(Lineup before, Lineup[] proposed, CancellationToken cancel)
    {
        // A large guild takes a while. A second press would ask twice, or agree to what has just been refused.
        using var mask = ApiMask.On();
        var parties = await Task.WhenAll(
            before.RestOf(proposed[0]).ImproveFurther(WeighedInFrame, cancel),
            before.RestOf(proposed[^1]).For(Benefit.Gold).Improve(WeighedInFrame, cancel));
        var (strongest, richest) = (parties[0], parties[1]);
        var change = richest.ChangeSince(strongest);
        Lineup[] offers = change.CostsDamageForGold ? parties
            : change is { Worth: >= 1, Bosses: >= 1 } ? [richest]
            : [strongest];
        return new(before, offers, Benefit.Damage);
    }

    static Command OnFound(World world, FoundMessage message) =>
        message.Found.MovesNobody
            ? Agree(null)
            : PopupRunner.Open(world, "INGAME_PartyInfo_AUTO", message.Found);

    static Command OnAim(World world, AimMessage message)
    {
        world.Entities.Get(message.Window).Inspect<State>((ref shown) => shown = shown with { Aim = message.Aim });
        return Command.None;
    }

    static Command OnWhy(World world, WhyMessage message)
    {
        world.Entities.Get(message.Window).Inspect<State>((ref shown) => shown = shown with { IsInFull = true });
        return Command.None;
    }

    static Command OnKeep(World world, KeepMessage message) => Dispatch.FromTask(async (_, cancel) =>
        new FoundAnewMessage(message.Window, await Find(message.Before, message.Proposed, cancel)));

    Command OnFoundAnew(World world, FoundAnewMessage message)
    {
        if (!message.Found.MovesNobody)
        {
            world.Entities.Get(message.Window).Inspect<State>(
                (ref shown) => shown = message.Found with { Aim = shown.Aim, IsInFull = shown.IsInFull });
            return Command.None;
        }
        layout.Speech.Say(new("auto", message.Found.Before.Kept is [.., var friend]
            ? Localizer.GetStringFormat("INGAME_Lineup_ALLSTAY", friend.Name)
            : Localizer.GetString("INGAME_PartyInfo_AUTOSAME"))
        {
            Turn = Saying.Rank.Answer,
        });
        return PopupRunner.ClosePopup(ui, message.Window);
    }

    static Command Agree(Lineup? wanted) => Command.Batch(
        Dispatch.Just(_ => new PartyInfoUIRunner.FooterUILoadingActiveMessage(IsActive: true)),
        Dispatch.Just(_ => new AutoPartyRunner.OnClickAutoPartyMessage(wanted)));

    Command BindWindow(State state, ReadOnlyEntity entity, ReadOnlyWorld world, LineupUI view)
    {
        var id = entity.Id;
        return Command.Batch(
            Render.WithEntity<State>(id).OnChanged((shown, _) => shown, (shown, _, _) => Show(view, shown)),
            Dispatch.OnEvent(view.OnAim, (aim, _) => new AimMessage(id, aim)),
            Dispatch.OnEvent(view.OnWhy, _ => new WhyMessage(id)),
            Dispatch.OnEvent(view.OnKeep, (person, now) => Keep(now, [.. Shown(now).Before.Wish.Staying, person.Id])),
            Dispatch.OnEvent(view.OnUndo, now => Keep(now, [])),
            // The answer must be known before the window has gone.
            Dispatch.OnEvent(
                view.Agree.ToListenable(), now => new PopupRunner.OnOkClickedMessage(id, Agree(Shown(now).Agreed))),
            Command.Just(() => view.Agree.ToListenable().Listen(_ => ui.Close(id, PopUpUI.CloseType.OK))));

        KeepMessage Keep(ReadOnlyWorld now, uint[] staying) =>
            new(id, Shown(now).Before.Keeping(staying), Shown(now).Offers);
        State Shown(ReadOnlyWorld now) => now.Entities.Get<State>(id).WithDefault(state);
    }

    static void Show(LineupUI view, State shown)
    {
        var (before, best) = (shown.Before, shown.Best);
        view.Show(new(
            best.GainSince(before), shown.Aim, HasAims: shown.Offers.Length > 1,
            [
                .. from exchange in best.ExchangesSince(before)
                   select new LineupUI.Swap(
                       exchange.Comes, exchange.Goes, best.WhyComes(exchange, shown.Aim),
                       before.WhyStays(exchange.Comes, exchange.Goes)),
            ],
            best.MovesSince(before), best.Kept,
            shown.Aim == Benefit.Damage ? best.WhyRests(before) : "", shown.IsInFull));
    }
}
