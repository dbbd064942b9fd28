using Loomwork;

namespace Tests;

public sealed class WorldTests
{
    /// <summary>Each handler is one message; the ids are those of the entities that earlier ones created.</summary>
    static void Play(params Action<World>[] handlers)
    {
        var next = 0;
        using var stage = new LoopStage(
            Updater.Init(_ => Dispatch.OnEveryFrameIf((_, _) =>
                next < handlers.Length ? Maybe.Just(new TextMessage()) : Maybe.Nothing)),
            Updater.CaseOf<TextMessage>((world, _) =>
            {
                handlers[next++](world);
                return Command.None;
            }));
        var story = stage.Play(handlers.Length + 2);
        Assert.Equal("", story);
        Assert.Equal(handlers.Length, next);
    }

    static string Marks(EntityCollection entities) =>
        string.Join(' ', entities.ToList(entity =>
            $"{entity.Get<CountState>().Unwrap(state => $"c{state.Count}", "")}"
            + $"{entity.Get<MarkState>().Unwrap(state => $"m{state.Mark}", "")}"));

    static void CreateThree(World world)
    {
        world.CreateEntity(new CountState(1));
        world.CreateEntity(new MarkState(2));
        world.CreateEntity(new CountState(3), new MarkState(3));
        Assert.Equal(0, world.Entities.Count());
    }

    [Fact]
    public void A_second_filter_replaces_the_first() => Play(CreateThree, world =>
    {
        var all = world.Entities;
        Assert.Equal("c1 m2 c3m3", Marks(all));
        Assert.Equal("c3m3", Marks(all.WithAll<CountState, MarkState>()));
        Assert.Equal("m2 c3m3", Marks(all.WithAll<CountState>().WithAll<MarkState>()));
        Assert.Equal("c1 m2 c3m3", Marks(all.WithAny<CountState, MarkState>()));
        Assert.Equal("c1", Marks(all.WithAll<MarkState>().WithNone<MarkState>()));
        Assert.Equal("", Marks(all.WithNone<CountState, MarkState>()));

        var marked = all.FirstEntity<MarkState>().Map(entity => entity.Id).WithDefault(EntityId.None);
        Assert.True(all.WithAll<CountState>().HasEntity(marked));
        Assert.Equal(Maybe.Nothing, all.WithAll<CountState>().Get<MarkState>(marked));
        Assert.Equal(new MarkState(2), all.Get<MarkState>(marked));
        Assert.Equal(new MarkState(3), all.First<MarkState>(entity => entity.Has<CountState>()));
    });

    [Fact]
    public void Handles_end_with_their_message()
    {
        var kept = default(EntityCollection);
        var entity = default(Entity);
        Play(
            CreateThree,
            world => (kept, entity) = (world.Entities, world.Entities.FirstEntity().WithDefault(default)),
            world =>
            {
                foreach (var use in new Action[] { () => kept.Count(), () => entity.Has<CountState>(), entity.Destroy })
                    Assert.Equal("Source was modified", Assert.Throws<InvalidOperationException>(use).Message);
                Assert.True(world.Entities.HasEntity(entity.Id));
            });
    }

    [Fact]
    public void A_new_entity_takes_the_place_of_one_that_went() => Play(
        CreateThree,
        world =>
        {
            world.Entities.FirstEntity<MarkState>().Inspect(entity => entity.Destroy());
            Assert.Equal("c1 m2 c3m3", Marks(world.Entities));
        },
        world => world.CreateEntity(new CountState(4)),
        world => Assert.Equal("c1 c4 c3m3", Marks(world.Entities)));

    [Fact]
    public void A_writer_may_create_add_and_remove_while_it_writes() => Play(CreateThree, world =>
    {
        world.Entities.ForEachEntity<CountState>((entity, ref state) =>
        {
            for (var i = 0; i < 100; i++)
                world.CreateEntity(new CountState());
            if (entity.Has<MarkState>())
                entity.Remove<MarkState>();
            else
                entity.Add(new MarkState(9));
            state.Count += 10;
        });
        Assert.Equal("c11m9 m2 c13", Marks(world.Entities));

        // What the walk has not reached yet, it sees as it is by then.
        var visited = 0;
        world.Entities.ForEach<CountState>((ref _) =>
        {
            visited++;
            world.Entities.ForEachEntity<CountState>((entity, ref _) => entity.Remove<CountState>());
        });
        Assert.Equal(1, visited);
    });

    [Fact]
    public void An_entity_holds_one_component_of_each_type() => Play(
        CreateThree,
        world =>
        {
            Assert.Throws<ArgumentException>(() => world.CreateEntity(new MarkState(), new MarkState()));
            world.Entities.FirstEntity<CountState>().Inspect(entity =>
                Assert.Throws<ArgumentException>(() => entity.Add(new CountState())));
        },
        world => Assert.Equal("c1 m2 c3m3", Marks(world.Entities)));
}
