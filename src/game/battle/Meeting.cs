namespace OSTREL.InGame;

/// <summary>How an enemy and the party stand with each other.</summary>
public enum Meeting
{
    Usual,

    /// <summary>Nobody has seen him yet: he shows what he can do before anybody may strike him.</summary>
    First,

    /// <summary>They have beaten him, and would do so at once. He knows that too.</summary>
    Again,

    /// <summary>No great boss, and gone at the first blow. Nobody has seen it yet, so it says who it is.</summary>
    InPassing,
}
