using Microsoft.Extensions.DependencyInjection;

namespace OSTREL.SpendingWallet;

/// <summary>The guild's safe and the player's wallet, on top of whatever was played before.</summary>
public sealed class SpendingWalletLifetimeScope() : SceneDefinition("SpendingWallet")
{
    public override void Configure(IServiceCollection services)
    {
        var parts = new SceneParts(services, isSeen: true);
        services.AddSingleton<IPresenter, SpendingWalletPresenter>();
        parts.Add(typeof(SpendingWalletRunner));
        parts.AddRunners<IWalletRunner>(SceneParts.RunnersOf<IWalletRunner>());
    }
}
