using OSTREL.Title;

namespace OSTREL.Story;

/// <summary>
/// Six lines before the gate. They come by themselves, one after the other, and stay: a fast player taps once, a slow
/// one reads in peace.
/// </summary>
public sealed class StoryUI : Overlay
{
    /// <summary>One burns for the guild master.</summary>
    public const int Lamps = 1;

    const float FadeTime = 3, LogoFadeTime = 0.8f;

    /// <summary>Seconds in which the lines come, as fast as one reads. Nobody has to wait for the end.</summary>
    const float TellTime = 8;

    /// <summary>For a look at the name above the gate, before somebody goes in.</summary>
    static readonly TimeSpan GreetingTime = TimeSpan.FromSeconds(3);

    static readonly TextStyle Telling = TextStyle.Body;

    static readonly string[] Lines =
    [
        "STORY_001_TEXT", "STORY_002_TEXT", "STORY_003_TEXT", "STORY_004_TEXT", "STORY_005_TEXT", "STORY_006_TEXT",
    ];

    readonly Overlay canvas = new() { Opacity = 0 };
    readonly Column storyPhase;
    readonly Overlay logoPhase;
    readonly GameLogo logo = new();
    readonly Label welcome = new("", TextStyle.Title)
    {
        Name = "Welcome", IsOutlined = true, TextAlign = Align.Center, Least = 44, Lines = 2,
    };
    readonly GateGuest first = new(1, new(720, 2120, 880));
    // What sinks in has no ring for the keyboard, which would run around the whole screen.
    readonly Overlay buttonEx = new() { Name = "Next", IsVisible = false, SinksIn = true };
    readonly Label hint = new(LocalLocalizer.Localize("STORY_TAP"), TextStyle.Strong)
    {
        Colour = Skin.Brass, Opacity = 0,
    };

    public StoryUI()
    {
        storyPhase = new()
        {
            Top = 70, Width = 1320, Gap = 28, Align = Align.Center, Padding = (36, 48, 36, 44),
            Ground = Skin.Glassy(56),
            Children =
            [
                .. Lines.Select(line => new Label(LocalLocalizer.Localize(line), Telling)
                {
                    Colour = Skin.White, TextAlign = Align.Center, Lines = 2, Opacity = 0,
                }),
                hint,
            ],
        };
        logoPhase = new()
        {
            IsVisible = false,
            Children = [logo, new Column { Left = 90, Right = 90, Bottom = 190, Children = [welcome] }],
        };
        canvas.Children =
        [
            new GatePicture { LitLamps = Lamps, Guests = [first] }, storyPhase, logoPhase, buttonEx,
        ];
        Ground = Skin.Plain(SKColors.Black);
        Children = [canvas];
    }

    public Listenable<Unit> OnNext => buttonEx.ToListenable();

    public void Fade()
    {
        Bgm.Play("Title");
        _ = canvas.Tween(FadeTime, Ease.Out, part => canvas.Opacity = part);
        _ = Tween(TellTime, Ease.Linear, part =>
        {
            for (var i = 0; i < Lines.Length; i++)
                storyPhase.Children[i].Opacity = Math.Clamp(part * (Lines.Length + 1) - i, 0, 1);
        });
        Frames.Current.Forget(async () =>
        {
            await Frames.Current.Delay(TimeSpan.FromSeconds(FadeTime));
            buttonEx.IsVisible = true;
            Screen?.Focus(buttonEx);
            await Frames.Current.Delay(TimeSpan.FromSeconds(TellTime - FadeTime));
            _ = hint.FadeTo(1, 0.4f);
        });
    }

    /// <summary>The gate knows its new master, and lights up for him.</summary>
    public void ChangePhase(string userName)
    {
        (storyPhase.IsVisible, buttonEx.IsVisible, logoPhase.IsVisible) = (false, false, true);
        welcome.Text = LocalLocalizer.GetLocalizeFormat("STORY_WELCOME", userName);
        _ = logo.Drop();
        _ = logoPhase.Tween(LogoFadeTime, Ease.Linear, part => logoPhase.Opacity = part);
        Frames.Current.Forget(async () =>
        {
            await Frames.Current.Delay(GreetingTime);
            await first.GoIn();
        });
    }
}
