/*
 * Builds the server calls for a dungeon run: entering, advancing a floor, reporting, collecting
 * the idle reward and recovering MP. Each method only picks a row of ApiTable and hands it to
 * Call, whose task it returns as it is. An id of the user dungeon goes in the argument list, while
 * DungeonEnter, which has no run yet to name, sends the dungeon's own id in the body.
 */
namespace OSTREL.Api;

public abstract partial class ApiList
{
    public static Task<ApiResult> GetUserDungeon(CancellationToken ct) => Call(ApiTable.GetUserDungeon, ct);

    public static Task<ApiResult> DungeonEnter(int dungeonId, CancellationToken ct) =>
        Call(ApiTable.DungeonEnter, ct, body: new DungeonEnterRequest { DungeonId = dungeonId });

    public static Task<ApiResult> PlayerFloorAdvance(
        uint userDungeonId, PlayerFloorAdvanceRequest postData, CancellationToken ct) =>
        Call(ApiTable.PlayerFloorAdvance, ct, [userDungeonId], body: postData);

    /// <summary>
    /// Reports the run. What is sent is the run of the moment when the call's turn comes: see
    /// <see cref="WebRequest.GetUpdateDungeonRequestEvent"/>.
    /// </summary>
    public static Task<ApiResult> UpdateDungeon(
        string callerName, uint userDungeonId, UpdateDungeonRequest postData, CancellationToken ct)
    {
        // Writes into the caller's object, so a request shared between two reports would carry the
        // name set last. The name goes to Call separately as well, and both must agree.
        postData.CallerName = callerName;
        return Call(ApiTable.UpdateDungeon, ct, [userDungeonId], body: postData, callerName: callerName);
    }

    public static Task<ApiResult> UpdateUserDungeon(CancellationToken ct, uint userDungeonId) =>
        Call(ApiTable.UpdateUserDungeon, ct, [userDungeonId]);

    public static Task<ApiResult> IdleRewardReceive(uint userDungeonId, CancellationToken ct) =>
        Call(ApiTable.IdleRewardReceive, ct, [userDungeonId]);

    /// <param name="dungeonId">The user dungeon's id.</param>
    public static Task<ApiResult> MpRecover(uint userItemId, uint dungeonId, CancellationToken ct) =>
        Call(ApiTable.MpRecover, ct, [dungeonId], body: new MpRecoverRequestData { UserItemId = userItemId });

    public static Task<ApiResult> GetUserDungeonManagements(CancellationToken ct) =>
        Call(ApiTable.GetUserDungeonManagements, ct);
}
