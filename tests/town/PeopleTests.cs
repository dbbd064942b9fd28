using Dapper;
using OSTREL.Database;

namespace Tests;

/// <summary>Who comes to the guild and who leaves it, as the player does it in town.</summary>
public sealed class PeopleTests : IDisposable
{
    readonly Line line = new();
    readonly HallStage hall;
    readonly UserAdventurerData[] people;

    public PeopleTests()
    {
        hall = new(line);
        people = [.. SampleGuild.Create(40)];
        hall.Write(db =>
        {
            SampleGuild.Join(db, people);
            db.Execute("""
                INSERT INTO user_item (user_id, item_id, num) VALUES (1, 201, 1);
                INSERT OR REPLACE INTO user_point VALUES (1, 'ut', '15')
                """);
        });
        hall.Start().Play(1);
    }

    public void Dispose() => hall.Dispose();

    [Fact]
    public void Two_write_a_letter_and_somebody_new_reads_it()
    {
        UserAdventurerData[] writers = [.. people.Where(person => person.GetCanMating()).Take(3)];
        hall.Go("Recruits");
        Tap("Who writes?");
        Assert.False(hall.Screen.Shows(people.First(person => !person.GetCanMating()).Name));
        foreach (var writer in writers) // the third takes the place of the second
            Tap(writer.Name);
        Tap("Send the letter");
        Tap("OK");
        Assert.Equal(0, hall.Saved<int>("num", "user_item WHERE item_id = 201"));
        Assert.Equal(2, hall.Saved<int>($"sum(introduction_num) - {writers[0].introductionNum + writers[2].introductionNum}",
            $"user_adventurer WHERE id IN ({writers[0].Id}, {writers[2].Id})"));
        hall.PlayUntil(() => hall.Screen.Shows("Veterans' List"));
    }

    void Tap(string what)
    {
        hall.PlayUntil(() => hall.Screen.Shows(what));
        hall.Screen.Tap(what);
        hall.Play(1);
    }
}
