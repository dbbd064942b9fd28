/*
 * Names the kinds of event rewards and turns the words of the tables into them.
 */
namespace OSTREL.Database.Master;

/// <summary>What missions and rankings of events can bring.</summary>
public enum EventRewardType { None, TokenUt, TokenGt, Adventurer, Item, Box, Ap, SkillPoint, Al }

static class EventRewards
{
    /// <summary>
    /// The match is exact and minds case: "item_box" gives Box, "Item_Box" throws. None is never
    /// returned, as an empty word throws too.
    /// </summary>
    public static EventRewardType Parse(string text) => text switch
    {
        "token_ut" => EventRewardType.TokenUt,
        "token_gt" => EventRewardType.TokenGt,
        "adventurer" => EventRewardType.Adventurer,
        "item" => EventRewardType.Item,
        "item_box" => EventRewardType.Box,
        "ap" => EventRewardType.Ap,
        "skill_point" => EventRewardType.SkillPoint,
        "shop_allow_list_element" => EventRewardType.Al,
        _ => throw new InvalidDataException($"No event gives a reward of the kind '{text}'."),
    };
}
