/*
 * Measures the framework's loop with small made-up states, apart from the game. Start runs an
 * updater on a stepped clock, and the world is built in its Init while the first frames are
 * stepped. Play returns an action that emits hits and steps one frame, which is then timed or
 * searched for garbage from outside. Query instead measures inside a message handler, where it has
 * the world's entities at hand.
 */
using Loomwork;

namespace Bench;

public static class LoopMeasurements
{
    record struct HealthState(int Health) : IState;
    record struct NameState(int Name) : IState;
    readonly record struct HitMessage(EntityId Target) : IMessage;

    /// <summary>A busy step: 1,000 entities, 200 renders that watch one each, 50 messages with changes.</summary>
    [Measure("logic-step")]
    public static Figure LogicStep() => Measure.Time(Play(messages: 50));

    /// <summary>The same world when nothing happens.</summary>
    [Measure("logic-garbage")]
    public static Figure LogicGarbage() => Measure.Garbage(Play(messages: 0));

    [Measure("query-10000")]
    public static Figure Query()
    {
        var entities = default(EntityCollection);
        var frames = new Frames();
        StateWriter<HealthState, NameState> heal = (ref HealthState health, ref NameState name) => health.Health++;
        var figure = default(Figure);
        Start(frames, Updater.Batch(
            Updater.Init(world =>
            {
                for (var i = 0; i < 10_000; i++)
                    world.CreateEntity(new HealthState(i), new NameState(i));
                // The target stays empty: the message only calls the handler below, which does not
                // read it.
                return Dispatch.Just<HitMessage>();
            }),
            Updater.CaseOf<HitMessage>((world, _) =>
            {
                entities = world.Entities;
                // The whole measurement, 2,000 runs to warm up and 2,000 that count, happens
                // within this one message.
                figure = Measure.Time(() => entities.ForEach(heal));
                return Command.None;
            })));
        // Gives Init and the message it sends time to get through; the figure is null until the
        // handler has run.
        for (var i = 0; i < 3; i++)
            frames.Step();
        return figure!;
    }

    /// <summary>
    /// At most 1,000 messages, one for each entity.
    /// </summary>
    static Action Play(int messages)
    {
        var frames = new Frames();
        var hits = new Emitter<EntityId>();
        var targets = new List<EntityId>();
        var shown = 0;
        Start(frames, Updater.Batch(
            Updater.Init(world =>
            {
                for (var i = 0; i < 1000; i++)
                    targets.Add(world.CreateEntity(new HealthState(i), new NameState(i)));
                return Command.Batch(
                    [
                        Dispatch.OnEvent((Listenable<EntityId>)hits, (target, _) => new HitMessage(target)),
                        .. targets.Take(200).Select(target => Render.WithEntity<HealthState>(target).OnChanged(
                            (state, _) => state.Health, (health, _, _) => shown += health)),
                    ]);
            }),
            Updater.CaseOf<HitMessage>((world, hit) =>
            {
                world.Entities.Get(hit.Target).Inspect((ref HealthState state) => state.Health--);
                return Command.None;
            })));
        // The targets are made in Init, so the loop must have begun before the returned action
        // picks from them.
        for (var i = 0; i < 3; i++)
            frames.Step();
        return () =>
        {
            // The first 50 targets are among the 200 that are watched, and each hit lowers the
            // health by one, so each message leads to a change that a render has to show.
            for (var i = 0; i < messages; i++)
                hits.Emit(targets[i]);
            frames.Step();
        };
    }

    static void Start(Frames frames, Updater updater)
    {
        SynchronizationContext.SetSynchronizationContext(frames);
        // An exception inside the loop would otherwise leave a measurement of a loop that does
        // nothing; this ends the process instead.
        frames.Unobserved += exception => Environment.FailFast("The measured loop has failed.", exception);
        frames.Forget(() => GameLoop.Run(updater, CancellationToken.None));
    }
}
