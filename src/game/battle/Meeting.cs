namespace OSTREL.InGame;

/// <summary>How an enemy and the party stand with each other.</summary>
public enum Meeting
{
    Usual,

    /// <summary>A great boss whom the party has never met. He shows his blow before anybody may strike him.</summary>
    First,

    /// <summary>A great boss whom the party has beaten, and would beat again at once. He greets it.</summary>
    Again,

    /// <summary>Any other monster that the party has never met, and would fell at the first blow.</summary>
    InPassing,
}
