using System.Text.RegularExpressions;
using OSTREL.Database;
using Master = OSTREL.Database.Master.MasterData;

namespace Tests;

/// <summary>The shipped tables as the rules read them. A test names all faults, not only the first.</summary>
public partial class TableRulesTests
{
    readonly List<string> faults = [];

    public TableRulesTests()
    {
        GameContext.Current = TestContext.Create();
        MasterContent.Load(TestContext.Content);
    }

    [Fact]
    public void A_wrong_clock_does_not_lock_the_main_dungeon()
    {
        GameContext.Current.Set<TimeProvider>(new Clock(DateTimeOffset.UnixEpoch));
        Assert.Equal(Master.Dungeon.GetMain(), Assert.Single(Master.Dungeon.GetActives()));
    }

    [Fact]
    public void Every_word_for_a_kind_is_known()
    {
        Check("kind", Master.CommonAdventurer, row => row.AdventurerData!.GetRarity() != 0
            && row.AdventurerData.ToDamageMultiplierParameter() is { Aligment: not 0, Job: not 0, Race: not 0 });
        Check("condition", Master.AdventurerDungeonEffectData,
            row => row.Condition.Kind != AdventurerCondition.ConditionType.Unknown);
        Check("effect", Master.AdventurerSkills,
            row => Works(() => SkillEffect.GetSkillMultiple(new(), row.Effect, 1)));
        Check("effect", Master.Legacy, row => Works(() => row.EffectFormat()));
        Check("effect", Master.ActiveSkillLevel, row => row.EffectType1 != SkillEffectType.nothing);
        Check("effects", Master.SkillBoardLevels, row => Works(() => SkillEffect.GetSkillValue(row.Effect1, 1, 1, true))
            && Works(() => SkillEffect.GetSkillValue(row.Effect2, 1, 1, true)));
        Check("type", Master.Item, row => row.ItemType != 0 && row.MarketFtType is "ut" or "bt");
        Check("dialog or trap", Master.ItemBoxData, row => row.GetDisplayType != 0 && row.MarketFtType is "ut" or "bt"
            && row.Traps.All(trap => trap.GetTrapType() != 0));
        Check("type", Master.HelpDatas, row => Enum.TryParse<HelpDataType>(row.HelpType, out _));
        Check("type", Master.EventMissionGroupDatas, row => (row.GetResetTypeEnum != 0 || row.ResetType == "none")
            && row.GetMissionTypeEnum != EventMissionGroupData.MissionTypeEnum.None);
        Check("completion", Master.BeginnerMissionDatas, row => row.GetCompletionEnum != 0);
        Check("step", Master.TutorialDatas, row => row.GetTutorialTypeEnum != 0 && row.GetActivationEnum != 0
            && (row.GetGuideTypeEnum != 0 || row.GuideType == "")
            && (row.GetCompletionEnum != 0 || row.GetTutorialTypeEnum == TutorialData.TutorialTypeEnum.Release));
        Check("kind of token", Master.NftCollectionData, row => row.IsNone || row.GetAssetType() is not AssetType.None);

        // Each place where rewards stand has a vocabulary of its own.
        Check("reward", Master.MimicData, row => row.GetRewardType != 0);
        Check("reward", Master.ShopBundlesData, row => row.GetRewardType() != 0);
        Check("reward", Master.ItemBoxLotWeight, row => GivenResourceData.ConvertToRewardType(row.RewardType) != 0);
        Check("reward", Master.ItemBoxLotProbabilities,
            row => GivenResourceData.ConvertToRewardType(row.RewardType) != 0);
        Check("reward", Master.EventMissionRewardDatas, row => row.GetRewardType != 0);
        Check("reward", Master.EventRankingRewardDatas, row => row.GetRewardType != 0);
        Check("reward", Master.BeginnerMissionDatas, row => row.GetRewardType != 0);
        Assert.Empty(faults);
    }

    [Fact]
    public void A_run_finds_what_it_cannot_do_without()
    {
        foreach (var year in (int[])[2026, 2060])
        {
            GameContext.Current.Set<TimeProvider>(new Clock(new(year, 6, 1, 0, 0, 0, TimeSpan.Zero)));
            Assert.Equal(1u, Master.Dungeon.GetMain().Id);
            Assert.NotNull(Master.AdventurerProficiencyTrainingBonus.Current());
        }

        Check("fewer than 49 rooms", Master.Floor, row => Master.Room.GetRoomsDataByFloorNum(row.Id).Length >= 49);
        Check("not six slots", Master.PartySlots,
            row => Master.PartySlots.Count(slot => slot.PartyNum == row.PartyNum) == 6);
        Check("no boost", Master.PartySlots, row => Works(() => Master.PartySlotBoostData.GetBoost((int)row.Id, 1)));
        Check("weaker at a milestone", Master.PartySlotBoostData, row =>
            Master.PartySlotBoostData.GetNextLevel(row.PartySlotId, row.PartySlotLevel) is not { } next
            || Master.PartySlotBoostData.GetBoost(row.PartySlotId, next)
                > Master.PartySlotBoostData.GetBoost(row.PartySlotId, row.PartySlotLevel));
        Check("nobody waits", Master.PartySlots, row => Master.CommonAdventurer.Any(one => one.PartySlotId == row.Id));
        Check("missing levels", Master.ActiveSkill,
            row => Master.ActiveSkillLevel.FindLevel((int)row.Id, (int)row.MaxLevel) != null);
        Check("no level", Master.SkillBoard, row => Works(() => Master.SkillBoardLevels.GetLevelData(row.Id, 1)));
        Check("hangs on nothing", Master.SkillBoard,
            row => row.ConditionPrevColumn == 0 || Master.SkillBoard.GetPrevSkillDataList(row).Any());
        Check("completion of two missions", Master.BeginnerMissionDatas,
            row => Master.BeginnerMissionDatas.Count(other => other.Completion == row.Completion) == 1);

        // Whoever trains comes from each step to the next one, up to the last.
        foreach (var rarity in Enum.GetNames<AdventurerType.Rarity>().Skip(1))
        {
            var steps = Master.AdventurerProficiency
                .SelectByRarity(rarity).Where(step => step.ProficiencyNum > 0).ToArray();
            Check("follows wrongly", steps, step => step == steps[^1]
                ? step.ExperienceRequired is null
                : step.ExperienceRequired is { } end && Master.AdventurerProficiency
                    .FindByRarityAndExperience(rarity, end).ProficiencyNum == step.ProficiencyNum + 1);
        }

        Assert.True(Master.PlayerBoostData.GetBoost(1) > 0);
        Assert.NotNull(Master.ReturnStageData.GetDataByRoomNum(Master.GameIntSetting.GetDataByLabel("FLOOR_MAX") * 49));
        Assert.All([101u, 201u, 301u, 302u, 303u], id => Master.Item.GetData(id));
        Assert.Equal("candidate_list", Master.ItemBoxData.GetData(301).DisplayType);
        Assert.Empty(faults);
    }

    [Fact]
    public void Every_setting_that_code_names_exists()
    {
        var known = Master.GameIntSetting.Select(row => row.Label)
            .Concat(Master.GameFloatSetting.Select(row => row.Label)).ToHashSet();
        var sources = Path.Combine(TestContext.Root, "src");
        Assert.Empty(
            from file in Directory.EnumerateFiles(sources, "*.cs", SearchOption.AllDirectories)
            from Match setting in Setting().Matches(File.ReadAllText(file))
            where !known.Contains(setting.Groups[1].Value)
            select $"{Path.GetFileName(file)}: {setting.Groups[1]}");
    }

    void Check<T>(string fault, IEnumerable<T> rows, Predicate<T> isRight) where T : DataBankItem =>
        faults.AddRange(rows.Where(row => !isRight(row)).Select(row => $"{typeof(T).Name} {row.Id}: {fault}"));

    static bool Works(Action action)
    {
        try
        {
            action();
            return true;
        }
        catch (Exception)
        {
            return false;
        }
    }

    [GeneratedRegex("""(?:ByLabel|Whole|Decimal|Exact|HasLabel)\(\s*"([A-Z_]+)"\)""")]
    private static partial Regex Setting();
}
