/*
 * Times GuildReader.Read against a started RunStage, first without and then with a boss, and
 * yields a named figure for each case.
 */
using OSTREL.InGame;

namespace Bench;

public static class AdviceMeasurements
{
    /// <summary>What the adviser reads once a second while a boss is there, who may need every skill.</summary>
    [Measure("advice-read")]
    public static IEnumerable<Figure> Read()
    {
        // The method is an iterator, so the stage lives until the caller has finished or disposed
        // the enumeration.
        using var run = new RunStage();
        run.Save(
            """
            mp = 30;
            INSERT INTO user_dungeon_active_skill (user_dungeon_id, active_skill_id, level) VALUES (1, 1, 1), (1, 2, 1)
            """);
        run.Start();
        foreach (var isBoss in (bool[])[false, true])
        {
            run.Change((ref EnemyState enemy) => enemy.IsBoss = isBoss);
            var adviser = run.Look<AdviceRunner.State>();
            yield return run.Read(world => Measure.Time(() => GuildReader.Read(world, adviser), runs: 300)) with
            {
                Name = isBoss ? "advice-read-boss" : "advice-read",
            };
        }
    }
}
