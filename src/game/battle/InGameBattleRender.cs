using Loomwork;

namespace OSTREL.InGame;

/// <summary>
/// What the battle's views have reported to those who wait for them. A view that cannot be built reports too: nobody
/// waits for a picture that never comes.
/// </summary>
public sealed class InGameBattleRender
{
    EntityId lastCharacterEntityId = EntityId.None;
    bool isFirstEnemySpawned;
    bool lastCharacterSpawned;

    /// <summary>An enemy stands in the room.</summary>
    public void CheckFirstEnemySpawned() => isFirstEnemySpawned = true;

    public bool GetIsFirstEnemySpawned() => isFirstEnemySpawned;

    /// <summary>A party comes; this is the fighter who is built last.</summary>
    public void StartLastCharacterSpawnedCheck(EntityId entityId) =>
        (lastCharacterEntityId, lastCharacterSpawned) = (entityId, false);

    /// <summary>This fighter stands in the room.</summary>
    public void CheckLastCharacterEntityId(EntityId entityId) =>
        lastCharacterSpawned |= entityId == lastCharacterEntityId;

    public bool GetLastCharacterSpawned() => lastCharacterSpawned;
}
