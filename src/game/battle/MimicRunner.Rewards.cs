using static OSTREL.Database.GivenResourceData;

namespace OSTREL.InGame;

/// <summary>What a mimic has held. The server has given it already; here it begins to count in the run.</summary>
public sealed partial class MimicRunner
{
    /// <summary>Seconds for which gold or damage is raised.</summary>
    public const float BONUS_TIMER = 300;

    /// <summary>How many times as much gold or damage there is meanwhile.</summary>
    const int Bonus = 10;

    const float PercentOfMp = 25;

    /// <summary>The least gold in a mimic. In the first rooms a share of an enemy's would be too little.</summary>
    const int LeastBonus = 50;

    /// <summary>Changes the world at once. The command tells others what is for them to do, each thing once.</summary>
    public static Command CalculateGivenResourceReward(
        World world, GivenResourceData[] data, LargeNumber currentFloor, LargeNumber roomIndexInFloor,
        uint[] selectedSkillIds)
    {
        var room = FloorInfoData.CalculateCurrentRoom(currentFloor, roomIndexInFloor);
        var news = new OrderedDictionary<string, Command>();
        foreach (var given in data)
        {
            Count(world, given, room);
            if (PassOn(world, given.GetRewardType, selectedSkillIds) is not { } command)
                continue;
            // However many items there are, they are read together.
            var isItem = given.GetRewardType == RewardType.Item;
            news[isItem ? given.Type : $"{given.Type}_{given.Id}_{given.Resource_Num}"] = command;
        }
        return Command.Batch(news.Values);
    }

    static void Count(World world, GivenResourceData given, LargeNumber room)
    {
        var rules = Rules.Of(world);
        switch (given.GetRewardType)
        {
            case RewardType.TokenUt:
                world.Entities.InspectFirst<UserState>((ref user) => user.Ut += Math.Floor(given.NumToFloat()));
                break;
            case RewardType.TokenGt:
                world.Entities.InspectFirst<UserState>((ref user) => user.Gt += Math.Floor(given.NumToFloat()));
                break;
            case RewardType.Ap:
                // The run was read after the chest had opened. Whom a boss has struck may still be out for the server.
                if (PlayerData.UserDungeon.TryGetData(Run.Of(world).Id, out var run))
                    world.Entities.InspectFirst<PlayerState>(
                        (ref player) => player.Ap = LargeNumberExtra.SafeMantissaParse(run.Ap));
                break;
            case RewardType.SkillPoint:
                world.Entities.InspectFirst<PlayerState>((ref player) => player.SkillPoint += given.NumToInit());
                break;
            case RewardType.Gold:
                MimicGoldReward(world, given.NumToLargeNumber());
                break;
            case RewardType.BonusGold:
                AddGold(world, BonusGold(rules, room), CoinChangeReason.GivenReward);
                break;
            case RewardType.Mp:
                world.Entities.InspectFirst<MpState>((ref mp) => mp.Mp = rules.BonusMp(mp.Mp, PercentOfMp));
                break;
        }
    }

    /// <summary>What a gift sets going elsewhere; null if it only adds to a number.</summary>
    static Command? PassOn(World world, RewardType type, uint[] selectedSkillIds) => type switch
    {
        RewardType.Item => Command.Batch(
            Dispatch.Just<InGameInventoryItemRunner.RefreshItemStateMessage>(), LeadToBag(type)),
        RewardType.ItemBox => LeadToBag(type),
        RewardType.ActivateSkill => Dispatch.Just(_ => new MimicStartupActiveSkillMsg([.. selectedSkillIds.Take(1)])),
        RewardType.ActivateAllSkill => Dispatch.Just(_ => new MimicStartupActiveSkillMsg(selectedSkillIds)),
        RewardType.GoldUp or RewardType.DamageUp => StartBuff(world, type),
        _ => null,
    };

    static Command LeadToBag(RewardType type) =>
        Dispatch.Just(_ => new InGameInventoryItemRunner.CaughtMessage(type));

    public static void MimicGoldReward(World world, LargeNumber gold) => AddGold(world, gold, CoinChangeReason.Mimic);

    static LargeNumber BonusGold(Rules rules, LargeNumber room) =>
        LargeNumber.Max(rules.MimicGoldDrop(rules.BaseGoldOf(room)), LeastBonus);

    static void AddGold(World world, LargeNumber gold, CoinChangeReason reason) =>
        world.Entities.InspectFirst<PlayerState>((ref player) => player.Coin = player.Coin.WithAdded(gold, reason));

    /// <summary>One that already runs begins anew.</summary>
    internal static Command StartBuff(World world, RewardType type, float seconds = BONUS_TIMER)
    {
        var past = BONUS_TIMER - seconds;
        var start = Now - past;
        var running = world.Entities.FirstEntity<MimicBounsState>((_, buff) => buff.RewardType == type);
        if (running == Maybe<Entity>.Nothing)
            world.CreateEntity(new MimicBounsState(type, start));
        else
            running.Inspect<MimicBounsState>((ref buff) => buff.StartTime = start);
        SetBonus(world, type, Bonus);
        return Command.Batch(InGamePartyRunner.TellOfChange(world), Dispatch.Just(_ => type == RewardType.GoldUp
            ? InGamePlayerRunner.AddGoldUpBuffText(GameTimer.Now.AddSeconds(-past))
            : InGamePlayerRunner.AddDamageUpBuffText(GameTimer.Now.AddSeconds(-past))));
    }

    /// <summary>The seconds that are left of it.</summary>
    internal static float SecondsOf(MimicBounsState buff) => BONUS_TIMER - (Now - buff.StartTime);

    static bool EndBuffs(World world)
    {
        if (!world.Entities.Any<MimicBounsState>(static buff => Now - buff.StartTime > BONUS_TIMER))
            return false;
        world.Entities.ForEachEntity<MimicBounsState>((entity, ref buff) =>
        {
            if (Now - buff.StartTime <= BONUS_TIMER)
                return;
            SetBonus(world, buff.RewardType, 0);
            entity.Destroy();
        });
        return true;
    }

    static void SetBonus(World world, RewardType type, int factor)
    {
        var rules = Rules.Of(world);
        world.Set(rules with
        {
            Moment = type == RewardType.GoldUp
                ? rules.Moment with { MimicGoldBonus = factor }
                : rules.Moment with { MimicDamageBonus = factor },
        });
    }
}
