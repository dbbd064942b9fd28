namespace OSTREL.InGame;

/// <summary>
/// Says one sentence about whoever the party meets for the first time, and about rare guests each time. Only silence is
/// filled: tasks and all other words are worth more.
/// </summary>
public sealed class FirstSightRunner(InGameLayout layout) : IInGameRunner
{
    public InGameOrder Order => InGameOrder.Enemy;

    public Updater GetUpdater() => Updater.CaseOf<InGameEnemyRunner.SpawnedMessage>(OnSpawned);

    public static string WordsOf(MonsterData monster) => Localizer.GetString(monster.Name.Replace("_NAME", "_TEXT"));

    Command OnSpawned(World world, InGameEnemyRunner.SpawnedMessage _)
    {
        var run = Run.Of(world);
        // The first room belongs to the first lesson.
        if (run.RoomTotal <= 1 || !MasterData.Monster.TryGetData(run.Enemy.Id, out var monster))
            return Command.None;
        var isRare = MasterData.MonsterGroup.GetAll()
            .Any(group => group.Monsters.Any(member => member.IsRare && member.Id == monster.Id));
        return Render.Just(_ => Introduce(monster, isRare));
    }

    public void Introduce(MonsterData monster, bool isRare)
    {
        var speech = layout.Speech;
        var key = InGameContents.GetHasMetKey(monster.Id);
        if (!speech.IsQuiet || !isRare && Preferences.GetInt(key) != 0)
            return;
        Preferences.SetInt(key, 1);
        speech.Say(new(isRare ? "star" : "eye", WordsOf(monster), Localizer.GetString(monster.Name))
        {
            Turn = Saying.Rank.Remark, Colour = isRare ? Skin.Violet.Low : null, IsOver = () => speech.HasTask,
        });
    }
}
