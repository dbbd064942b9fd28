using System.Diagnostics;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Engine;

/// <summary>
/// The game's window. It steps the logic 30 times a second and draws as often as there is something new to see: 60
/// times while something slides, with each step otherwise, never while it is minimised.
/// </summary>
public sealed partial class GameWindow : IDisposable
{
    public const double LogicStep = 1 / 30.0;

    /// <summary>While nobody looks, so many steps are played together, to wake the machine less often.</summary>
    const int StepsAtOnce = 6;

    /// <summary>Saving may take this long after the player has closed the window.</summary>
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(5);

    /// <summary>A longer pause between two frames means that the machine has slept.</summary>
    static readonly TimeSpan Sleep = TimeSpan.FromMinutes(1);

    readonly Stopwatch clock = Stopwatch.StartNew();
    readonly string? placeFile;
    readonly List<PosixSignalRegistration> signals = [];
    WindowPlace place;
    TimeSpan nextLook;

    /// <summary>In seconds of the clock: when the loop has something to do again, and when the logic has.</summary>
    double nextTick, nextStep;

    /// <summary>When the loop last ran, by the calendar, for the clock may sleep too.</summary>
    DateTime lastSeen;

    Remote? remote;
    volatile bool isAskedToClose;

    /// <param name="size">Overrules the remembered size.</param>
    /// <param name="placeFile">Remembers place and size from one start to the next.</param>
    public GameWindow(Assets assets, string title, SKSizeI? size = null, string? placeFile = null)
    {
        this.placeFile = placeFile;
        NativeMemory.Economise();
        SoftwareDrawing.LimitThreads();
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        Raylib.SetConfigFlags(
            ConfigFlags.ResizableWindow | ConfigFlags.AlwaysRunWindow | ConfigFlags.VSyncHint
            | ConfigFlags.HiddenWindow);
        if (!quickClicks.HasDisplay)
            throw new NotSupportedException("There is no screen here on which the game could open its window.");
        Raylib.InitWindow(size?.Width ?? 720, size?.Height ?? 1280, title);
        Raylib.SetExitKey(KeyboardKey.Null);
        Raylib.SetWindowMinSize(270, 480);
        place = Settle(size);
        picture = new();
        Screen = new(assets, keepsLayers: true)
        {
            Clipboard = (static () => Raylib.GetClipboardText_() ?? "", text => Raylib.SetClipboardText(text)),
        };
        Resize();
        SetIcon();
        Raylib.ClearWindowState(ConfigFlags.HiddenWindow);
        foreach (var signal in new[] { PosixSignal.SIGINT, PosixSignal.SIGTERM, PosixSignal.SIGHUP })
            signals.Add(PosixSignalRegistration.Create(signal, context => context.Cancel = isAskedToClose = true));
    }

    public Screen Screen { get; }

    /// <summary>The fight below the interface, if there is one.</summary>
    public IStage? Stage { get; set; }

    /// <summary>One step of the game's logic, always the same length.</summary>
    public Action<float> OnStep { get; set; } = _ => { };

    /// <summary>Between the steps, every few milliseconds.</summary>
    public Action OnPause { get; set; } = () => { };

    /// <summary>The machine has slept. The logic goes on from where it was.</summary>
    public Action OnWake { get; set; } = () => { };

    /// <summary>Saves the game. The window stays until this has ended, or for 5 s.</summary>
    public Func<Task> OnClose { get; set; } = () => Task.CompletedTask;

    public bool IsFullScreen => Raylib.IsWindowState(ConfigFlags.BorderlessWindowMode);

    /// <summary>Lets tests play through this socket file.</summary>
    public void Listen(string socketFile) => remote = new(this, socketFile);

    /// <summary>As if the player had closed it.</summary>
    public void Close() => isAskedToClose = true;

    /// <summary>Plays until the window is closed and the game has saved.</summary>
    public void Run()
    {
        Task? saving = null;
        var closesAt = TimeSpan.MaxValue;
        lastSeen = DateTime.UtcNow;
        // The first step takes longest, so the player gets to see something before it.
        Frame(clock.Elapsed.TotalSeconds);
        while (saving is not { IsCompleted: true } && clock.Elapsed < closesAt)
        {
            remote?.Step();
            ReadInput();
            if (saving is null && (isAskedToClose || Raylib.WindowShouldClose()))
            {
                closesAt = clock.Elapsed + Patience;
                Screen.Block();
                saving = OnClose();
            }
            NoticeSleep();
            var now = clock.Elapsed.TotalSeconds;
            if (now < nextTick)
                Nap(nextTick - now);
            else
                Tick(now);
        }
        if (saving is { IsFaulted: true })
            throw saving.Exception!.InnerException!;
    }

    void NoticeSleep()
    {
        if (DateTime.UtcNow - lastSeen > Sleep)
            OnWake();
        lastSeen = DateTime.UtcNow;
    }

    /// <summary>
    /// Short, so that even the quickest tap is noticed. What nobody sees, nobody taps. It is rounded up: for a part of
    /// a millisecond .NET does not sleep, but keeps the core busy.
    /// </summary>
    void Nap(double seconds)
    {
        Thread.Sleep((int)Math.Ceiling(1000 * Math.Min(IsMinimised ? 1 : 0.006, seconds)));
        Raylib.PollInputEvents();
        OnPause();
    }

    /// <summary>Steps the logic as often as it is due, and draws if there is something new to see.</summary>
    void Tick(double now)
    {
        var hasStepped = now >= nextStep;
        // After a hiccup the logic catches up; after a long sleep it goes on from where it was.
        nextStep = Math.Max(nextStep, now - 10 * LogicStep);
        for (; now >= nextStep; nextStep += LogicStep)
            OnStep((float)LogicStep);
        nextTick = IsMinimised
            ? nextStep + (StepsAtOnce - 1) * LogicStep
            : Math.Min(nextStep, Math.Max(nextTick + 1 / 60.0, now));
        if (!(hasStepped || Screen.IsMoving) || !Frame(now))
            Raylib.PollInputEvents();
    }

    public void Dispose()
    {
        foreach (var signal in signals)
            signal.Dispose();
        remote?.Dispose();
        quickClicks.Dispose();
        RememberPlace();
        if (placeFile is not null)
            place.Write(placeFile);
        Screen.Dispose();
        picture.Dispose();
        Raylib.CloseWindow();
    }

    /// <summary>Gives the window its remembered place, or one that fits the monitor.</summary>
    WindowPlace Settle(SKSizeI? size)
    {
        var (monitor, screen) = (Raylib.GetCurrentMonitor(), Raylib.GetMonitorPosition(Raylib.GetCurrentMonitor()));
        var (width, height) = (Raylib.GetMonitorWidth(monitor), Raylib.GetMonitorHeight(monitor));
        if (WindowPlace.Read(placeFile) is { } before && before.IsReachable())
        {
            place = size is { } wanted ? before with { Width = wanted.Width, Height = wanted.Height } : before;
        }
        else
        {
            // A tenth for the title bar and the system's own bars.
            var high = size?.Height ?? (int)Math.Min(1280, height * 0.9);
            var wide = size?.Width ?? high * 9 / 16;
            place = new(
                (int)screen.X + Math.Max(0, (width - wide) / 2), (int)screen.Y + Math.Max(0, (height - high) / 2),
                wide, high);
        }
        Raylib.SetWindowSize(place.Width, place.Height);
        Raylib.SetWindowPosition(place.X, place.Y);
        return place;
    }

    void SetIcon()
    {
        using var data = Screen.Assets.Icon("emblem", 128, isLarge: true).Encode(SKEncodedImageFormat.Png, 100);
        var image = Raylib.LoadImageFromMemory(".png", data.ToArray());
        Raylib.SetWindowIcon(image);
        Raylib.UnloadImage(image);
    }

    public void ToggleFullScreen()
    {
        if (IsFullScreen)
            DesktopFullScreen.Ask(isFull: false);
        Raylib.ToggleBorderlessWindowed();
        if (IsFullScreen)
            DesktopFullScreen.Ask(isFull: true);
        Resize();
    }

    /// <summary>
    /// The screen's answer takes longer than everything else between two steps, so it is seldom asked.
    /// </summary>
    void RememberPlace()
    {
        nextLook = clock.Elapsed + TimeSpan.FromSeconds(1);
        if (!IsFullScreen
            && !Raylib.IsWindowMaximized() && !Raylib.IsWindowMinimized())
            place = WindowPlace.Now();
    }
}
