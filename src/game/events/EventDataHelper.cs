using static OSTREL.Database.GivenResourceData;

namespace OSTREL.InGame;

/// <summary>The words for what events give.</summary>
public static class EventDataHelper
{
    /// <summary>The label of a reward's name.</summary>
    public static string GetEventTypeToLocalizeKey(EventRewardType type, uint id) => type switch
    {
        EventRewardType.TokenUt => "INGAME_Common_UT",
        EventRewardType.TokenGt => "INGAME_Common_GT",
        EventRewardType.Ap => "INGAME_Common_AP",
        EventRewardType.SkillPoint => "INGAME_Common_SKILLPOINT",
        EventRewardType.Item => MasterData.Item.GetData(id).Name,
        EventRewardType.Box => MasterData.ItemBoxData.GetData(id).Name,
        EventRewardType.Al => MasterData.ShopAllowListDatas.GetData(id).Name,
        _ => "",
    };

    public static string NameOf(EventRewardType type, uint id) =>
        GetEventTypeToLocalizeKey(type, id) is { Length: > 0 } label ? Localizer.GetString(label) : "";

    public static string CountOf(double num) => $"×{num}";

    /// <summary>What it is good for.</summary>
    public static string TextOf(EventRewardType type, uint id) =>
        GivenResourcesHelper.GetRewardTextFromRewardType(KindOf(type), id, isTokenEvent: false);

    /// <summary>Whether there is more to know about it.</summary>
    public static bool HasDetail(EventRewardType type) => type is EventRewardType.Item or EventRewardType.Box
        or EventRewardType.TokenUt or EventRewardType.TokenGt;

    public static InGameInventoryItemRunner.OpenItemsDetailPreviewUIEmitMessage DetailOf(
        EventRewardType type, uint id) => new(KindOf(type), id);

    public static Gain GainOf(EventRewardType type, uint id, double num) => new(KindOf(type), id, num);

    public static int RarityOf(EventRewardType type, uint id) => SlotLooks.RarityOf(KindOf(type), id);

    /// <summary>The same kind of reward, as everything else calls it.</summary>
    static RewardType KindOf(EventRewardType type) => type switch
    {
        EventRewardType.TokenUt => RewardType.TokenUt,
        EventRewardType.TokenGt => RewardType.TokenGt,
        EventRewardType.Adventurer => RewardType.Adventure,
        EventRewardType.Item => RewardType.Item,
        EventRewardType.Box => RewardType.ItemBox,
        EventRewardType.Ap => RewardType.Ap,
        EventRewardType.SkillPoint => RewardType.SkillPoint,
        EventRewardType.Al => RewardType.Al,
        _ => RewardType.Empty,
    };
}
