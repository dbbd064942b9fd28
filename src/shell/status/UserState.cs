namespace OSTREL.InGame;

/// <summary>Who plays, and what he owns outside the dungeon.</summary>
public record struct UserState : IState
{
    public string Hash;
    public string Name;
    public LargeNumber Gt;
    public LargeNumber Ut;
    public LargeNumber MATIC;
    public int EnteredDungeonId;
    public bool BeginnerMissionEnd;

    /// <summary>The player without his tokens, which are asked for separately.</summary>
    public static UserState Of(UserTokenData user) => new()
    {
        Hash = user.UserHash, Name = user.UserName, Gt = LargeNumberExtra.Parse(user.GtToken),
        EnteredDungeonId = user.EnteredDungeonId, BeginnerMissionEnd = user.BeginnerMissionEnd,
    };
}
