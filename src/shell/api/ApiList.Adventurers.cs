using static OSTREL.Common.RecoveryContents;

namespace OSTREL.Api;

public abstract partial class ApiList
{
    /// <param name="isPageableSort">False asks for all at once.</param>
    /// <param name="errorCommand">Runs after a failure, for whoever cannot go on without them.</param>
    public static Task<ApiResult> GetUserAdventurers(
        CancellationToken ct, string order, string filter, int page = 1, bool isPageableSort = true,
        Command? errorCommand = null) =>
        Call(
            ApiTable.GetUserAdventurers, ct, query: AdventurerQuery(order, filter, page, isPageableSort),
            errorCommand: errorCommand);

    public static Task<ApiResult> GetFarewellUserAdventurers(
        CancellationToken ct, string order, string filter, int page = 1, bool isPageableSort = true) =>
        Call(ApiTable.GetFarewellUserAdventurers, ct, query: AdventurerQuery(order, filter, page, isPageableSort));

    public static Task<ApiResult> GetTradableUserAdventurer(
        CancellationToken ct, string order, string filter, int page = 1) =>
        Remember(Call(ApiTable.GetTradableUserAdventurer, ct,
            query: [("for_market", "true"), ("page", $"{page}"), ("filter", filter), ("order", order)]));

    public static Task<ApiResult> GetWalletUserAdventurer(CancellationToken ct, int page = 1) =>
        Remember(Call(ApiTable.GetWalletUserAdventurer, ct, [page]));

    public static Task<ApiResult> GetUserDungeonAdventurers(uint userDungeonId, CancellationToken ct) =>
        Call(ApiTable.GetUserDungeonAdventurers, ct, [userDungeonId]);

    public static Task<ApiResult> AdventurerIntroduce(
        uint userAdventurer1Id, uint userAdventurer2Id, CancellationToken ct) =>
        Call(ApiTable.AdventurerIntroduce, ct, body: new AdventurerIntroduceRequest
        {
            UserAdventurer1Id = userAdventurer1Id, UserAdventurer2Id = userAdventurer2Id,
        });

    public static Task<ApiResult> IncreaseUserAdventurerLevel(
        uint adventurerId, int trainNum, int currentProficiencyExperience, CancellationToken ct) =>
        Call(ApiTable.IncreaseUserAdventurerLevel, ct, [adventurerId], body: new IncreaseUserAdventurerLevelRequest
        {
            TrainNum = trainNum, CurrentProficiencyExperience = currentProficiencyExperience,
        });

    /// <param name="costValue">An amount of UT as a double, or the id of an item as an unsigned integer.</param>
    public static Task<ApiResult> RecoverAdventurer(
        uint userDungeonId, uint userDungeonAdventurerId, RecoveryType type, object costValue, CancellationToken ct) =>
        Call(
            type == RecoveryType.Ut ? ApiTable.RecoverAdventurerByUT : ApiTable.RecoverAdventurerByItem, ct,
            [userDungeonId, userDungeonAdventurerId], body: type == RecoveryType.Ut ? Ut(costValue) : Item(costValue));

    /// <inheritdoc cref="RecoverAdventurer"/>
    public static Task<ApiResult> UserAdventurerMiningPowerRecover(
        uint adventurerId, RecoveryType type, object costValue, CancellationToken ct) =>
        type == RecoveryType.Ut
            ? Call(ApiTable.UserAdventurerMiningPowerRecoverByUT, ct, [adventurerId], body: Ut(costValue))
            : Call(ApiTable.UserAdventurerMiningPowerRecoverByItem, ct, [adventurerId], body: Item(costValue));

    /// <inheritdoc cref="RecoverAdventurer"/>
    public static Task<ApiResult> RecoverPartyAdventurer(
        uint userDungeonId, RecoveryType type, object costValue, CancellationToken ct) =>
        type == RecoveryType.Ut
            ? Call(ApiTable.RecoverPartyAdventurerByUT, ct, [userDungeonId], body: PartyUt(costValue))
            : Call(ApiTable.RecoverPartyAdventurerByItem, ct, [userDungeonId], body: Item(costValue));

    /// <inheritdoc cref="RecoverAdventurer"/>
    public static Task<ApiResult> MiningPowerRecoverPartyAdventurer(
        uint userDungeonId, RecoveryType type, object costValue, CancellationToken ct) =>
        type == RecoveryType.Ut
            ? Call(ApiTable.MiningPowerRecoverPartyAdventurerByUT, ct, [userDungeonId], body: PartyUt(costValue))
            : Call(ApiTable.MiningPowerRecoverPartyAdventurerByItem, ct, [userDungeonId], body: Item(costValue));

    public static Task<ApiResult> UserAdventurerUpdateName(uint userAdventurerId, string name, CancellationToken ct) =>
        Call(ApiTable.UserAdventurerUpdateName, ct, [userAdventurerId],
            body: new UpdateUserAdventurerNameRequest { Name = name });

    public static Task<ApiResult> DestroyUserAdventurerPassiveSkill(
        uint userAdventurerId, uint userAdventurerPassiveSkillId, CancellationToken ct) =>
        Call(ApiTable.DestroyUserAdventurerPassiveSkill, ct, [userAdventurerId, userAdventurerPassiveSkillId]);

    public static Task<ApiResult> AddUserAdventurerPassiveSkill(
        uint userAdventurerId, uint userAdventurerPassiveSkillId, uint passiveSkillIndex, uint userItemId,
        CancellationToken ct) =>
        Call(ApiTable.AddUserAdventurerPassiveSkill, ct, [userAdventurerId],
            body: new AddUserAdventurerPassiveSkillRequest
            {
                PassiveSkillIndex = passiveSkillIndex, UserItemId = userItemId,
            });

    /// <summary>Draws a skill that <see cref="DecideUserAdventurerPassiveSkillChange"/> then takes or leaves.</summary>
    public static Task<ApiResult> DrawUserAdventurerPassiveSkill(
        uint userAdventurerId, uint userAdventurerPassiveSkillId, uint passiveSkillIndex, uint userItemId,
        CancellationToken ct) =>
        Call(ApiTable.DrawUserAdventurerPassiveSkill, ct, body: new DrawUserAdventurerPassiveSkillRequest
        {
            UserAdventurerId = userAdventurerId, UserAdventurerPassiveSkillId = userAdventurerPassiveSkillId,
            PassiveSkillIndex = passiveSkillIndex, UserItemId = userItemId,
        });

    public static Task<ApiResult> DecideUserAdventurerPassiveSkillChange(
        uint updateUserAdventurerPassiveSkillTransactionId, bool accepted, CancellationToken ct) =>
        Call(ApiTable.DecideUserAdventurerPassiveSkillChange, ct, [updateUserAdventurerPassiveSkillTransactionId],
            body: new DecideUserAdventurerPassiveSkillChangeRequest { Accepted = accepted });

    public static Task<ApiResult> GetUpdateUserAdventurerPassiveSkillTransaction(
        uint updateUserAdventurerPassiveSkillTransactionId, CancellationToken ct) =>
        Call(ApiTable.GetUpdateUserAdventurerPassiveSkillTransaction, ct,
            [updateUserAdventurerPassiveSkillTransactionId]);

    public static Task<ApiResult> AdventurerFarewell(uint[] userAdventurerIds, CancellationToken ct) =>
        Call(ApiTable.AdventurerFarewell, ct,
            body: new AdventurerFarewellRequest { UserAdventurerIds = userAdventurerIds });

    static (string, string)[] AdventurerQuery(string order, string filter, int page, bool isPaged) =>
        isPaged
            ? [("filter", filter), ("order", order), ("page", $"{page}")]
            : [("filter", filter), ("order", order)];

    static async Task<ApiResult> Remember(Task<ApiResult> asking)
    {
        var result = await asking;
        if (result is { IsSuccessful: true, Response: TradableUserAdventurerResponse reply })
            PlayerData.UserAdventurer.AddOrUpdateData(reply.UserAdventurers);
        return result;
    }

    static RecoverRequestByUT Ut(object cost) => new() { ConsumptionUt = (double)cost };
    static RecoverRequestByUT PartyUt(object cost) => new() { ConsumptionUt = Math.Round((double)cost, 2) };
    static RecoverRequestByItem Item(object cost) => new() { UserItemId = (uint)cost };
}
