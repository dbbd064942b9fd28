namespace OSTREL.InGame;

/// <summary>Ways to come back stronger: first what the player can do here and now, then those that take longer.</summary>
public sealed class BossFailedTipWindowUI : Column
{
    /// <summary>Below that, levels do not decide a lost fight.</summary>
    const double WorthMentioning = 1.2;

    readonly Label text = new("", TextStyle.Strong.Medium) { TextAlign = Align.Center, Lines = 6 };
    readonly Button partyButton = new(Localizer.GetString("INGAME_BossFailed_TIP_PARTY"), Skin.Jade, "tab_party");
    readonly Button shopButton = new(Localizer.GetString("INGAME_BossFailed_TIP_SHOP"), Skin.Azure, "tab_shop");
    readonly Button prestigeButton =
        new(Localizer.GetString("INGAME_BossFailed_TIP_PRESTIGE"), Skin.Azure, "portal_town");

    public BossFailedTipWindowUI()
    {
        Gap = 40;
        shopButton.IsVisible = GameContext.Current.GetOrAdd<SceneList>().Has(nameof(InGameNextSceneType.MintContents));
        Children = [new Icon("boss", 240) { Self = Align.Center }, text, partyButton, prestigeButton, shopButton];
    }

    public Listenable<Unit> OnPartyClicked => partyButton.ToListenable();
    public Listenable<Unit> OnShopClicked => shopButton.ToListenable();
    public Listenable<Unit> OnPrestigeClicked => prestigeButton.ToListenable();

    /// <param name="gain">How many times as strong the player's gold can make the party.</param>
    public void Show(double gain)
    {
        partyButton.IsVisible = gain >= WorthMentioning;
        text.Text = partyButton.IsVisible
            ? Localizer.GetStringFormat(
                "INGAME_BossFailed_TIP_LEVELTEXT", gain < 10 ? $"{gain:0.#}" : Numbers.Short(Math.Floor(gain)))
            : Localizer.GetString(
                shopButton.IsVisible ? "INGAME_BossFailed_TIP_TEXT" : "INGAME_BossFailed_TIP_HOMETEXT");
    }
}
