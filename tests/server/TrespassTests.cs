using System.Reflection;
using Dapper;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Tests;

/// <summary>Somebody knocks at every door there is, with the numbers of somebody else's belongings.</summary>
public sealed class TrespassTests : IDisposable
{
    readonly ServerStage stage = new();

    /// <summary>All but the tables, which are everybody's, and the developers' own, which are not there.</summary>
    static readonly ApiOperation[] Doors =
    [
        .. ApiTable.All.Where(operation =>
            operation.Reply != typeof(string) && !operation.Route.StartsWith("debug/")),
    ];

    [Fact]
    public async Task No_operation_shows_or_changes_the_guild_of_somebody_else()
    {
        await stage.NewClient().Start();
        stage.Write(
            """
            UPDATE user SET name = 'Olga';
            UPDATE user_adventurer SET name = 'Olga';
            UPDATE user_dungeon SET gold = '1e12', ap = '1e12', skill_point = 100, current_floor = 3,
                deepest_reach_floor = 3;
            INSERT INTO user_item (id, user_id, item_id, num) VALUES (1, 1, 401, 5);
            INSERT INTO user_item_box (id, user_id, item_box_id) VALUES (1, 1, 1);
            INSERT INTO user_dungeon_active_skill (id, user_dungeon_id, active_skill_id, level) VALUES (1, 1, 1, 1);
            INSERT INTO user_dungeon_legacy_item (id, user_dungeon_id, legacy_item_id) VALUES (1, 1, 1);
            INSERT INTO user_dungeon_mimic (id, user_dungeon_id, mimic_id) VALUES (1, 1, 1);
            INSERT INTO user_party_preset (id, user_id, preset_num, name, user_party_preset_slots)
                VALUES (1, 1, 1, 'Olga', '[]');
            """);
        var before = Belongings(owner: 1);

        var stranger = stage.NewClient();
        await stranger.Start();
        stage.Write("INSERT INTO user_point VALUES (2, 'ut', '1000')");
        foreach (var run in (int[])[1, 2]) // Olga's, then the stranger's own
            foreach (var operation in Doors)
            {
                var reply = await Knock(stranger, operation, run);
                Assert.DoesNotContain("Olga", reply.Text);
                Assert.Equal((operation.Name, before), (operation.Name, Belongings(owner: 1)));
            }
    }

    [Fact]
    public async Task Whoever_has_not_signed_in_gets_nowhere()
    {
        var nobody = stage.NewClient();
        foreach (var operation in Doors.Where(one => !one.IsOpen && !one.Path.StartsWith("auth/")))
            Assert.Equal((operation.Name, "9001"), (operation.Name, (await Knock(nobody, operation)).Code));
    }

    public void Dispose() => stage.Dispose();

    /// <summary>Every number in the path and in the body is a 1, which is the first player's.</summary>
    /// <param name="run">Unless the path names another one.</param>
    static Task<PlainClient.Reply> Knock(PlainClient player, ApiOperation operation, int run = 1)
    {
        var isOfRun = operation.Path.Contains("/dungeons/{0}");
        var path = string.Format(operation.Path, isOfRun ? run : 1, 1).TrimStart('/');
        var body = operation.Body is { } type ? One(type).ToString() : null;
        var hash = operation.IsSecure
            ? ApiHashHelper.GetRequestHash(body!, ApiHashHelper.GetHashCount((uint)run), player.ReportToken)
            : ApiHashHelper.GetRequestHash();
        return player.Send(new(operation.Method), path, body, hash);
    }

    static JToken One(Type type) =>
        Nullable.GetUnderlyingType(type) is { } inner ? One(inner)
        : type == typeof(string) || type == typeof(LargeNumber) ? "1"
        : type == typeof(DateTime) ? DateTime.UnixEpoch
        : type.IsPrimitive || type.IsEnum || type == typeof(decimal) || type == typeof(object) ? 1
        : type.IsArray ? new JArray(One(type.GetElementType()!))
        : new JObject(type.GetProperties().Select(property => new JProperty(
            property.GetCustomAttribute<JsonPropertyAttribute>()?.PropertyName ?? property.Name,
            One(property.PropertyType))));

    /// <summary>Every row that names him or one of his runs.</summary>
    string Belongings(int owner)
    {
        using var work = stage.Database.Begin(isWriting: false).Result;
        var columns = work.Db.Query<(string Table, string Column)>(
            """
            SELECT m.name, c.name FROM sqlite_master m, pragma_table_info(m.name) c
            WHERE m.type = 'table' AND c.name IN ('user_id', 'user_dungeon_id')
            """);
        return string.Join('\n', columns.SelectMany(place => work.Db.Query(
            $"""
            SELECT * FROM {place.Table} WHERE {place.Column} IN
                ({(place.Column == "user_id" ? "@owner" : "SELECT id FROM user_dungeon WHERE user_id = @owner")})
            """,
            new { owner })));
    }
}
