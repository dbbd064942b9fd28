using Newtonsoft.Json;

namespace OSTREL.Common;

/// <summary>
/// Shows letters of the game's own server. They come through its pipe, so nobody else on this machine can read them.
/// </summary>
public static class Letters
{
    /// <summary>For so long no other code can be asked for.</summary>
    static readonly TimeSpan Pause = TimeSpan.FromSeconds(InGameContents.CODE_LIMIT_TIMER);

    sealed class State
    {
        public LetterUI? Open;

        /// <summary>The last letter, as long as its code has not been used.</summary>
        public Letter? Letter;

        public TimeSpan ReceivedAt;
    }

    /// <summary>A letter of the server, as one line of text. A newer one takes the place of the last.</summary>
    public static void Receive(string line)
    {
        if (Read(line) is not { } letter || GameContext.Current.Find<Screen>() is not { } screen)
            return;
        PutAway();
        var state = GameContext.Current.GetOrAdd<State>();
        (state.Letter, state.ReceivedAt) = (letter, Frames.Current.RealTime);
        Show(letter, state, screen);
    }

    /// <summary>
    /// Shows the letter again when somebody opens a form that asks for its code. Had he put it away too early, he would
    /// have to wait for another one.
    /// </summary>
    public static void Recall(Letter.Kind reason, Screen screen)
    {
        var state = GameContext.Current.GetOrAdd<State>();
        if (state is { Open: null, Letter: { } letter } && letter.Reason == reason
            && Frames.Current.RealTime - state.ReceivedAt < Pause)
            Show(letter, state, screen);
    }

    /// <summary>Hides the letter while nothing asks for its code. Something may do so again.</summary>
    public static void Lay(Letter.Kind reason)
    {
        if (GameContext.Current.GetOrAdd<State>().Letter?.Reason == reason)
            Hide();
    }

    /// <summary>Forgets the letter: its code has been used, or nobody asks for it any more.</summary>
    public static void PutAway()
    {
        Hide();
        GameContext.Current.GetOrAdd<State>().Letter = null;
    }

    static void Show(Letter letter, State state, Screen screen)
    {
        state.Open = new(letter, () => Use(letter, screen), Hide);
        screen.Place(screen.Pinned = state.Open);
        screen.OnSound("Reward");
    }

    static void Hide()
    {
        var state = GameContext.Current.GetOrAdd<State>();
        state.Open?.Parent?.Remove(state.Open);
        state.Open = null;
    }

    /// <summary>
    /// Whoever is signed in needs no new password. A code for his account still counts: he may have lost the connection
    /// while he made one, and gets no other for ten minutes.
    /// </summary>
    public static void OnSignedIn()
    {
        if (GameContext.Current.GetOrAdd<State>().Letter?.Reason == Letter.Kind.ResetPassword)
            PutAway();
    }

    /// <summary>Writes the code where it is asked for, and closes a message that points at the letter.</summary>
    static void Use(Letter letter, Screen screen)
    {
        if (screen.Find("Code") is not TextField field)
        {
            screen.Clipboard.Write(letter.Code);
            _ = screen.ShowToast(LocalLocalizer.Localize("COMMON_Common_COPIED"), "copy");
            return;
        }
        if (screen.Windows is [.., { OnlyAnswer: { IsOff: false } answer } message] && !message.All().Contains(field))
            answer.OnClick?.Invoke();
        if (letter.Email != "" && screen.Find("Email") is TextField address)
            address.Write(letter.Email); // the code counts for no other
        field.Write(letter.Code);
        Hide();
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
