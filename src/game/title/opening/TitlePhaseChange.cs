namespace OSTREL.Title;

/// <summary>Who made this, a word beforehand, then the name of the game, which stays.</summary>
public sealed class TitlePhaseChange : Overlay
{
    const float FirstFadeTime = 0.5f, FadeInTime = 0.2f, FadeOutTime = 0.2f;
    const float LogoTime = 0.6f, AttentionTime = 0.4f, AttentionRestTime = 0.6f;

    readonly Node companyLogoPhase = new Page(new Icon("emblem", 420), "TITLE_Opening_MAKER");
    readonly Node attentionPhase = new Page(new Icon("tab_party", 260), "TITLE_Opening_ATTENTION");
    readonly GameLogo titlePhase = new();
    readonly Overlay canvas = new() { Opacity = 0 };

    /// <summary>Until the title comes, the gate lies in the dark.</summary>
    readonly Node night = new() { Ground = Skin.Plain(Skin.Deep), IsLayer = true };
    readonly Button skipButton = new(LocalLocalizer.Localize("TITLE_Opening_SKIP"), Skin.Petrol, size: ButtonSize.Small)
    {
        Right = 40, Bottom = 112, // above the version
    };

    CancellationTokenSource? skipping;

    public TitlePhaseChange()
    {
        canvas.Children = [companyLogoPhase, attentionPhase, titlePhase, skipButton];
        Children = [night, canvas];
    }

    /// <summary>Whether the title leads to the wallet, for builds that have no game to start yet.</summary>
    public bool IsOpenWallet { get; init; }

    public Listenable<Unit> SkipButton => skipButton.ToListenable();

    public async Task ChangePhases(CancellationToken cancel)
    {
        skipping = CancellationTokenSource.CreateLinkedTokenSource(cancel);
        Show(companyLogoPhase, canSkip: true);
        await Fade(1, FirstFadeTime, cancel);
        await WaitOrSkip(LogoTime, cancel);
        await Fade(0, FadeOutTime, cancel);
        Show(attentionPhase, canSkip: true);
        await Fade(1, FadeInTime, cancel);
        await Wait(AttentionTime, cancel);
        await WaitOrSkip(AttentionRestTime, cancel);
        await Fade(0, FadeOutTime, cancel);
        Show(titlePhase, canSkip: false);
        _ = night.FadeTo(0, FadeInTime);
        _ = titlePhase.Drop();
        await Fade(1, FadeInTime, cancel);
    }

    public void ChangePhaseSkipInit()
    {
        Show(titlePhase, canSkip: false);
        (night.Opacity, canvas.Opacity) = (0, 1);
    }

    /// <summary>Ends the wait that can be skipped: this one, or the next if none is running.</summary>
    public void CancelPhase()
    {
        if (skipping is null)
            Log.Info("ctSource is Null.");
        else
            skipping.Cancel();
    }

    void Show(Node phase, bool canSkip)
    {
        foreach (var other in new Node[] { companyLogoPhase, attentionPhase, titlePhase })
            other.IsVisible = other == phase;
        skipButton.IsVisible = canSkip;
    }

    async Task Fade(float opacity, float seconds, CancellationToken cancel)
    {
        canvas.Opacity = 1 - opacity;
        _ = canvas.FadeTo(opacity, seconds);
        await Wait(seconds, cancel);
    }

    async Task WaitOrSkip(float seconds, CancellationToken cancel)
    {
        try
        {
            await Wait(seconds, skipping!.Token);
        }
        catch (OperationCanceledException) when (!cancel.IsCancellationRequested)
        {
            // The same tap does not skip what comes next.
            skipping = CancellationTokenSource.CreateLinkedTokenSource(cancel);
        }
    }

    static Task Wait(float seconds, CancellationToken cancel) =>
        Frames.Current.Delay(TimeSpan.FromSeconds(seconds), cancel);

    /// <summary>A picture with a line of text, in the dark.</summary>
    sealed class Page : Column
    {
        public Page(Node picture, string label)
        {
            (Justify, Align, Gap) = (Justify.Center, Align.Center, 48);
            Children =
            [
                picture,
                new Label(LocalLocalizer.Localize(label), TextStyle.Head.Medium)
                {
                    Colour = Skin.Mist, TextAlign = Align.Center, Lines = 4, MaxWidth = 1080,
                },
            ];
        }
    }
}
