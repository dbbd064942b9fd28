using Newtonsoft.Json;

namespace OSTREL.Common;

/// <summary>
/// Shows letters of the game's own server. They come through its pipe, so nobody else on this machine can read them.
/// </summary>
public static class Letters
{
    sealed class State
    {
        public LetterUI? Open;
    }

    /// <summary>A letter of the server, as one line of text. A newer one takes the place of the last.</summary>
    public static void Receive(string line)
    {
        if (Read(line) is not { } letter || GameContext.Current.Find<Screen>() is not { } screen)
            return;
        PutAway();
        screen.Place(GameContext.Current.GetOrAdd<State>().Open =
            new(letter, () => screen.Clipboard.Write(letter.Code), PutAway));
        screen.OnSound("Reward");
    }

    /// <summary>Its code has been used, or nobody asks for it any more.</summary>
    public static void PutAway()
    {
        var state = GameContext.Current.GetOrAdd<State>();
        state.Open?.Parent?.Remove(state.Open);
        state.Open = null;
    }

    static Letter? Read(string line)
    {
        try
        {
            return Json.ReadWire<Letter?>(line);
        }
        catch (JsonException)
        {
            Log.Warning("The server has said something that is no letter."); // and may be a secret all the same
            return null;
        }
    }
}
