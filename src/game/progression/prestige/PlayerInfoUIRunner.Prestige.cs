namespace OSTREL.InGame;

/// <summary>What a return to town brings, in the order in which the popup lists it.</summary>
public enum PrestigeRewardType { None, AP, BC, ElevatorKey, SkillPoint }

/// <summary>The way from the player tab to the return to town, and the UT that it promises.</summary>
public sealed partial class PlayerInfoUIRunner
{
    /// <param name="IsClose">The party is on its way: the popup has to go.</param>
    public record struct PrestigeState(bool IsClose) : IState;

    public record struct PrestigeDetailState(PrestigeRewardType PrestigeRewardType, bool IsClose) : IState;
    public record struct PrestigeWarningState : IState;

    /// <summary>The player thinks about going home.</summary>
    public readonly record struct OnRetornToTownClickMessage : IMessage;

    public readonly record struct OpenRewardDetailMessage(PrestigeRewardType PrestigeRewardType) : IMessage;
    public readonly record struct OpenPrestigeHintMessage : IMessage;

    /// <summary>The player goes home, unless he wants to hear first that somebody will earn nothing.</summary>
    public readonly record struct PrestigeSelectedMessage(bool IsWarningNeeded) : IMessage;

    public readonly record struct OpenPrestigeWarningMessage : IMessage;
    public readonly record struct PrestigeWarningAcceptedMessage : IMessage;
    public readonly record struct PrestigeDisplayTodayToggleSwitchedMessage(bool IsOn) : IMessage;

    public static LargeNumber GetUtRoom(LargeNumber roomCount, LargeNumber deepestRoomCount) =>
        UtReward.GetUtRoom(roomCount, deepestRoomCount);

    public static LargeNumber GetUtRate(int progressRoom, bool isTokenEventDungeon) =>
        UtReward.GetUtRate(Earners(isTokenEventDungeon), progressRoom, isTokenEventDungeon);

    /// <param name="masterRandomUt">Luck: one of the ends between which the server draws it.</param>
    public static LargeNumber CalculateUtTokenRewardNum(
        LargeNumber roomCount, LargeNumber deepestRoomCount, float masterRandomUt, bool isTokenEventDungeon) =>
        UtReward.CalculateUtTokenRewardNum(
            Earners(isTokenEventDungeon), roomCount, deepestRoomCount, masterRandomUt, isTokenEventDungeon);

    public static LargeNumber GetGenesisUT() =>
        UtReward.GetGenesisUT(Earners(isTokenEventDungeon: false), GameStatus.GetGameFase);

    /// <summary>
    /// Genesis adventurers tire alike everywhere, so for them it does not matter which dungeon this is.
    /// </summary>
    static IEnumerable<UserAdventurerData> Earners(bool isTokenEventDungeon) =>
        PartyMembers.Fighters().Where(adventurer => UtReward.CanEarn(adventurer, isTokenEventDungeon));
}
