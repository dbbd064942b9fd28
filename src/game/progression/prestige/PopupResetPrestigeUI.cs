namespace OSTREL.InGame;

/// <summary>All that was won in this dungeon, in exchange for new returns.</summary>
public sealed class PopupResetPrestigeUI : Column
{
    readonly Button reset = new(
        Localizer.GetString("INGAME_Common_RESETPRESTIGE"), icon: "refresh", size: ButtonSize.Large)
    {
        Name = "Start over now",
    };

    public PopupResetPrestigeUI()
    {
        Gap = 40;
        Children =
        [
            new TownPicture(isBanner: true) { Height = 330, Radius = 36, Night = 0.6f },
            new Label(Localizer.GetString("PRESTIGE_RESET"), TextStyle.Strong.Medium)
            {
                TextAlign = Align.Center, Lines = 8,
            },
            reset,
        ];
    }

    public Listenable<Unit> OnClickReset => reset.ToListenable();

    public void DisableButton() => reset.IsEnabled = false;
}
