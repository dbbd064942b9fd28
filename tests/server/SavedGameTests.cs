using Dapper;
using OSTREL.Server;

namespace Tests;

/// <summary>What a broken disk does to the saved game, and what is left of it.</summary>
public sealed class SavedGameTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("guild").FullName;

    string SavedGame => Path.Combine(folder, "guild.db");

    [Theory]
    [InlineData("no saved game")]
    [InlineData("cut")]
    [InlineData("a hole")]
    [InlineData("empty")]
    [InlineData("missing")]
    public void A_damaged_file_costs_what_came_after_the_last_copy(string damage)
    {
        var database = new Database(folder);
        Write(database, "before");
        database.KeepCopy();
        Write(database, "after");
        database.Close();
        Damage(damage);
        var broken = File.Exists(SavedGame) ? File.ReadAllBytes(SavedGame) : [];

        var restored = new Database(folder);
        Assert.True(restored.IsRestored);
        Assert.Equal(["before"], Read(restored));
        Assert.Equal(broken, SetAside().SelectMany(File.ReadAllBytes));
    }

    /// <summary>Somebody may be able to repair what the game cannot read.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void When_nothing_can_be_read_all_of_it_is_kept_until_the_player_begins_anew(bool hasCopy)
    {
        var database = new Database(folder);
        if (hasCopy)
            database.KeepCopy();
        database.Close();
        Damage("no saved game");
        if (hasCopy)
            File.Copy(SavedGame, Path.Combine(folder, "guild.earlier.db"), overwrite: true);

        for (var start = 0; start < 2; start++)
            Assert.Throws<InvalidDataException>(() => new Database(folder));
        database = new Database(folder, beginsAnew: true);
        Write(database, "anew");
        Assert.Equal(["anew"], Read(database));
        Assert.Equal(hasCopy ? 2 : 1, SetAside().Length);
        database.Close();
        Assert.Equal(["anew"], Read(new Database(folder)));
    }

    /// <summary>One was repaired and has its old name again. What is left still tells of the player.</summary>
    [Fact]
    public void Damaged_files_are_found_whichever_of_them_are_left()
    {
        for (var damage = 0; damage < 3; damage++)
        {
            File.WriteAllText(SavedGame, "damaged");
            DamagedFile.SetAside(SavedGame);
        }
        File.Delete(SetAside().Single(file => file.EndsWith("damaged.db")));
        Assert.True(DamagedFile.IsKept(SavedGame));
        DamagedFile.Forget(SavedGame);
        Assert.Empty(SetAside());
        Assert.False(DamagedFile.IsKept(SavedGame));
    }

    [Fact]
    public void The_copy_is_renewed_and_leaves_nothing_else_behind()
    {
        var database = new Database(folder);
        Write(database, "once");
        database.KeepCopy();
        Write(database, "twice");
        database.KeepCopy();
        database.Close();

        Assert.Equal(["once", "twice"], Read(new Database(folder)));
        Assert.All(Directory.GetFiles(folder), file => Assert.DoesNotContain(".new", file));
    }

    /// <summary>On a disk that is nearly full it would take the room that the game needs to save.</summary>
    [Fact]
    public void A_copy_that_fails_leaves_nothing_behind()
    {
        var database = new Database(folder);
        Directory.CreateDirectory(Path.Combine(folder, "guild.earlier.db"));
        Assert.ThrowsAny<SystemException>(database.KeepCopy);
        Assert.All(Directory.GetFiles(folder), file => Assert.DoesNotContain(".new", file));
    }

    [Fact]
    public void A_game_that_is_open_for_weeks_is_copied_every_day()
    {
        var (database, clock) = (new Database(folder), new Alarm());
        _ = database.KeepCopies(clock);
        var pauses = new List<double>();
        foreach (var address in new[] { "after an hour", "after a day", "after two" })
        {
            Write(database, address);
            pauses.Add(clock.Ring().TotalHours);
        }
        Assert.Equal([1, 24, 24], pauses);
        database.Close();
        Damage("missing");
        Assert.Equal(3, Read(new Database(folder)).Count());
    }

    [Fact]
    public void Whoever_plays_on_a_full_disk_is_told()
    {
        using var stage = new ServerStage();
        Fill(stage.Database);
        for (var guest = 0; guest < 20; guest++)
            if (stage.Ask(() => ApiList.GuestAuth("", "", "", "", default)) is { IsSuccessful: false } refused)
            {
                Assert.Equal("9011", refused.ToErrorResult().ErrorCode);
                return;
            }
        Assert.Fail("There is still room.");
    }

    public void Dispose() => Directory.Delete(folder, recursive: true);

    void Damage(string damage)
    {
        if (damage == "missing")
        {
            File.Delete(SavedGame);
            return;
        }
        using var file = File.OpenWrite(SavedGame);
        if (damage == "empty")
            file.SetLength(0);
        else if (damage == "cut")
            file.SetLength(file.Length / 2);
        else
        {
            file.Position = damage == "a hole" ? 4096 : 0;
            file.Write(new byte[damage == "a hole" ? file.Length - 8192 : 4096]);
        }
    }

    string[] SetAside() => Directory.GetFiles(folder, "*damaged*");

    static void Fill(Database database)
    {
        using var work = database.Begin(isWriting: true).Result;
        work.Db.Execute("PRAGMA max_page_count = 1"); // no more than there are
    }

    static void Write(Database database, string address)
    {
        using var work = database.Begin(isWriting: true).Result;
        work.Db.Execute(
            "INSERT INTO code (purpose, address, digest, sent_at, expires_at) VALUES ('', @address, '', '', '')",
            new { address });
        work.Commit();
    }

    static IEnumerable<string> Read(Database database)
    {
        using var work = database.Begin(isWriting: false).Result;
        return work.Db.Query<string>("SELECT address FROM code ORDER BY address");
    }

    /// <summary>A clock whose next alarm the test rings.</summary>
    sealed class Alarm : TimeProvider
    {
        (Action Ring, TimeSpan Pause) next;

        public TimeSpan Ring()
        {
            var (ring, pause) = next;
            ring();
            return pause;
        }

        public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period)
        {
            next = (() => callback(state), dueTime);
            return System.CreateTimer(_ => { }, null, Timeout.InfiniteTimeSpan, Timeout.InfiniteTimeSpan);
        }
    }
}
