namespace OSTREL.InGame;

/// <summary>
/// Stands over the list of skills. After a return several can soon be learned again, or raised, and here one press does
/// it. The button has its place from the start, so that no row moves under a finger.
/// </summary>
public sealed class SkillsHeadUI : Row
{
    /// <param name="Growing">How many the next press learns or raises.</param>
    /// <param name="IsLearning">They are new.</param>
    /// <param name="MustChoose">Even full MP do not last for all that the player knows.</param>
    public readonly record struct Look(int Growing, bool IsLearning, LargeNumber Cost, bool MustChoose);

    /// <summary>The name by which a finger finds the button.</summary>
    public const string AllButton = "All skills";

    readonly Button all = new(" ", Skin.Azure) { Name = AllButton, IsVisible = false };
    readonly Label choice = new(Localizer.GetString("INGAME_PlayerInfoUI_CHOOSE"), TextStyle.Small)
    {
        Colour = Skin.Mist, IsVisible = false,
    };

    public SkillsHeadUI()
    {
        (Height, Padding) = (all.Height, (12, 0, 0, 0));
        Children =
        [
            new Column
            {
                Grow = 1,
                Children =
                [
                    new Label(Localizer.GetString("INGAME_PlayerInfoUI_SKILLS"), TextStyle.Strong)
                    {
                        Colour = Skin.Mist,
                    },
                    choice,
                ],
            },
            all,
        ];
    }

    public Listenable<Unit> OnAll => all.ToListenable();

    /// <summary>For a single skill its own button will do.</summary>
    public void Show(Look look)
    {
        choice.IsVisible = look.MustChoose;
        all.IsVisible = look.Growing > 1;
        if (!all.IsVisible)
            return;
        all.Text = Localizer.GetStringFormat(
            look.IsLearning ? "INGAME_PlayerInfoUI_LEARNALL" : "INGAME_PlayerInfoUI_RAISEALL", look.Growing);
        all.ShowPrice("gold", Numbers.Short(look.Cost.Shown));
    }
}
