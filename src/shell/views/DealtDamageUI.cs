namespace OSTREL.Common;

/// <summary>
/// The damage that is dealt now. What skills lend for some seconds stands over it instead of its name.
/// </summary>
public sealed class DealtDamageUI : Column
{
    /// <param name="Resting">Who is missing in it; empty for nobody.</param>
    /// <param name="Lent">How many times as much skills make of it; empty without any.</param>
    public readonly record struct Look(Amount Damage, string Resting = "", string Lent = "");

    readonly Label name;
    readonly Chip resting = new("", Skin.Wine.Low, height: 44), lent = new("", Skin.Jade.Low, height: 44);
    readonly Number damage = new(TextStyle.Big) { IsOutlined = true, Shrink = 1 };
    Amount dealt;

    /// <param name="beside">Stands behind the number.</param>
    public DealtDamageUI(string name, string icon, params Node[] beside)
    {
        this.name = new(name, TextStyle.Small.Bold) { Colour = Skin.Mist, Shrink = 1, Least = 24 };
        OnClick = () => Screen!.ShowTooltip(this, new Tooltip(SpokenNumber.Of(dealt), Help));
        Children =
        [
            new Row { Height = 48, Children = [this.name, resting, lent] },
            new Row { Gap = 12, Children = [new Icon(icon, 72), damage, .. beside] },
        ];
    }

    public string Help { private get; set; } = "";

    public void Show(Look look)
    {
        dealt = look.Damage;
        var (isWeak, wasLent) = (look.Resting.Length > 0, lent.IsVisible);
        resting.Text = look.Resting;
        lent.Text = Localizer.GetStringFormat("INGAME_Damage_LENT", look.Lent);
        lent.IsVisible = look.Lent.Length > 0;
        resting.IsVisible = isWeak && !lent.IsVisible;
        name.IsVisible = !resting.IsVisible && !lent.IsVisible;
        (damage.Value, damage.Colour) = (look.Damage, isWeak ? Skin.BadOnPetrol : Skin.White);
        if (!lent.IsVisible || wasLent)
            return;
        _ = lent.Pop();
        lent.Sparkle();
    }
}
