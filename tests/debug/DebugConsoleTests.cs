using Dapper;
using OSTREL.DEBUG;
using OSTREL.InGame;
using OSTREL.Server;

namespace Tests;

/// <summary>The developers' console, as its rows are read, stepped and switched.</summary>
public sealed class DebugConsoleTests
{
    [Fact]
    public void Nothing_of_it_is_in_a_players_programs()
    {
        static IEnumerable<string?> TypesBeside(Type one) =>
            one.Assembly.GetTypes().Where(type => type.Namespace?.StartsWith("OSTREL") == true)
                .Select(type => type.FullName);

        var tools = TypesBeside(typeof(DebugConsole)).ToArray();
        Assert.Contains(typeof(DebugEndpoints).FullName, tools);
        Assert.Empty(tools.Intersect(TypesBeside(typeof(Game)).Concat(TypesBeside(typeof(GameServer)))));
    }

    [Fact]
    public async Task A_letter_opens_it_and_the_run_goes_on_where_it_says()
    {
        using var game = await GameDriver.StartForDevelopers();
        await Newcomer.Begin(game);
        await game.Type("d");
        await game.Tap("Floor text");
        await game.Type("30");
        await game.Tap("Change the run");
        await game.WaitUntil(() => game.Shows("Floor 30"), "the run goes on at floor 30");
        Assert.Equal(0, await game.Close());
    }

    [Fact]
    public void Steps_beyond_the_last_fighter_lead_to_the_first_and_back()
    {
        var options = new DebugConsoleOptions();
        var order = Row<DebugNumber>(options, "SelectCharacterOrder");
        var places = ((int[])[-1, -1, +1, +1]).Select(step =>
        {
            order.Step(step);
            return order.Read();
        });
        Assert.Equal([6, 5, 6, 1], places);

        Row<DebugChoice>(options, "Job").Write(4); // behind a gap in the numbers
        Assert.Equal(
            "Order:1,Race:human,Sex:male,Job:bis,Head:1,Body:1,Face:1,Weapon:1,HeadColor:0,BodyColor:0,FaceColor:1,"
            + "WeaponColor:0", $"{options.ModelChange}");
    }

    [Fact]
    public void Switches_of_one_effect_move_together_and_those_of_a_missing_one_stay_off()
    {
        using var thread = new ViewThread();
        RunValues.Now = new()
        {
            Rules = new() { BoardValues = EffectValues.None.With(SkillEffectType.bash_damage, 2) },
        };
        var options = new DebugConsoleOptions();
        Row<DebugSwitch>(options, "PS_bash_chance").Write(false);
        Row<DebugSwitch>(options, "PS_all_gold").Write(true);

        Assert.False(Row<DebugSwitch>(options, "PS_bash_damage").Read());
        Assert.False(Row<DebugSwitch>(options, "PS_all_gold").Read());
    }

    [Fact]
    public void What_is_switched_off_counts_for_nothing_until_it_is_on_again()
    {
        using var run = new RunStage([.. InGameLifetimeScope.AllRunners, typeof(EffectSwitchRunner)]);
        run.Save("ap = '100'");
        run.Write(db => db.Execute(
            "INSERT INTO user_dungeon_legacy_item (id, user_dungeon_id, legacy_item_id, level) VALUES (1, 1, 1, 5)"));
        EffectSwitches.Now["Blaze"] = false; // the title has the console too
        run.Start();
        var before = run.Rules.AllDamage();

        EffectSwitches.Now[EffectSource.Relics] = false;
        run.Step(3);
        Assert.Equal(1, run.Rules.AllDamage());

        run.Send(new InGamePartyRunner.UpdateLegacyItemEffectMessage(IsSuccessful: true, LegacyMasterDataId: 1));
        run.Step(3);
        Assert.Equal(1, run.Rules.AllDamage());

        EffectSwitches.Now[EffectSource.Relics] = true;
        run.Step(3);
        Assert.Equal(before, run.Rules.AllDamage());
        Assert.NotEqual(1, before);
    }

    static T Row<T>(DebugConsoleOptions options, string name) where T : DebugRow =>
        DebugRow.Of(options).OfType<T>().Single(row => row.Name == name);
}
