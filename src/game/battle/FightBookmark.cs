namespace OSTREL.InGame;

/// <summary>Where a fight was left. It is there until the party fights again.</summary>
/// <param name="Room">Counted through all floors.</param>
/// <param name="Place">Of the enemy in this run.</param>
/// <param name="Monster">The id of the monster; 0 when another one stands there by now.</param>
/// <param name="Health">The share that the monster had left.</param>
/// <param name="BossSeconds">The time that was left to beat the boss.</param>
/// <param name="Party">The number of the party that the player has watched.</param>
/// <param name="Skills">The guild master's skills that were running, by their ids.</param>
/// <param name="Bonuses">The gifts of mimics that were running, by their kinds.</param>
public record struct FightBookmark(
    int Room, string Place, bool IsBoss, uint Monster, double Health, float BossSeconds, int Party,
    FightBookmark.Running[] Skills, FightBookmark.Running[] Bonuses) : IState
{
    /// <summary>The gold that the player had; empty if it was not written down.</summary>
    public string Gold { get; init; } = "";

    /// <summary>The mimics that nobody had tapped yet; null in the mark of an older game.</summary>
    public MimicRunner.SpawnMimicMsg[]? Mimics { get; init; }

    /// <summary>When the run began, for each season begins it anew; null in the mark of an older game.</summary>
    public DateTime? RunBegan { get; init; }

    /// <summary>How often the party had returned to town; null in the mark of an older game.</summary>
    public int? Returns { get; init; }

    /// <summary>
    /// The player's usual strikes a second. Without it a great boss would be made for a party without him, if one comes
    /// soon after a look into the hall.
    /// </summary>
    public double Pace { get; init; }

    /// <summary>
    /// The great boss who has beaten the party, and the hit points that he had left. The player was told with how many
    /// he comes back.
    /// </summary>
    public uint Winner { get; init; }
    public string WinnerHp { get; init; } = "";

    /// <summary>The hit points of his full bar; none in the mark of an older game.</summary>
    public string WinnerWhole { get; init; } = "";

    /// <summary>Something that helps for a while, in seconds.</summary>
    public readonly record struct Running(int Id, float Left, float Full);
}
