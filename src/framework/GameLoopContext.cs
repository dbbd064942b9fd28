namespace Loomwork;

/// <summary>What the commands of one running loop work on.</summary>
sealed class GameLoopContext(Updater updater, Frames frames)
{
    readonly ActionList ticks = new();
    readonly ActionList renders = new();
    readonly CancellationTokenSource ending = new();

    public Frames Frames => frames;
    public WorldCore WorldCore { get; } = new();
    public RandomState Random { get; } = new();

    public World World => new(WorldCore);
    public ReadOnlyWorld ReadOnlyWorld => new(WorldCore);
    public bool IsLeaving => World.Entities.FirstEntity<GameLoop.ExitState>() != default;

    /// <summary>Cancelled when the loop ends.</summary>
    public CancellationToken Ending => ending.Token;

    public ReadOnlyEntity ToReadOnlyEntity(EntityId id) => new(WorldCore, id, WorldCore.Version);

    /// <summary>The message is handled in the next frame, after those sent before it.</summary>
    public void Dispatch<M>(M message) where M : struct, IMessage =>
        frames.NextFrame(GameLoop.DispatchTiming).OnCompleted(() =>
        {
            updater.SendMessage(this, message);
            WorldCore.ApplyChanges();
            WorldCore.NextVersion();
        });

    public static Command TickEveryFrame(Action<float, GameLoopContext> tick) =>
        new(context => context.ticks.Add(tick));

    public static Command RenderEveryFrame(Action<float, GameLoopContext> render) =>
        new(context => context.renders.Add(render));

    public void OnTickTiming(float deltaTime) => ticks.Invoke(deltaTime, this);

    public void OnRenderTiming(float deltaTime) => renders.Invoke(deltaTime, this);

    public void OnPostRenderTiming()
    {
        ticks.ApplyChanges();
        renders.ApplyChanges();
    }

    public void End() => ending.Cancel();

    /// <summary>Actions of every frame. What is added or ended while they run counts from the next frame.</summary>
    sealed class ActionList
    {
        readonly List<Registration> list = [];
        readonly List<Registration> added = [];
        bool hasEnded;

        public void Invoke(float deltaTime, GameLoopContext context)
        {
            foreach (var registration in list)
                registration.Action(deltaTime, context);
        }

        public IDisposable Add(Action<float, GameLoopContext> action)
        {
            var registration = new Registration(this, action);
            added.Add(registration);
            return registration;
        }

        public void ApplyChanges()
        {
            if (added.Count > 0)
            {
                list.AddRange(added);
                added.Clear();
            }
            if (hasEnded)
            {
                list.RemoveAll(registration => registration.IsEnded);
                hasEnded = false;
            }
        }

        sealed class Registration(ActionList owner, Action<float, GameLoopContext> action) : IDisposable
        {
            public Action<float, GameLoopContext> Action => action;
            public bool IsEnded { get; private set; }

            public void Dispose() => IsEnded = owner.hasEnded = true;
        }
    }
}
