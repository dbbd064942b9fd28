namespace OSTREL.InGame;

/// <summary>
/// Who has arrived in the room, for those who wait for it. A view that cannot be built reports too: nobody waits for a
/// picture that never comes.
/// </summary>
public sealed class InGameBattleRender
{
    readonly HashSet<EntityId> comingFighters = [];
    bool isFirstEnemySpawned;
    bool isPartyOnItsWay;

    /// <summary>An enemy stands in the room.</summary>
    public void CheckFirstEnemySpawned() => isFirstEnemySpawned = true;

    public bool GetIsFirstEnemySpawned() => isFirstEnemySpawned;

    /// <summary>A party comes. It may be empty.</summary>
    public void StartLastCharacterSpawnedCheck(params IEnumerable<EntityId> fighters)
    {
        isPartyOnItsWay = true;
        comingFighters.Clear();
        comingFighters.UnionWith(fighters);
    }

    /// <summary>This fighter stands in the room, or will never do so.</summary>
    public void CheckLastCharacterEntityId(EntityId entityId) => comingFighters.Remove(entityId);

    public bool GetLastCharacterSpawned() => isPartyOnItsWay && comingFighters.Count == 0;
}
