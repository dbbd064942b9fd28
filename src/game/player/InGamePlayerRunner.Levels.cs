namespace OSTREL.InGame;

/// <summary>The guild master's levels. Their price is worked out when somebody asks, so none grows old.</summary>
public sealed partial class InGamePlayerRunner
{
    static Updater LevelUpdater() => Updater.Batch(
        Updater.CaseOf<OnGuildMasterLevelUpMessage>(OnGuildMasterLevelUp),
        Updater.CaseOf<GuildMasterCoinsConsumedMessage>(OnGuildMasterCoinsConsumed),
        Updater.CaseOf<GuildMasterLevelUpdatedMessage>(OnGuildMasterLevelUpdated));

    /// <summary>
    /// What the gold pays for, up to the wanted number of levels. At least one is offered, so that the player sees what
    /// he lacks.
    /// </summary>
    public static GoldPurchase NextLevels(Rules rules, ReadOnlyEntityCollection entities)
    {
        var player = Run.Of(entities).Player;
        var count = entities.First<PlayerInfoUIRunner.State>().Unwrap(
            tab => tab.BuyCount, InGameContents.DEFAULT_BUY_COUNT);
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
        if (!next.IsPayable(Run.Of(world).Player)
            || world.Entities.First<GuildMasterConsumeState>().WithDefault(default).IsBuying)
            return Command.None;

        world.Entities.InspectFirst<GuildMasterConsumeState>((ref offer) => offer.IsBuying = true);
        next.Pay(world, CoinChangeReason.GuildMasterUpdate);
        world.Entities.InspectFirst<PlayerState>((ref player) => player.Atk = player.Level += next.Levels);
        WillReport(world, UpdateDungeonTaskType.UpdatePlayerLevel);
        return Dispatch.Just<GuildMasterCoinsConsumedMessage>();
    }

    /// <summary>
    /// A held button buys on while the server is being told. What comes too late for this report goes with the next.
    /// </summary>
    static Command OnGuildMasterCoinsConsumed(World world, GuildMasterCoinsConsumedMessage _)
    {
        var isReporting = false;
        world.Entities.InspectFirst<GuildMasterConsumeState>((ref offer) =>
            (isReporting, offer) = (offer.IsReporting, new(IsBuying: false, IsReporting: true)));
        return isReporting
            ? Command.None
            : Dispatch.FromTask(async (now, cancel) => new GuildMasterLevelUpdatedMessage(
                (await InGameStageRunner.Report("PlayerLevel_Coins_Consume", now, cancel)).IsSuccessful));
    }

    /// <summary>The level is his in any case; what this report could not tell, the next one will.</summary>
    static Command OnGuildMasterLevelUpdated(World world, GuildMasterLevelUpdatedMessage message)
    {
        if (!message.IsSuccess)
            WillReport(world, UpdateDungeonTaskType.UpdatePlayerLevel);
        world.Entities.InspectFirst<GuildMasterConsumeState>((ref offer) => offer.IsReporting = false);
        return Command.None;
    }
}
