namespace OSTREL.InGame;

/// <summary>
/// A runner that takes part in the dungeon's loop. The scene finds it by this interface and makes it with all that its
/// constructor asks for.
/// </summary>
public interface IInGameRunner
{
    /// <summary>Where it stands among those who hear the same message.</summary>
    InGameOrder Order { get; }

    Updater GetUpdater();
}

/// <summary>
/// Runners hear a message in this order. Who comes later sees what the earlier ones have changed. Those that share a
/// place must not depend on each other.
/// </summary>
public enum InGameOrder
{
    Root, Player, Party, Character, Enemy, Battle, Tap, BattleRender, Mimic, Stage, DungeonSwitch, Popup, Footer,
    PlayerInfo, PartyInfo, AutoParty, LegacyItemShop, Inventory, TownWays, CameraOperation, AdventurerDetail,
    AdventurerSkillReplace, AdventurerList, AdventurerTraining, AdventurerRecovery,
    Inbox, SkillBoard, PartyAdventurerCompactView, Prestige, OptionUI, OptionNoticeSettings, Information, IdleReward,
    TutorialPopup, Tutorial, Advice, Gift, Event, EventRanking, DailyLogin, ResetPrestige, PrestigeRestore, SubTutorial,
    PartyPreset, SkillDetails, RetryableTransaction, ShopNotification, AccountGift, Reading, Bookmark,
}
