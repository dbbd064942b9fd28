namespace OSTREL.Common;

/// <summary>
/// The damage that is dealt now. While it is more or less than usual it looks it, and its name gives way to the reason.
/// </summary>
public sealed class DealtDamageUI : Column
{
    /// <param name="Resting">So many are missed in it.</param>
    /// <param name="LentSeconds">For so long skills make it larger.</param>
    public readonly record struct Look(Amount Damage, int Resting, int LentSeconds);

    readonly Label name;
    readonly Chip resting = new("", Skin.Wine.Low, height: 44), lent = new("", Skin.Jade.Low, height: 44);
    readonly Number damage = new(TextStyle.Big) { IsOutlined = true, Shrink = 1 };

    /// <param name="beside">Stands behind the number.</param>
    public DealtDamageUI(string name, string icon, string help, params Node[] beside)
    {
        this.name = new(name, TextStyle.Small.Bold) { Colour = Skin.Mist };
        OnClick = () => Screen!.ShowTooltip(this, new Tooltip("", help));
        Children =
        [
            new Row { Height = 48, Children = [this.name, resting, lent] },
            new Row { Gap = 12, Children = [new Icon(icon, 72), damage, .. beside] },
        ];
    }

    public void Show(Look look)
    {
        var (isWeak, wasLent) = (look.Resting > 0, lent.IsVisible);
        resting.Text = Localizer.GetStringFormat("INGAME_Damage_RESTING", look.Resting);
        lent.Text = Localizer.GetStringFormat(
            "INGAME_Damage_LENT", Localizer.GetStringFormat("UNIT_SHORT_s", look.LentSeconds));
        (resting.IsVisible, lent.IsVisible) = (isWeak, !isWeak && look.LentSeconds > 0);
        name.IsVisible = !resting.IsVisible && !lent.IsVisible;
        damage.Value = look.Damage;
        damage.Colour = isWeak ? Skin.BadOnPetrol : lent.IsVisible ? Skin.GoodOnPetrol : Skin.White;
        if (!lent.IsVisible || wasLent)
            return;
        damage.Pop();
        damage.Sparkle();
    }
}
