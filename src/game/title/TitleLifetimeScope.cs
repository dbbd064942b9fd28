using Microsoft.Extensions.DependencyInjection;

namespace OSTREL.Title;

/// <summary>From the logo to the door of the first room: accounts, guests, and what has to be agreed to.</summary>
public sealed class TitleLifetimeScope() : SceneDefinition("Title")
{
    public override void Configure(IServiceCollection services) => services
        .AddSingleton<IPresenter, TitlePresenter>()
        .AddSingleton<TitleRunner>()
        .AddSingleton<LoginRunner>()
        .AddSingleton<RegisterRunner>()
        .AddSingleton<ChangePasswordRunner>()
        .AddSingleton<PopupRunner>()
        .AddSingleton<ResourceDownloadRunner>()
        .AddSingleton<TransactionResolveRunner>()
        .AddSingleton<GuestRunner>()
        .AddSingleton<BlackScreenRunner>()
        .AddSingleton<TitleUI>()
        .AddSingleton<TitlePhaseUI>()
        .AddSingleton<LoadingUI>()
        .AddSingleton<PopUpUI>()
        .AddSingleton<AssetCatalogManager>()
        .AddSingleton<TitlePhaseChange>();
}
