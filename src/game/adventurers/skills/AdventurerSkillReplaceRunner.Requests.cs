/*
 * Sends the player's decision about a passive skill to the server and takes in the reply.
 * OnCheckSkillReplaceResult reads the open screen and starts one request according to the type;
 * Ask and Answer carry it, and the reply comes back as a message whose response is null when there
 * was no usable answer. OnRemoved and OnAdded then store the change through TakeIn and read the
 * spent goods anew with Paid. A replacement goes out as a message of its own, for which
 * RequestUpdater has no case.
 */
namespace OSTREL.InGame;

/// <summary>Asks for a skill, or to be rid of one. Nothing else reaches the server until the answer is here.</summary>
public sealed partial class AdventurerSkillReplaceRunner
{
    Updater RequestUpdater() => Updater.Batch(
        Updater.CaseOf<RequestedDestroyUserAdventurerPassiveSkillMsg>(OnRemoved),
        Updater.CaseOf<RequestedAddUserAdventurerPassiveSkillMsg>(OnAdded),
        Updater.CaseOf<NextPupilMsg>(OnNextPupil));

    static Command OnCheckSkillReplaceResult(World world, CheckSkillReplaceResultMsg message)
    {
        if (!world.Entities.First<AdventurerSkillReplaceState>().TryGet(out var screen))
            return Command.None;
        // Taken out before the request starts, so that the reply is booked to this adventurer even
        // if the screen's state changes meanwhile.
        var (adventurer, place) = (screen.UserAdventurerId, screen.PassiveSkillIndex);
        var skill = SkillIn(adventurer, place)?.Id ?? 0;
        // Whoever draws again wants this kind, and no dearer one in its place.
        var shard = SkillReplaceLooks.ChosenShard(screen, Purse.Of(world.Entities));
        // Without a shard this stores 0, and the requests below then send 0 as the shard's id as
        // well.
        world.Entities.InspectFirst<AdventurerSkillReplaceState>((ref open) => open.ItemId = shard?.ItemId ?? 0);
        return message.Type switch
        {
            CheckSkillReplaceType.Remove => Ask(async cancel => new RequestedDestroyUserAdventurerPassiveSkillMsg(
                adventurer, await Answer<DestroyUserAdventurerPassiveSkillResponse>(
                    ApiList.DestroyUserAdventurerPassiveSkill(adventurer, skill, cancel)))),
            CheckSkillReplaceType.Add => Ask(async cancel => new RequestedAddUserAdventurerPassiveSkillMsg(
                adventurer, await Answer<AddUserAdventurerPassiveSkillResponse>(
                    ApiList.AddUserAdventurerPassiveSkill(adventurer, skill, place, shard?.Id ?? 0, cancel)))),
            CheckSkillReplaceType.Replace => Ask(async cancel =>
                new RequestedReplaceUserAdventurerPassiveSkillMsg(
                    (await Answer<DrawUserAdventurerPassiveSkillResponse>(
                        ApiList.DrawUserAdventurerPassiveSkill(adventurer, skill, place, shard?.Id ?? 0, cancel)))
                        ?.UpdateUserAdventurerPassiveSkillTransaction, IsNew: true)),
            _ => Command.None,
        };

        static Command Ask<M>(Func<CancellationToken, Task<M>> request) where M : struct, IMessage =>
            Dispatch.FromTask(async (_, cancel) =>
            {
                using var mask = ApiMask.On();
                // Awaited here rather than handed back as a task, or the mask would be lifted
                // before the reply is in.
                return await request(cancel);
            });
    }

    /// <summary>The record of a yes, and in any case a free way for the next question.</summary>
    static async Task<T?> Answer<T>(Task<ApiResult> asking) where T : class
    {
        using var unlock = WebRequest.TakeOver();
        // A response of another type becomes null, which the handlers check; if the task fails,
        // the exception passes on and the using still ends.
        return (await asking).Response as T;
    }

    static Command OnRemoved(World world, RequestedDestroyUserAdventurerPassiveSkillMsg message)
    {
        if (message.Response is not { } reply)
            return Command.None;
        // RetrySkillShardState marks this popup for OnPopupPreClose: closed with anything but OK
        // it takes the replace screen with it, while OK leaves that screen open for a new shard.
        world.CreateEntity(
            new PopupRunner.State { TitleName = "" },
            new PopupRunner.MessageState(
                Localizer.GetString("INGAME_PassiveSkillResultUI_REMOVE_BODY"),
                Localizer.GetString("CARE_YES_NEW"), Localizer.GetString("COMMON_Common_CANCEL"), IsClose: false,
                IsConact: false, Command.None, OpenUrl: null),
            new RetrySkillShardState());
        // The null skill empties the place, unless the reply brings the whole adventurer, which
        // TakeIn prefers.
        return Command.Batch(
            TakeIn(message.UserAdventurerId, reply.UserPassiveSkill.SkillIndex, null, reply.UserDungeonAdventurersData),
            Paid);
    }

    /// <summary>The place is free no longer. Behind the film its window can go.</summary>
    Command OnAdded(World world, RequestedAddUserAdventurerPassiveSkillMsg message)
    {
        if (message.Response is not { UserPassiveSkill: { } skill } reply)
            return Command.None;
        // With no screen open the default has IsForShard false, so no next pupil is sought.
        var screen = world.Entities.First<AdventurerSkillReplaceState>().WithDefault(default);
        ShowResult(
            world, new()
            {
                UserAdventurerId = message.UserAdventurerId, SkillId = skill.SkillId, SkillIndex = skill.SkillIndex,
                BaseEffectParam = skill.BaseEffectParam,
            },
            null, screen.IsForShard ? Dispatch.Just(_ => new NextPupilMsg(screen.ItemId)) : null);
        return Command.Batch(
            TakeIn(message.UserAdventurerId, skill.SkillIndex, skill, reply.UserDungeonAdventurersData), Paid,
            Render.Just(now => PopupRunner.ClosePopupWindow<AdventurerSkillReplaceState>(now, popups)));
    }

    /// <summary>
    /// Goes on only while the item is still found and the first place listed for it is free; a
    /// taken first place ends the round even if a later one is free.
    /// </summary>
    static Command OnNextPupil(World world, NextPupilMsg message) =>
        InGameInventoryItemRunner.Find(world, message.ItemId) is { } left
        && ShardPlace.For(message.ItemId) is [{ IsFree: true }, ..]
            ? Dispatch.Just(_ => new InGameInventoryItemRunner.OnClickSlotItemMessage(left))
            : Command.None;
}
