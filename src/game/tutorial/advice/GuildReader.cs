namespace OSTREL.InGame;

/// <summary>Reads from the world how the guild stands.</summary>
static class GuildReader
{
    const int SecondsOfNap = 60;

    /// <summary>MP that come back within so many seconds are as good as there: no drink is needed for them.</summary>
    const float SecondsOfRest = 10;

    /// <param name="adviser">What he has said, and what he knows of the player.</param>
    public static Maybe<GuildStanding> Read(ReadOnlyWorld world, AdviceRunner.State adviser) =>
        Journey.Of(world).Map(journey => Read(world, journey, Run.Of(world), adviser));

    static GuildStanding Read(ReadOnlyWorld world, Journey journey, Run run, AdviceRunner.State adviser) => new()
    {
        Rules = journey.Rules,
        Dungeon = journey.Dungeon,
        Seats = SeatsOf(world),
        GainOfAuto = world.Entities.First<AutoPartyRunner.State>().Unwrap(
            auto => auto.GainToCallFor(Frames.Current.RealTime), 1),
        CanCure = IsCureWorthIt(world),
        Gold = run.Gold,
        Income = run.Battle.IsInProgress ? IncomeIn(world) : 0,
        SecondsPerRoom = adviser.Rooms.SecondsAt(Frames.Current.Time, isSlow: adviser.Counsel.Aim is { IsFar: true }),
        IsTired = adviser.Counsel.Aim is { IsFar: true },
        HasJustReturned = Frames.Current.RealTime < adviser.HomeFrom,
        AwaitsFriend = TutorialRunner.AwaitsFriend(world.Entities),
        RaisesTogether = InGamePartyRunner.RaisesTogether(world),
        Chosen = adviser.Chosen,
        ChoosesLevels = Frames.Current.RealTime < adviser.TrustedUntil,
        MasterLevel = run.Player.Level,
        TapsPerSecond = adviser.UsualPace,
        Lesson = LessonFor(world, journey.Rules),
        Refresher = RefresherFor(world, journey.Rules),
        Drill = SkillGrowth.DrillFor(world, skill => SkillGain.Helps(world, skill)),
        Said = adviser.Counsel.Due.Kind,
        SavesForFriend = adviser.Counsel.Goal.Kind == AdviceKind.OpenPlace,
        SavesForLevels = adviser.Counsel.Goal.Kind == AdviceKind.RaiseLevels,
        Boss = FacesBoss(world) ? BossIn(world, journey) : null,
        SkillGain = GainOfSkills(world, static mp => mp.Mp + mp.CurrentRegenMP * SecondsOfRest / 60),
        FullSkillGain = PlayerInfoUIRunner.HasDrink(world) ? GainOfSkills(world, static mp => mp.MaxMp) : 1,
        Room = journey.Room,
        PaidRoom = journey.Paid,
        HomeRoom = journey.HasReturns ? journey.HomeRoom : 0,
        RelicPoints = run.Player.Ap,
        Relics = PlayerData.UserLegacyItems.GetCount,
        HiddenRelics = HiddenRelicsIn(world, journey.Dungeon),
        SkillPoints = SkillBoardLooks.CanFurnish(world.Entities) ? run.Player.SkillPoint : 0,
        HasNewPoints = adviser.MaySpeakOfHouse && run.Player.SkillPoint > Preferences.GetInt(AdviceRunner.KnownPoints)
            && SkillBoardLooks.CanFurnishWell(world.Entities),
        Pupil = Pupils.Next(world),
        HasTrainingNews = journey.Paid > 0 && !Preferences.HasKey(AdviceRunner.KnowsTraining),
        Presents = InGameInboxRunner.CountWaiting(world),
        Newcomers = BoxesWith((_, kind) => kind.GetDisplayType == ItemBoxData.DisplayItemBoxType.candidate_list),
        Chests = BoxesWith((box, kind) => journey.Dungeon.IsMain
            && BoxShelf.GetItemBoxMode(box.Openable_At, kind)
                is ItemBoxMode.Normal or ItemBoxMode.WaitStart or ItemBoxMode.CanOpen),
    };

    /// <summary>
    /// Whether the player can pay for a cure, and somebody would be out for long without it. Nobody is sent to pay for
    /// a nap.
    /// </summary>
    static bool IsCureWorthIt(ReadOnlyWorld world) =>
        AdventurerRecoveryRunner.Struck(world) is var struck
        && struck.Any(static one => one.Status.GetCurrentDuration() > SecondsOfNap)
        && RecoveryLooks.CureAll(struck, Purse.Of(world)).Ways.Any(way => way.Reason.Length == 0);

    /// <summary>
    /// The gold a second that the party earns once it is rid of a boss who may stand there. Against a great one, and
    /// one who is winning, it is 0: then nobody saves.
    /// </summary>
    public static LargeNumber IncomeIn(ReadOnlyWorld world)
    {
        if (Run.Of(world).Enemy.IsGreat || InGameEnemyRunner.IsBossWinning(world))
            return 0;
        var rules = Rules.Of(world);
        var dealt = Strikes.PerSecond(rules, world.Entities) + Strikes.OfHandPerSecond(rules, world.Entities);
        return Pace.GoldPerSecond(
            rules, Run.Of(world).RoomTotal, dealt * Pace.AverageFactor(rules, isBoss: false));
    }

    static bool FacesBoss(ReadOnlyWorld world) =>
        Run.Of(world).Enemy.IsBoss || TutorialRunner.HasLostBoss(world.Entities);

    static Opponent BossIn(ReadOnlyWorld world, Journey journey)
    {
        if (Run.Of(world).Enemy is { IsBoss: true } present)
            return new(present.Hp, Run.Of(world).BossTimer.Timer, IsHere: true);
        var seconds = journey.Rules.NemesisTimerDuration(Pace.BossSeconds);
        var room = InGameStageRunner.RoomOf(Run.Of(world).Floor.FloorId, Run.Of(world).Room.RoomIndexInFloor);
        var usual = journey.Rules.EnemyHp(journey.Room, isBoss: true);
        if (room is null)
            return new(usual, seconds);
        var boss = BossFight.BossOf(room);
        return new(
            InGameEnemyRunner.HealthOfKnown(world, boss, usual).Hp,
            BossFight.SecondsOfParty(boss, seconds, InGameEnemyRunner.FormationOf(world.Entities)))
        {
            LeastSeconds = BossFight.SecondsInBadLuck(boss, seconds, SharesOf(world, journey.Rules)),
        };
    }

    /// <summary>What each fighter deals of all damage.</summary>
    static (int Party, double Share)[] SharesOf(ReadOnlyWorld world, Rules rules)
    {
        var fighters = SeatsOf(world).Where(seat => seat.State == SeatState.Fights)
            .Select(seat => (seat.Slot.PartyNum, Deals: seat.StrengthFor(rules))).ToArray();
        var all = fighters.Aggregate((LargeNumber)0, (sum, fighter) => sum + fighter.Deals);
        return [.. fighters.Select(fighter => ((int)fighter.PartyNum, (double)(fighter.Deals / all)))];
    }

    /// <summary>How many times as strong skills would make the party; 1 where it has no boss before it.</summary>
    static double GainOfSkills(ReadOnlyWorld world, Func<MpState, LargeNumber> mpOf) =>
        FacesBoss(world)
            ? SkillGain.Of(world, world.Entities.First<MpState>().Unwrap(mpOf, 0))
            : 1;

    static Lesson? LessonFor(ReadOnlyWorld world, Rules rules) =>
        MasterSkills.Unknown(world).Find(skill => SkillGain.Helps(world, skill)) is { } next
            ? new(
                Localizer.GetString(next.Name), (uint)next.SkillUnlockPlayerLevel, PriceOf(next, world, rules))
            : null;

    /// <summary>After a return nobody needs to hear of one skill after the other: one press learns them all.</summary>
    static Lesson? RefresherFor(ReadOnlyWorld world, Rules rules) =>
        Run.Of(world).HasReturned && MasterSkills.Unknown(world) is { Count: > 1 } unknown
            ? new(
                "", (uint)unknown.Max(skill => skill.SkillUnlockPlayerLevel),
                unknown.Aggregate((LargeNumber)0, (sum, skill) => sum + PriceOf(skill, world, rules)))
            : null;

    static LargeNumber PriceOf(ActiveSkillData skill, ReadOnlyWorld world, Rules rules) =>
        rules.ActiveSkillLevelUpCost(Run.Of(world).Gold, 1, 0, skill.MaxLevel, skill.Id).Price;

    static int HiddenRelicsIn(ReadOnlyWorld world, DungeonData dungeon) =>
        TutorialRunner.TutorialProgressState.Of(world).IsUnlockLegacyShop
            ? MasterData.Legacy.GetLegacyGroup(dungeon.DungeonDetailData.LegacyItemGroupId).Count()
                - PlayerData.UserLegacyItems.GetCount
            : 0;

    static int BoxesWith(Func<UserItemBox, ItemBoxData, bool> fits) => PlayerData.UserItemBoxes.GetAll().Count(box =>
        MasterData.ItemBoxData.TryGetData(box.Item_Box_Id, out var kind) && fits(box, kind));

    static int TrainedWith(LargeNumber ut, UserAdventurerData hero)
    {
        var practice = MasterData.AdventurerProficiencyTraining.GetAll().MinBy(row => row.TrainingCount)!;
        var more = (int)LargeNumber.Floor(ut / practice.TokenCost) * practice.ExperienceGained;
        return MasterData.AdventurerProficiency.FindProgress(
            hero.Adventurer!.Rarity, hero.ProficiencyExperience + more).Step;
    }

    /// <summary>The places of the player, and the next one.</summary>
    public static List<Seat> SeatsOf(ReadOnlyWorld world)
    {
        var (seats, hasNext, ut) = (new List<Seat>(), false, Purse.Of(world).Ut);
        var slots = world.Entities.ToList<InGamePartyRunner.SlotState>();
        foreach (var slot in slots.OrderBy(slot => slot.Order))
        {
            var row = MasterData.PartySlots.GetData((uint)slot.Order);
            if (!slot.IsUnlock)
            {
                if (!hasNext && NextGuest.For(slot.Order) is { } guest)
                    seats.Add(new(
                        row, slot.Level, guest.Name, guest.Born, Proficiency: 1, SeatState.IsForSale));
                hasNext = true;
            }
            else if (InGameCharacterRunner.FindAdventurer(slot.UserDungeonAdventurerId, out var member, out var user))
            {
                seats.Add(new(
                    row, slot.Level, user.Name, user.Adventurer!, user.ProficiencyNum,
                    !slot.IsEnbale ? SeatState.Waits
                        : Recovery.IsNeeded(InGameBattleRunner.StatusOf(world, member).GetCurrentDuration())
                            ? SeatState.Struck
                        : SeatState.Fights)
                {
                    Trained = user.Adventurer!.CanTrain() ? TrainedWith(ut, user) : 0,
                });
            }
        }
        return seats;
    }
}
