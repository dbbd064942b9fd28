using Newtonsoft.Json;
using OSTREL.Common;

namespace OSTREL.Database.Master;

/// <summary>A step of the tutorial. The next one is always the next id.</summary>
public sealed record TutorialData : DataBankItem
{
    [JsonProperty("priority")] public int Priority { get; init; }
    [JsonProperty("tutorial_type")] public string TutorialType { get; init; } = "";
    [JsonProperty("activation")] public string Activation { get; init; } = "";
    [JsonProperty("activation_num")] public int ActivationNum { get; init; }
    [JsonProperty("completion")] public string Completion { get; init; } = "";
    [JsonProperty("completion_num")] public int CompletionNum { get; init; }
    [JsonProperty("display_wait")] public int DisplayWait { get; init; }
    [JsonProperty("guide_type")] public string GuideType { get; init; } = "";
    [JsonProperty("guide_param1")] public string GuideParam1 { get; init; } = "";
    [JsonProperty("guide_param2")] public string GuideParam2 { get; init; } = "";
    [JsonProperty("text")] public string Text { get; init; } = "";
    [JsonProperty("reward")] public int Reward { get; init; }

    [JsonIgnore]
    public TutorialTypeEnum GetTutorialTypeEnum => EnumStringMapper.FromWord<TutorialTypeEnum>(TutorialType);
    [JsonIgnore] public ActivationEnum GetActivationEnum => EnumStringMapper.FromWord<ActivationEnum>(Activation);
    [JsonIgnore] public CompletionEnum GetCompletionEnum => EnumStringMapper.FromWord<CompletionEnum>(Completion);
    [JsonIgnore] public GuideTypeEnum GetGuideTypeEnum => EnumStringMapper.FromWord<GuideTypeEnum>(GuideType);

    public enum TutorialTypeEnum { None, Guide, Release }

    public enum ActivationEnum
    {
        None, Nothing, PreviousCompletion, BossLose, ReachRoomActivation, PlayerLevelActivation, PossessionGold,
    }

    public enum CompletionEnum
    {
        None,
        TapAttack,
        DefeatEnemy,
        GetGold,
        PlayerLevelCompletion,
        CountEnd,
        TutorialImageClose,
        Wait,
        AutoPartyCompletion,
        PartySlotUnlock,
        ReachRoomCompletion,
        ActiveSkillUnlock,
        ActiveSkillUse,
        ReturnToTown,
        ReturnToTownCompletion,
        ReturnToDungeonCompletion,
        DiscoverLegacyItem,
        SkillTreeOpen,
    }

    public enum GuideTypeEnum { None, Pointer, TextOnly, Counter, TutorialImage }
}
