/*
 * Carries the player's dungeon runs and filters them by the open period of their dungeon, looked
 * up in the master data.
 */
using Newtonsoft.Json;
using OSTREL.Common;
using OSTREL.Database;
using OSTREL.Database.Master;

namespace OSTREL.Api;

public sealed record GetUserDungeonResponse
{
    [JsonProperty("user_dungeons")] public UserDungeonData[] UserDungeons { get; init; } = [];

    public bool IsNullOrEmptyUserDungeonData() => UserDungeons.Length == 0;

    /// <summary>The runs in dungeons that are open now.</summary>
    public UserDungeonData[] CurrentUserDungeonsData()
    {
        var now = GameTimer.Now;
        // Both ends count. The bounds go to UTC first because comparing DateTime values ignores
        // their kind.
        return
        [
            .. UserDungeons.Where(row => MasterData.Dungeon.GetData(row.DungeonId) is var dungeon
                && dungeon.StartAt.ToUniversalTime() <= now && now <= dungeon.EndAt.ToUniversalTime()),
        ];
    }
}
