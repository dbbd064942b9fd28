namespace OSTREL.InGame;

/// <summary>
/// How an enemy comes, until it can be struck. A boss takes his time, but not from a player who cannot wait: whoever
/// strikes too early hurts nobody, and hurries him on.
/// </summary>
public sealed partial class InGameEnemyRunner
{
    /// <summary>
    /// Each step of an entrance can be seen for so long, also by a hand that has not stopped since the last enemy.
    /// </summary>
    static readonly TimeSpan Glimpse = TimeSpan.FromSeconds(0.4);

    /// <summary>The player has struck at the boss since his last step, or wants to go.</summary>
    bool isHurried;

    /// <summary>A great boss is an event: he comes when the player can see it.</summary>
    /// <param name="splash">The damage that hits the enemy as soon as it stands there.</param>
    Command Enter(MonsterData monster, EnemyModel model, LargeNumber splash)
    {
        var shown = ShowNext();
        isHurried = false;
        var hasPose = model.Pose > TimeSpan.Zero;
        if (hasPose)
            render.CheckFirstEnemySpawned(); // the curtain opens for it
        return Dispatch.FromTask(async (_, _) =>
        {
            await UntilSeen();
            await Showing.OrWithout(() => view.Enter(model));
            // Behind the curtain nobody would see it slide in, only wait for it.
            if (hasPose || ScreenManager.IsLoaded())
                await Frames.Current.Delay(model.Entrance);
            if (hasPose)
                await Stand(model.Pose, shown);
            shown.ThrowIfCancellationRequested();
            await UntilSeen();
            // Whoever opens a window meanwhile would miss it.
            for (var isMissed = model.Blow > TimeSpan.Zero; isMissed; isMissed = await UntilSeen())
                await ShowBlow(monster, model.Blow, shown);
            shown.ThrowIfCancellationRequested();
            return new SpawnedMessage(model.IsBoss, model.IsMiniBoss) { Splash = splash };
        });

        async Task<bool> UntilSeen()
        {
            var wasHidden = false;
            if (model.IsGreat)
                await Showing.OrWithout(async () => wasHidden = await view.UntilSeen(shown));
            return wasHidden;
        }
    }

    /// <summary>Shows the blow that a boss has called, and ends when he strikes.</summary>
    async Task ShowBlow(MonsterData monster, TimeSpan time, CancellationToken shown)
    {
        if (!MasterData.MonsterAttack.TryGetData(monster.AttackPattern1Id, out var blow))
            return;
        await Showing.OrWithout(async () =>
        {
            view.AnnounceAttack(Localizer.GetString(blow.Name), (float)time.TotalSeconds);
            await Stand(time, shown);
            view.Strike();
        });
    }

    /// <summary>One step of the entrance. It is over sooner if the player strikes.</summary>
    async Task Stand(TimeSpan time, CancellationToken shown)
    {
        var end = Frames.Current.Time + time;
        await Frames.Current.Delay(Glimpse, shown);
        await Frames.Current.WaitUntil(() => isHurried || Frames.Current.Time >= end, shown);
        isHurried = false;
    }

    Command OnHurry()
    {
        isHurried = true;
        return Command.None;
    }

    Command OnTap(World world, InGameTapRunner.TapMessage _)
    {
        if (Run.IsInProgress(world) && Run.Of(world).Enemy is { IsBoss: true, Spawned: false } boss && boss.Hp > 0)
        {
            isHurried = true;
            view.ShowMiss();
        }
        return Command.None;
    }
}
