namespace OSTREL.SpendingWallet;

/// <summary>A runner that takes part in the wallet's loop. The scene finds it by this interface.</summary>
public interface IWalletRunner
{
    Updater GetUpdater();
}
