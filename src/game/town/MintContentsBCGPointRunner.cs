using OSTREL.DEBUG;
using OSTREL.InGame;
using OSTREL.SpendingWallet;
using static OSTREL.InGame.InGameRunner;

namespace OSTREL.Town;

/// <summary>The player's tokens, as others change them, and the way to his wallet.</summary>
public sealed class MintContentsBCGPointRunner(MintContentsLayout layout) : IMintContentsRunner
{
    public MintContentsOrder MintOrder => MintContentsOrder.BCGPoint;

    public Updater GetUpdater() => Updater.Batch(
        Updater.FromCommand(Command.Batch(
            TownHost.BindBalances(layout.Hall.Balances),
            Dispatch.OnEvent(
                layout.Hall.OnSpendingWalletButton, _ => new InGamePlayerRunner.LoadSpendingWalletSceneMessage()),
            Dispatch.OnEvent(SpendingWalletPresenter.OnClosed, _ => new GetBCGPointMessage(ChangeUtType.None)),
            // He may have brought things along.
            Dispatch.OnEvent(
                SpendingWalletPresenter.OnClosed, _ => new InGameInventoryItemRunner.RefreshItemStateMessage()))),
        Updater.CaseOf<InGamePlayerRunner.LoadSpendingWalletSceneMessage>((world, _) =>
            InGamePlayerRunner.OpenWallet(world)),
        Updater.CaseOf<GetBCGPointMessage>((_, message) => Dispatch.FromTask((_, cancel) =>
            RequestGetBCGPoint(message.ChangeUtType, message.MaybeGetCGPointAfterCommand, cancel))),
        Updater.CaseOf<GetBCGPointReponseMessage>((world, message) =>
            message.IsSuccessful ? UpdateBCGPoint(message, world) : Command.None));
}
