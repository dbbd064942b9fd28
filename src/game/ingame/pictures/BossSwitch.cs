namespace OSTREL.InGame;

/// <summary>The enemies that are left before the boss; later the way to him, or back from him.</summary>
sealed class BossSwitch : Overlay
{
    /// <summary>Whoever taps for the boss again and again must not send him away.</summary>
    const float SecondsBeforeLeave = 3;

    /// <summary>
    /// The way to a boss who has won swells now and then, or nobody notices that the party practises. There are words
    /// right above it, and buttons below.
    /// </summary>
    const float SecondsBetweenCalls = 4, CallSeconds = 0.4f, Swelling = 0.08f;

    readonly FightPicture fight;
    readonly Emitter<bool> onSwitch = new();
    readonly Label count = new("", TextStyle.Body.Black) { Colour = Skin.White };
    readonly Row counter;
    readonly Button toBoss = new(Localizer.GetString("INGAME_StageInfoUI_BOSS"), Skin.Jade, "boss", ButtonSize.Small)
    {
        Padding = (22, 6, 26, 18), IsVisible = false, Name = "ToBoss",
    };
    readonly Button fromBoss = new(Localizer.GetString("INGAME_StageInfoUI_LEAVE"), Skin.Wine, size: ButtonSize.Small)
    {
        IsVisible = false, Name = "FromBoss",
    };
    Motion? leaving, calling;

    public BossSwitch(FightPicture fight)
    {
        this.fight = fight;
        (Right, Top) = (28, InGameLayout.InfoTop - 10);
        counter = new()
        {
            Width = 190, Height = 84, Margin = (0, 8, 0, 0), Gap = 8, Justify = Justify.Center, IsInert = true,
            Ground = Skin.Glassy(44), Children = [new Icon("boss", 56), count],
        };
        toBoss.OnClick = () => onSwitch.Emit(true);
        fromBoss.OnClick = () => onSwitch.Emit(false);
        Children = [counter, toBoss, fromBoss];
    }

    /// <summary>The player wants the boss, or rather to practise first.</summary>
    public Listenable<bool> OnSwitch => onSwitch;

    public void Show(EnemyCountLook enemies)
    {
        var isSwitch = enemies.Shown == EnemyCountLook.Kind.Switch;
        counter.IsVisible = enemies.Shown == EnemyCountLook.Kind.Count;
        count.Text = $"{enemies.Count} / {enemies.Max}";
        ShowWayTo(isSwitch && !enemies.IsSwitchOn);
        ShowWayBack(isSwitch && enemies is { IsSwitchOn: true, CanSwitch: true });
    }

    void ShowWayTo(bool isOpen)
    {
        if (toBoss.IsVisible == isOpen)
            return;
        toBoss.IsVisible = isOpen;
        calling?.Stop();
        calling = isOpen
            ? toBoss.Tween(float.PositiveInfinity, Ease.Linear, _ => toBoss.Scale = SizeAt(fight.Now))
            : null;
    }

    void ShowWayBack(bool isOpen)
    {
        if (isOpen == leaving is not null)
            return;
        leaving?.Stop();
        fromBoss.IsVisible = false;
        leaving = isOpen
            ? Tween(SecondsBeforeLeave, Ease.Linear, part => fromBoss.IsVisible = part >= 1)
            : null;
    }

    float SizeAt(float now) =>
        fight.IsCalm ? 1 : 1 + Swelling * Ease.Arch(MathF.Min(now % SecondsBetweenCalls / CallSeconds, 1));
}
