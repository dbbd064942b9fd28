using Engine;
using Loomwork;
using OSTREL.Common;
using OSTREL.Localization;
using OSTREL.Shared;

namespace OSTREL.InGame;

/// <summary>Two ways to come back stronger, or one where there is no shop.</summary>
public sealed class BossFailedTipWindowUI : Column
{
    readonly Button shopButton = new(Localizer.GetString("INGAME_BossFailed_TIP_SHOP"), Skin.Azure, "tab_shop");

    readonly Button prestigeButton =
        new(Localizer.GetString("INGAME_BossFailed_TIP_PRESTIGE"), Skin.Jade, "portal_town");

    public BossFailedTipWindowUI()
    {
        Gap = 40;
        shopButton.IsVisible = GameContext.Current.GetOrAdd<SceneList>().Has(nameof(InGameNextSceneType.MintContents));
        var advice = shopButton.IsVisible ? "INGAME_BossFailed_TIP_TEXT" : "INGAME_BossFailed_TIP_HOMETEXT";
        Children =
        [
            new Icon("boss", 240) { Self = Align.Center },
            new Label(Localizer.GetString(advice), TextStyle.Strong.Medium)
            {
                TextAlign = Align.Center, Lines = 6,
            },
            prestigeButton,
            shopButton,
        ];
    }

    public Listenable<Unit> OnShopClicked => shopButton.ToListenable();
    public Listenable<Unit> OnPrestigeClicked => prestigeButton.ToListenable();
}
