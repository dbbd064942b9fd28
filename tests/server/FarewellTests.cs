using Dapper;
using Microsoft.Data.Sqlite;

namespace Tests;

/// <summary>Fills whatever tables there are, so that new ones count by themselves.</summary>
public sealed class FarewellTests : IDisposable
{
    sealed record Column(string Name, string Type, bool IsKey, string? Parent);

    readonly ServerStage stage = new();
    string code = "";

    [Fact]
    public void A_deleted_account_is_gone_from_every_table_and_file_and_others_stay()
    {
        stage.Mailbox.Delivered += letter => code = letter.Code;
        var friend = stage.SignIn().Data;
        var guest = stage.SignIn().Data;
        var (stays, goes) = (friend.UserId, guest.UserId);
        var rows = Fill(stays, goes);
        stage.Write("UPDATE session SET expires_at = '2027-01-01T00:00:00Z'"); // or the clock seems to have been ahead
        Assert.Contains("user_item", rows[goes].Keys);
        foreach (var file in (string[])["guild.damaged.db", "guild.damaged-2.db-wal"])
            File.WriteAllText(Path.Combine(stage.Folder, file), "unreadable");

        Leave(guest.UserHash); // one of the rows is a later sign-in

        Assert.Empty(rows[goes].Where(row => IsThere(row.Key, row.Value)).Select(row => row.Key));
        Assert.Empty(rows[stays].Where(row => !IsThere(row.Key, row.Value)).Select(row => row.Key));
        Assert.Equal(0, stage.Saved<int>("SELECT count(*) FROM code"));
        Assert.True(IsInFiles($"mark{stays}"));
        Assert.False(IsInFiles($"mark{goes}"));
        Assert.True(IsInFiles("unreadable")); // and may be his who stays

        Leave(friend.UserHash);
        Assert.False(IsInFiles("unreadable"));
    }

    public void Dispose() => stage.Dispose();

    void Leave(string guest)
    {
        stage.SignIn(guest);
        stage.Ask<DeletionCodeResponse>(() => ApiList.SendDeletionCode("en", default));
        stage.Ask<EmptyResponse>(() => ApiList.DeleteAccount("", code, default));
    }

    bool IsInFiles(string text) => Directory.GetFiles(stage.Folder).Any(path =>
    {
        using var file = new StreamReader(new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.ReadWrite));
        return file.ReadToEnd().Contains(text);
    });

    bool IsThere(string table, long row) =>
        stage.Saved<int>($"SELECT count(*) FROM {table} WHERE rowid = {row}") == 1;

    /// <summary>One row for each player in every table that hangs on him, directly or by another one.</summary>
    Dictionary<uint, Dictionary<string, long>> Fill(params uint[] players)
    {
        using var work = stage.Database.Begin(isWriting: true).Result;
        var db = work.Db;
        var rest = db.Query<string>(
            "SELECT name FROM sqlite_schema WHERE type = 'table' AND name NOT LIKE 'sqlite_%' AND name <> 'user'")
            .ToDictionary(name => name, name => Columns(db, name));
        var filled = players.ToDictionary(
            player => player, player => new Dictionary<string, long> { ["user"] = player });
        while (rest.FirstOrDefault(table => table.Value.Any(column => column.Parent is not null)
            && table.Value.All(column => column.Parent is null || filled[players[0]].ContainsKey(column.Parent)))
            is { Key: { } name, Value: var columns })
        {
            foreach (var player in players)
            {
                var values = columns.Where(column => !column.IsKey).Select(column =>
                    column.Parent is { } parent ? $"{filled[player][parent]}"
                    : column.Type == "TEXT" ? $"'mark{player}'"
                    : $"{9000 + player}");
                var names = columns.Where(column => !column.IsKey).Select(column => column.Name);
                db.Execute(
                    $"INSERT INTO {name} ({string.Join(',', names)}) VALUES ({string.Join(',', values)})");
                filled[player][name] = db.ExecuteScalar<long>("SELECT last_insert_rowid()");
            }
            rest.Remove(name);
        }
        work.Commit();
        return filled;
    }

    static Column[] Columns(SqliteConnection db, string table)
    {
        var parents = db.Query<(string From, string Table)>(
            $"SELECT \"from\", \"table\" FROM pragma_foreign_key_list('{table}')")
            .ToDictionary(key => key.From, key => key.Table);
        return
        [
            .. db.Query<(string Name, string Type, long Key)>(
                $"SELECT name, type, pk FROM pragma_table_info('{table}')")
                .Select(column => new Column(
                    column.Name, column.Type, column is { Name: "id", Key: 1 },
                    parents.GetValueOrDefault(column.Name))),
        ];
    }
}
