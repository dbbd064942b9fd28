using System.Reflection;

namespace OSTREL.DEBUG;

/// <summary>
/// The developers' way into the game: a window with the rows of one options object, and a button for every
/// <see cref="ToolAttribute">tool</see>.
/// </summary>
public static class DebugConsole
{
    const string ToolCategory = "104_Tools";

    sealed class State
    {
        public DebugConsoleUI? Window;
        public DebugConsoleOptions Options = new();

        /// <summary>Categories that were unfolded when the console was last open.</summary>
        public HashSet<string> Unfolded { get; } = ["101_Run"];
    }

    static State Now => GameContext.Current.GetOrAdd<State>();
    static Screen Screen => GameContext.Current.Get<Screen>();

    /// <summary>From now on it opens with a letter that is typed into no field.</summary>
    public static void Begin()
    {
        Screen.OnLetters = letters =>
        {
            if (letters == "d" && Now.Window is not null)
                Hide();
            else if (letters == "d")
                Open();
            else if (letters == "e" && Now.Options.EffectDebugWindowShortcut)
                Open<EffectsDebugUI>();
        };
        _ = Screen.ShowToast($"D opens the console");
    }

    public static void Open()
    {
        if (Now.Window is not null)
            return;
        var window = Now.Window = new(DebugRow.Of(Now.Options), Now.Unfolded);
        window.OnClosed = () => Now.Window = null;
        _ = Screen.Open(window);
    }

    public static void Hide() => _ = Now.Window?.Close();

    /// <summary>Opens a tool, over the console if that is open.</summary>
    public static void Open<T>() where T : Window => Open(typeof(T));

    /// <summary>Says how something went: at the foot of the console, or in a short message over all else.</summary>
    public static void Tell(string text)
    {
        if (Now.Window is { } window && Screen.Windows[^1] == window)
            window.Tell(text);
        else
            _ = Screen.ShowToast(text);
    }

    /// <summary>A button for every tool, in the order of their names.</summary>
    public static IEnumerable<DebugRow> ToolRows() =>
        from type in Tools
        orderby NameOf(type)
        select new DebugAction(ToolCategory, 0, NameOf(type), () => Open(type));

    static IEnumerable<Type> Tools =>
        typeof(DebugConsole).Assembly.GetTypes().Where(type => type.IsDefined(typeof(ToolAttribute)));

    static string NameOf(Type tool) => tool.GetCustomAttribute<ToolAttribute>()!.Name;

    static void Open(Type type)
    {
        if (type.GetCustomAttribute<ToolAttribute>() is { NeedsRun: true } && !DebugRunner.IsHere)
            Tell("Only in the dungeon.");
        else if (!Screen.Windows.Any(type.IsInstanceOfType))
            _ = Screen.Open((Window)Activator.CreateInstance(type)!);
    }
}
