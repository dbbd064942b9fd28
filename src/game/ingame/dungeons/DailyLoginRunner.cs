namespace OSTREL.InGame;

/// <summary>Notices that a new day begins while the player is in the dungeon.</summary>
public sealed class DailyLoginRunner : IInGameRunner
{
    /// <summary>The day turns over by the clock of this zone.</summary>
    const int HoursAheadOfUtc = 9;

    const float SecondsBetweenChecks = 1;

    public record struct LastLoginState(DateTime ResetDateTime, float CheckTimer) : IState;

    public readonly record struct CheckLoginDateMessage : IMessage;
    public readonly record struct DailyLoginMessage : IMessage;
    public readonly record struct UpdateMerchandiseMessage : IMessage;
    public readonly record struct UpdatedMerchandiseMessage : IMessage;

    public InGameOrder Order => InGameOrder.DailyLogin;

    public Updater GetUpdater() => Updater.Batch(
        Updater.Init(OnStart),
        Updater.CaseOf<InGameRunner.UpdateMessage>(OnUpdate),
        Updater.CaseOf<CheckLoginDateMessage>(OnCheckLoginDate),
        Updater.CaseOf<DailyLoginMessage>((_, _) => Dispatch.FromTask(async (_, cancel) =>
            new InGameEventRunner.GetUserEventGroupsMessage(
                isMissionRewardReceivable: false,
                IsDailyLogin: (await ApiList.DailyLogin(cancel, skipEventGroupUpdate: true)).IsSuccessful))),
        Updater.CaseOf<UpdateMerchandiseMessage>((_, _) => Dispatch.FromTask(async (_, cancel) =>
        {
            await Task.WhenAll(ApiList.GetMarketSellAdventurers(cancel), ApiList.GetMarketSellItems(cancel));
            return new UpdatedMerchandiseMessage();
        })));

    /// <summary>When the next day begins, in UTC.</summary>
    public static DateTime GetNextDailyResetHour() =>
        GameTimer.Now.AddHours(HoursAheadOfUtc).Date.AddDays(1)
            .AddHours(MasterData.GameIntSetting.GetDataByLabel("DAILY_RESET_HOUR") - HoursAheadOfUtc);

    static Command OnStart(World world)
    {
        world.CreateEntity(new LastLoginState(GetNextDailyResetHour(), SecondsBetweenChecks));
        return Command.None;
    }

    static Command OnUpdate(World world, InGameRunner.UpdateMessage message)
    {
        var isDue = false;
        world.Entities.InspectFirst<LastLoginState>((ref state) =>
        {
            state.CheckTimer -= message.Dt;
            isDue = state.CheckTimer <= 0;
            if (isDue)
                state.CheckTimer = SecondsBetweenChecks;
        });
        return isDue ? Dispatch.Just<CheckLoginDateMessage>() : Command.None;
    }

    static Command OnCheckLoginDate(World world, CheckLoginDateMessage _)
    {
        if (world.Entities.First<LastLoginState>().WithDefault(default).ResetDateTime >= GameTimer.Now)
            return Command.None;
        world.Entities.InspectFirst<LastLoginState>((ref state) => state.ResetDateTime = GetNextDailyResetHour());
        return Command.Batch(Dispatch.Just<DailyLoginMessage>(), Dispatch.Just<UpdateMerchandiseMessage>());
    }
}
