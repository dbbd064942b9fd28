/*
 * Lets the player buy mining power for one adventurer or for the party, and shows what it brought.
 * A click opens a popup, the way chosen there becomes a request, and both kinds of request end in
 * the same answer message. On the way, the request for one passes through a check that may ask the
 * player first. The answer opens the result popup, updates the stored adventurers and has purse,
 * detail, list and party display refreshed.
 */
using static OSTREL.Common.RecoveryContents;

namespace OSTREL.InGame;

/// <summary>Strength for the way home, which else comes back slowly.</summary>
public sealed partial class AdventurerRecoveryRunner
{
    /// <summary>
    /// The window for one stays open after a choice and shows the new power at its next redraw, at
    /// the latest when the second changes. The window for the party closes at once, as isForAll is
    /// set.
    /// </summary>
    Updater RestUpdater() => Updater.Batch(
        Updater.FromCommand(Command.Batch(
            Window<AdventurerMiningPowerState, ItemRecoveryCheckWindowMessage>(
                (state, now) => RecoveryLooks.Rest(
                    PlayerData.UserAdventurer.GetData(state.UserAdventurerId), Purse.Of(now)),
                (state, way) => new(state.UserAdventurerId, way.Type, way.Cost)),
            Window<AllMiningPowerState, RequestAllMiningRecoveryMsg>(
                (_, now) => RecoveryLooks.RestAll(
                    Recovery.Tired(Members.Select(member => member.UserAdventurerData!)), Purse.Of(now)),
                (_, way) => new(way.Type, way.Cost), isForAll: true),
            PopupRunner.SpawnContent<AllMiningPowerResultState, RestResultUI>(
                popups, () => new RestResultUI(), BindResult))),
        Updater.CaseOf<ClickAdventurerMiningPowerMsg>(OnClickAdventurerMiningPower),
        Updater.CaseOf<ClickAllMiningPowerMsg>(OnClickAllMiningPower),
        Updater.CaseOf<ItemRecoveryCheckWindowMessage>(OnItemRecoveryCheckWindow),
        Updater.CaseOf<RequestMiningPowerRecoveryMessage>(OnRequestMiningPowerRecovery),
        Updater.CaseOf<RequestAllMiningRecoveryMsg>(OnRequestAllMiningRecovery),
        Updater.CaseOf<RequestedMiningPowerRecoveryMessage>(OnRequestedMiningPowerRecovery));

    /// <summary>
    /// An unknown id opens nothing, since the window looks the adventurer up by that id at each
    /// redraw.
    /// </summary>
    static Command OnClickAdventurerMiningPower(World world, ClickAdventurerMiningPowerMsg message) =>
        PlayerData.UserAdventurer.TryGetData(message.UserAdventurerId, out var adventurer)
            ? PopupRunner.Open(
                world, "INGAME_AdventurerMiningPowerRecoveryUI_TITLE", new AdventurerMiningPowerState(adventurer.Id))
            : Command.None;

    /// <summary>
    /// The window opens with the party as the game knows it, while the server is asked. The open
    /// type handed on here decides which window is closed if that fails.
    /// </summary>
    static Command OnClickAllMiningPower(World world, ClickAllMiningPowerMsg _) => Command.Batch(
        PopupRunner.Open(world, "INGAME_AllMiningPowerRecoveryUI_TITLE", new AllMiningPowerState()),
        ReadParty(OpenType.AllMiningPowerState));

    /// <summary>
    /// Drawn once from the two arrays in the state, so later changes of purse or power do not alter
    /// the result on show.
    /// </summary>
    Command BindResult(AllMiningPowerResultState state, ReadOnlyEntity entity, ReadOnlyWorld world, RestResultUI view)
    {
        var id = entity.Id;
        view.Show(RecoveryLooks.ResultOf(state.BeforeAdventurerData, state.AfterAdventurerData));
        return Command.Just(() => view.OnclickOkButton.Listen(_ => popups.Close(id, PopUpUI.CloseType.OK)));
    }

    /// <summary>
    /// Only ItemAll asks first. There the request is handed to the message popup and nothing is
    /// returned, because a returned request would go out without waiting for the player.
    /// </summary>
    static Command OnItemRecoveryCheckWindow(World world, ItemRecoveryCheckWindowMessage message)
    {
        var request = Dispatch.Just(_ => new RequestMiningPowerRecoveryMessage(
            message.UserAdventurerId, message.Type, message.Cost));
        if (message.Type != RecoveryType.ItemAll)
            return request;
        PopupRunner.OpenMessagePopup(
            world, LocalLocalizer.Localize("COMMON_Common_CONFIRM"),
            Localizer.GetString("INGAME_MiningPowerRecoveryUI_ALLITEMMESSAGE"),
            Localizer.GetString("COMMON_Common_OK"), Localizer.GetString("COMMON_Common_CANCEL"), isClose: true,
            request);
        return Command.None;
    }

    /// <summary>
    /// The one adventurer is wrapped in an array, so that the answer for one and for the party
    /// share a handler. A refusal becomes an empty array.
    /// </summary>
    static Command OnRequestMiningPowerRecovery(World world, RequestMiningPowerRecoveryMessage message) =>
        Ask<UserAdventurerMiningPowerRecoverResponse, RequestedMiningPowerRecoveryMessage>(
            (_, cancel) => ApiList.UserAdventurerMiningPowerRecover(
                message.UserAdventurerId, message.Type, message.Cost, cancel),
            reply => new(reply is null ? [] : [reply.UserAdventurerData], message.Type));

    static Command OnRequestAllMiningRecovery(World world, RequestAllMiningRecoveryMsg message) =>
        Ask<MiningPowerRecoverPartyAdventurerResponse, RequestedMiningPowerRecoveryMessage>(
            (run, cancel) => ApiList.MiningPowerRecoverPartyAdventurer(run, message.Type, message.Cost, cancel),
            reply => new(reply?.UserAdventurers ?? [], message.Type));

    static Command OnRequestedMiningPowerRecovery(World world, RequestedMiningPowerRecoveryMessage message)
    {
        var rested = message.Rested;
        // Empty means refused: no popup opens and nothing is read anew.
        if (rested.Length == 0)
            return Command.None;
        // The old values must be read before the update below. They are looked up by the ids of
        // the answer, in its order, because ResultOf pairs the two arrays by position.
        PopupRunner.Open(world, "", new AllMiningPowerResultState(
            [.. rested.Select(one => PlayerData.UserAdventurer.GetData(one.Id))], rested));
        // The party display is told only if this update returns true.
        var isPlaced = PlayerData.UserDungeonAdventurer.UpdateUserAdventurerData(rested);
        return Command.Batch(
            Paid(message.Type), Dispatch.Just<AdventurerDetailRunner.UpdateDetailMsg>(),
            Dispatch.Just<AdventurerListRunner.RefreshMsg>(),
            isPlaced
                ? Dispatch.Just(_ => new PartyInfoUIRunner.UpdatePartyAdventurerMessage(
                    rested.Select(one => one.Id).ToList()))
                : Command.None);
    }
}
