using Dapper;
using OSTREL.InGame;

namespace Testing;

/// <summary>
/// Somebody who ends the game whenever he draws a skill, in the hope of a better one: at any moment from the press of
/// the button until he has decided.
/// </summary>
sealed class DrawTrial(int seed)
{
    readonly Random chance = new(seed);

    /// <returns>How often he found the same skill again, paid for once, or none that he had not paid for.</returns>
    public int Play(int times)
    {
        using var first = new CareStage();
        var (stage, right) = (first, 0);
        for (var time = 0; time < times; time++)
        {
            stage.Run.Write(db => db.Execute("UPDATE user_item SET num = 9; UPDATE user_point SET balance = '50'"));
            stage.Refresh();
            stage.OpenSheet().Tap("Change 1");
            stage.Run.PlayUntil(() => stage.Run.Screen.Shows("Draw"));
            stage.Run.Step(3);
            stage.Run.Screen.Tap("Draw");
            stage.Run.Step(2 + chance.Next(12));

            var before = Drawn(stage);
            var isPaid = stage.Ut < 50;
            stage = new(killed: stage);
            if (isPaid)
            {
                stage.Run.PlayUntil(() => stage.Run.Screen.Shows("Keep the old one"));
                var now = stage.Run.Look<AdventurerSkillReplaceRunner.SkillResultState>().Drawn;
                right += (now.Id, now.BaseEffectParam) == before && stage.Ut == 45 && stage.Count(505) == 8 ? 1 : 0;
                stage.Tap("Keep the old one");
                stage.Run.PlayUntil(() => IsAlone(stage.Run.Screen));
            }
            else
                right += before == default && stage.Count(505) == 9 ? 1 : 0;
        }
        if (stage != first)
            stage.Dispose();
        return right;
    }

    /// <summary>Whoever has been away for long is welcomed back as well.</summary>
    static bool IsAlone(Screen screen)
    {
        if (screen.Shows("On we go"))
            screen.Tap("On we go");
        return screen.Windows.Count == 0;
    }

    static (uint, double) Drawn(CareStage stage) => (
        stage.Run.Saved<uint>("ifnull(max(id), 0)", "passive_skill_draw WHERE is_open"),
        stage.Run.Saved<double>("ifnull(max(base_effect_param), 0)", "passive_skill_draw WHERE is_open"));
}
