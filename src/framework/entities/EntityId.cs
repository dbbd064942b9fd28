namespace Loomwork;

/// <summary>What lasts of an entity: handles end with the message, the id stays. Equal only to itself.</summary>
public sealed class EntityId
{
    EntityId() { }

    /// <summary>No entity has this id.</summary>
    public static EntityId None { get; } = new();

    public static EntityId NewId() => new();

    /// <summary>The entity, from its creation until it has left its world.</summary>
    internal EntityCore? Core { get; set; }
}
