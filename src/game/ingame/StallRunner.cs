namespace OSTREL.InGame;

/// <summary>
/// Nobody sits before a game that stands still. When the first enemy, or the next one, stays away for too long,
/// whatever the reason, the player is told and can start over.
/// </summary>
public sealed class StallRunner(InGameBattleRender render, Screen screen) : IInGameRunner
{
    /// <summary>Longer than a great boss takes to come in.</summary>
    const float SecondsUntilNote = 10;

    const float SecondsUntilHelp = 20;

    /// <param name="Seconds">How long something has been missing.</param>
    record struct State(bool IsStarted, float Seconds) : IState;

    public InGameOrder Order => InGameOrder.Root;

    public Updater GetUpdater() => Updater.Batch(
        Updater.Init(OnStart),
        Updater.CaseOf<InGameRunner.SpawnLoadedMessage>(OnSpawnLoaded),
        Updater.CaseOf<InGameRunner.UpdateMessage>(OnUpdate));

    static Command OnStart(World world)
    {
        world.CreateEntity(new State());
        return Command.None;
    }

    static Command OnSpawnLoaded(World world, InGameRunner.SpawnLoadedMessage _)
    {
        world.Entities.InspectFirst<State>((ref state) => state = new(IsStarted: true, Seconds: 0));
        return Command.None;
    }

    Command OnUpdate(World world, InGameRunner.UpdateMessage message)
    {
        var state = world.Entities.First<State>().WithDefault(default);
        // A window over the fight has a way out, and a great boss waits until it is gone.
        var isFine = MissingIn(world, state.IsStarted) is null
            || (ScreenManager.IsLoaded() && AttentionRunner.IsCovered(screen));
        var (before, now) = (state.Seconds, isFine ? 0 : state.Seconds + message.Dt);
        world.Entities.InspectFirst<State>((ref changed) => changed.Seconds = now);
        if (before < SecondsUntilNote && now >= SecondsUntilNote)
            Log.Warning($"The run waits for {MissingIn(world, state.IsStarted)}.");
        if (now >= SecondsUntilHelp)
            Help(world);
        return Command.None;
    }

    string? MissingIn(World world, bool isStarted)
    {
        var battle = world.Entities.First<InGameBattleRunner.State>();
        if (isStarted)
        {
            // Whoever stops the fight on purpose also takes care of what follows.
            var isFighting = battle.WithDefault(default) is
            {
                IsInProgress: true, PrestigeProgress: InGameBattleRunner.PrestigeProgress.None,
            };
            var hasEnemy = Run.Of(world).Enemy.Spawned;
            return isFighting && !hasEnemy ? "the next enemy" : null;
        }
        return world.Entities.Count<UserState>() == 0 ? "the player's name"
            : battle == default ? "the dungeon"
            : !render.GetIsFirstEnemySpawned() ? "the first enemy"
            : !render.GetLastCharacterSpawned() ? "the party"
            : null;
    }

    static void Help(World world)
    {
        ScreenManager.SetFadePanel(false);
        ApiMask.Off();
        PopupRunner.OpenMessagePopup(
            world, LocalLocalizer.Localize("COMMON_Common_ERROR"), LocalLocalizer.Localize("COMMON_Common_ERROR_TEXT"),
            LocalLocalizer.Localize("COMMON_Common_OK"),
            OkCommand: Dispatch.Just(_ => new PopupRunner.ErrorHandleMessage()));
    }
}
