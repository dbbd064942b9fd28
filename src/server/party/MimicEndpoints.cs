using OSTREL.Common;

namespace OSTREL.Server;

/// <summary>Chests that walk in. Only one that was drawn can be opened, and only once.</summary>
public sealed class MimicEndpoints(Rewards rewards) : IEndpoints
{
    const float GoldBuff = 10;

    /// <summary>Two questions may arrive this much closer together than the client has sent them.</summary>
    static readonly TimeSpan LongestWay = TimeSpan.FromSeconds(10);

    public void Map(Routes routes)
    {
        routes.Map(
            ApiTable.GetUserMimics, call => new GetUserMimicsResponse { UserMimics = All(call, Runs.Find(call).Id) });
        routes.Map(ApiTable.MimicDraw, Draw);
        routes.Map(ApiTable.MimicOpen, Open);
    }

    /// <summary>The client asks in every room and every other minute. Mostly there is none.</summary>
    static MimicDrawResponse Draw(Call call)
    {
        var run = Runs.Find(call);
        if (!IsDue(call, run))
            return new();

        var rules = Rules.Of(call, run);
        if (call.Dice.NextDouble() >= (double)rules.MimicChance())
            return new();

        var opened = All(call, run.Id).ToDictionary(mimic => (uint)mimic.Mimic_Id, mimic => mimic.Today_Open_Num);
        var all = MasterData.MimicData.GetByDungeon(run.Dungeon().DungeonDetailData.MimicGroupId)
            .Where(mimic => mimic.Limit == 0 || opened.GetValueOrDefault(mimic.Id) < mimic.Limit)
            .Where(mimic => IsOfUse(call, run, rules, mimic)).ToArray();
        var place = all.Sum(mimic => mimic.Weight) is > 0 and var sum ? call.Dice.Next(sum) : 0;
        if (all.FirstOrDefault(mimic => (place -= mimic.Weight) < 0) is not { } drawn || !IsSurprise(call, run))
            return new();

        call.Db.Execute(
            """
            INSERT INTO user_dungeon_mimic (user_dungeon_id, mimic_id, can_open) VALUES (@run, @Id, 1)
            ON CONFLICT DO UPDATE SET can_open = can_open + 1 -- another one may still wait there
            """,
            new { run = run.Id, drawn.Id });
        return new()
        {
            SelectedMimic = drawn, GemAmount = EventPoints.GemOf(drawn.Id),
            SelectedSkillIds = Skills(call, drawn),
        };
    }

    /// <summary>
    /// MP are for whoever has skills and has used them, and points for relics, which nobody finds before a certain
    /// room. Traps wait as long. Until the first way home there is enough to get to know without shards.
    /// </summary>
    static bool IsOfUse(Call call, UserDungeonData run, Rules rules, MimicData mimic) => mimic.GetRewardType switch
    {
        GivenResourceData.RewardType.Mp => run.Mp < PlayerRules.MostMp(call, run, rules) * 3 / 4,
        GivenResourceData.RewardType.Ap => HasRelics(run),
        GivenResourceData.RewardType.ItemBox =>
            HasRelics(run) || !MasterData.ItemBoxData.GetData((uint)mimic.Reward_id).HaveTrap(),
        GivenResourceData.RewardType.Item => Runs.All(call).Any(any => any.PrestigeNum > 0),
        _ => true,
    };

    static bool HasRelics(UserDungeonData run) => run.DeepestRoom() >= run.Dungeon().LegacyAbleRoomCount;

    /// <summary>Whether a mimic may come: once in each room of a run, and again after enough time.</summary>
    static bool IsDue(Call call, UserDungeonData run) =>
        1 == call.Db.Execute(
            "UPDATE user_dungeon SET mimic_room = @room WHERE id = @Id AND mimic_room < @room",
            new { run.Id, room = run.CurrentRoom() })
        || HasPassed(call, run, "mimic_drawn_at");

    /// <summary>
    /// A strong party runs through many rooms a minute. It shall not meet a mimic in every other one.
    /// </summary>
    static bool IsSurprise(Call call, UserDungeonData run) => HasPassed(call, run, "mimic_came_at");

    /// <summary>Whether enough time has passed since this moment. If so, it is set to now.</summary>
    static bool HasPassed(Call call, UserDungeonData run, string moment)
    {
        var pause = TimeSpan.FromSeconds(
            MasterData.GameIntSetting.GetDataByLabel("MIMIC_APPEAR_CHECK_INTERVAL_SECONDS")) - LongestWay;
        return 1 == call.Db.Execute(
            $"""
            UPDATE user_dungeon SET {moment} = @Now
            WHERE id = @Id AND ({moment} <= @before OR {moment} > @Now)
            """,
            new { run.Id, call.Now, before = call.Now - pause });
    }

    /// <summary>The skills that the mimic starts. The first one is its picture, and 0 the picture of all.</summary>
    static uint[]? Skills(Call call, MimicData mimic)
    {
        var skills = MasterData.ActiveSkill.GetAll().Select(skill => skill.Id).ToArray();
        return mimic.GetRewardType switch
        {
            GivenResourceData.RewardType.ActivateSkill => [skills[call.Dice.Next(skills.Length)]],
            GivenResourceData.RewardType.ActivateAllSkill => [0, .. skills],
            _ => null,
        };
    }

    MimicOpenResponse Open(Call call)
    {
        var request = call.Read<MimicOpenReqest>();
        var run = Runs.Find(call);
        var isOpened = call.Db.Execute(
            """
            UPDATE user_dungeon_mimic SET can_open = can_open - 1, opened_at = @now,
                today_open_num = 1 + iif(opened_at >= @today, today_open_num, 0)
            WHERE user_dungeon_id = @run AND mimic_id = @MimicId AND can_open
            """,
            new { run = run.Id, request.MimicId, now = call.Now, today = call.Today });
        Reasons.NothingToCollect.Unless(isOpened == 1);
        Missions.Add(
            call, EventMissionGroupData.MissionTypeEnum.Treasure, EventPoints.Of(EventPoints.GemOf(request.MimicId)),
            run.DungeonId);

        var mimic = MasterData.MimicData.GetData(request.MimicId);
        return new()
        {
            GivenResources = [Give(call, run, mimic, request.TemporaryBonusGold)],
            UserMimic = All(call, run.Id).Single(row => row.Mimic_Id == mimic.Id),
        };
    }

    /// <summary>Mimics have their own words for what they hold.</summary>
    GivenResourceData Give(Call call, UserDungeonData run, MimicData mimic, bool hasGoldBuff)
    {
        var kind = mimic.GetRewardType;
        LargeNumber num = mimic.Reward_num;
        switch (kind)
        {
            case GivenResourceData.RewardType.TokenUt:
                return rewards.Give(call, "ut", 0, num);
            case GivenResourceData.RewardType.TokenGt:
                return rewards.Give(call, "gt", 0, num);
            case GivenResourceData.RewardType.Ap:
                num *= Rewards.ApAt(run.DeepestRoom());
                Runs.Save(call, run with
                {
                    Ap = (LargeNumber.Parse(run.Ap) + Rules.Of(call, run).PrestigeAP(num)).ToString(),
                });
                return new() { Type = mimic.Reward_type, Resource_Num = num.ToString(), User_Dungeon_Id = run.Id };
            case GivenResourceData.RewardType.Gold:
                // Gold is the client's to add and to report.
                var rules = Rules.Of(call, run) with
                {
                    Moment = new() { MimicGoldBonus = hasGoldBuff ? GoldBuff : 0 },
                };
                num = rules.GoldInMimic(num, run.CurrentRoom(), LargeNumber.Parse(run.Gold));
                return new() { Type = mimic.Reward_type, Resource_Num = num.ToString(), User_Dungeon_Id = run.Id };
            default:
                return rewards.Give(call, mimic.Reward_type, (uint)mimic.Reward_id, num, run.Id);
        }
    }

    static UserMimicData[] All(Call call, uint run) =>
    [
        .. call.Db.Query<UserMimicData>(
            """
            SELECT id, mimic_id, can_open, iif(opened_at >= @today, today_open_num, 0) AS today_open_num
            FROM user_dungeon_mimic WHERE user_dungeon_id = @run ORDER BY id
            """,
            new { run, today = call.Today }),
    ];
}
