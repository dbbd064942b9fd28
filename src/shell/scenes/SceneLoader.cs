namespace OSTREL.Common;

/// <summary>Goes from scene to scene behind a black curtain. While it does, further wishes are dropped.</summary>
public static class SceneLoader
{
    public const string FirstScene = "Boot";

    static readonly TimeSpan FadeTime = TimeSpan.FromSeconds(0.5);

    sealed class State
    {
        public readonly Overlay Root = new();
        public readonly Curtain BlockImage = new();
        public readonly List<Scene> Scenes = [];
        public readonly Stack<string> LastScenes = [];
        public string CurrentScene = FirstScene;
        public bool IsLoading;
        public bool IsRecovering;

        /// <summary>How long this curtain takes: no time behind another one, where nobody would see it.</summary>
        public TimeSpan CurtainTime = FadeTime;

        public State()
        {
            var screen = GameContext.Current.Get<Screen>();
            screen.Content = Root;
            screen.Covers.Insert(0, BlockImage);
        }
    }

    static State Now => GameContext.Current.GetOrAdd<State>();

    public static bool IsLoading => Now.IsLoading;

    /// <summary>The scene that was left most recently.</summary>
    public static string LastScene => Now.LastScenes.Peek();

    public static async Task LoadScene(string sceneName)
    {
        if (await Replace(sceneName))
            await FadeOutLoading();
    }

    /// <summary>The screen stays black until <see cref="FadeOutLoading"/>.</summary>
    public static Task LoadSceneWithoutFadeOut(string sceneName) => Replace(sceneName);

    public static async Task FadeOutLoading()
    {
        var now = Now;
        await now.BlockImage.Fade(0, now.CurtainTime);
        now.IsLoading = false;
    }

    /// <summary>Starts the current scene anew.</summary>
    public static async Task ReloadScene(bool needsFade)
    {
        var (now, time) = (Now, needsFade ? FadeTime : TimeSpan.Zero);
        if (now.IsLoading)
            return;
        now.IsLoading = true;
        now.LastScenes.Push(now.CurrentScene);
        try
        {
            if (needsFade)
                await FadeInLoading();
            await Exchange(now.CurrentScene);
        }
        finally
        {
            await now.BlockImage.Fade(0, time);
            now.IsLoading = false;
        }
    }

    /// <summary>Puts a scene on top of the others. Does nothing when it is there.</summary>
    public static Task LoadSceneAdditive(string sceneName)
    {
        if (!CheckSceneActive(sceneName))
            Open(sceneName);
        return Task.CompletedTask;
    }

    public static async Task UnLoadSceneAsync(string sceneName)
    {
        if (Find(sceneName) is not { } scene)
            return;
        await scene.End();
        Now.Scenes.Remove(scene);
    }

    public static bool CheckSceneActive(string sceneName) => Find(sceneName) is not null;

    /// <summary>Call it before going on to the next scene: the one that led here may still be leaving.</summary>
    public static Task WaitForLoading(CancellationToken cancel = default) =>
        Frames.Current.WaitUntil(() => !IsLoading, cancel);

    /// <summary>Ends when no scene has this name.</summary>
    public static Task WaitForScene(string sceneName) => Frames.Current.WaitUntil(() => !CheckSceneActive(sceneName));

    public static void ClearSceneStack() => Now.LastScenes.Clear();

    public static async Task LoadPreviousScene()
    {
        var now = Now;
        if (now.IsLoading)
            return;
        // A scene that was reloaded has itself as its predecessor.
        while (now.LastScenes.TryPeek(out var last) && last == now.CurrentScene)
            now.LastScenes.Pop();
        if (now.LastScenes.TryPeek(out var previous) && await Replace(previous))
        {
            now.LastScenes.Pop();
            await FadeOutLoading();
        }
    }

    // The older of two copies comes first.
    static Scene? Find(string sceneName) => Now.Scenes.Find(scene => scene.Name == sceneName);

    static async Task FadeInLoading()
    {
        var isHidden = !ScreenManager.IsLoaded();
        if (isHidden)
            await ScreenManager.FadePanelOpen(); // it may still be closing
        Now.CurtainTime = isHidden ? TimeSpan.Zero : FadeTime;
        await Now.BlockImage.Fade(1, Now.CurtainTime);
    }

    static async Task<bool> Replace(string sceneName)
    {
        var now = Now;
        if (now.IsLoading || sceneName == now.CurrentScene)
            return false;
        now.IsLoading = true;
        now.LastScenes.Push(now.CurrentScene);
        try
        {
            await FadeInLoading();
            await Exchange(sceneName);
            now.CurrentScene = sceneName;
            return true;
        }
        catch
        {
            now.LastScenes.Pop();
            await FadeOutLoading();
            throw;
        }
    }

    /// <summary>What lay on top of the old scene goes with it.</summary>
    static async Task Exchange(string sceneName)
    {
        var old = Now.Scenes.ToArray();
        Open(sceneName);
        foreach (var scene in old)
        {
            await scene.End();
            Now.Scenes.Remove(scene);
        }
    }

    static void Open(string sceneName)
    {
        var scene = new Scene(GameContext.Current.Get<SceneList>().Get(sceneName));
        Now.Scenes.Add(scene);
        Now.Root.Add(scene);
        Frames.Current.Forget(async () =>
        {
            try
            {
                await scene.Play();
            }
            catch (Exception fault)
            {
                Log.Error($"The scene {sceneName} has failed. {fault}");
                await Recover();
            }
        });
    }

    /// <summary>A scene has failed, and its picture would stand still: tells the player and starts over.</summary>
    static async Task Recover()
    {
        var now = Now;
        if (now.IsRecovering)
            return;
        now.IsRecovering = true;
        using var end = Disposable.Create(() => now.IsRecovering = false);

        await WaitForLoading();
        ScreenManager.Clear();
        ApiMask.Off();
        var message = new MessageBox(
            LocalLocalizer.Localize("COMMON_Common_ERROR"),
            LocalLocalizer.Localize("COMMON_Common_ERROR_TEXT"),
            LocalLocalizer.Localize("COMMON_Common_OK"));
        await message.Ask(GameContext.Current.Get<Screen>());

        foreach (var scene in now.Scenes.Where(scene => scene.Name != now.CurrentScene).ToList())
            await UnLoadSceneAsync(scene.Name);
        if (now.CurrentScene == FirstScene)
            await ReloadScene(needsFade: true);
        else
            await LoadScene(FirstScene);
    }
}
