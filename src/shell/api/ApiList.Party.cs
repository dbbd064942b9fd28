namespace OSTREL.Api;

public abstract partial class ApiList
{
    public static Task<ApiResult> GetPartySlots(uint userDungeonId, CancellationToken ct) =>
        Call(ApiTable.GetPartySlots, ct, [userDungeonId]);

    public static Task<ApiResult> UpdateParty(
        uint userDungeonId, UpdatePartyRequest requestData, CancellationToken ct, bool lockRequest = false) =>
        Call(ApiTable.UpdateParty, ct, [userDungeonId], body: requestData, lockRequest: lockRequest);

    public static Task<ApiResult> UnlockParty(uint userDungeonId, Command errorCommand, CancellationToken ct) =>
        Call(ApiTable.UnlockParty, ct, [userDungeonId], errorCommand: errorCommand);

    public static Task<ApiResult> AutoPartySlot(uint userDungeonId, CancellationToken ct, bool lockRequest = false) =>
        Call(ApiTable.AutoPartySlot, ct, [userDungeonId], lockRequest: lockRequest);

    public static Task<ApiResult> GetUserPartyPresets(CancellationToken ct) => Call(ApiTable.GetUserPartyPresets, ct);

    public static Task<ApiResult> GetPresetSlotAdventurers(uint userDungeonId, CancellationToken ct) =>
        Call(ApiTable.GetPresetSlotAdventurers, ct, [userDungeonId]);

    public static Task<ApiResult> PartyPresetSave(int presetNum, uint userDungeonId, CancellationToken ct) =>
        Call(ApiTable.PartyPresetSave, ct, [userDungeonId], body: new PartyPresetRequest { PresetNum = presetNum });

    public static Task<ApiResult> PartyPresetRename(
        uint presetId, int presetNum, string updatePresetName, CancellationToken ct) =>
        Call(ApiTable.PartyPresetRename, ct, [presetId],
            body: new PartyPresetRenameRequest { PresetNum = presetNum, Name = updatePresetName });

    public static Task<ApiResult> PartyPresetLoad(
        int presetNum, uint userDungeonId, CancellationToken ct, bool lockRequest = false) =>
        Call(ApiTable.PartyPresetLoad, ct, [userDungeonId],
            body: new PartyPresetRequest { PresetNum = presetNum }, lockRequest: lockRequest);

    public static Task<ApiResult> GetUserMimics(uint userDungeonId, CancellationToken ct) =>
        Call(ApiTable.GetUserMimics, ct, [userDungeonId]);

    public static Task<ApiResult> MimicDraw(uint userDungeonId, CancellationToken ct) =>
        Call(ApiTable.MimicDraw, ct, [userDungeonId]);

    public static Task<ApiResult> MimicOpen(
        uint userDungeonId, uint mimicId, uint currentRoom, uint[] activeSkillLevelId, bool goldBonus,
        CancellationToken ct, bool lockRequest) =>
        Call(ApiTable.MimicOpen, ct, [userDungeonId], lockRequest: lockRequest, body: new MimicOpenReqest
        {
            MimicId = mimicId, CurrentRoomNum = currentRoom,
            ActiveSkillLevelIds = activeSkillLevelId, TemporaryBonusGold = goldBonus,
        });
}
