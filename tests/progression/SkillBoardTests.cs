using Dapper;
using OSTREL.InGame;

namespace Tests;

/// <summary>Planning, buying and clearing rooms, with the real server behind it.</summary>
public sealed class SkillBoardTests
{
    [Fact]
    public void Rooms_are_planned_bought_and_cleared_again()
    {
        using var stage = Open(points: 8, ut: 15);
        void Press(params string[] buttons)
        {
            foreach (var button in buttons)
            {
                stage.Run.Step(3);
                stage.Run.Screen.Tap(button);
            }
            stage.Run.Step(3);
        }

        Press("plus", "minus");
        Assert.Equal((8, "0/10"), (stage.Player.SkillPoint, SavedLevel(stage)));

        Press("Furnish"); // without a plan that is the next level
        stage.Run.PlayUntil(() => stage.Player.SkillPoint == 7);
        // The next two levels cost 2 + 4; a fourth would cost more than is left.
        Press("plus", "plus", "plus", "Furnish");
        stage.Run.PlayUntil(() => stage.Player.SkillPoint == 1);
        Assert.Equal((1, "3/10"), (stage.Run.Saved<int>("skill_point"), SavedLevel(stage)));
        Assert.Equal(
            MasterData.SkillBoardLevels.GetLevelData(1, 3).EffectParam1,
            $"{(double)stage.Run.Rules.BoardValues.Get(OSTREL.Common.SkillEffectType.all_adventurer_damage, 1):G3}");

        stage.Run.Step(2);
        stage.Run.Screen.Tap("Clear all");
        stage.Run.PlayUntil(() => stage.Run.Screen.Shows("OK"));
        stage.Run.Play(0.5f);
        stage.Run.Screen.Tap("OK");
        stage.Run.PlayUntil(() => stage.Player.SkillPoint == 8);
        Assert.Equal((8, "0/10"), (stage.Run.Saved<int>("skill_point"), SavedLevel(stage)));
    }

    [Fact]
    public void Nobody_leaves_a_plan_behind_without_being_asked()
    {
        using var stage = Open(points: 8, ut: 0);
        stage.Run.Screen.Tap("plus");
        stage.Run.Step(2);
        stage.Run.Screen.Tap("Close");
        stage.Run.Play(0.5f);
        Assert.Equal(2, stage.Run.Screen.Windows.Count);
        stage.Run.Screen.Tap("Cancel");
        stage.Run.Play(0.5f);
        stage.Run.Screen.Tap("Revert");
        stage.Run.Step(2);
        stage.Run.Screen.Tap("Close");
        stage.Run.Play(0.5f);
        Assert.Empty(stage.Run.Screen.Windows);
    }

    [Fact]
    public void Whoever_opens_the_board_sees_what_his_points_buy()
    {
        using var stage = Open(points: 1, ut: 0, rows: "(1, 1, 3)");
        stage.Run.Screen.Tap("Learn");
        stage.Run.PlayUntil(() => stage.Player.SkillPoint == 0);
    }

    [Fact]
    public void Whoever_brings_points_home_chooses_the_room_that_grows()
    {
        using var stage = OpenChoice();
        stage.Run.Screen.Tap("Follow 2");
        stage.Run.PlayUntil(() => stage.Player.SkillPoint == 3); // three levels cost 1 + 2 + 4
        Assert.Equal(1.95, (double)stage.Run.Rules.BoardValues.Get(OSTREL.Common.SkillEffectType.all_gold, 1), 5);
        Assert.Empty(stage.Run.Screen.Windows);
    }

    [Picture("skill-board-choice")]
    static Screen Choice() => OpenChoice().Run.Screen;

    static TownStage OpenChoice() => Open(points: 10, ut: 0, rows: "(1, 1, 2)", isChoice: true);

    [Picture("skill-board")]
    static Screen Picture()
    {
        var stage = Open(
            points: 9, ut: 15, rows: "(1, 1, 10), (1, 2, 4), (1, 3, 6), (1, 4, 1), (1, 5, 2)");
        stage.Run.Send(new InGameSkillBoardRunner.SelectedMsg(5));
        stage.Run.Send(new InGameSkillBoardRunner.MinusAndPlusMsg(IsPlus: true));
        stage.Run.Play(0.5f);
        return stage.Run.Screen;
    }

    [Picture("skill-board-first")]
    static Screen First() => Open(points: 9, ut: 0).Run.Screen;

    static string SavedLevel(TownStage stage) =>
        $"{stage.Run.Saved<int>("ifnull(max(level), 0)", table: "user_dungeon_skillboard")}/10";

    static TownStage Open(int points, int ut, string rows = "", bool isChoice = false)
    {
        var stage = new TownStage(
            $"skill_point = {points}, deepest_reach_floor = 4", write: db =>
            {
                db.Execute("INSERT OR REPLACE INTO user_point VALUES (1, 'ut', @ut)", new { ut = $"{ut}" });
                if (rows != "")
                    db.Execute(
                        $"INSERT INTO user_dungeon_skillboard (user_dungeon_id, skillboard_id, level) VALUES {rows}");
            });
        if (isChoice)
            stage.Run.Send(new InGameSkillBoardRunner.ChooseMsg());
        else
            stage.Run.Send(new InGameSkillBoardRunner.OpenMsg());
        stage.Run.PlayUntil(() => stage.Run.Screen.Windows.Count > 0);
        stage.Run.Play(0.5f);
        return stage;
    }
}
