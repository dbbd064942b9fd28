namespace OSTREL.Common;

/// <summary>
/// The damage that is dealt now. What skills lend for some seconds stands over it instead of its name.
/// </summary>
public sealed class DealtDamageUI : Column
{
    /// <param name="Resting">Who is missing in it; empty for nobody.</param>
    /// <param name="Lent">How many times as much skills make of it; empty without any.</param>
    public readonly record struct Look(Amount Damage, string Resting = "", string Lent = "");

    /// <summary>What makes it so many times as much at once is a small feast, and for how long.</summary>
    const double Leap = 1.2;
    const float SecondsOfPraise = 2.5f, SecondsToGrow = 0.5f;

    readonly Label name;
    readonly Chip resting = new("", Skin.Wine.Low, height: 44), lent = new("", Skin.Jade.Low, height: 44);
    readonly Label praise = new("", TextStyle.Small.Black)
    {
        Colour = Skin.Brass, IsOutlined = true, IsVisible = false, Shrink = 1, Least = 24,
    };
    readonly Number damage = new(TextStyle.Big) { IsOutlined = true, Shrink = 1 };
    readonly Emitter<Unit> onLeap = new();
    Amount dealt;
    bool isPlain;
    Motion? growing, praised;

    /// <param name="beside">Stands behind the number.</param>
    public DealtDamageUI(string name, string icon, params Node[] beside)
    {
        this.name = new(name, TextStyle.Small.Bold) { Colour = Skin.Mist, Shrink = 1, Least = 24 };
        OnClick = () => Screen!.ShowTooltip(this, new Tooltip(SpokenNumber.Of(dealt), Help));
        Children =
        [
            new Row { Height = 48, Children = [this.name, resting, lent, praise] },
            new Row { Gap = 12, Children = [new Icon(icon, 72), damage, .. beside] },
        ];
    }

    public string Help { private get; set; } = "";

    /// <summary>Says how many times as much it has become. Without it leaps pass in silence.</summary>
    public Func<double, string>? Praise { private get; init; }

    /// <summary>It has become so much more that it is told.</summary>
    public Listenable<Unit> OnLeap => onLeap;

    public void Show(Look look)
    {
        isPlain = look.Resting.Length + look.Lent.Length == 0;
        dealt = look.Damage;
        var (isWeak, wasLent) = (look.Resting.Length > 0, lent.IsVisible);
        resting.Text = look.Resting;
        lent.Text = Localizer.GetStringFormat("INGAME_Damage_LENT", look.Lent);
        lent.IsVisible = look.Lent.Length > 0;
        resting.IsVisible = isWeak && !lent.IsVisible;
        praise.IsVisible &= isPlain;
        name.IsVisible = isPlain && !praise.IsVisible;
        (damage.Value, damage.Colour) = (look.Damage, isWeak ? Skin.BadOnPetrol : Skin.White);
        if (!lent.IsVisible || wasLent)
            return;
        _ = lent.Pop();
        lent.Sparkle();
    }

    /// <summary>
    /// The player has just paid for more. Whoever gets up again meanwhile, and what skills lend, is no leap.
    /// </summary>
    public void Expect()
    {
        if (Praise is null || growing is { IsOver: false } || !isPlain)
            return;
        var before = dealt;
        growing = Tween(SecondsToGrow, Ease.Linear, part =>
        {
            if (part >= 1 && isPlain && dealt.Over(before) is >= Leap and var times)
                Cheer(Praise(times));
        });
    }

    void Cheer(string words)
    {
        (praise.Text, praise.IsVisible, name.IsVisible) = (words, true, false);
        _ = praise.Pop();
        praise.Sparkle();
        damage.Hop(12);
        onLeap.Emit();
        praised?.Stop();
        praised = Tween(SecondsOfPraise, Ease.Linear, part =>
        {
            if (part >= 1)
                (praise.IsVisible, name.IsVisible) = (false, isPlain);
        });
    }
}
