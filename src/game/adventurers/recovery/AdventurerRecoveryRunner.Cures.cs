/*
 * Sells cures for conditions that keep adventurers from fighting, for one member or for the whole
 * party. A click message opens a popup and asks the shop; the popup's look comes from Cure or
 * CureAll, and the chosen way becomes a request message. The request goes out through Ask and Pay,
 * and its reply comes back as another message, which ends in Cured when it brings healed members
 * and in Paid alone when it does not. CureUpdater ties these steps together, so a new message
 * needs its case there.
 */
using static OSTREL.Common.RecoveryContents;

namespace OSTREL.InGame;

/// <summary>Conditions that end early.</summary>
public sealed partial class AdventurerRecoveryRunner
{
    /// <summary>
    /// OnChangedIf closes the popup of one member as soon as his condition is over. The change back
    /// to false, once the popup is gone, sends nothing.
    /// </summary>
    Updater CureUpdater() => Updater.Batch(
        Updater.FromCommand(Command.Batch(
            Window<AdventurerStatusState, RequestAdventurerRecoveryMsg>(
                (state, now) => Cure(now, PlayerData.UserDungeonAdventurer.GetData(state.UserDungeonAdventurerId)),
                (state, way) => new(state.UserDungeonAdventurerId, way.Type, way.Cost)),
            Window<AllStatusState, RequestAllAdventurerRecoveryMsg>(
                (_, now) => CureAll(now), (_, way) => new(way.Type, way.Cost), isForAll: true),
            Dispatch.OnChangedIf(
                IsNoLongerNeeded, (isOver, _, _) => isOver ? new CloseMsg() : Maybe<CloseMsg>.Nothing))),
        Updater.CaseOf<CureOnSaleMsg>(OnCureOnSale),
        Updater.CaseOf<ClickAdventurerStatusMsg>(OnClickAdventurerStatus),
        Updater.CaseOf<RequestAdventurerRecoveryMsg>(OnRequestAdventurerRecovery),
        Updater.CaseOf<RequestedAdventurerRecoveryMsg>(OnRequestedAdventurerRecovery),
        Updater.CaseOf<CloseMsg>((_, _) => Render.Just(
            now => PopupRunner.ClosePopupWindow<AdventurerStatusState>(now, popups))),
        Updater.CaseOf<ClickAllStatusMsg>(OnClickAllStatus),
        Updater.CaseOf<RequestAllAdventurerRecoveryMsg>(OnRequestAllAdventurerRecovery),
        Updater.CaseOf<RequestedAllAdventurerRecoveryMsg>(OnRequestedAllAdventurerRecovery));

    /// <summary>
    /// An id that PlayerData does not know opens nothing.
    /// </summary>
    static Command OnClickAdventurerStatus(World world, ClickAdventurerStatusMsg message) =>
        PlayerData.UserDungeonAdventurer.TryGetData(message.UserDungeonAdventurerId, out var member)
            ? Command.Batch(
                PopupRunner.Open(
                    world, "INGAME_AdventurerStateRecoveryUI_TITLE", new AdventurerStatusState(member.Id)),
                AskShop(world))
            : Command.None;

    /// <summary>
    /// Opens whether or not somebody is struck; who can be cured is worked out by CureAll when it
    /// makes the look.
    /// </summary>
    static Command OnClickAllStatus(World world, ClickAllStatusMsg _) => Command.Batch(
        PopupRunner.Open(world, "INGAME_AllStatusRecoveryUI_TITLE", new AllStatusState()),
        ReadParty(OpenType.AllStatus), AskShop(world));

    /// <summary>
    /// Not static, and neither is CureAll, because the look depends on the runner's own cureOnSale.
    /// </summary>
    RecoveryUI.Look Cure(ReadOnlyWorld world, UserDungeonAdventurerData member)
    {
        var status = InGameBattleRunner.StatusOf(world, member);
        return RecoveryLooks.WithHelp(
            RecoveryLooks.Cure(member, status, Purse.Of(world), cureOnSale), [status],
            InGameInboxRunner.CountWaiting(world));
    }

    RecoveryUI.Look CureAll(ReadOnlyWorld world)
    {
        // Taken once, so that the offer and the help speak of the same people.
        var struck = Struck(world);
        return RecoveryLooks.WithHelp(
            RecoveryLooks.CureAll(struck, Purse.Of(world), cureOnSale), [.. struck.Select(one => one.Status)],
            InGameInboxRunner.CountWaiting(world));
    }

    /// <summary>Somebody gets well by himself while the player still looks at the prices.</summary>
    static bool IsNoLongerNeeded(ReadOnlyWorld world) =>
        world.Entities.First<AdventurerStatusState>().TryGet(out var popup)
        && InGameBattleRunner.StatusOf(
            world, PlayerData.UserDungeonAdventurer.GetData(popup.UserDungeonAdventurerId)).GetCurrentDuration() < 1;

    /// <summary>Everybody in the party who cannot fight for long, and why.</summary>
    public static (UserDungeonAdventurerData Member, StatusEffect.State Status)[] Struck(ReadOnlyWorld world) =>
    [
        .. Members.Select(member => (member, Status: InGameBattleRunner.StatusOf(world, member)))
            .Where(one => Recovery.IsNeeded(one.Status.GetCurrentDuration())),
    ];

    /// <summary>
    /// The call sends the cost that Pay hands it, not message.Cost itself. Without a reply the next
    /// message carries null for the member, yet keeps the type, which Paid needs either way.
    /// </summary>
    static Command OnRequestAdventurerRecovery(World world, RequestAdventurerRecoveryMsg message) =>
        Ask<RecoverAdventurerResponse, RequestedAdventurerRecoveryMsg>(
            (run, cancel) => Pay(message.Cost, cancel, cost => ApiList.RecoverAdventurer(
                run, message.UserDungeonAdventurerId, message.Type, cost, cancel)),
            reply => new(reply?.UserDungeonAdventurerData, message.Type));

    /// <summary>Closes both popups, for there is nothing left to cure: he is seen well where he was chosen.</summary>
    static Command OnRequestedAdventurerRecovery(World world, RequestedAdventurerRecoveryMsg message) => Command.Batch(
        message.UserDungeonAdventurerData is { } healthy ? Cured(world, [healthy], message.Type) : Paid(message.Type),
        Dispatch.Just<AdventurerDetailRunner.CloseMsg>(), Dispatch.Just<CloseMsg>());

    static Command OnRequestAllAdventurerRecovery(World world, RequestAllAdventurerRecoveryMsg message) =>
        Ask<RecoverPartyAdventurerResponse, RequestedAllAdventurerRecoveryMsg>(
            (run, cancel) => Pay(message.Cost, cancel, cost =>
                ApiList.RecoverPartyAdventurer(run, message.Type, cost, cancel)),
            reply => new(reply, message.Type));

    /// <summary>
    /// Paid is reached on both ways, since Cured includes it in the commands that it returns.
    /// </summary>
    static Command OnRequestedAllAdventurerRecovery(World world, RequestedAllAdventurerRecoveryMsg message) =>
        message.Respose is { } reply ? Cured(world, reply.UserDungeonAdventurerData, message.Type) : Paid(message.Type);

    static Command Cured(World world, UserDungeonAdventurerData[] healthy, RecoveryType type)
    {
        // The data and the status effects are brought up to date first, because Struck reads the
        // world below to count who is still unwell.
        PlayerData.UserDungeonAdventurer.AddOrUpdateData(healthy);
        InGameBattleRunner.ClearStatusEffect(world, [.. healthy.Select(member => member.Id)]);
        // One healed member is named, even if others are still struck. Otherwise the counts
        // decide: 3 healed with 2 still struck gives CARE_SOME_WELL with 3 and 2, and nobody left
        // gives CARE_ALL_WELL. A single member without UserAdventurerData goes by the counts as
        // well.
        var news = healthy is [{ UserAdventurerData: { } one }]
            ? Localizer.GetStringFormat("CARE_WELL", one.Name)
            : Struck(world).Length is > 0 and var others
                ? Localizer.GetStringFormat("CARE_SOME_WELL", healthy.Length, others)
            : Localizer.GetString("CARE_ALL_WELL");
        GameContext.Current.Get<Screen>().Tell(news, MasterData.Item.GetData(Recovery.CureItem).IconName);
        // Returned after the effects are cleared, so that the handler of the notification message
        // finds the party as it is now.
        return Command.Batch(Paid(type), Dispatch.Just<OptionNoticeSettingsUIRunner.SetLocalNotificationMessage>());
    }
}
