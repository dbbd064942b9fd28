namespace OSTREL.InGame;

/// <summary>The guild master's levels. Their price is worked out when somebody asks, so none grows old.</summary>
public sealed partial class InGamePlayerRunner
{
    /// <summary>
    /// What the gold pays for, up to the wanted number of levels. At least one is offered, so that the player sees what
    /// he lacks.
    /// </summary>
    public static GoldPurchase NextLevels(Rules rules, ReadOnlyEntityCollection entities)
    {
        var player = Run.Of(entities).Player;
        var count = AdviceRunner.LevelsForMaster(
            entities, player.Level,
            entities.First<PlayerInfoUIRunner.State>().Unwrap(
                tab => tab.BuyCount, InGameContents.DEFAULT_BUY_COUNT));
        var isMax = count == BuyCountUI.Max;
        var wanted = isMax ? LastLevel : (uint)Math.Min(player.Level + count, LastLevel);
        var cost = rules.CoinsConsumesForPlayer(player.Level, wanted);
        if (cost > player.Coin.Value)
        {
            wanted = Math.Min(
                player.Level + rules.MaxUpgradeLevelsForPlayer(player.Coin.Value, player.Level),
                LastLevel);
            cost = rules.CoinsConsumesForPlayer(player.Level, wanted);
        }
        return new(isMax ? cost : LargeNumber.Max(cost, 1), wanted - player.Level);
    }

    static uint LastLevel => (uint)MasterData.GameIntSetting.GetDataByLabel("PLAYER_LEVEL_MAX");

    static Command OnGuildMasterLevelUp(World world, OnGuildMasterLevelUpMessage _)
    {
        var next = NextLevels(Rules.Of(world), world.Entities.AsReadOnly());
        return next.Buy(world, CoinChangeReason.GuildMasterUpdate, "PlayerLevel_Coins_Consume", () =>
        {
            world.Entities.InspectFirst<PlayerState>((ref player) => player.Atk = player.Level += next.Levels);
            return Command.None;
        });
    }
}
