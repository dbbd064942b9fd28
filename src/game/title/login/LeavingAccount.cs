using DRUSK;
using OSTREL.InGame;

namespace OSTREL.Title;

/// <summary>
/// An account is deleted in two places: first the server forgets the guild, then this device the player. When the game
/// ends in between, its next start does the rest.
/// </summary>
static class LeavingAccount
{
    const string Key = "AccountIsLeaving";

    public static bool IsUnfinished => Preferences.HasKey(Key);

    /// <summary>The server will be asked to delete it.</summary>
    public static void Begin() => Preferences.SetInt(Key, 1);

    /// <summary>The server has refused.</summary>
    public static void Stay() => Preferences.DeleteKey(Key);

    /// <summary>Deletes all on this device that tells who has played.</summary>
    public static void Forget()
    {
        LocalPushNotification.AllClear();
        SubTutorial.Clear();
        CryptoPrefs.DeleteAll();
        SavedOptions.Apply();
        Log.Forget();
    }

    /// <summary>
    /// The remembered sign-in tells whether the account is still there. Without an answer the next start asks again.
    /// </summary>
    public static async Task Finish(CancellationToken cancel)
    {
        var answer = await ApiList.GetUser(cancel, isErrorCheck: false);
        if (answer.IsSuccessful)
            Stay();
        else if (answer.ToErrorResult().ErrorCode == ApiErrors.SIGNED_OUT)
        {
            WebRequest.Instance.ResetAuth();
            Forget();
        }
    }
}
