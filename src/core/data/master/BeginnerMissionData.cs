/*
 * Describes a beginner mission: what completes it, which hint pages belong to it and what it pays.
 * The condition and the kind of reward are kept as words and parsed whenever their getters are
 * read.
 */
using Newtonsoft.Json;
using OSTREL.Common;
using OSTREL.Shared;

namespace OSTREL.Database.Master;

/// <summary>A first thing to do, with a reward.</summary>
public sealed record BeginnerMissionData : DataBankItem
{
    [JsonProperty("text")] public string Text { get; init; } = "";
    [JsonProperty("event_id")] public uint EventId { get; init; }
    [JsonProperty("order")] public int Order { get; init; }
    [JsonProperty("completion")] public string Completion { get; init; } = "";
    [JsonProperty("image_group_id")] public int ImageGroupId { get; init; }
    [JsonProperty("reward_type")] public string RewardType { get; init; } = "";
    [JsonProperty("reward_icon")] public string RewardIcon { get; init; } = "";
    [JsonProperty("reward_id")] public uint RewardId { get; init; }
    [JsonProperty("reward_num")] public LargeNumber RewardNum { get; init; }

    /// <summary>
    /// The word ends in "party" but the member in "Tarty", so this pair is matched by hand. The
    /// other words go through the mapper, so renaming a member also changes which word it answers
    /// to.
    /// </summary>
    [JsonIgnore]
    public CompletionEnum GetCompletionEnum => Completion == "set_adventurer_to_party"
        ? CompletionEnum.SetAdventurerToTarty
        : EnumStringMapper.FromWord<CompletionEnum>(Completion);

    /// <summary>
    /// Throws InvalidDataException at the read, not at loading, if EventRewards does not know the
    /// word.
    /// </summary>
    [JsonIgnore] public EventRewardType GetRewardType => EventRewards.Parse(RewardType);

    public enum CompletionEnum
    {
        None,
        OpenPresentBox,
        OpenCandidateList,
        SetAdventurerToTarty,
        TogglePurchaseButtonForGm,
        TogglePurchaseButtonForParty,
        TransitionToSkillBoard,
        OpenItemBox,
        SavePreset,
        SwitchPreset,
        TransitionToInformation,
        TransitionToShop,
        ClearAll,
    }
}
