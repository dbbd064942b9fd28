namespace OSTREL.InGame;

/// <summary>How far this run has come, and what it would bring home now. Rooms count through all floors.</summary>
/// <param name="Paid">The deepest room from which the guild has ever returned.</param>
/// <param name="Deepest">The deepest room that it has ever reached.</param>
/// <param name="HasReturns">Not all are used up that the dungeon allows.</param>
readonly record struct Journey(
    Rules Rules, DungeonData Dungeon, LargeNumber Room, LargeNumber Paid, LargeNumber Deepest, uint ElevatorKey,
    int LeastRoom, bool HasReturns)
{
    public static Maybe<Journey> Of(ReadOnlyWorld world)
    {
        if (!Run.Find(world).TryGet(out var run))
            return default;
        var (floor, dungeon) = (run.Floor, MasterData.Dungeon.GetData(run.DungeonId));
        return new Journey(
            Rules.Of(world), dungeon,
            PrestigeInfoData.GetPrestigeRoom(floor.Floor, run.Room.RoomIndexInFloor),
            PrestigeInfoData.GetPrestigeRoom(floor.DeepestPrestigeFloor, floor.DeepestPrestigeRoom),
            PrestigeInfoData.GetPrestigeRoom(floor.DeepestReachFloor, floor.DeepestReachRoom),
            run.Player.ElevatorKey, floor.MinimumPrestigeRoomNum,
            dungeon.IsUnLimitPrestigeNum || floor.GetPrestigeRemainDetail().Count > 0);
    }

    /// <summary>The new rooms for which a return pays UT; at least 1, for sooner or later there is one.</summary>
    public static int NewRoomsIn(ReadOnlyWorld world) =>
        Of(world).TryGet(out var journey) ? Math.Max((int)UtReward.GetUtRoom(journey.Room, journey.Paid), 1) : 1;

    /// <summary>Where the next run would begin.</summary>
    public (LargeNumber Floor, LargeNumber Room) Start =>
        PrestigeInfoData.CalculateStartFloorAndRoom(Rules, Deepest, ElevatorKey);

    /// <summary>
    /// What he owes that to. Runs begin right behind a great boss, so a few keys are worth many rooms, or none yet.
    /// </summary>
    public string HelpOfKeys =>
        Rules.PrestigeStartRoom((int)Deepest, ElevatorKey) > Rules.PrestigeStartRoom((int)Deepest, elevatorKey: 0)
            ? Localizer.GetStringFormat("PRESTIGE_TO_KEYS", ElevatorKey)
            : Localizer.GetString("PRESTIGE_TO_WHY");

    /// <summary>The rules at home: whoever is out for a moment comes home with the others, and counts, too.</summary>
    public Rules AtHome => Rules.WithParty(
        PartyMembers.Fighters().Select(person => new Fighter(person, SlotLevel: 1)), Dungeon.Id);

    /// <summary>The room from which on the party can go home. Both conditions must hold.</summary>
    public int HomeRoom => Math.Max(LeastRoom, Dungeon.PrestigeAbleRoomCount);

    /// <summary>The UT that the player gets even without luck; empty where the dungeon earns none.</summary>
    public string LeastUt => !Dungeon.CanObtainUt ? ""
        : UtAt("RETURN_UT_RAND_MIN") is var ut && ut > 0 ? $"+{LargeNumberExtra.FixPrestigeGetTokenValue(ut)}"
        : "+0";

    /// <summary>What a return to town would bring, by the formulas that the server pays by.</summary>
    public string Reward(PrestigeRewardType type) => type switch
    {
        PrestigeRewardType.AP => $"+{LargeNumberExtra.ScientificNotation(AtHome.ApReward(Room), 0)}",
        PrestigeRewardType.BC => UtRange,
        PrestigeRewardType.ElevatorKey => $"+{PrestigeInfoData.CalculateKeyReward(ElevatorKey, Deepest)}",
        PrestigeRewardType.SkillPoint => $"+{PrestigeInfoData.CalculateSkillPointReward(Room, Paid)}",
        _ => "",
    };

    string UtRange
    {
        get
        {
            var (low, high) = (UtAt("RETURN_UT_RAND_MIN"), UtAt("RETURN_UT_RAND_MAX"));
            var (least, most) = (
                LargeNumberExtra.FixPrestigeGetTokenValue(low), LargeNumberExtra.FixPrestigeGetTokenValue(high));
            return low <= 0 ? "+0"
                : low == high ? $"+{least}"
                : Localizer.GetStringFormat("INGAME_PopupPrestigeDetailUI_TO", least, most);
        }
    }

    /// <param name="luck">The setting at one end of what the server may draw.</param>
    public LargeNumber UtAt(string luck)
    {
        var genesis = PlayerInfoUIRunner.GetGenesisUT();
        return GameStatus.GetGameFase != GamePhase.None
            ? genesis
            : genesis + PlayerInfoUIRunner.CalculateUtTokenRewardNum(
                Room, Paid, MasterData.GameFloatSetting.GetDataByLabel(luck), Dungeon.IsTokenEvent);
    }

    /// <summary>
    /// From which room on a reward is paid that a return does not bring yet. Nothing where it does, or never will.
    /// </summary>
    LargeNumber? PaidFrom(PrestigeRewardType type) => type switch
    {
        PrestigeRewardType.BC => Room <= Paid && HasEarner ? Paid + 1 : null,
        PrestigeRewardType.ElevatorKey => PrestigeInfoData.CalculateKeyReward(ElevatorKey, Deepest) == 0
            ? PrestigeInfoData.CalculateNextKeyReward(ElevatorKey)
            : null,
        PrestigeRewardType.SkillPoint => PrestigeInfoData.CalculateSkillPointReward(Room, Paid) == 0
            ? PrestigeInfoData.CalculateNextSkillPointReward(Room, Paid)
            : null,
        _ => null,
    };

    /// <summary>
    /// The reward comes next of all that a return does not bring yet. At most one does, and none while the way home is
    /// shut: two rooms to wait for would be a riddle.
    /// </summary>
    public bool IsNext(PrestigeRewardType type)
    {
        var journey = this;
        return PaidFrom(type) is null
            || (Room >= HomeRoom && type == Enum.GetValues<PrestigeRewardType>()
                .Where(other => journey.PaidFrom(other) is not null)
                .MinBy(other => journey.PaidFrom(other)));
    }

    /// <summary>From which room on it is paid, or what is missing; empty where there is nothing to wait for.</summary>
    public string Later(PrestigeRewardType type)
    {
        if (PaidFrom(type) is not { } room)
            return type == PrestigeRewardType.BC && !HasEarner ? Localizer.GetString("PRESTIGE_NO_EARNERS") : "";
        return From(room);
    }

    /// <summary>
    /// While the way home is shut, its button names a room. A second one beside it would be a riddle.
    /// </summary>
    public string From(LargeNumber room)
    {
        if (Room < HomeRoom)
            return Localizer.GetString("PRESTIGE_FROM_DEEPER");
        var (floor, place) = FloorInfoData.CalculateCurrentFloorRoom(room);
        return Localizer.GetStringFormat(
            place == 1 ? "PRESTIGE_FROM_FLOOR" : "PRESTIGE_FROM_ROOM", $"{floor}", $"{place}");
    }

    /// <summary>Only rare adventurers bring UT home, and the guild may have none yet.</summary>
    static bool HasEarner => PlayerData.UserAdventurer.GetAll().Any(one => one.Adventurer is { GetRarityIndex: > 1 });
}
