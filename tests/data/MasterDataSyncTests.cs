using Loomwork;

namespace Tests;

public sealed class MasterDataSyncTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory().FullName;
    readonly Frames frames = new();
    readonly List<string> asked = [];
    readonly Dictionary<string, uint> versions = new()
    {
        ["floors"] = 3, ["monsters"] = 1, ["localizations"] = 1, ["event_rankings"] = 1, ["event_ranking_rewards"] = 1,
    };
    string? refused;

    [Fact]
    public void Only_what_the_server_has_changed_is_asked_for()
    {
        Assert.True(Start());
        Assert.Equal(["event_rankings", "event_ranking_rewards", "floors", "localizations", "monsters"], asked);
        Assert.True(Start());
        Assert.Empty(asked);
        Assert.Equal(7u, MasterData.Floor.FirstData.Id);

        versions["floors"]++;
        Assert.True(Start());
        Assert.Equal(["floors"], asked);

        Assert.True(Start(language: "japanese"));
        Assert.Equal(["localizations"], asked);
    }

    [Theory]
    [InlineData("cut short")]
    [InlineData("one letter changed")]
    [InlineData("emptied")]
    [InlineData("another table's")]
    [InlineData("deleted")]
    public void A_file_that_is_not_as_it_was_written_is_downloaded_again(string damage)
    {
        Start();
        var files = Directory.GetFiles(folder).Where(file => !file.EndsWith("registry")).ToArray();
        var texts = Array.ConvertAll(files, File.ReadAllText);
        for (var i = 0; i < files.Length; i++)
            if (damage == "deleted")
                File.Delete(files[i]);
            else
                File.WriteAllText(files[i], damage switch
                {
                    "cut short" => texts[i][..^5],
                    "one letter changed" => (texts[i][0] == 'A' ? 'B' : 'A') + texts[i][1..],
                    "another table's" => texts[(i + 1) % texts.Length],
                    _ => "",
                });

        Assert.True(Start());
        Assert.Equal(versions.Count, asked.Count);
        Assert.Equal(7u, MasterData.Floor.FirstData.Id);
        Assert.True(Start());
        Assert.Empty(asked);
    }

    [Theory]
    [InlineData("")]
    [InlineData("{\"Entries\":")]
    [InlineData("{\"Entries\":null}")]
    [InlineData("[1, 2]")]
    public void Without_a_readable_register_everything_comes_anew(string register)
    {
        Start();
        File.WriteAllText(Path.Combine(folder, "mst_registry"), register);
        Assert.True(Start());
        Assert.Equal(versions.Count, asked.Count);
    }

    [Fact]
    public void A_refused_table_keeps_its_rows_and_does_not_stop_the_others()
    {
        Start();
        versions["floors"]++;
        versions["monsters"]++;
        refused = "floors";
        Assert.False(Start(newGame: false));
        Assert.Equal(["floors", "monsters"], asked);
        Assert.Equal(7u, MasterData.Floor.FirstData.Id);

        // Without the rankings nobody knows which of their rewards to ask for.
        versions["event_rankings"]++;
        refused = "event_rankings";
        Assert.False(Start());
        Assert.Equal(["event_rankings"], asked);
    }

    public void Dispose() => Directory.Delete(folder, recursive: true);

    bool Start(string language = "english", bool newGame = true)
    {
        if (newGame)
            GameContext.Current = new();
        asked.Clear();
        var sync = new MasterDataSync(new(folder), versions.GetValueOrDefault, (table, _) =>
        {
            asked.Add(table.Name);
            return Task.FromResult(table.Name == refused ? null : $$"""{"{{table.Name}}":[{"id":7}]}""");
        });

        var outside = SynchronizationContext.Current;
        SynchronizationContext.SetSynchronizationContext(frames);
        var tables = MasterData.Tables.Where(table => versions.ContainsKey(table.Name));
        var bringing = sync.SyncAndUpdateRegistry(tables, language, default);
        SynchronizationContext.SetSynchronizationContext(outside);
        while (!bringing.IsCompleted)
            frames.Step();
        return bringing.GetAwaiter().GetResult();
    }
}
