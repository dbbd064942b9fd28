/*
 * Opens the reward window of a ranking and fills it from the master data. On
 * CreateRankingRewardWindowMessage, RewardUpdater creates an entity with the popup's state and the
 * window's own, and BindRewards fills the view from the latter. The reward arrays found there stay
 * captured by the click handler, which turns the indices of a press back into a reward.
 */
namespace OSTREL.InGame;

/// <summary>What the places of a ranking are worth.</summary>
public sealed partial class InGameEventRankingRunner
{
    /// <param name="MyRank">0 for a player without a place.</param>
    public record struct RankingRewardWindowState(EventRankingMasterData Ranking, uint MyRank) : IState;

    public readonly record struct CreateRankingRewardWindowMessage(
        EventRankingMasterData Ranking, uint MyRank) : IMessage;

    Updater RewardUpdater() => Updater.Batch(
        Updater.FromCommand(PopupRunner.SpawnContent<RankingRewardWindowState, EventRankingRewardUI>(
            popups, () => new EventRankingRewardUI(), BindRewards, width: 1240)),
        Updater.CaseOf<CreateRankingRewardWindowMessage>((world, message) =>
        {
            // Keeps to one reward window: a second message while it is open changes nothing.
            if (world.Entities.Count<RankingRewardWindowState>() == 0)
                world.CreateEntity(
                    new PopupRunner.State { TitleName = Localizer.GetString("EVENT_RANKING_REWARDS") },
                    new RankingRewardWindowState(message.Ranking, message.MyRank));
            return Command.None;
        }));

    static Command BindRewards(
        RankingRewardWindowState state, ReadOnlyEntity entity, ReadOnlyWorld world, EventRankingRewardUI view)
    {
        var divisions = MasterData.EventRankingDivisionDatas.GetAll()
            .Where(row => row.EventRankingRewardGroupId == state.Ranking.EventRankingRewardGroupId).ToArray();
        // rewards[i] belongs to divisions[i]; Zip and the click handler both rely on this shared
        // order, so filter or sort divisions before this step.
        var rewards = divisions.Select(division => MasterData.EventRankingRewardDatas.GetAll()
            .Where(reward => reward.EventRankingDivisionId == division.Id).ToArray()).ToArray();
        view.Show(new(state.MyRank, [.. divisions.Zip(rewards, (division, own) => new EventRankingRewardUI.Division(
            RanksOf(division), IsIn(division, state.MyRank), [.. own.Select(LookOf)]))]));
        return Dispatch.OnEvent(view.OnRewardClick, (place, _) =>
        {
            var reward = rewards[place.Division][place.Reward];
            return EventDataHelper.DetailOf(reward.GetRewardType, reward.RewardId);
        });
    }

    static EventRankingRewardUI.Reward LookOf(EventRankingRewardData reward) => new(
        reward.RewardIcon, EventDataHelper.RarityOf(reward.GetRewardType, reward.RewardId),
        EventDataHelper.CountOf(reward.Num),
        EventDataHelper.NameOf(reward.GetRewardType, reward.RewardId),
        EventDataHelper.HasDetail(reward.GetRewardType));

    /// <summary>
    /// MaxRank is the best place, thus the smaller number, and MinRank the last. With 4 and 10 the
    /// text names both, with 4 and 4 just the one place, and -1 leaves the end open.
    /// </summary>
    static string RanksOf(EventRankingDivisionData division) => division.MinRank switch
    {
        -1 => Localizer.GetStringFormat("INGAME_MaxFloorRankingEventRewardCell_ORMORE", division.MaxRank),
        { } last when last != division.MaxRank => Localizer.GetStringFormat("EVENT_PLACES", division.MaxRank, last),
        _ => PlaceText($"{division.MaxRank}"),
    };

    static string PlaceText(string number) => Localizer.GetStringFormat("EVENT_PLACE", number);

    /// <summary>
    /// Both ends count: of 4 to 10, ranks 4 and 10 are in, 3 and 11 are out. Rank 0, a player
    /// without a place, fails the first test wherever MaxRank is at least 1.
    /// </summary>
    static bool IsIn(EventRankingDivisionData division, uint rank) =>
        rank >= division.MaxRank && (division.MinRank is null or -1 || rank <= division.MinRank);
}
