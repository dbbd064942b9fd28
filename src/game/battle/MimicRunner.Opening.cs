using static OSTREL.Database.GivenResourceData;

namespace OSTREL.InGame;

public sealed partial class MimicRunner
{
    Updater OpeningUpdater() => Updater.Batch(
        Updater.CaseOf<OnMimicOpenMsg>(OnMimicOpen),
        Updater.CaseOf<MimicInfoRunner.MimicOpenMessage>(OnMimicAccepted),
        Updater.CaseOf<RequestedMimicOpenMsg>(OnRequestedMimicOpen));

    Command OnMimicOpen(World world, OnMimicOpenMsg message)
    {
        var id = message.MimicEntityId;
        if (!world.Entities.Get<MimicState>(id).TryGet(out var mimic) || mimic.IsOpened)
            return Command.None;
        if (mimic.IsAdvertisement)
            return Dispatch.Just(_ => new MimicInfoRunner.OpenMimicInfoMessage(
                id, mimic.MimicId, mimic.SelectedSkillIds));

        world.Entities.Get(id).Inspect<MimicState>((ref state) => state.IsOpened = true);
        var hasPoints = InGameEnemyRunner.IsTreasureHunt(world);
        return Command.Batch(
            hasPoints ? Render.Just(_ => views.DropEventPoint(id, mimic.GemAmount)) : Command.None,
            PreparationRequestMimicOpen(world, mimic.SelectedSkillIds, mimic.MimicId));
    }

    /// <summary>By now the mimic may have run off. What it has offered still counts.</summary>
    static Command OnMimicAccepted(World world, MimicInfoRunner.MimicOpenMessage message)
    {
        world.Entities.Get(message.MimicEntityId).Inspect(entity => entity.Destroy());
        return PreparationRequestMimicOpen(world, message.SelectedSkillIds, message.MimicId);
    }

    static Command PreparationRequestMimicOpen(World world, uint[] selectedSkillIds, uint mimicId)
    {
        var room = (uint)Run.Of(world).RoomTotal;
        var active = world.Entities.ToList<PlayerInfoUIRunner.ActiveSkillState>()
            .FindAll(skill => skill.IsActive).ConvertAll(skill => skill.SkillId);
        uint[] levels =
        [
            .. world.Entities.ToList<PlayerActiveSkillState>()
                .Where(skill => active.Contains(skill.SkillId))
                .Select(skill => MasterData.ActiveSkillLevel.GetAll().FirstOrDefault(
                    row => row.SkillId == skill.SkillId && row.SkillLevel == skill.Level))
                .OfType<ActiveSkillLevelData>().Select(row => row.Id),
        ];
        return Dispatch.FromTask(async (now, cancel) =>
        {
            var hasGoldBuff = now.Entities.Any<MimicBounsState>(
                buff => buff.RewardType == GivenResourceData.RewardType.GoldUp);
            var run = Run.Of(now).Id;
            await RunReport.Send("Mimic_Open", now, cancel);
            var result = await ApiList.MimicOpen(run, mimicId, room, levels, hasGoldBuff, cancel, lockRequest: true);
            if (result.Response is not MimicOpenResponse reply)
                return new RequestedMimicOpenMsg(IsSuccessful: false, mimicId, [], []);
            await PlayerData.UserDungeon.SyncFromServer(cancel);
            PlayerData.UserMimics.AddUserMimicData(reply.UserMimic);
            return new RequestedMimicOpenMsg(IsSuccessful: true, mimicId, reply.GivenResources, selectedSkillIds);
        });
    }

    Command OnRequestedMimicOpen(World world, RequestedMimicOpenMsg message)
    {
        // The next report tells of what is given here, so it has to wait until then.
        using var unlock = WebRequest.TakeOver();
        if (!message.IsSuccessful)
            return Command.None;
        var before = Run.Of(world).Player;
        var news = CalculateGivenResourceReward(
            world, message.GivenResources,
            Run.Of(world).Floor.Floor,
            Run.Of(world).Room.RoomIndexInFloor,
            message.SelectedSkillIds);
        var now = Run.Of(world).Player;
        return Command.Batch(news, Render.Just(_ => Tell(message.MimicId, GainOf(before, now))));
    }

    /// <summary>A chest holds one thing. 0 for what is not counted.</summary>
    static LargeNumber GainOf(PlayerState before, PlayerState now) => LargeNumber.Max(
        now.Coin.Value - before.Coin.Value, LargeNumber.Max(now.Ap - before.Ap, now.SkillPoint - before.SkillPoint));

    internal static string WordsOf(MimicData mimic) => Turns.Next(mimic.Text, $"InGame/Mimic{mimic.Id}");

    /// <summary>A surprise is only one for those who learn what it was.</summary>
    void Tell(uint mimicId, LargeNumber gain)
    {
        if (MasterData.MimicData.TryGetData(mimicId, out var row))
            views.Tell(new(
                Localizer.GetString(row.Name), WordsOf(row), ThingIn(row),
                gain > 0 ? $"+{Numbers.Short(gain.Shown)}" : "",
                row.GetRewardType is RewardType.Gold or RewardType.BonusGold,
                row.GetRewardType is RewardType.ItemBox
                    ? GivenResourcesHelper.GetRewardIconFromRewardType(row.GetRewardType, (uint)row.Reward_id) : null)
            {
                IsStorm = row.GetRewardType is RewardType.ActivateAllSkill,
            });
    }

    static string ThingIn(MimicData mimic) => mimic.GetRewardType switch
    {
        RewardType.GoldUp or RewardType.DamageUp => $"×{Bonus}",
        RewardType.Mp => $"MP +{PercentOfMp}%",
        RewardType.ActivateSkill or RewardType.ActivateAllSkill => Localizer.GetString(mimic.Name),
        var type => GivenResourcesHelper.GetRewardNameFromRewardType(type, (uint)mimic.Reward_id),
    };
}
