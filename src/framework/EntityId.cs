namespace Loomwork;

/// <summary>What lasts of an entity: handles end with the message, the id stays. Equal only to itself.</summary>
public sealed class EntityId
{
    internal EntityId() { }

    /// <summary>No entity has this id.</summary>
    public static EntityId None { get; } = new();

    public static EntityId NewId() => new();

    internal WorldCore? World { get; set; }
    internal int Slot { get; set; } = -1;
}
