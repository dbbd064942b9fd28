using OSTREL.Town;
using static OSTREL.Common.RecoveryContents;

namespace OSTREL.InGame;

/// <summary>
/// Cures for adventurers who were struck, and rest for the tired, one by one or for the whole party. Each popup shows
/// what the ways to pay cost at this moment, and what was shown is what the server is asked for.
/// </summary>
public sealed partial class AdventurerRecoveryRunner(PopUpUI popups) : IInGameRunner, IMintContentsRunner
{
    public InGameOrder Order => InGameOrder.AdventurerRecovery;
    public MintContentsOrder MintOrder => MintContentsOrder.AdventurerRecovery;

    public Updater GetUpdater() => Updater.Batch(
        Updater.CaseOf<RequestedGetUserAdventurersDataMsg>(OnRequestedGetUserAdventurersData), CureUpdater(),
        RestUpdater());

    /// <summary>Who stands in the party now, in the order of the slots.</summary>
    internal static IEnumerable<UserDungeonAdventurerData> Members => PlayerData.UserDungeonPartySlots.GetAll()
        .Select(slot => slot.UserDungeonAdventurer).OfType<UserDungeonAdventurerData>();

    /// <summary>
    /// A popup with people and the ways to pay for them. It shows them anew whenever time, purse or people change.
    /// </summary>
    /// <param name="pay">What is sent when the player has chosen a way.</param>
    /// <param name="isForAll">All are helped at once, so it closes then.</param>
    Command Window<S, M>(
        Func<S, ReadOnlyWorld, RecoveryUI.Look> look, Func<S, RecoveryCellUI.Look, M> pay, bool isForAll = false)
        where S : struct, IState where M : struct, IMessage =>
        PopupRunner.SpawnContent<S, RecoveryUI>(popups, () => new(), (state, entity, _, view) =>
        {
            var id = entity.Id;
            return Command.Batch(
                Render.OnChanged(
                    now => (
                        GameTimer.Now.Ticks / TimeSpan.TicksPerSecond, Purse.Of(now), cureOnSale,
                        now.Entities.First<StatusEffect.EventState>().WithDefault(default)),
                    (_, _, now) => view.Show(look(state, now))),
                isForAll
                    ? Render.OnEvent(view.OnPay, (_, _) => popups.Close(id, PopUpUI.CloseType.OK))
                    : Command.None,
                Dispatch.OnEvent(view.OnPresents, _ => new InGameInboxRunner.ActiveInboxListMessage()),
                Dispatch.OnEvent(view.OnPay, (way, _) => pay(state, way)));
        });

    /// <summary>Nobody can press anything until the server has answered.</summary>
    /// <param name="ask">With the run in which the player is.</param>
    /// <param name="tell">Nothing when the server has refused; the player has been told.</param>
    static Command Ask<R, M>(Func<uint, CancellationToken, Task<ApiResult>> ask, Func<R?, M> tell)
        where R : class where M : struct, IMessage => Dispatch.FromTask(async (now, cancel) =>
        {
            using var mask = ApiMask.On();
            return tell((await ask(Run.IdOf(now), cancel)).Response as R);
        });

    /// <summary>What the game knows of the party is enough to begin with. The server confirms it meanwhile.</summary>
    static Command ReadParty(OpenType type) => Dispatch.FromTask(async (now, cancel) =>
        new RequestedGetUserAdventurersDataMsg(
            await PlayerData.UserDungeonPartySlots.SyncFromServer(Run.IdOf(now), cancel), type));

    /// <summary>Without an answer there is nobody to be paid either. The player has been told.</summary>
    Command OnRequestedGetUserAdventurersData(World world, RequestedGetUserAdventurersDataMsg message) =>
        message.IsSuccessful ? Command.None : Render.Just(now =>
        {
            if (message.OpenType == OpenType.AllStatus)
                PopupRunner.ClosePopupWindow<AllStatusState>(now, popups);
            else
                PopupRunner.ClosePopupWindow<AllMiningPowerState>(now, popups);
        });

    /// <summary>Reads anew what has been spent. An item may have been bought for it.</summary>
    static Command Paid(RecoveryType type) => type == RecoveryType.Ut
        ? Dispatch.Just(_ => new InGameRunner.GetBCGPointMessage(ChangeUtType.MiningPowerRecovery))
        : Orders.ReadBelongings(ChangeUtType.MiningPowerRecovery);
}
