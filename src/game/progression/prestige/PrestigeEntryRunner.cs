using static OSTREL.InGame.PlayerInfoUIRunner;
using static OSTREL.InGame.PlayerPrestigeUI;

namespace OSTREL.InGame;

/// <summary>From the thought of going home to the decision: shows what it brings, and who would earn nothing.</summary>
public sealed partial class PrestigeEntryRunner(PopUpUI popups) : IInGameRunner
{
    /// <summary>Before this step of the tutorial nobody has heard of the way home.</summary>
    const int StepWithReturn = 2;

    public InGameOrder Order => InGameOrder.PlayerInfo;

    public Updater GetUpdater() => Updater.Batch(
        Updater.FromCommand(Command.Batch(
            PopupRunner.SpawnContent<PrestigeState, PopupPrestige>(popups, () => new PopupPrestige(), BindPopup),
            PopupRunner.SpawnContent<PrestigeDetailState, PopupPrestigeDetailUI>(
                popups, () => new PopupPrestigeDetailUI(), BindDetail, width: 1040),
            PopupRunner.SpawnContent<PrestigeWarningState, PopupPrestigeWarningUI>(
                popups, () => new PopupPrestigeWarningUI(), BindWarning, width: 1040))),
        Updater.CaseOf<OnRetornToTownClickMessage>(OnRetornToTownClick),
        Updater.CaseOf<OpenRewardDetailMessage>(OnOpenRewardDetail),
        Updater.CaseOf<OpenPrestigeHintMessage>(OnOpenPrestigeHint),
        Updater.CaseOf<PrestigeSelectedMessage>((_, message) =>
            message.IsWarningNeeded ? Dispatch.Just<OpenPrestigeWarningMessage>() : GoHome()),
        Updater.CaseOf<OpenPrestigeWarningMessage>(OnOpenPrestigeWarning),
        Updater.CaseOf<PrestigeWarningAcceptedMessage>((_, _) => GoHome()),
        Updater.CaseOf<PrestigeDisplayTodayToggleSwitchedMessage>(OnPrestigeDisplayTodayToggleSwitched));

    /// <summary>Keeps the card of the player tab current and hears its buttons.</summary>
    public static Command Bind(PlayerPrestigeUI view) => Command.Batch(
        Render.OnChanged(WhatCounts, (_, _, world) =>
        {
            if (Journey.Of(world).TryGet(out var journey))
                view.Show(LookOf(journey, world));
        }),
        Dispatch.OnEvent(view.OnReturnToTown, _ => new OnRetornToTownClickMessage()),
        Dispatch.OnEvent(view.OnResetPrestigeNum, _ => new InGameResetPrestigeRunner.OpenResetPrestigePopupMessage()),
        Dispatch.OnEvent(
            view.OnRestorePrestigeNum, _ => new InGamePrestigeRestoreRunner.OpenRestoreConfirmPopupMessage()));

    /// <summary>All on which the card depends, so that its sums are only made when one of them has changed.</summary>
    static object WhatCounts(ReadOnlyWorld world) => (
        Run.Of(world).Floor, Run.Of(world).Room.RoomIndexInFloor, Run.Of(world).Player.ElevatorKey,
        world.Entities.First<UserState>().Unwrap(user => user.Ut, 0),
        world.Entities.First<PlayerInfoUIRunner.State>().Unwrap(tab => tab.IsPrestigeRefresh, 0),
        UnlockStep(world));

    static Look LookOf(Journey journey, ReadOnlyWorld world)
    {
        var floor = Run.Of(world).Floor;
        var (remaining, most) = floor.GetPrestigeRemainDetail();
        var dungeon = journey.Dungeon;
        var price = dungeon.PrestigeRestoreTokenCost;
        var restores = dungeon.PrestigeRestoreMax - floor.PrestigeRestoreNum;
        var variant = VariantOf(
            dungeon, remaining, PlayerData.UserDungeonManagements.GetDungeonResetCount(dungeon.Id));
        var isRestore = variant == PrestigeViewType.RestorePrestige;
        var isTaught = UnlockStep(world) >= StepWithReturn;
        var isEarly = journey.Room < journey.HomeRoom;
        return new(
            variant, journey.Reward(PrestigeRewardType.AP),
            OrLater(journey, PrestigeRewardType.BC, journey.LeastUt),
            OrLater(journey, PrestigeRewardType.ElevatorKey, journey.Reward(PrestigeRewardType.ElevatorKey)),
            OrLater(journey, PrestigeRewardType.SkillPoint, journey.Reward(PrestigeRewardType.SkillPoint)),
            isRestore
                ? Localizer.GetStringFormat(
                    "INGAME_PlayerPrestigeUI_RESTORE_LEFTCOUNT", restores, dungeon.PrestigeRestoreMax)
                : dungeon.IsUnLimitPrestigeNum ? ""
                : Localizer.GetStringFormat("INGAME_PlayerPrestigeUI_LEFTCOUNT", remaining, most),
            ButtonText(journey, isTaught), isRestore ? restores > 0 : isTaught && journey.HasReturns,
            isRestore ? LargeNumberExtra.FixTokenValue(price, isPlayerData: false) : "",
            price > world.Entities.First<UserState>().Unwrap(user => user.Ut, 0),
            isTaught ? "" : WayHome(journey), isEarly,
            IsUnknown: !isTaught || (isEarly && !Run.Of(world).HasReturned));
    }

    /// <summary>
    /// A row of zeros says nothing. What comes next is something to aim at; the rest is told where the player asks.
    /// </summary>
    static string OrLater(Journey journey, PrestigeRewardType type, string amount) =>
        amount.Length == 0 || journey.Later(type) is not { Length: > 0 } later ? amount
        : journey.IsNext(type) ? later
        : "";

    /// <summary>Why nobody can go home yet, for whoever tries to.</summary>
    static string WayHome(Journey journey) => journey.Room < journey.HomeRoom
        ? Localizer.GetStringFormat(
            journey.HomeRoom > journey.Dungeon.PrestigeAbleRoomCount ? "PRESTIGE_WAY_HOME_AGAIN" : "PRESTIGE_WAY_HOME",
            journey.HomeRoom - journey.Room)
        : Localizer.GetString("PRESTIGE_LESSONS_FIRST");

    /// <summary>
    /// Where the returns are used up, the dungeon begins anew if it can; only one that never does sells more of them.
    /// </summary>
    internal static PrestigeViewType VariantOf(DungeonData dungeon, int remaining, int resetCount) =>
        dungeon.IsUnLimitPrestigeNum || remaining > 0 ? PrestigeViewType.ReturnToTown
        : dungeon.ResetNumMax > 0
            ? resetCount < dungeon.ResetNumMax ? PrestigeViewType.ResetDungeon : PrestigeViewType.ReturnToTown
        : dungeon.PrestigeRestoreMax > 0 && dungeon.PrestigeRestoreTokenCost > 0 ? PrestigeViewType.RestorePrestige
        : PrestigeViewType.ReturnToTown;

    static string ButtonText(Journey journey, bool isTaught)
    {
        if (!isTaught)
            return Text("TUTORIAL_Lock_TEXT", journey.HomeRoom);
        return !journey.HasReturns || journey.HomeRoom <= journey.Room
            ? Localizer.GetString("INGAME_Common_RETURNTOTOWN")
            : Text("INGAME_NEXT_PRESTIGE_ROOM_CONDITION", journey.HomeRoom);
    }

    static int UnlockStep(ReadOnlyWorld world) =>
        TutorialRunner.TutorialProgressState.Of(world).CurrentUnlockTypeIndex;
}
