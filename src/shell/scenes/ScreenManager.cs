namespace OSTREL.Common;

/// <summary>What lies over everything while the game is busy: a black curtain, and the sign that it waits.</summary>
public static class ScreenManager
{
    /// <summary>
    /// Long enough to be seen as a curtain. Every way from one place to another waits for two of them.
    /// </summary>
    static readonly TimeSpan FadeTime = TimeSpan.FromSeconds(0.13);

    /// <summary>A picture takes a little longer, or it would seem to be torn away.</summary>
    static readonly TimeSpan PictureFadeTime = TimeSpan.FromSeconds(0.17);

    internal sealed class State
    {
        public readonly Curtain FadePanel = new();
        public readonly ConnectingUI ConnectingPanel = new() { IsVisible = false };
        public Func<Node>? LongWait;
        public bool IsKept;
        public int FadeScopes;
        public int ConnectingScopes;

        public State()
        {
            // The curtain hides the sign, which comes to light with it gone.
            var covers = GameContext.Current.Find<Screen>()?.Covers;
            covers?.Add(ConnectingPanel);
            covers?.Add(FadePanel);
        }
    }

    internal static State Now => GameContext.Current.GetOrAdd<State>();

    /// <summary>What a dark curtain shows when it stays closed for long.</summary>
    public static Func<Node>? LongWait { get => Now.LongWait; set => Now.LongWait = value; }

    /// <summary>Ends when nothing else can be seen.</summary>
    public static Task FadePanelOpen() => Now.FadePanel.Fade(1, FadeTime);
    public static Task FadePanelClose() =>
        Now.FadePanel.Fade(0, Now.FadePanel.Picture is null ? FadeTime : PictureFadeTime);

    /// <summary>The same, with a picture on it, unless there is one already.</summary>
    public static Task FadePanelOpen(Func<Node> picture)
    {
        Now.FadePanel.Picture ??= picture();
        return FadePanelOpen();
    }

    public static void SetFadePanel(bool cond) => Now.FadePanel.Set(cond);

    public static void ConnectingPanelOpen() => SetConnectingPanel(true);
    public static void ConnectingPanelClose() => SetConnectingPanel(false);
    public static void SetConnectingPanel(bool cond) => Now.ConnectingPanel.IsVisible = cond;

    public static bool IsLoaded() => Now.FadePanel.IsOpen;

    /// <summary>The game starts over behind the curtain this time: the player goes on where he is.</summary>
    public static void KeepForStart() => Now.IsKept = true;

    /// <summary>Clears the screen for the start: nothing of what has led back there may lie over it.</summary>
    internal static void ClearForStart()
    {
        if (!Now.IsKept)
            Clear();
        Now.IsKept = false;
    }

    /// <summary>Takes everything away, for a scene that has failed.</summary>
    internal static void Clear()
    {
        SetFadePanel(false);
        SetConnectingPanel(false);
    }
}
