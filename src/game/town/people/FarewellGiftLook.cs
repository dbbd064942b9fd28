using OSTREL.InGame;
using static OSTREL.Database.GivenResourceData;

namespace OSTREL.Town;

/// <summary>Something that adventurers leave behind.</summary>
/// <param name="Id">Of the kind.</param>
/// <param name="Use">What it is good for.</param>
public sealed record FarewellGiftLook(
    RewardType Type, uint Id, string Icon, string Name, string Use, int Rarity, int Count)
{
    internal static FarewellGiftLook Of(RewardType type, uint id, int count) => new(
        type, id, GivenResourcesHelper.GetRewardIconFromRewardType(type, id),
        GivenResourcesHelper.GetRewardNameFromRewardType(type, id),
        GivenResourcesHelper.GetRewardTextFromRewardType(type, id, isTokenEvent: false),
        SlotLooks.RarityOf(type, id), count);
}
