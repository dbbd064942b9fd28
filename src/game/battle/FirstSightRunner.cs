namespace OSTREL.InGame;

/// <summary>
/// Says one sentence about whoever the party meets for the first time. Only silence is filled: tasks and all other words
/// are worth more. What helps against the first blow that a boss calls out cannot wait.
/// </summary>
public sealed class FirstSightRunner(InGameLayout layout) : IInGameRunner
{
    public InGameOrder Order => InGameOrder.Enemy;

    public Updater GetUpdater() => Updater.Batch(
        Updater.CaseOf<InGameEnemyRunner.SpawnedMessage>(OnSpawned),
        Updater.CaseOf<InGameEnemyRunner.BlowAnnouncedMessage>((_, _) => Render.Just(_ => ExplainBlow())));

    public static string WordsOf(MonsterData monster) => Localizer.GetString(monster.Name.Replace("_NAME", "_TEXT"));

    Command OnSpawned(World world, InGameEnemyRunner.SpawnedMessage _)
    {
        var run = Run.Of(world);
        // The first room belongs to the first lesson.
        if (run.RoomTotal <= 1 || !MasterData.Monster.TryGetData(run.Enemy.Id, out var monster))
            return Command.None;
        return Render.Just(_ => Introduce(monster));
    }

    public void Introduce(MonsterData monster)
    {
        var speech = layout.Speech;
        var key = InGameContents.GetHasMetKey(monster.Id);
        if (!speech.IsQuiet || Preferences.GetInt(key) != 0)
            return;
        Preferences.SetInt(key, 1);
        speech.Say(new("eye", WordsOf(monster), Localizer.GetString(monster.Name))
        {
            Turn = Saying.Rank.Remark, IsOver = () => speech.HasTask,
        });
    }

    public void ExplainBlow()
    {
        if (Preferences.GetInt(InGameContents.HAS_SEEN_BLOW) != 0)
            return;
        Preferences.SetInt(InGameContents.HAS_SEEN_BLOW, 1);
        layout.Speech.Say(new("boss", Localizer.GetString("INGAME_BOSS_BLOW")) { Turn = Saying.Rank.Urgent });
    }
}
