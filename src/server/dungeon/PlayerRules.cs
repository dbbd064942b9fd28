using OSTREL.Common;

namespace OSTREL.Server;

/// <summary>Where the server gets the <see cref="Rules"/> of a player: from what is saved.</summary>
static class PlayerRules
{
    extension(Rules)
    {
        /// <summary>The formulas give what they give on the player's own screen.</summary>
        public static Rules Of(Call call, UserDungeonData run) => Rules.Of(call, run, Party.Slots(call, run.Id));

        /// <param name="party">All slots of the run, for those who need them anyway.</param>
        public static Rules Of(Call call, UserDungeonData run, UserDungeonPartySlotData[] party)
        {
            var relics = call.Db.Query<UserLegacyItemData>(
                "SELECT * FROM user_dungeon_legacy_item WHERE user_dungeon_id = @Id ORDER BY id", new { run.Id });
            var cells = call.Db.Query<UserDungeonSkillBoardData>(
                "SELECT * FROM user_dungeon_skillboard WHERE user_dungeon_id = @Id", new { run.Id });
            return new Rules()
                .WithBoard(cells)
                .WithParty(Fighter.In(party), run.DungeonId)
                .WithRelics(run.Dungeon().DungeonDetailData.LegacyItemGroupId, [.. relics]);
        }
    }

    /// <summary>What the guild master has learned in this run. Each skill gives him room for MP.</summary>
    public static UserActiveSkillData[] ActiveSkills(Call call, UserDungeonData run) =>
    [
        .. call.Db.Query<UserActiveSkillData>(
            "SELECT * FROM user_dungeon_active_skill WHERE user_dungeon_id = @Id AND level > 0", new { run.Id }),
    ];

    public static int MostMp(Call call, UserDungeonData run, Rules rules) =>
        (int)rules.MaxMPCap(ActiveSkills(call, run).Length * Rules.MpPerSkill);
}
