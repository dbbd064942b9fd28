using Loomwork;
using OSTREL.Common;
using OSTREL.Database.Master;
using OSTREL.Shared;

namespace OSTREL.InGame;

/// <summary>The guild master's levels. The offer follows the gold.</summary>
public sealed partial class InGamePlayerRunner
{
    static Updater LevelUpdater() => Updater.Batch(
        Updater.CaseOf<OnGuildMasterLevelUpMessage>(OnGuildMasterLevelUp),
        Updater.CaseOf<GuildMasterCoinsConsumedMessage>(OnGuildMasterCoinsConsumed),
        Updater.CaseOf<GuildMasterLevelUpdatedMessage>(OnGuildMasterLevelUpdated),
        Updater.CaseOf<UpdateCoinMessage>(OnUpdateCoin));

    public static void UpdateGuildMasterConsumeState(World world)
    {
        var player = world.Entities.First<PlayerState>().WithDefault(default);
        var count = world.Entities.First<PlayerInfoUIRunner.State>().Unwrap(
            tab => tab.BuyCount, InGameContents.DEFAULT_BUY_COUNT);
        world.Entities.InspectFirst<GuildMasterConsumeState>((ref offer) =>
            (offer.Cost, offer.UpgradeLevelValue, offer.CalculateAfterLevel) =
                CoinAndUpgradeLevelsRequiredLevelUpCalculation(player.Coin.Value, player.Level, count));
    }

    /// <summary>
    /// What the gold pays for, up to the wanted number of levels. At least one is offered, so that the player sees what
    /// he lacks.
    /// </summary>
    public static (LargeNumber coinsConsumes, uint upgradeLevelValue, uint calculateAfterLevel)
        CoinAndUpgradeLevelsRequiredLevelUpCalculation(
            LargeNumber currentCoin, uint currentLevel, int magnification)
    {
        var isMax = magnification == BuyCountUI.Max;
        var wanted = isMax ? LastLevel : (uint)Math.Min(currentLevel + magnification, LastLevel);
        var cost = LogicCalculations.CalculationCoinsConsumesForPlayer(currentLevel, wanted);
        if (cost > currentCoin)
        {
            var affordable = LogicCalculations.CalculationMaxUpgradeLevelsForPlayer(currentCoin, currentLevel);
            wanted = Math.Min(currentLevel + affordable, LastLevel);
            cost = LogicCalculations.CalculationCoinsConsumesForPlayer(currentLevel, wanted);
        }
        return (isMax ? cost : LargeNumber.Max(cost, 1), wanted - currentLevel, wanted);
    }

    static uint LastLevel => (uint)MasterData.GameIntSetting.GetDataByLabel("PLAYER_LEVEL_MAX");

    static Command OnGuildMasterLevelUp(World world, OnGuildMasterLevelUpMessage _)
    {
        var offer = world.Entities.First<GuildMasterConsumeState>().WithDefault(default);
        var player = world.Entities.First<PlayerState>().WithDefault(default);
        if (offer.IsBuying || offer.CalculateAfterLevel <= player.Level || offer.CalculateAfterLevel > LastLevel
            || player.Coin.Value < offer.Cost)
            return Command.None;

        SetBuying(world, true);
        world.Entities.InspectFirst<PlayerState>((ref state) =>
        {
            state.Coin = state.Coin.WithSubtracted(offer.Cost, CoinChangeReason.GuildMasterUpdate);
            state.Atk = state.Level = offer.CalculateAfterLevel;
        });
        WillReport(world, UpdateDungeonTaskType.UpdatePlayerLevel);
        return Dispatch.Just<GuildMasterCoinsConsumedMessage>();
    }

    static Command OnGuildMasterCoinsConsumed(World world, GuildMasterCoinsConsumedMessage _) =>
        Dispatch.FromTask(async (now, cancel) => new GuildMasterLevelUpdatedMessage(
            (await InGameStageRunner.Report("PlayerLevel_Coins_Consume", now, cancel)).IsSuccessful));

    /// <summary>The level is his in any case; what this report could not tell, the next one will.</summary>
    static Command OnGuildMasterLevelUpdated(World world, GuildMasterLevelUpdatedMessage message)
    {
        if (!message.IsSuccess)
            WillReport(world, UpdateDungeonTaskType.UpdatePlayerLevel);
        SetBuying(world, false);
        UpdateGuildMasterConsumeState(world);
        return Command.None;
    }

    static Command OnUpdateCoin(World world, UpdateCoinMessage _)
    {
        UpdateGuildMasterConsumeState(world);
        return Command.None;
    }

    static void SetBuying(World world, bool isBuying) =>
        world.Entities.InspectFirst<GuildMasterConsumeState>((ref offer) => offer.IsBuying = isBuying);
}
