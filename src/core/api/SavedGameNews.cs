namespace OSTREL.Api;

/// <summary>What the game and its own server tell each other of a saved game that cannot be read.</summary>
public static class SavedGameNews
{
    /// <summary>The server's exit code when the copy cannot be read either.</summary>
    public const int Lost = 3;

    /// <summary>The game's answer to that: the player goes on with a new one.</summary>
    public const string Anew = "anew";

    /// <summary>Stands behind the server's address when the copy has taken the place of the saved game.</summary>
    public const string Restored = "restored";
}
