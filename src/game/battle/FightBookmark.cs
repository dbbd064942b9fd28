namespace OSTREL.InGame;

/// <summary>Where a fight was left. It is there until the party fights again.</summary>
/// <param name="Room">Counted through all floors.</param>
/// <param name="Place">Of the enemy in this run.</param>
/// <param name="Monster">0 when somebody else stands there by now.</param>
/// <param name="Health">A share.</param>
/// <param name="BossSeconds">What was left to beat the boss.</param>
/// <param name="Party">That the player has watched, by its number.</param>
/// <param name="Skills">Of the guild master, by their ids.</param>
/// <param name="Bonuses">From mimics, by their kinds.</param>
public record struct FightBookmark(
    int Room, string Place, bool IsBoss, uint Monster, double Health, float BossSeconds, int Party,
    FightBookmark.Running[] Skills, FightBookmark.Running[] Bonuses) : IState
{
    /// <summary>That the player had; empty if nobody has written it down.</summary>
    public string Gold { get; init; } = "";

    /// <summary>Something that helps for a while, in seconds.</summary>
    public readonly record struct Running(int Id, float Left, float Full);
}
