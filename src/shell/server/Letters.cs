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
        public Letter.Kind Reason;
    }

    /// <summary>A letter of the server, as one line of text. A newer one takes the place of the last.</summary>
    public static void Receive(string line)
    {
        if (Read(line) is not { } letter || GameContext.Current.Find<Screen>() is not { } screen)
            return;
        PutAway();
        var state = GameContext.Current.GetOrAdd<State>();
        (state.Open, state.Reason) = (new(letter, () => Use(letter.Code, screen), PutAway), letter.Reason);
        screen.Place(screen.Pinned = state.Open);
        screen.OnSound("Reward");
    }

    /// <summary>Its code has been used, or nobody asks for it any more.</summary>
    public static void PutAway()
    {
        var state = GameContext.Current.GetOrAdd<State>();
        state.Open?.Parent?.Remove(state.Open);
        state.Open = null;
    }

    /// <summary>
    /// Whoever is in needs no new password. A code for his account still counts: he may have lost the connection while
    /// he made one, and gets no other for ten minutes.
    /// </summary>
    public static void OnSignedIn()
    {
        if (GameContext.Current.GetOrAdd<State>().Reason == Letter.Kind.ResetPassword)
            PutAway();
    }

    /// <summary>Writes it where it is asked for. Whoever does that needs no message that points at the letter.</summary>
    static void Use(string code, Screen screen)
    {
        if (screen.Find("Code") is not TextField field)
        {
            screen.Clipboard.Write(code);
            _ = screen.ShowToast(LocalLocalizer.Localize("COMMON_Common_COPIED"), "copy");
            return;
        }
        if (screen.Windows is [.., { OnlyAnswer: { IsOff: false } answer } message] && !message.All().Contains(field))
            answer.OnClick?.Invoke();
        field.Write(code);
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
