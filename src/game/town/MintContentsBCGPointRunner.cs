using OSTREL.InGame;
using static OSTREL.InGame.InGameRunner;

namespace OSTREL.Town;

/// <summary>The player's tokens, as others change them, and the way to his wallet.</summary>
public sealed class MintContentsBCGPointRunner(MintContentsLayout layout) : IMintContentsRunner
{
    public MintContentsOrder MintOrder => MintContentsOrder.BCGPoint;

    public Updater GetUpdater() => Updater.Batch(
        TokenUpdater(),
        Updater.FromCommand(Command.Batch(
            TownHost.BindBalances(layout.Hall.Balances),
            Dispatch.OnEvent(
                layout.Hall.OnSpendingWalletButton, _ => new InGamePlayerRunner.LoadSpendingWalletSceneMessage()))),
        Updater.CaseOf<InGamePlayerRunner.LoadSpendingWalletSceneMessage>((world, _) =>
            InGamePlayerRunner.OpenWallet(world)));
}
