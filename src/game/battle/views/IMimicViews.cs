namespace OSTREL.InGame;

/// <summary>Why no chest may come in or run off now.</summary>
public enum MimicPause
{
    None,

    /// <summary>
    /// A great boss is about to come. Whoever is in the room may be caught before that; nobody else sets out.
    /// </summary>
    GreatBossNear,

    /// <summary>Something covers the fight: all stay where they are until it can be seen again.</summary>
    Hidden,

    /// <summary>A great boss keeps the player busy: all leave the room, and come back when he is gone.</summary>
    GreatBoss,
}

/// <summary>The chests that walk through the room. Each is named by its entity.</summary>
public interface IMimicViews
{
    /// <summary>It comes in, waits for a tap and runs off again.</summary>
    /// <param name="image">The key of what it brings.</param>
    void Enter(EntityId id, string model, string image);

    /// <summary>It is gone at once.</summary>
    void Remove(EntityId id);

    void Wait(MimicPause pause);

    /// <param name="amount">small, medium or large; nothing bursts from it for any other word.</param>
    void DropEventPoint(EntityId id, string amount);

    /// <summary>Shows what was in the one that has just sprung open.</summary>
    void Tell(MimicFind find);

    /// <summary>The player has hit it and it springs open.</summary>
    Listenable<EntityId> OnOpenStart { get; }

    /// <summary>It has run off, or has been open long enough.</summary>
    Listenable<EntityId> OnDisappearComplete { get; }

    /// <summary>Nobody taps what he cannot see: it stays until its time is up.</summary>
    sealed class Unseen : IMimicViews
    {
        public void Enter(EntityId id, string model, string image) { }
        public void Remove(EntityId id) { }
        public void Wait(MimicPause pause) { }
        public void DropEventPoint(EntityId id, string amount) { }
        public void Tell(MimicFind find) { }
        public Listenable<EntityId> OnOpenStart => Listenable<EntityId>.None;
        public Listenable<EntityId> OnDisappearComplete => Listenable<EntityId>.None;
    }
}
