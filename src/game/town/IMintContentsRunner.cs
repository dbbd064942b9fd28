namespace OSTREL.Town;

/// <summary>
/// A runner that takes part in the town's loop. The scene finds it by this interface and makes it with all that its
/// constructor asks for. Many of them play in the dungeon as well.
/// </summary>
public interface IMintContentsRunner
{
    /// <summary>Where it stands among those who hear the same message.</summary>
    MintContentsOrder MintOrder { get; }

    Updater GetUpdater();
}

/// <summary>Runners hear a message in this order. Who comes later sees what the earlier ones have changed.</summary>
public enum MintContentsOrder
{
    Popup, Shop, Candidate, Ashe, Monument, BCGPoint, Farewell, Inventory, TownWays, AdventurerList, AdventurerDetail,
    AdventurerTraining, AdventurerRecovery, Event, EventRanking, Tutorial, ShopMarketInfo, ShopNotification,
    StallNews, MonumentsNotification, SkillDetails, SubTutorial, SubTutorialPopup, AccountGift,
}
