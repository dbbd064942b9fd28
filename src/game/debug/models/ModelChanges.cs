using Loomwork;
using OSTREL.Common;
using static OSTREL.InGame.InGameBattleRenderRunner;

namespace OSTREL.DEBUG;

/// <summary>Dresses fighters up. Only their pictures change: each leaves, and comes back in his new looks.</summary>
public static class ModelChanges
{
    public static void Apply(World world, IEnumerable<ModelChangeInfo> changes)
    {
        foreach (var change in changes)
            world.Entities.ForEachEntity<CharacterRenderState>((entity, ref fighter) =>
            {
                if ((fighter.Order - 1) % InGameContents.MAX_PARTY_ADVENTURER_NUM + 1 != change.Order)
                    return;
                world.CreateEntity(fighter with { ModelData = change.ModelData, RaceIndex = change.RaceIdx });
                entity.Destroy();
            });
    }
}
