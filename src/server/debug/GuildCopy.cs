using System.Text;
using Dapper;
using Newtonsoft.Json;

namespace OSTREL.Server;

using Row = IDictionary<string, object?>;

/// <summary>A guild as text, to be looked into or sent to a colleague, and a new account with such a guild.</summary>
static class GuildCopy
{
    /// <summary>
    /// Tables that are left out: they prove who somebody is, belong to the market as well, or name people by ids that
    /// are no links.
    /// </summary>
    static readonly string[] Left =
    [
        "session", "user_wallet", "user_party_preset", "market_product", "market_trade", "user_favorite_market_product",
    ];

    static readonly string[] UserTraits =
        ["name", "tutorial_end", "current_tutorial_id", "entered_dungeon_id", "beginner_mission_end"];

    /// <param name="Owner">The column that says to whose row it belongs, and the table of that row.</param>
    /// <param name="Links">All columns that hold ids of other tables.</param>
    sealed record Table(string Name, (string Column, string Table) Owner, Dictionary<string, string> Links);

    sealed record Link
    {
        public string Table { get; init; } = "";
        public string From { get; init; } = "";
        public string On_Delete { get; init; } = "";
    }

    public static DebugAPIConvertUserResponse Write(Call call)
    {
        var rows = new Dictionary<string, Row[]> { ["user"] = Read(call, "user", "id", [call.Player]) };
        foreach (var (name, owner, _) in Tables(call))
            rows[name] = Read(call, name, owner.Column, rows[owner.Table].Select(row => Convert.ToInt64(row["id"])));
        rows["user"] = [UserTraits.ToDictionary(trait => trait, trait => rows["user"][0][trait])];
        return new() { ConvertJsonBase64 = Convert.ToBase64String(Encoding.UTF8.GetBytes(Json.Write(rows))) };
    }

    public static DebugAPIImportUserResponse Read(Call call)
    {
        var rows = Unpack(call.Read<DebugAPIImportUserRequest>().ImportJsonBase64 ?? "");
        Reasons.UnreadableBody.Unless(rows.GetValueOrDefault("user") is [var user] && UserTraits.All(user.ContainsKey));

        var (email, password) = ($"copy-{Session.Secret()[..8]}@example.com", Session.Secret()[..16]);
        var player = Account.Add(call);
        Account.SetEmail(call, player, email, Passwords.Hash(password));
        foreach (var trait in UserTraits)
            call.Db.Execute(
                $"UPDATE user SET {trait} = @value WHERE id = @player", new { player, value = rows["user"][0][trait] });

        // Every row gets an id of its own, and whoever meant the old one means the new one.
        var ids = new Dictionary<(string Table, long Id), long>();
        foreach (var table in Tables(call))
            Add(call, table, rows.GetValueOrDefault(table.Name, []), player, ids);
        return new() { Email = email, Password = password };
    }

    static void Add(Call call, Table table, Row[] rows, uint player, Dictionary<(string, long), long> ids)
    {
        // A copy from before the last migration lacks some columns.
        var columns = call.Db.Query<string>("SELECT name FROM pragma_table_info(@Name)", new { table.Name })
            .Where(column => column != "id" && rows.FirstOrDefault()?.ContainsKey(column) == true).ToArray();
        var insertion =
            $"""
            INSERT INTO {table.Name} ({string.Join(", ", columns)}) VALUES (@{string.Join(", @", columns)})
            RETURNING rowid
            """;
        foreach (var row in rows)
        {
            var values = new DynamicParameters();
            foreach (var column in columns)
                values.Add(column, row[column] is not { } value || !table.Links.TryGetValue(column, out var other)
                    ? row[column]
                    : other == "user" ? player : ids[(other, Convert.ToInt64(value))]);
            var added = call.Db.ExecuteScalar<long>(insertion, values);
            if (row.TryGetValue("id", out var before))
                ids[(table.Name, Convert.ToInt64(before))] = added;
        }
    }

    /// <summary>All that goes when the player goes, in the order in which it can be made.</summary>
    static List<Table> Tables(Call call)
    {
        var tables = new List<Table>();
        foreach (var name in call.Db.Query<string>(
            "SELECT name FROM sqlite_schema WHERE type = 'table' ORDER BY rowid"))
        {
            var links = call.Db.Query<Link>(
                """SELECT "table", "from", on_delete FROM pragma_foreign_key_list(@name)""", new { name }).ToArray();
            var owner = links.LastOrDefault(link => link.On_Delete == "CASCADE"
                && (link.Table == "user" || tables.Exists(table => table.Name == link.Table)));
            if (owner is not null && !Left.Contains(name))
                tables.Add(new(
                    name, (owner.From, owner.Table), links.ToDictionary(link => link.From, link => link.Table)));
        }
        return tables;
    }

    static Row[] Read(Call call, string table, string column, IEnumerable<long> ids) =>
    [
        .. call.Db.Query(
            $"SELECT * FROM {table} WHERE {column} IN (SELECT value FROM json_each(@ids))",
            new { ids = $"[{string.Join(',', ids)}]" }).Select(row => (Row)row),
    ];

    static Dictionary<string, Row[]> Unpack(string text)
    {
        try
        {
            // Moments are text here, as they are in the file.
            return JsonConvert.DeserializeObject<Dictionary<string, Dictionary<string, object?>[]>>(
                Encoding.UTF8.GetString(Convert.FromBase64String(text)),
                new JsonSerializerSettings { DateParseHandling = DateParseHandling.None })
                ?.ToDictionary(table => table.Key, table => (Row[])table.Value) ?? [];
        }
        catch (Exception fault) when (fault is FormatException or JsonException)
        {
            throw new Refusal(Reasons.UnreadableBody);
        }
    }
}
