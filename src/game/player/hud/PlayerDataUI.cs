using OSTREL.SpendingWallet;

namespace OSTREL.InGame;

/// <summary>The player's coins at the top, what he gains, and what helps him or hurts his party.</summary>
public sealed class PlayerDataUI : IPlayerDataView
{
    const double MostTokens = 999_999.99;
    const float SecondsToPay = 0.1f, SecondsToEarn = 0.35f;
    const float SkipSeconds = 2, SecondsOfLuck = 3, SecondsOfGain = 0.9f;

    /// <summary>
    /// A gain that doubles the purse, and is so many times as much as the last one, stands there for longer: whoever
    /// looks up from the fight shall still see where his gold has come from.
    /// </summary>
    const int Windfall = 10;
    const float SecondsOfWindfall = 8;

    /// <summary>For so long the player may wonder where the rooms are that his party has skipped.</summary>
    const float SecondsOfWonder = 12;

    /// <summary>Whoever skips rooms again so soon does it all the time, and all other words go first.</summary>
    const double UsualPause = 20;

    readonly CurrencyPill gold = new("gold") { Grow = 480, Name = "Gold" };
    readonly CurrencyPill ut = new("token_ut", Numbers.Token) { Grow = 380, Name = "Ut" };
    readonly CurrencyPill matic = new("coin_chain", Numbers.Token) { Grow = 356 };
    readonly Label gain = new("", TextStyle.Small.Black)
    {
        IsOutlined = true, Colour = Skin.Brass, Left = 328, Width = 172, Least = 32, TextAlign = Align.End, Top = 36,
        Opacity = 0,
    };
    readonly Button wallet = new("", Skin.Petrol, "wallet", ButtonSize.Small)
    {
        Name = "Wallet", Width = 104, Height = 92, Padding = (0, 6, 0, 14),
        IsVisible = GameContext.Current.Get<SceneList>().Has("SpendingWallet"),
    };
    readonly BuffsUI buffs = new();
    readonly SpeechStrip speech;

    /// <summary>How many rooms the party has skipped, on the floor's pennant.</summary>
    readonly Chip skip = new("", Skin.Jade.Low, "teleporter")
    {
        Left = 162, Top = InGameLayout.InfoTop + 130, IsVisible = false, IsInert = true,
    };
    LargeNumber owned;
    Tooltip? spelled;
    LargeNumber lastGain;
    double windfallUntil;
    Motion? rising, waiting;
    double skippedAt = double.NegativeInfinity;

    public PlayerDataUI(InGameLayout layout)
    {
        layout.Hud.Add(new Row { Left = 36, Right = 24, Top = 16, Gap = 20, Children = [gold, ut, matic, wallet] });
        gold.OnClick = () => Explain(gold, spelled = new(InWords, Localizer.GetString("INGAME_GOLD_TEXT")));
        ut.OnClick = () => Explain(ut, TokenTip.For(AssetType.UT));
        matic.OnClick = () => Explain(matic, TokenTip.For(AssetType.MATIC));
        Reveal(ut, isKnown: false);
        Reveal(matic, isKnown: false);
        layout.Hud.Add(gain);
        layout.Hud.Add(skip);
        speech = layout.Speech;
        speech.RestBeside(buffs);
    }

    string InWords => Localizer.GetStringFormat("INGAME_GOLD_TITLE", SpokenNumber.Of(owned.Shown));

    public Listenable<Unit> OnWalletClick => wallet.ToListenable();

    public void Show(PlayerDataLook look)
    {
        // Whoever has bought something wants to know at once what is left.
        gold.CountTo(look.Gold.Shown, look.Gold < owned ? SecondsToPay : SecondsToEarn);
        owned = look.Gold;
        if (spelled is { Screen: not null })
            spelled.Title = InWords;
        ut.Value = Math.Min((double)look.Ut, MostTokens);
        matic.Value = Math.Min((double)look.Matic, MostTokens);
        Reveal(ut, look.Ut > 0 || !ut.IsInert);
        Reveal(matic, look.Matic > 0 || !matic.IsInert);
        Reveal(wallet, look.HasTrade && (look.IsTaught || look.Ut > 0 || look.Matic > 0));
    }

    /// <summary>The strip for words and the enemy's name stay free.</summary>
    static void Explain(Node coin, Tooltip tip) => coin.Screen!.ShowTipBelow(coin, tip, InGameLayout.EnemyInfoFoot);

    /// <summary>A coin keeps its place, so that nothing moves when the player earns the first.</summary>
    static void Reveal(Node coin, bool isKnown) => (coin.Opacity, coin.IsInert) = (isKnown ? 1 : 0, !isKnown);

    public void ShowGain(LargeNumber amount)
    {
        gold.Hop(10);
        var now = gold.Screen?.Time ?? 0;
        var isWindfall = lastGain > 0 && amount >= lastGain * Windfall && amount * 2 >= owned;
        if (now < windfallUntil && !isWindfall)
            return;
        (lastGain, windfallUntil) = (amount, isWindfall ? now + SecondsOfWindfall : 0);
        gain.Text = "+" + Numbers.Short(amount.Shown);
        rising?.Stop();
        rising = isWindfall
            ? gain.Tween(SecondsOfWindfall, Ease.Linear, part =>
                (gain.Shift, gain.Opacity) = (default, Math.Min(1, (1 - part) * 8)))
            : gain.Tween(SecondsOfGain, Ease.Out, part =>
                (gain.Shift, gain.Opacity) = (new(0, 24 * (1 - part)), 1 - part * part));
    }

    public void ShowSkip(int rooms, bool isShortCut)
    {
        TellOfSkip(rooms, isShortCut);
        (skip.Text, skip.IsVisible) = ($"+{rooms}", true);
        skip.Pop();
        waiting?.Stop();
        waiting = skip.Tween(SkipSeconds, Ease.Linear, part => skip.IsVisible = part < 1);
    }

    /// <summary>The number on the pennant is easily missed.</summary>
    void TellOfSkip(int rooms, bool isShortCut)
    {
        var last = skippedAt;
        skippedAt = skip.Screen?.Time ?? 0;
        speech.Say(new(
            isShortCut ? "teleporter" : "boss",
            Localizer.GetStringFormat(isShortCut ? "INGAME_SHORT_CUT_TAKEN" : "INGAME_SWEEP", rooms))
        {
            Turn = skippedAt - last < UsualPause ? Saying.Rank.Remark : Saying.Rank.News, Patience = SecondsOfWonder,
        });
    }

    public void ShowJackpot(LargeNumber times) =>
        speech.Say(new("gold", Localizer.GetString("INGAME_JACKPOT"))
        {
            Amount = $"×{Numbers.Short((double)times)}", Turn = Saying.Rank.Remark, Patience = SecondsOfLuck,
        });

    public void ShowBuff(string icon, int seconds, DateTime since) =>
        buffs.Add(icon, since + TimeSpan.FromSeconds(seconds));

    public void Say(
        string text, bool isBad = false, float patience = float.PositiveInfinity, Func<bool>? isOver = null) =>
        speech.Say(new("tab_party", text)
        {
            Turn = isBad ? Saying.Rank.Answer : Saying.Rank.Remark, Colour = isBad ? Skin.Wine.Low : null,
            Patience = patience, IsOver = isOver ?? (static () => false),
        });
}
