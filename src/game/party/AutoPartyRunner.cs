namespace OSTREL.InGame;

/// <summary>The guild decides who fights where, and says what that has brought and what it has cost.</summary>
public sealed partial class AutoPartyRunner(InGameLayout layout) : IInGameRunner
{
    /// <summary>Lineups weighed in each frame: few, for nobody waits for the result.</summary>
    const int WeighedInFrame = 4;

    /// <summary>A newcomer is greeted first. Strength that the player would feel must not wait much longer.</summary>
    static readonly TimeSpan TimeToSettle = TimeSpan.FromSeconds(20);

    public InGameOrder Order => InGameOrder.AutoParty;

    public Updater GetUpdater() => Updater.Batch(
        Updater.Init(OnStart),
        Updater.CaseOf<OnClickAutoPartyMessage>(OnClickAutoParty),
        Updater.CaseOf<InGamePartyRunner.SlotCoinConsumeMessage>((world, _) => Reconsider(world)),
        Updater.CaseOf<InGamePartyRunner.RaiseEverybodyMessage>((world, _) => Reconsider(world)),
        Updater.CaseOf<InGamePartyRunner.CallEverybodyMessage>((world, _) => Reconsider(world)),
        Updater.CaseOf<InGamePartyRunner.RequestedUnlockSlotMessage>(OnSlotUnlocked),
        Updater.CaseOf<LineupRunner.KeepMessage>(OnKeep),
        Updater.CaseOf<TryMessage>(OnTry),
        Updater.CaseOf<TriedMessage>(OnTried));

    static Command OnStart(World world)
    {
        world.CreateEntity(new State(
            InProgress: false, IsTrying: false, Gain: 1, Known: "", Last: default, Staying: []));
        return Command.None;
    }

    /// <summary>
    /// The party has changed, so its last gain no longer holds, nor one that is still being worked out.
    /// </summary>
    static Command Reconsider(World world)
    {
        world.Entities.InspectFirst<State>((ref state) => (state.Gain, state.Known) = (1, ""));
        return Dispatch.Just<TryMessage>();
    }

    static Command OnSlotUnlocked(World world, InGamePartyRunner.RequestedUnlockSlotMessage message)
    {
        if (message.IsSuccessful)
            world.Entities.InspectFirst<State>(
                (ref state) => state.SettledAt = Frames.Current.RealTime + TimeToSettle);
        return Command.None;
    }

    static Command OnKeep(World world, LineupRunner.KeepMessage message)
    {
        world.Entities.InspectFirst<State>((ref state) => state.Staying = message.Before.Wish.Staying);
        return Reconsider(world);
    }

    static Command OnTry(World world, TryMessage _)
    {
        var (lineup, auto) = (Lineup.Of(world), world.Entities.First<State>().WithDefault(default));
        if (auto.IsTrying || lineup.Slots.Length == 0 || lineup.Key == auto.Known)
            return Command.None;
        world.Entities.InspectFirst<State>((ref state) => (state.IsTrying, state.Known) = (true, lineup.Key));
        return Dispatch.FromLoopTask(async cancel =>
            new TriedMessage(lineup, await lineup.Improve(WeighedInFrame, cancel)));
    }

    /// <summary>The search takes a while. If the party has changed meanwhile, its result is dropped.</summary>
    static Command OnTried(World world, TriedMessage message)
    {
        world.Entities.InspectFirst<State>((ref state) =>
            (state.Gain, state.IsTrying) = (state.Known == "" ? 1 : GainToTell(state.Last, message), false));
        return Dispatch.Just<TryMessage>(); // levels may have been bought meanwhile
    }

    static double GainToTell(Arranged last, TriedMessage tried)
    {
        var (before, best) = (tried.Before, tried.Best);
        var gain = best.GainOver(before);
        var gainOfComing = best.ExchangesSince(before)
            .Select(exchange => best.GainOver(exchange.Otherwise)).DefaultIfEmpty(1).Max();
        return last.LeavesAChoice(gain, gainOfComing, before.Fighting, Frames.Current.RealTime) ? gain : 1;
    }

    Command OnClickAutoParty(World world, OnClickAutoPartyMessage message)
    {
        if (world.Entities.First<State>().WithDefault(default).InProgress)
            return Dispatch.Just(_ => new PartyInfoUIRunner.FooterUILoadingActiveMessage(IsActive: false));
        if (message.Wanted is { } agreed)
            Lineup.WasChosenForGold = agreed.Wish.Aim == Benefit.Gold;
        var last = new Arranged(Frames.Current.RealTime, Lineup.Of(world).Fighting);
        world.Entities.InspectFirst<State>((ref state) =>
            (state.InProgress, state.Last, state.Staying) = (true, last, message.Wanted?.Wish.Staying ?? []));
        return Dispatch.FromTask(async (now, cancel) =>
        {
            var (before, journey) = (Lineup.Of(now), Journey.Of(now).WithDefault(default));
            var ut = journey.LeastUt; // it depends on who stands in the party
            // The guild's own choice knows nothing of the player's promises, and would send home a friend for them.
            var changed = message.Wanted is null && NextGuest.Promised is null
                ? await LeaveToGuild(Run.Of(now).Id, cancel)
                : await InGamePartyRunner.RequestUpdatePartyData(
                    Run.Of(now).Id, message.Wanted?.PlacesSince(before) ?? [], isSwapParty: false,
                    Maybe<EntityId>.Nothing, cancel);
            if (changed.IsSuccessful)
                Answer(before, before.With(PlayerData.UserDungeonPartySlots.GetAll()), ut, journey.LeastUt);
            return changed;
        });
    }

    static async Task<InGamePartyRunner.RequestedUpdatePartyDataMessage> LeaveToGuild(
        uint run, CancellationToken cancel)
    {
        var result = await ApiList.AutoPartySlot(run, cancel, lockRequest: true);
        var slots = (result.Response as GetPartySlotResponse)?.UserDungeonPartySlots;
        if (slots is not null)
            PlayerData.UserDungeonPartySlots.UpdateByData(slots);
        return new(
            IsSuccessful: slots is not null, IsSwap: false,
            [
                .. (slots ?? []).Where(slot => slot.UserDungeonAdventurer is not null).Select(slot =>
                    new UpdatePartyRequest.UserDungeonPartySlot
                    {
                        PartySlotId = slot.SlotId, UserAdventurerId = slot.UserDungeonAdventurer!.UserAdventurerId,
                    }),
            ],
            Maybe<EntityId>.Nothing);
    }

    /// <summary>If nobody moves, the answer stands beside the button, which would look broken without one.</summary>
    void Answer(Lineup before, Lineup after, string utBefore, string utAfter)
    {
        var words = WordsFor(before, after, utBefore, utAfter);
        if (after.IsSameAs(before) && layout.FindInPanel(PartyToolsUI.AutoButton) is { Screen: { } screen } button)
            screen.ShowTooltip(button, new Tooltip("", words));
        else
            layout.Speech.Say(new("auto", words) { Turn = Saying.Rank.Answer });
    }

    static string WordsFor(Lineup before, Lineup after, string utBefore, string utAfter)
    {
        var change = after.ChangeSince(before);
        var label = change.IsForGold ? "INGAME_PartyInfo_AUTORICHER"
            : PartyChange.IsFelt(change.Damage) ? "INGAME_PartyInfo_AUTOSTRONGER"
            : utAfter != utBefore ? "INGAME_PartyInfo_AUTOONLYUT"
            : after.IsSameAs(before) ? "INGAME_PartyInfo_AUTOSAME"
            : "INGAME_PartyInfo_AUTODONE";
        return Localizer.GetStringFormat(
            label, PartyChange.Times(change.IsForGold ? change.Gold : change.Damage), utAfter);
    }
}
