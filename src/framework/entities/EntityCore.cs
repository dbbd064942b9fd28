namespace Loomwork;

/// <summary>One entity. Its components lie in the columns of its world, all at the same place.</summary>
sealed class EntityCore
{
    readonly WorldCore world;

    public EntityCore(WorldCore world, int slot)
    {
        (this.world, Slot) = (world, slot);
        Id.Core = this;
    }

    public EntityId Id { get; } = EntityId.NewId();
    public int Slot { get; }

    public bool IsIn(WorldCore other) => world == other;

    public bool Has<S>() where S : struct, IState => world.Column<S>().Has(Slot);
    public Maybe<S> Get<S>() where S : struct, IState => world.Column<S>().Find(Slot);
    public ref S GetRef<S>() where S : struct, IState => ref world.Column<S>()[Slot];
    public void Add<S>(S value) where S : struct, IState => world.AddComponent(Slot, value);
    public void Remove<S>() where S : struct, IState => world.RemoveComponent<S>(Slot);

    public void Destroy(AccessToken accessToken) => world.RemoveEntity(this, accessToken);

    public Entity ToEntity(AccessToken accessToken) => new(this, accessToken);
    public ReadOnlyEntity ToReadOnlyEntity(AccessToken accessToken) => new(this, accessToken);
}
