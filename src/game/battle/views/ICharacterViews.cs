namespace OSTREL.InGame;

/// <summary>
/// The party that the player watches, on six places. Each fighter is named by the entity of his view. When another
/// takes his place, the new one may enter before the old one leaves.
/// </summary>
public interface ICharacterViews
{
    /// <summary>The player has pressed the sign of somebody who is out of action.</summary>
    Listenable<Unit> OnCure { get; }

    /// <summary>The player has tapped somebody who is out for a few seconds.</summary>
    Listenable<EntityId> OnWake { get; }

    /// <summary>The player has tapped somebody who is out for longer.</summary>
    Listenable<EntityId> OnAsk { get; }

    /// <summary>A fighter takes his place. Ends when he stands there.</summary>
    /// <param name="place">From 1 to 6, the first three in front.</param>
    /// <param name="isNew">The others have waited for him, and celebrate.</param>
    Task Enter(EntityId id, int place, CharacterModelData.ModelData model, bool isNew);

    void Leave(EntityId id);

    /// <summary>
    /// The fighter raises his weapon. The hit follows <see cref="InGameContents.ADVENTURER_ATTACK_ANIM_TIME"/> later.
    /// </summary>
    void Attack(EntityId id);

    /// <param name="statusId">What he suffers from; 0 for nothing.</param>
    /// <param name="isNews">It has just struck him.</param>
    void ShowStatus(EntityId id, uint statusId, bool isNews);

    /// <summary>Shows how long a fighter is still out who wakes by himself in a few seconds.</summary>
    void ShowRest(EntityId id, float seconds);

    /// <summary>The fighter has become stronger, and feels it.</summary>
    void Grow(EntityId id);

    /// <summary>Everybody who stands is glad.</summary>
    void Cheer();

    sealed class Unseen : ICharacterViews
    {
        public Listenable<Unit> OnCure { get; } = new Emitter<Unit>();
        public Listenable<EntityId> OnWake { get; } = new Emitter<EntityId>();
        public Listenable<EntityId> OnAsk { get; } = new Emitter<EntityId>();
        public Task Enter(EntityId id, int place, CharacterModelData.ModelData model, bool isNew) => Task.CompletedTask;
        public void Leave(EntityId id) { }
        public void Attack(EntityId id) { }
        public void ShowStatus(EntityId id, uint statusId, bool isNews) { }
        public void ShowRest(EntityId id, float seconds) { }
        public void Grow(EntityId id) { }
        public void Cheer() { }
    }
}
