namespace Loomwork;

/// <summary>A description from which entities are made, each with its own copy of the components.</summary>
public sealed class EntityInfo
{
    readonly Dictionary<Type, Action<EntityCore>> components;

    EntityInfo(Dictionary<Type, Action<EntityCore>> components) => this.components = components;

    public static EntityInfo Create(Action<Builder> builderCallback)
    {
        var builder = new Builder();
        builderCallback(builder);
        return builder.ToEntityInfo();
    }

    public static EntityInfo Create<S>(S state) where S : struct, IState => Create(entity => entity.Add(state));

    public static EntityInfo Create<S1, S2>(S1 state1, S2 state2) where S1 : struct, IState where S2 : struct, IState =>
        Create(entity => entity.Add(state1).Add(state2));

    public static EntityInfo Create<S1, S2, S3>(S1 state1, S2 state2, S3 state3)
        where S1 : struct, IState where S2 : struct, IState where S3 : struct, IState =>
        Create(entity => entity.Add(state1).Add(state2).Add(state3));

    public static EntityInfo Create<S1, S2, S3, S4>(S1 state1, S2 state2, S3 state3, S4 state4)
        where S1 : struct, IState where S2 : struct, IState where S3 : struct, IState where S4 : struct, IState =>
        Create(entity => entity.Add(state1).Add(state2).Add(state3).Add(state4));

    internal void AddTo(EntityCore entity)
    {
        foreach (var add in components.Values)
            add(entity);
    }

    public sealed class Builder
    {
        readonly Dictionary<Type, Action<EntityCore>> components = [];

        public Builder Add<S>(S value) where S : struct, IState
        {
            components.Add(typeof(S), entity => entity.Add(value));
            return this;
        }

        public EntityInfo ToEntityInfo() => new(new(components));
    }
}
