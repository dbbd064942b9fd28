using OSTREL.Common;

namespace OSTREL.Server;

/// <summary>
/// Tells the shared rules whom they count for. Afterwards every formula gives what it gives on the player's own screen.
/// </summary>
static class PlayerRules
{
    public static void Load(Call call, UserDungeonData run)
    {
        PlayerData.UserDungeon.Update([run]);
        PlayerData.UserLegacyItems.Update(
            call.Db.Query<UserLegacyItemData>(
                "SELECT * FROM user_dungeon_legacy_item WHERE user_dungeon_id = @Id ORDER BY id", new { run.Id }));
        PlayerData.UserDungeonSkillBoards.Update(
            call.Db.Query<UserDungeonSkillBoardData>(
                "SELECT * FROM user_dungeon_skillboard WHERE user_dungeon_id = @Id ORDER BY id", new { run.Id }));
        PlayerData.UserDungeonPartySlots.Update(Party.Slots(call, run.Id));

        foreach (var cell in PlayerData.UserDungeonSkillBoards.GetAll().Where(cell => cell.Level > 0))
            SkillBoardEffect.UpdateSkill(cell.SkillboardId, cell.Level);
        LoadParty(PlayerData.UserDungeonPartySlots.GetAll(), run.DungeonId);
        LegacyItemEffects.UpdateLegacyItemEffect(run.Dungeon().DungeonDetailData.LegacyItemGroupId);
    }

    /// <summary>What the guild master has learned in this run. Each skill gives him room for MP.</summary>
    public static UserActiveSkillData[] ActiveSkills(Call call, UserDungeonData run) =>
    [
        .. call.Db.Query<UserActiveSkillData>(
            "SELECT * FROM user_dungeon_active_skill WHERE user_dungeon_id = @Id AND level > 0", new { run.Id }),
    ];

    /// <summary>What the adventurers in these slots can do for everybody.</summary>
    public static void LoadParty(IEnumerable<UserDungeonPartySlotData> slots, uint dungeon)
    {
        foreach (var slot in slots.Where(slot => slot.Enable))
        {
            var member = slot.UserDungeonAdventurer!;
            var (owned, born) = (member.UserAdventurerData!, member.UserAdventurerData!.Adventurer!);
            if (MasterData.AdventurerProficiency.FindByRarityAndProficiency(born.Rarity, owned.ProficiencyNum)
                is not { } growth)
                continue;
            AdventurerProficiencyBoosts.UpdatePartySlotBoost(
                slot.SlotId, born, growth.GrowthLegacy, member.StatusId is not null);
            AdventurerSkillEffects.UpdateSlotSkillEffect(
                slot.SlotId, LargeNumber.Parse(slot.Level), born, growth, dungeon, member.StatusId is not null);
        }
        AdventurerSkillEffects.UpdateTotalSlotSkillEffect();
    }
}
