using OSTREL.Database;
using OSTREL.Database.Master;

namespace OSTREL.Common;

/// <summary>The tables that formulas read, under the names that they have in <see cref="MasterData"/>.</summary>
public sealed class Tables
{
    public GameIntSettingDataBank GameIntSetting { get; } = MasterData.GameIntSetting;
    public GameFloatSettingDataBank GameFloatSetting { get; } = MasterData.GameFloatSetting;
    public PlayerBoostDataBank PlayerBoostData { get; } = MasterData.PlayerBoostData;
    public PartySlotBoostDataBank PartySlotBoostData { get; } = MasterData.PartySlotBoostData;
    public DataBank<PartySlotSkillLevelData> PartySlotSkillLevels { get; } = MasterData.PartySlotSkillLevels;
    public ActiveSkillLevelDataBank ActiveSkillLevel { get; } = MasterData.ActiveSkillLevel;
    public DungeonDataBank Dungeon { get; } = MasterData.Dungeon;
    public AdventurerDungeonEffectDataBank AdventurerDungeonEffectData { get; } =
        MasterData.AdventurerDungeonEffectData;
    public ReturnStageDataBank ReturnStageData { get; } = MasterData.ReturnStageData;
    public SkillBoardLevelsDataBank SkillBoardLevels { get; } = MasterData.SkillBoardLevels;
    public LegacyDataBank Legacy { get; } = MasterData.Legacy;
    public AdventurerProficiencyDataBank AdventurerProficiency { get; } = MasterData.AdventurerProficiency;
}
