using System.Globalization;
using OSTREL.Common;
using OSTREL.InGame;

namespace OSTREL.Server;

/// <summary>The return to town: it ends a run, pays for it and begins the next one.</summary>
public sealed class PrestigeEndpoints(Presents presents) : IEndpoints
{
    public void Map(Routes routes)
    {
        routes.Map(ApiTable.GetPrestigeGiveAp, call => new GetPrestigeGiveApResponse
        {
            PrestigeGiveAp = ApOf(call, Runs.Find(call)).ToString(),
        });
        routes.Map(ApiTable.PlayerPrestige, Prestige);
        routes.Map(ApiTable.ResetPrestige, Reset);
        routes.Map(ApiTable.RestorePrestigeNum, Restore);
    }

    /// <summary>The relic points that a return would bring now.</summary>
    internal static LargeNumber ApOf(Call call, UserDungeonData run)
    {
        var party = Party.Slots(call, run.Id);
        return AtHome(call, run, party).ApReward(run.CurrentRoom());
    }

    /// <summary>Whoever is out for a moment comes home with the others, and counts as they do.</summary>
    static Rules AtHome(Call call, UserDungeonData run, UserDungeonPartySlotData[] party) =>
        Rules.Of(call, run, party).WithParty(Fighter.OnceWellIn(party), run.DungeonId);

    /// <summary>Pays by the formulas of the preview, so that the player gets what the screen has promised.</summary>
    PlayerPrestigeResponse Prestige(Call call)
    {
        var run = Runs.Find(call);
        var dungeon = run.Dungeon();
        var (room, paidRoom) = (run.CurrentRoom(), Runs.RoomOf(run.DeepestPrestigeFloor, run.DeepestPrestigeRoom));
        Reasons.NotAllowed.Unless(
            room >= dungeon.PrestigeAbleRoomCount && room >= run.MinimamPrestigeSumOfRoomNum
            && (dungeon.IsUnLimitPrestigeNum || run.RecoveredPrestigeNum > 0));

        var party = Party.Slots(call, run.Id);
        var rules = AtHome(call, run, party);
        var ut = dungeon.CanObtainUt ? PayParty(call, party, room, paidRoom, dungeon) : 0;
        var skillPoints = PrestigeInfoData.CalculateSkillPointReward(room, paidRoom);
        var start = rules.PrestigeStartRoom(run.DeepestRoom(), run.ElevatorKey);
        var (floor, first) = FloorInfoData.CalculateCurrentFloorRoom(start);
        var isDeeper = room > paidRoom;
        run = run with
        {
            Ap = (LargeNumber.Parse(run.Ap) + rules.ApReward(room)).ToString(),
            SkillPoint = run.SkillPoint + skillPoints,
            LastSkillPointGetPlace = skillPoints > 0 ? room : run.LastSkillPointGetPlace,
            ElevatorKey = run.ElevatorKey + PrestigeInfoData.CalculateKeyReward(run.ElevatorKey, run.DeepestRoom()),
            DeepestPrestigeFloor = isDeeper ? run.CurrentFloor : run.DeepestPrestigeFloor,
            DeepestPrestigeRoom = isDeeper ? run.CurrentRoom : run.DeepestPrestigeRoom,
            PrestigeNum = run.PrestigeNum + 1,
            RecoveredPrestigeNum = dungeon.IsUnLimitPrestigeNum ? 0 : run.RecoveredPrestigeNum - 1,
            Gold = rules.StartGold(start).ToString(),
            MinimamPrestigeSumOfRoomNum = PrestigeInfoData.CalculateNextReturnRoom(Math.Max(room, paidRoom), start),
        };
        if (dungeon.IsMain && run.PrestigeNum == 1)
            presents.Send(call, call.Player, Presents.FirstReturn);
        EndReports(call);
        Missions.Add(call, EventMissionGroupData.MissionTypeEnum.Prestige, 1, run.DungeonId);
        return new()
        {
            UserDungeon = StartOver(call, run, (int)floor, (int)first), AddUtToken = Times.Write(ut),
        };
    }

    /// <summary>A limited dungeon anew, with all its returns to town.</summary>
    static ResetPrestigeResponse Reset(Call call)
    {
        var run = Runs.Find(call);
        var dungeon = run.Dungeon();
        Reasons.NotAllowed.Unless(!dungeon.IsUnLimitPrestigeNum && run.RecoveredPrestigeNum == 0);
        Reasons.NotAllowed.Unless(1 == call.Db.Execute(
            """
            UPDATE user_dungeon_management SET reset_count = reset_count + 1
            WHERE user_id = @player AND dungeon_id = @DungeonId AND reset_count < @ResetNumMax
            """,
            new { player = call.Player, run.DungeonId, dungeon.ResetNumMax }));

        EndReports(call);
        BeginAnew(call, run);
        return new()
        {
            UserDungeonManagement = call.Db.QuerySingle<UserDungeonManagementData>(
                "SELECT * FROM user_dungeon_management WHERE user_id = @player AND dungeon_id = @DungeonId",
                new { player = call.Player, run.DungeonId }),
        };
    }

    /// <summary>All that the party has won in this dungeon is gone, and it has to enter anew.</summary>
    internal static UserDungeonData BeginAnew(Call call, UserDungeonData run)
    {
        call.Db.Execute(
            """
            DELETE FROM user_dungeon_legacy_item WHERE user_dungeon_id = @Id;
            DELETE FROM user_dungeon_skillboard WHERE user_dungeon_id = @Id;
            DELETE FROM user_dungeon_mimic WHERE user_dungeon_id = @Id;
            UPDATE user_dungeon SET awaits_entry = 1 WHERE id = @Id
            """,
            new { run.Id });
        var anew = StartOver(call, new()
        {
            Id = run.Id, DungeonId = run.DungeonId, UserId = run.UserId, Ap = "0", Gold = "0", DeepestPrestigeFloor = 1,
            DeepestPrestigeRoom = 1, DeepestReachFloor = 1, DeepestReachRoom = 1, ReachDeepestProgressAt = call.Now,
            RecoveredPrestigeNum = run.Dungeon().PrestigeNumMax,
        }, floor: 1, room: 1);
        Party.Gather(call, run.Id);
        return Outset.Take(call, anew);
    }

    /// <summary>Buys one more return to town.</summary>
    static RestorePrestigeNumResponse Restore(Call call)
    {
        var run = Runs.Find(call);
        var dungeon = run.Dungeon();
        Reasons.NotAllowed.Unless(!dungeon.IsUnLimitPrestigeNum && run.PrestigeRestoreNum < dungeon.PrestigeRestoreMax);
        var price = (decimal)(double)dungeon.PrestigeRestoreTokenCost;
        Belongings.Pay(call, Belongings.Ut, price);
        run = Runs.Save(call, run with
        {
            RecoveredPrestigeNum = run.RecoveredPrestigeNum + 1,
            PrestigeRestoreNum = run.PrestigeRestoreNum + 1,
        });
        return new() { UserDungeon = run, ConsumeUt = dungeon.PrestigeRestoreTokenCost };
    }

    /// <summary>Whoever has the strength to earn UT spends it on the way.</summary>
    static decimal PayParty(
        Call call, UserDungeonPartySlotData[] slots, int room, int paidRoom, DungeonData dungeon)
    {
        var party = slots
            .Where(slot => slot.Enable).Select(slot => slot.UserDungeonAdventurer!.UserAdventurerData!)
            .Where(adventurer => UtReward.CanEarn(adventurer, dungeon.IsEvent))
            .ToArray();
        var settings = MasterData.GameFloatSetting;
        var (least, most) = (
            settings.GetDataByLabel("RETURN_UT_RAND_MIN"), settings.GetDataByLabel("RETURN_UT_RAND_MAX"));
        var luck = least + (most - least) * call.Dice.NextSingle();
        var ut = UtReward.CalculateUtTokenRewardNum(party, room, paidRoom, luck, dungeon.IsTokenEvent)
            + UtReward.GetGenesisUT(party, GamePhase.None);

        var rooms = (int)UtReward.GetUtRoom(room, paidRoom);
        foreach (var adventurer in party)
        {
            var counted = UtReward.GetPaidRooms(adventurer, rooms, dungeon.IsTokenEvent);
            if (counted == 0 && adventurer.Adventurer!.Rarity != "genesis")
                continue;
            var tired = adventurer.WithMiningPower(
                adventurer.MiningPower - UtReward.GetTokenDecline(adventurer.Adventurer!, dungeon.IsEvent));
            Guild.Save(call, tired with
            {
                AlchemicalPower = adventurer.AlchemicalPower - counted * UtReward.GetLifeDecline(dungeon.IsTokenEvent),
            });
        }
        // To the hundredth what the window has promised.
        var paid = decimal.Parse(LargeNumberExtra.FixPrestigeGetTokenValue(ut), CultureInfo.InvariantCulture);
        Belongings.AddPoints(call, Belongings.Ut, paid);
        return paid;
    }

    /// <summary>
    /// Other windows of the player still tell of the run that is over. This one hears of its new token in the reply.
    /// </summary>
    static void EndReports(Call call) => call.Db.Execute(
        "UPDATE session SET report_token = @token WHERE user_id = @player",
        new { token = Session.Secret(), player = call.Player });

    /// <summary>
    /// What gold has bought is gone. The slots stay open, and the first adventurer stands at the gate.
    /// </summary>
    static UserDungeonData StartOver(Call call, UserDungeonData run, int floor, int room)
    {
        call.Db.Execute(
            """
            UPDATE user_dungeon SET mimic_room = 0 WHERE id = @Id;
            DELETE FROM user_dungeon_active_skill WHERE user_dungeon_id = @Id;
            UPDATE user_dungeon_party_slot SET level = '1', enable = party_slot_id = 1 WHERE user_dungeon_id = @Id;
            UPDATE user_dungeon_adventurer
            SET current_adventurer_status_id = NULL, current_adventurer_status_enable_at = ''
            WHERE user_dungeon_id = @Id
            """,
            new { run.Id });
        return Runs.Save(call, run with
        {
            Mp = 0,
            PlayerLevel = "1",
            CurrentFloor = floor,
            CurrentRoom = room,
            CurrentEnemyNum = 1,
            AppearTeleporterInCurrentRoom = false,
        });
    }
}
