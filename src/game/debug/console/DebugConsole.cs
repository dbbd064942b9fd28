using System.Reflection;
using Engine;
using OSTREL.Shared;

namespace OSTREL.DEBUG;

/// <summary>
/// The developers' way into the game: a window with the rows of one options object, and a button for every
/// <see cref="ToolAttribute">tool</see>.
/// </summary>
public static class DebugConsole
{
    public const string Letter = "d";

    const string ToolCategory = "104_Tools";

    sealed class State
    {
        public DebugConsoleUI? Window;
        public object Options = new();

        /// <summary>Categories that were unfolded when the console was last open.</summary>
        public HashSet<string> Unfolded { get; } = [];
    }

    static State Now => GameContext.Current.GetOrAdd<State>();
    static Screen Screen => GameContext.Current.Get<Screen>();

    /// <summary>From now on the console shows this object, and opens when its letter is typed into no field.</summary>
    public static void Register(object options)
    {
        Now.Options = options;
        Screen.OnLetters = letters =>
        {
            if (letters == Letter)
                Open();
        };
        _ = Screen.ShowToast($"Press {Letter.ToUpperInvariant()} for the console.");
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

    /// <summary>Says how something went: at the foot of the console, or in a short message while it is closed.</summary>
    public static void Tell(string text)
    {
        if (Now.Window is { } window)
            window.Tell(text);
        else
            _ = Screen.ShowToast(text);
    }

    /// <summary>A button for every tool, in the order of their names.</summary>
    public static IEnumerable<DebugRow> ToolRows() =>
        from type in typeof(DebugConsole).Assembly.GetTypes()
        let tool = type.GetCustomAttribute<ToolAttribute>()
        where tool is not null
        orderby tool.Name
        select new DebugAction(ToolCategory, 0, tool.Name, () => Open(type));

    static void Open(Type type)
    {
        if (type.GetCustomAttribute<ToolAttribute>() is { NeedsRun: true } && !DebugRunner.IsHere)
            Tell("Only in the dungeon.");
        else if (!Screen.Windows.Any(type.IsInstanceOfType))
            _ = Screen.Open((Window)Activator.CreateInstance(type)!);
    }
}
