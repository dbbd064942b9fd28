using OSTREL.Cache;
using OSTREL.Films;
using OSTREL.Town;
using static OSTREL.Database.GivenResourceData;

namespace OSTREL.InGame;

/// <summary>
/// Whoever comes back with his new account gets at once what he was promised for it, in the dungeon as well as in town.
/// </summary>
public sealed class AccountGiftRunner(Screen screen) : IInGameRunner, IMintContentsRunner
{
    /// <summary>Time for the wallet to open, if the player was on his way there. The gift waits for its end.</summary>
    static readonly TimeSpan Breath = TimeSpan.FromSeconds(0.7);

    /// <param name="Given">Nothing when the server has refused. Then the gift stays among the presents.</param>
    readonly record struct GivenMessage(GivenResourceData[] Given) : IMessage;

    public InGameOrder Order => InGameOrder.AccountGift;
    public MintContentsOrder MintOrder => MintContentsOrder.AccountGift;

    public Updater GetUpdater() => Updater.Batch(
        Updater.CaseOf<InGameRunner.SpawnLoadedMessage>((_, _) => Begin()),
        Updater.CaseOf<MintContentsRunner.InitMessage>((_, _) => Begin()),
        Updater.CaseOf<GivenMessage>(OnGiven));

    Command Begin() => CacheManager.GetOnce<object>(CacheKey.AccountGift) is null
        ? Command.None
        : Dispatch.FromLoopTask(async cancel =>
        {
            await Frames.Current.WaitUntil(ScreenManager.IsLoaded, cancel);
            await Frames.Current.RealDelay(Breath, cancel);
            await Frames.Current.WaitUntil(
                () => ScreenManager.IsLoaded() && !AttentionRunner.IsCovered(screen), cancel);
            return new GivenMessage(await Take(cancel));
        });

    static async Task<GivenResourceData[]> Take(CancellationToken cancel)
    {
        var box = (uint)MasterData.GameIntSetting.GetDataByLabel("GUEST_ACCOUNT_MIGRATION_REWARD_ITEMBOX_ID");
        var presents = ((await ApiList.GetPresentBoxes(cancel)).Response as GetPresentBoxesResponse)
            ?.UserPresentBoxesDatas ?? [];
        var gift = presents.Where(present => !present.Received && present.Rewards.Any(
                reward => reward.GetRewardType() == RewardType.ItemBox && reward.ID == box))
            .MaxBy(present => present.StartAt);
        return gift is null
            ? []
            : ((await ApiList.OpenPresentBox(gift.Id, cancel, Command.None)).Response as OpenPresentBoxResponse)
                ?.GivenResourceDatas ?? [];
    }

    Command OnGiven(World world, GivenMessage message)
    {
        if (message.Given.Length == 0)
        {
            screen.Tell(LocalLocalizer.Localize("TITLE_Register_READY"), "shield");
            return Command.None;
        }
        InGameInventoryItemRunner.TakeRewards(world, message.Given);
        return Command.Batch(
            Dispatch.Just<InGameInboxRunner.InitMessage>(),
            InGameInventoryItemRunner.Receive(message.Given, title: "GAIN_ACCOUNT"));
    }
}
