using OSTREL.Common;

namespace OSTREL.InGame;

/// <summary>The party that the player watches: six places, each with at most one fighter.</summary>
public interface ICharacterViews
{
    /// <summary>A fighter takes his place. Ends when he stands there.</summary>
    /// <param name="id">Names him from now on.</param>
    /// <param name="place">From 1 to 6, the first three in front.</param>
    Task Enter(uint id, int place, CharacterModelData.ModelData model);

    void Leave(uint id);

    /// <summary>He raises his weapon. The hit follows <see cref="InGameContents.ADVENTURER_ATTACK_ANIM_TIME"/> later.</summary>
    void Attack(uint id);

    /// <param name="statusId">What he suffers from; 0 for nothing.</param>
    /// <param name="isNews">It has just struck him.</param>
    void ShowStatus(uint id, uint statusId, bool isNews);

    public sealed class Unseen : ICharacterViews
    {
        public Task Enter(uint id, int place, CharacterModelData.ModelData model) => Task.CompletedTask;
        public void Leave(uint id) { }
        public void Attack(uint id) { }
        public void ShowStatus(uint id, uint statusId, bool isNews) { }
    }
}
