using OSTREL.Common;
using OSTREL.InGame;
using static OSTREL.Database.GivenResourceData;

namespace OSTREL.Server;

/// <summary>Hands out everything that a present, a chest, a mimic or a shop can hold.</summary>
public sealed class Rewards(Recruits recruits)
{
    /// <summary>One unit of relic points in a reward is worth this share of a return to town.</summary>
    const double ShareOfReturn = 0.1;

    /// <summary>Gives a reward for good.</summary>
    /// <param name="type">One of the words for rewards in the tables.</param>
    /// <param name="id">Of the kind: an item, a chest, or the rarity of an adventurer.</param>
    /// <param name="run">Where gold and relic points go; the main dungeon when it is not given.</param>
    /// <returns>What the client shows. Its id is that of the player's own row.</returns>
    public GivenResourceData Give(Call call, string type, uint id, LargeNumber num, uint? run = null)
    {
        var kind = ConvertToRewardType(type);
        var given = new GivenResourceData { Type = type, Resource_Num = num.ToString() };
        switch (kind)
        {
            case RewardType.TokenUt or RewardType.TokenGt or RewardType.TokenBt:
                Belongings.AddPoints(call, AssetOf(kind), (decimal)(double)num);
                return given;
            case RewardType.Item:
                return given with { Id = Belongings.AddItem(call, id, (long)num) };
            case RewardType.ItemBox:
                return given with { Id = Belongings.AddItemBox(call, id, (int)num) };
            case RewardType.Adventure:
                return given with { Id = recruits.Join(call, (AdventurerType.Rarity)id) };
            case RewardType.Gold or RewardType.Ap or RewardType.SkillPoint:
                return GiveToRun(call, given, kind, run is null ? Runs.FindMain(call) : Runs.Find(call, run.Value));
            case RewardType.Al:
                return given with { Id = Permits.Give(call, id, (int)num) };
            case RewardType.Bundle:
                throw new ArgumentException("A bundle is given piece by piece.");
            default:
                return given; // what the client carries out itself
        }
    }

    /// <summary>Relic points that are worth something at any depth, before relics raise them.</summary>
    public static LargeNumber ApAt(int deepestRoom) =>
        LargeNumber.Max(LargeNumber.Ceiling(PrestigeInfoData.GetCalculate(deepestRoom) * ShareOfReturn), 1);

    static GivenResourceData GiveToRun(Call call, GivenResourceData given, RewardType kind, UserDungeonData run)
    {
        var num = given.NumToLargeNumber();
        if (given.Type is "max_progress_gold" or "max_progress_ap")
            num *= kind == RewardType.Gold
                // The room where the party stands counts, or a saved chest would pay for the whole way back.
                ? Rules.Of(call, run).ChestGold(run.CurrentRoom())
                : ApAt(run.DeepestRoom());
        Runs.Save(call, kind switch
        {
            RewardType.Gold => run with { Gold = (LargeNumber.Parse(run.Gold) + num).ToString() },
            RewardType.Ap => run with { Ap = (LargeNumber.Parse(run.Ap) + num).ToString() },
            _ => run with { SkillPoint = run.SkillPoint + (int)num },
        }, isPlayed: false);
        return given with { Resource_Num = num.ToString(), User_Dungeon_Id = run.Id };
    }

    static string AssetOf(RewardType kind) => kind switch
    {
        RewardType.TokenGt => Belongings.Gt,
        RewardType.TokenBt => Belongings.Bt,
        _ => Belongings.Ut,
    };
}
