namespace OSTREL.InGame;

/// <summary>The last hits of the adventurers, a line each.</summary>
public interface IBattleLog
{
    /// <param name="id">Of the adventurer's row in this dungeon.</param>
    void Add(uint id, LargeNumber damage);

    sealed class Unseen : IBattleLog
    {
        public void Add(uint id, LargeNumber damage) { }
    }
}
