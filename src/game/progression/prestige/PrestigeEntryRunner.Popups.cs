using System.Globalization;
using static OSTREL.InGame.PlayerInfoUIRunner;

namespace OSTREL.InGame;

public sealed partial class PrestigeEntryRunner
{
    /// <summary>Whoever has used up all returns is led to where he gets more, or can start over.</summary>
    static Command OnRetornToTownClick(World world, OnRetornToTownClickMessage _)
    {
        if (Journey.Of(world).TryGet(out var journey) && !journey.HasReturns)
            return Dispatch.Just(_ => new AdviceRunner.LeadMessage(FooterType.PlayerInfo, PlayerPrestigeUI.Card));
        var progress = Run.Of(world).Battle.PrestigeProgress;
        if (progress == InGameBattleRunner.PrestigeProgress.None && world.Entities.Count<PrestigeState>() == 0)
            world.CreateEntity(
                new PopupRunner.State { TitleName = Localizer.GetString("INGAME_PopupPrestige_TITLE") },
                new PrestigeState());
        return Command.None;
    }

    static Command OnOpenRewardDetail(World world, OpenRewardDetailMessage message)
    {
        world.CreateEntity(
            new PopupRunner.State { TitleName = Localizer.GetString("INGAME_PopupPrestigeDetailUI_TITLE") },
            new PrestigeDetailState(message.PrestigeRewardType, IsClose: false));
        return Command.None;
    }

    static Command OnOpenPrestigeHint(World world, OpenPrestigeHintMessage _)
    {
        PopupRunner.OpenTooltipPopup(world, Localizer.GetString("INGAME_PRESTIGE_ROOM_HINT"));
        return Command.None;
    }

    static Command OnOpenPrestigeWarning(World world, OpenPrestigeWarningMessage _)
    {
        world.CreateEntity(new PopupRunner.State { TitleName = "" }, new PrestigeWarningState());
        return Command.None;
    }

    static Command OnPrestigeDisplayTodayToggleSwitched(World world, PrestigeDisplayTodayToggleSwitchedMessage message)
    {
        CryptoPrefs.SetInt(InGameContents.PRESTIGE_DONT_DISPLAY_KEY, message.IsOn ? 1 : 0);
        CryptoPrefs.SetString(
            InGameContents.PRESTIGE_DONT_DISPLAY_UPDATED_AT_KEY, GameTimer.ToISOFormat(GameTimer.Now));
        return Command.None;
    }

    static Command GoHome()
    {
        Bgm.FadeOut();
        return Dispatch.Just<InGamePrestigeRunner.OnReturnToTownMessage>();
    }

    /// <summary>Somebody would bring home UT if he were not so tired.</summary>
    public static bool AnyAdventurersUnableToEarnUtWithInsufficientMiningPower(ReadOnlyWorld world)
    {
        if (!Journey.Of(world).TryGet(out var journey) || !journey.Dungeon.CanObtainUt)
            return false;
        var hasNewRooms = GetUtRoom(journey.Room, journey.Paid) > 0;
        return PartyMembers.Fighters().Any(adventurer => adventurer.AlchemicalPower > 0
            && (hasNewRooms || adventurer.Adventurer!.Rarity == "genesis")
            && !UtReward.CanEarn(adventurer, journey.Dungeon.IsEvent));
    }

    /// <summary>
    /// Who does not want to hear it today hears it again tomorrow. Days change at midnight in Japan.
    /// </summary>
    public static bool CheckAndResetPrestigeWarningSetting()
    {
        if (CryptoPrefs.GetInt(InGameContents.PRESTIGE_DONT_DISPLAY_KEY) == 0)
            return true;
        var japan = TimeSpan.FromHours(9);
        var isKnown = DateTime.TryParse(
            CryptoPrefs.GetString(InGameContents.PRESTIGE_DONT_DISPLAY_UPDATED_AT_KEY), CultureInfo.InvariantCulture,
            DateTimeStyles.AdjustToUniversal | DateTimeStyles.AssumeUniversal, out var chosen);
        if (isKnown && chosen <= GameTimer.Now && (chosen + japan).Date.AddDays(1) - japan > GameTimer.Now)
            return false;
        CryptoPrefs.DeleteKey(InGameContents.PRESTIGE_DONT_DISPLAY_KEY);
        CryptoPrefs.DeleteKey(InGameContents.PRESTIGE_DONT_DISPLAY_UPDATED_AT_KEY);
        return true;
    }

    Command BindPopup(PrestigeState state, ReadOnlyEntity entity, ReadOnlyWorld world, PopupPrestige view)
    {
        var id = entity.Id;
        return Command.Batch(
            Render.OnChanged(Journey.Of, (journey, _, _) =>
            {
                if (journey.TryGet(out var known))
                    view.Show(LookOf(known));
            }),
            Dispatch.OnEvent(view.OnClickApInfo, _ => new OpenRewardDetailMessage(PrestigeRewardType.AP)),
            Dispatch.OnEvent(view.OnClickUtInfo, _ => new OpenRewardDetailMessage(PrestigeRewardType.BC)),
            Dispatch.OnEvent(view.OnClickSkillInfo, _ => new OpenRewardDetailMessage(PrestigeRewardType.SkillPoint)),
            Dispatch.OnEvent(
                view.OnClickElevatorKeyInfo, _ => new OpenRewardDetailMessage(PrestigeRewardType.ElevatorKey)),
            Dispatch.OnEvent(view.OnClickPrestigeHintButton, _ => new OpenPrestigeHintMessage()),
            Dispatch.OnEvent(view.OnClickReturnToTown, now =>
            {
                var isWarningNeeded = AnyAdventurersUnableToEarnUtWithInsufficientMiningPower(now)
                    && CheckAndResetPrestigeWarningSetting();
                if (!isWarningNeeded)
                    view.DisableButton();
                return new PrestigeSelectedMessage(isWarningNeeded);
            }),
            Render.WithEntity<PrestigeState>(id).OnChanged((popup, _) => popup.IsClose, (isClosing, _, _) =>
            {
                if (isClosing)
                    popups.Close(id, PopUpUI.CloseType.OK);
            }));
    }

    static PopupPrestige.Look LookOf(Journey journey)
    {
        var isOpen = journey.Room >= journey.Dungeon.PrestigeAbleRoomCount;
        var isAllowed = isOpen && journey.Room >= journey.LeastRoom;
        var firstRoom = journey.Dungeon.PrestigeAbleRoomCount;
        // Of both conditions the player reads the one that takes longer.
        var button = !isOpen && firstRoom >= journey.LeastRoom ? Text("INGAME_Common_LIMIIT", firstRoom)
            : !isAllowed ? Text("INGAME_NEXT_PRESTIGE_ROOM_CONDITION", journey.LeastRoom)
            : Localizer.GetString("INGAME_PopupPrestige_TITLE");
        return new(
            Text("PRESTIGE_PLACE", journey.Room), Text("INGAME_PopupPrestige_DEBUGDEEPESTFLOORTEXT", journey.Deepest),
            isOpen && !isAllowed
                ? "--"
                : Localizer.GetStringFormat("PRESTIGE_PLACE", $"{journey.Start.Floor}", $"{journey.Start.Room}"),
            new(journey.Reward(PrestigeRewardType.AP), Localizer.GetString("PRESTIGE_ROOMS")),
            journey.Dungeon.CanObtainUt ? UtOf(journey) : null,
            RewardOf(
                journey, PrestigeRewardType.ElevatorKey,
                Localizer.GetStringFormat("PRESTIGE_OWNED", journey.ElevatorKey)),
            RewardOf(
                journey, PrestigeRewardType.SkillPoint,
                Text("INGAME_Common_NEXTSKILLFLOOR", PrestigeInfoData.CalculateNextSkillPointReward(
                    journey.Room, journey.Paid))),
            button, isAllowed, isAllowed ? "" : WayHome(journey),
            isOpen && !isAllowed ? Localizer.GetString("PRESTIGE_TO_WHY") : journey.HelpOfKeys);
    }

    static PopupPrestige.Reward RewardOf(Journey journey, PrestigeRewardType type, string note) =>
        journey.Later(type) is { Length: > 0 } later ? new("", later) : new(journey.Reward(type), note);

    /// <summary>The UT of a return, with those who bring it home, or what has to happen before anybody does.</summary>
    static PopupPrestige.Reward UtOf(Journey journey)
    {
        var fighters = PartyMembers.Fighters().ToList();
        if (fighters.TrueForAll(fighter => fighter.Adventurer!.GetRarityIndex <= 1))
            return new("", Localizer.GetString("PRESTIGE_NO_EARNERS"));
        if (GetUtRoom(journey.Room, journey.Paid) < 1 && GetGenesisUT() <= 0)
            return new("", journey.From(journey.Paid + 1));
        return new(journey.Reward(PrestigeRewardType.BC), Localizer.GetStringFormat(
            "PRESTIGE_EARNERS", fighters.Count(fighter => UtReward.CanEarn(fighter, journey.Dungeon.IsEvent)),
            fighters.Count, GetUtRoom(journey.Room, journey.Paid)));
    }

    /// <param name="room">Counted through all floors.</param>
    static string Text(string label, LargeNumber room)
    {
        var (floor, inFloor) = FloorInfoData.CalculateCurrentFloorRoom(room);
        return Localizer.GetStringFormat(label, $"{floor}", $"{inFloor}");
    }

    static Command BindDetail(
        PrestigeDetailState state, ReadOnlyEntity entity, ReadOnlyWorld world, PopupPrestigeDetailUI view)
    {
        if (Journey.Of(world).TryGet(out var journey))
            view.Show(DetailOf(state.PrestigeRewardType, journey, world));
        return Command.None;
    }

    static PopupPrestigeDetailUI.Look DetailOf(PrestigeRewardType type, Journey journey, ReadOnlyWorld world)
    {
        var player = Run.Of(world).Player;
        var (icon, name, sum, owned, guide) = type switch
        {
            PrestigeRewardType.AP => (
                "ap", "INGAME_Common_AP",
                Localizer.GetStringFormat(
                    "PRESTIGE_SUM_AP",
                    LargeNumberExtra.ScientificNotation(PrestigeInfoData.GetCalculate(journey.Room), 0),
                    Math.Round((double)journey.AtHome.PrestigeAP(1), 3)),
                "", "RETURN_TO_TOWN_GUIDE_AP"),
            PrestigeRewardType.BC => (
                "token_ut", "INGAME_Common_UT",
                SumOfUt(journey, GetGenesisUT()),
                LargeNumberExtra.FixCurrentGetTokenValue(
                    world.Entities.First<UserState>().Unwrap(user => user.Ut, 0), isPlayerData: true),
                journey.Dungeon.IsTokenEvent ? "TOKEN_EVENT_RETURN_TO_TOWN_GUIDE_UT" : "RETURN_TO_TOWN_GUIDE_UT"),
            PrestigeRewardType.ElevatorKey => (
                "key_elevator", "INGAME_PopupPrestige_EV", "", $"{journey.ElevatorKey}",
                "RETURN_TO_TOWN_GUIDE_ELEVATORKEY"),
            _ => (
                "skill_point", "INGAME_Common_SKILLPOINT", "", $"{player.SkillPoint}",
                "RETURN_TO_TOWN_GUIDE_SKILLPOINT"),
        };
        return new(icon, Localizer.GetString(name), journey.Reward(type), sum, owned, Localizer.GetString(guide));
    }

    static string SumOfUt(Journey journey, LargeNumber genesis)
    {
        var rooms = CalculateUtTokenRewardNum(
            journey.Room, journey.Paid, MasterData.GameFloatSetting.GetDataByLabel("RETURN_UT_RAND_MIN"),
            journey.Dungeon.IsTokenEvent);
        return Localizer.GetStringFormat("PRESTIGE_SUM_UT", Tokens(rooms))
            + (genesis > 0 ? " + " + Localizer.GetStringFormat("PRESTIGE_SUM_GENESIS", Tokens(genesis)) : "");
    }

    static string Tokens(LargeNumber amount) => amount > 0 ? LargeNumberExtra.FixPrestigeGetTokenValue(amount) : "0";

    Command BindWarning(
        PrestigeWarningState state, ReadOnlyEntity entity, ReadOnlyWorld world, PopupPrestigeWarningUI view)
    {
        var id = entity.Id;
        return Command.Batch(
            Dispatch.OnEvent(view.OnOkClick, _ =>
            {
                popups.Close(id, PopUpUI.CloseType.CANCEL);
                return new PrestigeWarningAcceptedMessage();
            }),
            Dispatch.OnEvent(view.OnRefillClick, _ => new PopupRunner.AsyncCloseMessage(
                id, Dispatch.Just<AdventurerRecoveryRunner.ClickAllMiningPowerMsg>())),
            Render.OnEvent(view.OnCancelClick, _ => popups.Close(id, PopUpUI.CloseType.CANCEL)),
            Dispatch.OnEvent(
                view.OnDontDisplayTodayToggleSwitched,
                (isOn, _) => new PrestigeDisplayTodayToggleSwitchedMessage(isOn)));
    }
}
