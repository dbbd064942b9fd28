namespace Loomwork;

/// <summary>What the commands of one running loop work on.</summary>
sealed class GameLoopContext(Updater updater, Frames frames)
{
    readonly ActionList tickList = new();
    readonly ActionList renderList = new();
    readonly VersionContainer versionContainer = new();
    readonly CancellationTokenSource ending = new();

    public Frames Frames => frames;
    public WorldCore WorldCore { get; } = new();
    public RandomState Random { get; } = new();

    public World World => new(WorldCore, versionContainer.GetAccessToken());
    public ReadOnlyWorld ReadOnlyWorld => new(WorldCore, versionContainer.GetAccessToken());
    public bool IsLeaving => World.Entities.FirstEntity<GameLoop.ExitState>() != default;

    /// <summary>Cancelled when the loop ends.</summary>
    public CancellationToken CancellationToken => ending.Token;

    public ReadOnlyEntity ToReadOnlyEntity(EntityCore core) => core.ToReadOnlyEntity(versionContainer.GetAccessToken());

    /// <summary>The message is handled in the next frame, after those sent before it.</summary>
    public void Dispatch<M>(M message) where M : struct, IMessage =>
        frames.NextFrame(GameLoop.DispatchTiming).OnCompleted(() =>
        {
            updater.SendMessage(this, message);
            WorldCore.ApplyChanges();
            versionContainer.IncrementVersion();
        });

    public static Command TickEveryFrame(Action<float, GameLoopContext> tick) =>
        new(context => context.tickList.Add(tick));

    public static Command RenderEveryFrame(Action<float, GameLoopContext> render) =>
        new(context => context.renderList.Add(render));

    public void OnTickTiming(float deltaTime) => tickList.Invoke(deltaTime, this);

    public void OnRenderTiming(float deltaTime) => renderList.Invoke(deltaTime, this);

    public void OnPostRenderTiming()
    {
        tickList.ApplyChanges();
        renderList.ApplyChanges();
    }

    public void End()
    {
        WorldCore.HasEnded = true;
        ending.Cancel();
    }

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
