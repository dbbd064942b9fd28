namespace OSTREL.Api;

/// <summary>For developers. The server refuses all of it unless it was started for them.</summary>
public abstract partial class ApiList
{
    public static Task<ApiResult> UpdateUserDungeon(
        uint userDungeonId, (string Key, object? Value)[] contents, CancellationToken ct) =>
        Call(ApiTable.DebugUpdateUserDungeon, ct, body: new DebugAPIRequest
        {
            UtilitiesType = "update_user_dungeon", Contents = Fields(contents), UserDungeonId = userDungeonId,
        });

    public static Task<ApiResult> DebugUpdateUser((string Key, object? Value)[] contents, CancellationToken ct) =>
        Call(ApiTable.DebugUpdateUser, ct,
            body: new DebugAPIRequest { UtilitiesType = "update_user", Contents = Fields(contents) });

    public static Task<ApiResult> UpdateUserDungeonManagement(
        uint userDungeonId, uint userDungeonManagementId, (string Key, object? Value)[] contents,
        CancellationToken ct) =>
        Call(ApiTable.UpdateUserDungeonManagement, ct, body: new DebugAPIRequest
        {
            UtilitiesType = "update_user_dungeon_management", Contents = Fields(contents),
            UserDungeonId = userDungeonId, UserDungeonManagementId = userDungeonManagementId,
        });

    public static Task<ApiResult> UpdateUserUpdateAt(uint userDungeonId, DateTime dateTime, CancellationToken ct) =>
        Call(ApiTable.UpdateUserUpdateAt, ct, body: new DebugAPIRequest
        {
            UtilitiesType = "update_user_dungeon", UserDungeonId = userDungeonId,
            Contents = Fields([("updated_at", GameTimer.ToISOFormat(dateTime))]),
        });

    /// <summary>The time of the whole guild goes on from here.</summary>
    public static Task<ApiResult> SetServerTime(DateTime dateTime, CancellationToken ct) =>
        Call(ApiTable.UpdateUserUpdateAt, ct, body: new DebugAPIRequest
        {
            UtilitiesType = "update_server_time", Contents = Fields([("now", GameTimer.ToISOFormat(dateTime))]),
        });

    public static Task<ApiResult> AddUserItem(uint itemId, int itemNum, CancellationToken ct) =>
        AddUserItems([new() { ItemId = itemId, Num = itemNum }], ct);

    public static Task<ApiResult> AddUserItems(DebugAPIItemData[] items, CancellationToken ct) =>
        Call(ApiTable.AddUserItem, ct,
            body: new DebugAPIRequest { UtilitiesType = "add_user_items", Contents = items });

    public static Task<ApiResult> AddUserItemBoxs(uint itemId, int itemNum, CancellationToken ct) =>
        AddUserItemBoxes([new() { ItemBoxId = itemId, Num = itemNum }], ct);

    public static Task<ApiResult> AddUserItemBoxes(DebugAPIItemBoxData[] boxes, CancellationToken ct) =>
        Call(ApiTable.AddUserItemBoxs, ct,
            body: new DebugAPIRequest { UtilitiesType = "add_user_item_boxes", Contents = boxes });

    /// <param name="kind">"add_ut", "add_bt" or "add_gt".</param>
    public static Task<ApiResult> AddTokens(string kind, double value, CancellationToken ct) =>
        Call(ApiTable.AddBT, ct, body: new DebugAPIAddBT { UtilitiesType = kind, Value = value });

    public static Task<ApiResult> AddUT(uint userDungeonId, CancellationToken ct, double value = 1e-7) =>
        Call(ApiTable.AddUT, ct,
            body: new DebugAPIAddUT { UtilitiesType = "add_ut", Value = value, UserDungeonId = userDungeonId });

    public static Task<ApiResult> AddBT(CancellationToken ct, double value = 1e-7) =>
        Call(ApiTable.AddBT, ct, body: new DebugAPIAddBT { UtilitiesType = "add_bt", Value = value });

    public static Task<ApiResult> GrantAdventurer(DebugAPIGrantAdventurersRequest request, CancellationToken ct) =>
        Call(ApiTable.GrantAdventurer, ct, body: request);

    public static Task<ApiResult> GrantAdventurer(DebugAPIGrantAdventurersLabelRequest request, CancellationToken ct) =>
        Call(ApiTable.GrantAdventurerByLabel, ct, body: request);

    public static Task<ApiResult> ConvertUser(CancellationToken ct) =>
        Call(ApiTable.ConvertUser, ct, body: new DebugAPIConvertUserRequest());

    public static Task<ApiResult> ImportUser(string import_json_base64, CancellationToken ct) =>
        Call(ApiTable.ImportUser, ct, body: new DebugAPIImportUserRequest { ImportJsonBase64 = import_json_base64 });

    public static Task<ApiResult> ResetBeginnerMission(CancellationToken ct) =>
        Call(ApiTable.ResetBeginnerMission, ct,
            body: new DebugAPIImportUserRequest { UtilitiesType = "reset_beginner_mission" });

    public static Task<ApiResult> GetParamFromServer(SkillEffectType type, CancellationToken ct) =>
        Call(ApiTable.GetParamFromServer, ct, [type]);

    static DebugAPIContent[] Fields((string Key, object? Value)[] contents) =>
        [.. contents.Select(field => new DebugAPIContent { Key = field.Key, Value = field.Value })];
}
