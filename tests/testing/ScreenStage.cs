using Loomwork;

namespace Testing;

/// <summary>
/// Scenes of the program without a window: frames that the test steps, and a player who taps and types on the screen.
/// </summary>
abstract class ScreenStage<T> where T : ScreenStage<T>
{
    public Screen Screen { get; protected set; } = null!;

    protected abstract Frames Frames { get; }

    /// <summary>What went wrong on the way.</summary>
    protected List<string> Log { get; } = [];

    public void Step(int count = 1)
    {
        for (; count > 0; count--)
        {
            Frames.Step();
            Screen.Step(Loomwork.Frames.StepSeconds);
        }
    }

    /// <summary>Taps as soon as nothing lies over it and it is not switched off.</summary>
    public T Tap(string nameOrText)
    {
        PlayUntil(() => CanTap(nameOrText), nameOrText);
        Screen.Tap(nameOrText);
        Step(20); // nobody is faster
        return (T)this;
    }

    public T Type(string field, string text)
    {
        Tap(field);
        Screen.PressKey(Key.SelectAll);
        Screen.Type(text);
        return (T)this;
    }

    /// <summary>Without a look at where the keyboard is.</summary>
    public T TypeAndEnter(string text)
    {
        Step();
        Screen.Type(text);
        Screen.PressKey(Key.Enter);
        return (T)this;
    }

    public T WaitFor(string nameOrText)
    {
        PlayUntil(() => Screen.Shows(nameOrText), nameOrText);
        return (T)this;
    }

    public void PlayUntil(Func<bool> isReached, string what)
    {
        for (var left = 60 * 30; !isReached(); left--)
        {
            if (left == 0)
                Assert.Fail(
                    $"{what} never comes. The screen shows: {string.Join(" | ", Screen.Texts())}\n"
                    + string.Join('\n', Log));
            Step();
        }
    }

    protected bool CanTap(string nameOrText)
    {
        try
        {
            Screen.Locate(nameOrText);
            return !Screen.Find(nameOrText)!.IsOff;
        }
        catch (InvalidOperationException)
        {
            return false;
        }
    }
}
