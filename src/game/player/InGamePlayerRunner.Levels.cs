namespace OSTREL.InGame;

/// <summary>The guild master's levels. Their price is worked out when somebody asks, so none grows old.</summary>
public sealed partial class InGamePlayerRunner
{
    /// <summary>
    /// What the gold pays for, up to the wanted number of levels. At least one is offered, so that the player sees what
    /// he lacks. "All" leaves what calls his friends back, or one press after a return would lock them out; where
    /// nothing remains, it buys no level.
    /// </summary>
    /// <param name="kept">See <see cref="KeptForFriends"/>.</param>
    public static GoldPurchase NextLevels(Rules rules, ReadOnlyEntityCollection entities, LargeNumber kept)
    {
        var player = Run.Of(entities).Player;
        var count = CountIn(entities);
        var isMax = count == BuyCountUI.Max;
        var gold = player.Coin.Value - kept;
        var wanted = isMax ? LastLevel : (uint)Math.Min(player.Level + count, LastLevel);
        var cost = rules.CoinsConsumesForPlayer(player.Level, wanted);
        if (cost > gold)
        {
            wanted = Math.Min(
                player.Level + rules.MaxUpgradeLevelsForPlayer(gold, player.Level),
                LastLevel);
            cost = rules.CoinsConsumesForPlayer(player.Level, wanted);
        }
        return new(
            isMax ? cost : LargeNumber.Max(cost, 1),
            gold < player.Coin.Value && cost > gold ? 0 : wanted - player.Level);
    }

    /// <summary>
    /// The way to the next level that makes him much stronger, or to a later one while that costs little beside the
    /// gold at hand. One level after the other would never let him feel that he grows.
    /// </summary>
    /// <returns>It is payable when the gold lasts without what calls friends back.</returns>
    public static (GoldPurchase Way, bool IsPayable) Jump(Rules rules, ReadOnlyEntityCollection entities)
    {
        var gold = GoldForJump(rules, entities);
        return rules.PlayerJump(Run.Of(entities).Player.Level, gold) is { } level && level <= LastLevel
            ? WayTo((uint)(double)level, rules, entities, gold)
            : default;
    }

    public static (GoldPurchase Way, bool IsPayable) JumpTo(
        uint level, Rules rules, ReadOnlyEntityCollection entities) =>
        WayTo(level, rules, entities, GoldForJump(rules, entities));

    static (GoldPurchase Way, bool IsPayable) WayTo(
        uint level, Rules rules, ReadOnlyEntityCollection entities, LargeNumber gold)
    {
        var from = Run.Of(entities).Player.Level;
        var cost = rules.CoinsConsumesForPlayer(from, level);
        return (new(cost, level - from), cost <= gold);
    }

    static LargeNumber GoldForJump(Rules rules, ReadOnlyEntityCollection entities) =>
        Run.Of(entities).Gold - InGamePartyRunner.CanCall(rules, entities).Price;

    /// <summary>The gold that a press on "all" does not touch.</summary>
    public static LargeNumber KeptForFriends(Rules rules, ReadOnlyEntityCollection entities) =>
        CountIn(entities) == BuyCountUI.Max ? InGamePartyRunner.CanCall(rules, entities).Price : 0;

    static int CountIn(ReadOnlyEntityCollection entities) => AdviceRunner.LevelsForMaster(
        entities, Run.Of(entities).Player.Level,
        entities.First<PlayerInfoUIRunner.State>().Unwrap(tab => tab.BuyCount, InGameContents.DEFAULT_BUY_COUNT));

    static uint LastLevel => (uint)MasterData.GameIntSetting.GetDataByLabel("PLAYER_LEVEL_MAX");

    static Command OnGuildMasterLevelUp(World world, OnGuildMasterLevelUpMessage _)
    {
        var (rules, entities) = (Rules.Of(world), world.Entities.AsReadOnly());
        return Raise(world, NextLevels(rules, entities, KeptForFriends(rules, entities)));
    }

    /// <summary>
    /// The whole way or nothing: the gold may have changed since the player has read the button, and a new reckoning
    /// would sell him another level. It is his as long as the gold lasts, also if a friend who can be called back has
    /// become payable in this moment.
    /// </summary>
    static Command OnGuildMasterJump(World world, OnGuildMasterJumpMessage message)
    {
        var (rules, entities) = (Rules.Of(world), world.Entities.AsReadOnly());
        return message.Level > Run.Of(world).Player.Level
            && JumpTo(message.Level, rules, entities).Way is var way && way.IsPayable(Run.Of(world).Player)
            ? Raise(world, way)
            : Command.None;
    }

    static Command Raise(World world, GoldPurchase next) =>
        next.Buy(world, CoinChangeReason.GuildMasterUpdate, "PlayerLevel_Coins_Consume", () =>
        {
            world.Entities.InspectFirst<PlayerState>((ref player) => player.Atk = player.Level += next.Levels);
            return InGameEventRunner.CountLevels(
                next.Levels, BeginnerMissionData.CompletionEnum.TogglePurchaseButtonForGm);
        });
}
