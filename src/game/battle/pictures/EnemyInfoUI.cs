namespace OSTREL.InGame;

/// <summary>Who the enemy is and what is left of it: name, hit points, and the time to beat a boss.</summary>
public sealed class EnemyInfoUI : Column
{
    const float Pressing = 5;

    /// <summary>
    /// From here on numbers have an exponent. There is room for one of them, and beside it the share that is left.
    /// </summary>
    const double Endless = 1e15;

    public const float Start = 304;

    /// <summary>Between what stands in the line of the name.</summary>
    const float Space = 12;

    static readonly Ground Plate = Skin.Framed(Skin.Wine.Low, Skin.Brass, 30);

    readonly Icon bossIcon = new("boss", 64) { IsVisible = false };
    readonly Icon teleporter = new("teleporter", 60) { IsVisible = false };
    readonly NameBanner banner = new();
    readonly Label name = new("", TextStyle.Strong) { IsOutlined = true, Shrink = 1, Least = 32 };
    readonly Row plate;
    readonly Number left = new(TextStyle.Caption.Black) { IsOutlined = true };
    readonly Label all = new("", TextStyle.Caption.Black) { IsOutlined = true };
    readonly Gauge health;
    readonly Number seconds = new(TextStyle.Strong, Numbers.In(Localizer.GetStringFormat("UNIT_SECONDS", "0.0")))
    {
        IsOutlined = true,
    };
    readonly Row timer;

    public EnemyInfoUI()
    {
        (Left, Top, Width, Gap, IsInert) = (Start, InGameLayout.InfoTop, 760, 8, true);
        health = new(Skin.Vermilion, 48, new Row { Children = [left, all] }) { Grow = 1 };
        timer = new()
        {
            Width = 220, Gap = 12, IsVisible = false, Children = [new Icon("hourglass", 52), seconds],
        };
        plate = new() { Height = 60, Shrink = 1, Children = [name] };
        Children =
        [
            new Row
            {
                Height = 60, Gap = Space, Justify = Justify.Center, Children = [bossIcon, banner, plate, teleporter],
            },
            // Below it friends with tall hats and great bosses reach up.
            new Row { Height = 48, Children = [timer, health] },
        ];
    }

    /// <summary>The rank stands on a pennant before the name for a moment, where there is room for both.</summary>
    public void Announce(string rank, float seconds)
    {
        banner.Show(rank, seconds, isCall: false);
        MakeRoom();
    }

    bool HasRoomForBoth => bossIcon.Width + banner.Measure(Width, Height).Width + plate.Measure(Width, Height).Width
        <= Width - 2 * Space;

    /// <summary>A call has hidden the name, and may end before its blow falls.</summary>
    void MakeRoom()
    {
        if (plate.IsVisible && !HasRoomForBoth)
            banner.Hide();
        plate.IsVisible |= !banner.IsVisible;
    }

    /// <summary>The enemy calls its next blow. For so long that stands where its name was.</summary>
    public void Call(string blow, float seconds)
    {
        plate.IsVisible = false;
        banner.Show(blow, seconds, isCall: true);
    }

    /// <summary>Whatever was announced or called is over.</summary>
    public void Hush()
    {
        banner.Hide();
        plate.IsVisible = true;
    }

    public void Show(EnemyLook look)
    {
        name.Text = look.Name;
        (bossIcon.IsVisible, teleporter.IsVisible) = (look.IsBoss, look.HasTeleporter);
        bossIcon.Image = look.IsGreat ? "boss_great" : "boss";
        plate.Ground = look.IsGreat ? Plate : null;
        plate.Padding = look.IsGreat ? (26, 0, 26, 0) : default;
        MakeRoom();
        name.Colour = look.IsGreat ? Skin.Brass : null;
        (left.Value, health.Part, health.Sand) = (look.Hp.Shown, look.HpShare, look.Sand);
        var most = look is { IsBoss: true, HpShare: > 0 } ? look.Hp / look.HpShare : 0;
        all.Text = most <= 0 ? ""
            : most < Endless ? $" / {Numbers.Short(most.Shown)}"
            : $" · {Math.Ceiling(look.HpShare * 100)}%";
        timer.IsVisible = look.SecondsLeft >= 0;
        if (!timer.IsVisible)
            return;
        seconds.Value = look.SecondsLeft;
        // One beat a second.
        var isPressing = look.SecondsLeft < Pressing;
        seconds.Colour = isPressing ? Skin.BadOnPetrol : null;
        seconds.Scale = isPressing && !IsCalm ? 1 + 0.12f * Ease.Arch(look.SecondsLeft % 1) : 1;
    }
}
