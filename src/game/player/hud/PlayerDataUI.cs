namespace OSTREL.InGame;

/// <summary>The player's coins at the top, what he gains, and what his adventurers remark.</summary>
public sealed class PlayerDataUI : IPlayerDataView
{
    /// <summary>A blow can hit a whole party, and each of them has a word to say.</summary>
    const int MostBalloons = 6;

    const double MostTokens = 999_999.99;
    const float SkipSeconds = 2;

    readonly CurrencyPill gold = new("gold") { Grow = 405, Name = "Gold" };
    readonly CurrencyPill ut = new("token_ut", Numbers.Token) { Grow = 416, Name = "Ut" };
    readonly CurrencyPill matic = new("coin_chain", Numbers.Token) { Grow = 359 };
    readonly Label gain = new("", TextStyle.Small.Black)
    {
        IsOutlined = true, Colour = Skin.Brass, Left = 290, Top = 98, Opacity = 0,
    };
    readonly Button wallet = new("", Skin.Petrol, "wallet", ButtonSize.Small)
    {
        Name = "Wallet", Width = 104, Height = 92, Padding = (0, 6, 0, 14),
        IsVisible = GameContext.Current.GetOrAdd<SceneList>().Has("SpendingWallet"),
    };
    readonly BuffsUI buffs = new();
    readonly Row balloons = new()
    {
        Left = 240, Width = 960, Top = 392, Gap = 12, LineGap = 12, Wraps = true, Align = Align.Start,
        Justify = Justify.Center, IsInert = true,
    };
    readonly Label skipped = new("", TextStyle.Hero) { IsOutlined = true };
    readonly Row skip;
    Motion? rising, waiting;

    public PlayerDataUI(InGameLayout layout)
    {
        skip = new()
        {
            Top = 420, Gap = 24, IsVisible = false, IsInert = true, Children = [new Icon("teleporter", 140), skipped],
        };
        layout.Hud.Add(new Row { Left = 36, Right = 24, Top = 26, Gap = 32, Children = [gold, ut, matic, wallet] });
        layout.Hud.Add(gain);
        layout.Notes.Add(buffs);
        layout.Fight.Add(balloons);
        layout.Fight.Add(skip);
    }

    public Listenable<Unit> OnWalletClick => wallet.ToListenable();

    public void Show(PlayerDataLook look)
    {
        gold.CountTo(look.Gold.Shown);
        ut.Value = Math.Min((double)look.Ut, MostTokens);
        matic.Value = Math.Min((double)look.Matic, MostTokens);
    }

    public void ShowGain(LargeNumber amount)
    {
        gain.Text = "+" + Numbers.Short(amount.Shown);
        gold.Hop(10);
        rising?.Stop();
        rising = gain.Tween(
            0.9f, Ease.Out, part => (gain.Shift, gain.Opacity) = (new(0, 24 * (1 - part)), 1 - part * part));
    }

    public void ShowSkip(int rooms)
    {
        (skipped.Text, skip.IsVisible) = ($"+{rooms}", true);
        skip.Pop();
        waiting?.Stop();
        waiting = skip.Tween(SkipSeconds, Ease.Linear, part => skip.IsVisible = part < 1);
    }

    public void ShowBuff(string key, string text, int seconds, DateTime since) =>
        buffs.Add(key, text, since + TimeSpan.FromSeconds(seconds));

    public void Say(string text)
    {
        if (balloons.Children.Count >= MostBalloons)
            balloons.Remove(balloons.Children[0]);
        // It names whom it is about, and does not hang over that one.
        var balloon = new Balloon(text, pointsDown: false);
        balloons.Add(balloon);
        balloon.Pop();
        balloon.Tween(2, Ease.Linear, part =>
        {
            balloon.Opacity = Math.Min(2 * (1 - part), 1);
            if (part >= 1)
                balloons.Remove(balloon);
        });
    }
}
