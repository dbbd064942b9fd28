namespace OSTREL.Common;

/// <summary>The last sign-in. With it the game opens again without asking who plays.</summary>
public static class RememberedSignIn
{
    public static void Forget()
    {
        CryptoPrefs.DeleteKey(InGameContents.TOKEN_KEY);
        CryptoPrefs.DeleteKey(InGameContents.TOKEN_DATE_KEY);
    }
}
