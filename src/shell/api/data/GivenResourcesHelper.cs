using static OSTREL.Database.GivenResourceData;

namespace OSTREL.Database;

/// <summary>How a reward is shown. Kinds that no list shows have empty texts.</summary>
public static class GivenResourcesHelper
{
    public static string GetRewardIconFromRewardType(RewardType rewardType, uint id) => rewardType switch
    {
        RewardType.TokenUt => "Icon_TokenUT_01",
        RewardType.TokenGt => "Icon_TokenGT_01",
        RewardType.TokenBt => "Icon_TokenBT_01",
        RewardType.Ap => "Icon_AP_01",
        RewardType.SkillPoint => "Icon_SkillPoint_01",
        RewardType.Gold => "Icon_Gold_01",
        RewardType.Al => "permit",
        RewardType.Item => MasterData.Item.GetData(id).IconName,
        RewardType.ItemBox => MasterData.ItemBoxData.GetData(id).IconName,
        _ => "",
    };

    public static string GetRewardNameFromRewardType(RewardType rewardType, uint id) => Text(rewardType switch
    {
        RewardType.TokenUt => "INGAME_Common_UT",
        RewardType.TokenGt => "INGAME_Common_GT",
        RewardType.TokenBt => "INGAME_Common_BT",
        RewardType.Ap => "INGAME_Common_AP",
        RewardType.SkillPoint => "INGAME_Common_SKILLPOINT",
        RewardType.Gold => "INGAME_Common_GOLD",
        RewardType.Al => "SHOP_TAB_PERMITS",
        RewardType.Item => MasterData.Item.GetData(id).Name,
        RewardType.ItemBox => MasterData.ItemBoxData.GetData(id).Name,
        _ => "",
    });

    public static string GetRewardTextFromRewardType(RewardType rewardType, uint id, bool isTokenEvent) => Text(
        rewardType switch
        {
            RewardType.TokenUt => isTokenEvent ? "TOKEN_EVENT_RETURN_TO_TOWN_GUIDE" : "RETURN_TO_TOWN_GUIDE_UT",
            RewardType.TokenGt => "HELP_004_36_TEXT",
            RewardType.TokenBt => "HELP_004_35_TEXT",
            RewardType.Ap => "RETURN_TO_TOWN_GUIDE_AP",
            RewardType.SkillPoint => "RETURN_TO_TOWN_GUIDE_SKILLPOINT",
            RewardType.Gold => "ITEM_GOLD_TEXT",
            RewardType.Item => MasterData.Item.GetData(id).Text,
            RewardType.ItemBox => MasterData.ItemBoxData.GetData(id).Text,
            RewardType.Al => "SHOP_PERMIT_TEXT",
            _ => "",
        });

    static string Text(string label) => label == "" ? "" : Localizer.GetString(label);
}
