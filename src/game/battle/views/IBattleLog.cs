namespace OSTREL.InGame;

/// <summary>The last hits of the adventurers, a line each, and the player's own.</summary>
public interface IBattleLog
{
    /// <param name="id">Of the adventurer's row in this dungeon.</param>
    void Add(uint id, LargeNumber damage);

    /// <summary>The player has struck with his own hand.</summary>
    void AddOwn(string name, LargeNumber damage);

    /// <summary>The player watches other fighters from now on.</summary>
    void Clear();

    sealed class Unseen : IBattleLog
    {
        public void Add(uint id, LargeNumber damage) { }
        public void AddOwn(string name, LargeNumber damage) { }
        public void Clear() { }
    }
}
