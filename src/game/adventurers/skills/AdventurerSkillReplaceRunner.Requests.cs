namespace OSTREL.InGame;

/// <summary>Asks for a skill, or to be rid of one. Nothing else reaches the server until the answer is here.</summary>
public sealed partial class AdventurerSkillReplaceRunner
{
    static Updater RequestUpdater() => Updater.Batch(
        Updater.CaseOf<RequestedDestroyUserAdventurerPassiveSkillMsg>(OnRemoved),
        Updater.CaseOf<RequestedAddUserAdventurerPassiveSkillMsg>(OnAdded));

    static Command OnCheckSkillReplaceResult(World world, CheckSkillReplaceResultMsg message)
    {
        if (!world.Entities.First<AdventurerSkillReplaceState>().TryGet(out var screen))
            return Command.None;
        var (adventurer, place) = (screen.UserAdventurerId, screen.PassiveSkillIndex);
        var skill = SkillIn(adventurer, place)?.Id ?? 0;
        return message.Type switch
        {
            CheckSkillReplaceType.Remove => Ask(async (_, cancel) => new RequestedDestroyUserAdventurerPassiveSkillMsg(
                adventurer, await Answer<DestroyUserAdventurerPassiveSkillResponse>(
                    ApiList.DestroyUserAdventurerPassiveSkill(adventurer, skill, cancel)))),
            CheckSkillReplaceType.Add => Ask(async (shard, cancel) => new RequestedAddUserAdventurerPassiveSkillMsg(
                adventurer, await Answer<AddUserAdventurerPassiveSkillResponse>(
                    ApiList.AddUserAdventurerPassiveSkill(adventurer, skill, place, shard, cancel)))),
            CheckSkillReplaceType.Replace => Ask(async (shard, cancel) =>
                new RequestedReplaceUserAdventurerPassiveSkillMsg(
                    (await Answer<DrawUserAdventurerPassiveSkillResponse>(
                        ApiList.DrawUserAdventurerPassiveSkill(adventurer, skill, place, shard, cancel)))
                        ?.UpdateUserAdventurerPassiveSkillTransaction, IsNew: true)),
            _ => Command.None,
        };

        Command Ask<M>(Func<uint, CancellationToken, Task<M>> request) where M : struct, IMessage =>
            Dispatch.FromTask(async (now, cancel) =>
            {
                using var mask = ApiMask.On();
                return await request(SkillReplaceLooks.ChosenShard(screen, Purse.Of(now))?.Id ?? 0, cancel);
            });
    }

    /// <summary>The record of a yes, and in any case a free way for the next question.</summary>
    static async Task<T?> Answer<T>(Task<ApiResult> asking) where T : class
    {
        using var unlock = Disposable.Create(WebRequest.Instance.RemoveAPILockRequest);
        return (await asking).Response as T;
    }

    static Command OnRemoved(World world, RequestedDestroyUserAdventurerPassiveSkillMsg message)
    {
        if (message.Response is not { } reply)
            return Command.None;
        world.CreateEntity(
            new PopupRunner.State { TitleName = "" },
            new PopupRunner.MessageState(
                Localizer.GetString("INGAME_PassiveSkillResultUI_REMOVE_BODY"),
                Localizer.GetString("CARE_YES_NEW"), Localizer.GetString("COMMON_Common_CANCEL"), IsClose: false,
                IsConact: false, Command.None, OpenUrl: null),
            new RetrySkillShardState());
        return Command.Batch(
            TakeIn(message.UserAdventurerId, reply.UserPassiveSkill.SkillIndex, null, reply.UserDungeonAdventurersData),
            Paid);
    }

    static Command OnAdded(World world, RequestedAddUserAdventurerPassiveSkillMsg message)
    {
        if (message.Response is not { UserPassiveSkill: { } skill } reply)
            return Command.None;
        ShowResult(
            world, new()
            {
                UserAdventurerId = message.UserAdventurerId, SkillId = skill.SkillId, SkillIndex = skill.SkillIndex,
                BaseEffectParam = skill.BaseEffectParam,
            },
            null);
        return Command.Batch(
            TakeIn(message.UserAdventurerId, skill.SkillIndex, skill, reply.UserDungeonAdventurersData), Paid);
    }
}
