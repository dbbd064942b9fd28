/*
 * Carries a drawn passive skill from the server's answer to the player's decision. A fresh draw
 * and a transaction still waiting both arrive as RequestedReplaceUserAdventurerPassiveSkillMsg,
 * the second after its details are fetched by id. OnDrawn opens a popup whose SkillResultState
 * holds the draw and the old skill, and BindResult wires its buttons. A press becomes
 * DecideSkillChangeMsg, the server is asked, and OnDecided closes the popup or lets the player
 * press again. The handlers read the first SkillResultState, so they count on one result being
 * open at a time.
 */
using OSTREL.Films;

namespace OSTREL.InGame;

/// <summary>A skill that was drawn for a place that has one: shown, and then taken or left.</summary>
public sealed partial class AdventurerSkillReplaceRunner
{
    Updater DrawUpdater() => Updater.Batch(
        Updater.CaseOf<RequestedReplaceUserAdventurerPassiveSkillMsg>(OnDrawn),
        Updater.CaseOf<DecideSkillChangeMsg>(OnDecideSkillChange),
        Updater.CaseOf<RequestedDecideSkillChangeMsg>(OnDecided),
        Updater.CaseOf<RetryableTransactionRunner.TransactionOccurredMessage>((_, message) =>
            Dispatch.Just(_ => new RequestRetryableTransactionDetail(message.Transaction.Id))),
        Updater.CaseOf<RequestRetryableTransactionDetail>(OnRequestRetryableTransactionDetail));

    /// <summary>
    /// A null oldSkill means there is nothing to decide: the apply button only closes the popup
    /// with OK, and afterwards is its OkCommand. Anything else, even an empty record, makes that
    /// button ask the server.
    /// </summary>
    static void ShowResult(
        World world, UpdateUserAdventurerPassiveSkillTransactionData drawn, UserPassiveSkillData? oldSkill,
        Command? afterwards = null)
    {
        world.Entities.InspectFirst<AdventurerSkillReplaceState>((ref screen) => screen.HasDrawn = true);
        world.CreateEntity(
            new PopupRunner.State { TitleName = Localizer.GetString("CARE_NEW_SKILL"), OkCommand = afterwards },
            new SkillResultState(drawn, oldSkill, HasRequested: false));
    }

    Command BindResult(SkillResultState result, ReadOnlyEntity entity, ReadOnlyWorld world, PassiveSkillResultUI view)
    {
        var id = entity.Id;
        var look = SkillReplaceLooks.ResultOf(world, result);
        view.Show(look);
        if (popups.FindPopupWindowMap(id).TryGet(out var window))
            window.OnlyAnswer = view.OnlyAnswer;
        var film = new SkillFilm(new(
            SkillReplaceLooks.ShardOf(result.Drawn, world).IconName, look.New.Icon, look.New.Name, look.IsBest));
        // The film is left out only for a free place with a skill whose look is not felt.
        return Command.Batch(
            // Where there is a choice, it keeps the player from the buttons until he knows what he chooses from.
            result.OldSkill is null && !look.IsFelt
                ? Command.None
                : Command.FromLoopTask(cancel => FilmPlayer.Play(film, cancel)),
            result.OldSkill is null
                ? Render.OnEvent(view.OnApplyClick, _ => popups.Close(id, PopUpUI.CloseType.OK))
                : Dispatch.OnEvent(view.OnApplyClick, _ => new DecideSkillChangeMsg(Apply: true)),
            Dispatch.OnEvent(view.OnDiscardClick, _ => new DecideSkillChangeMsg(Apply: false)),
            Dispatch.OnEvent(view.SkillDetailButtonEvent, (isNew, _) => Explain(result, isNew)));
    }

    /// <summary>
    /// The drawn skill does not stand in its place yet, so the owner's part gets index 0, and the
    /// real place and the effect parameter go beside it. For place 2 the new skill gets 0 and 2,
    /// the old one just 2. isNew may be false only when there is an old skill.
    /// </summary>
    static SkillDetailsRunner.OpenSkillDetailsUIMessage Explain(SkillResultState result, bool isNew)
    {
        var (drawn, owner) = (result.Drawn, PlayerData.UserAdventurer.GetData(result.Drawn.UserAdventurerId));
        return isNew
            ? new(
                IsActiveSkill: false, drawn.SkillId, new(0, owner.Adventurer!, owner.ProficiencyNum, owner.Id),
                drawn.SkillIndex, drawn.BaseEffectParam)
            : new(
                IsActiveSkill: false, result.OldSkill!.SkillId,
                new(drawn.SkillIndex, owner.Adventurer!, owner.ProficiencyNum, owner.Id));
    }

    /// <summary>One that comes back after a restart was paid for then, and the server has remembered it.</summary>
    static Command OnDrawn(World world, RequestedReplaceUserAdventurerPassiveSkillMsg message)
    {
        // The server draws nothing new while something waits for an answer.
        var waiting = RetryableTransactionManager.Instance.GetCurrentTransaction();
        // Only a fresh draw comes this way. The fetched details return with IsNew false, so if
        // they are empty too, the check below ends it instead of asking again without end.
        if (message is { UpdateUserAdventurerPassiveSkillTransaction: null, IsNew: true } && waiting.IsRetryable)
            return Dispatch.Just(_ => new RequestRetryableTransactionDetail(waiting.Id));
        if (message.UpdateUserAdventurerPassiveSkillTransaction is not { } drawn
            || world.Entities.Count<SkillResultState>() > 0
            || !PlayerData.UserAdventurer.TryGetData(drawn.UserAdventurerId, out _))
            return Command.None;
        // The place may have been emptied elsewhere. Then the new skill has nobody to compete with, but still a choice.
        ShowResult(world, drawn, SkillIn(drawn.UserAdventurerId, drawn.SkillIndex) ?? new());
        return Paid;
    }

    static Command OnDecideSkillChange(World world, DecideSkillChangeMsg message)
    {
        if (!world.Entities.First<SkillResultState>().TryGet(out var result) || result.HasRequested)
            return Command.None;
        // Changes the stored state, not the copy in result. It must come before the request
        // starts, so that a second press is stopped by the check above.
        world.Entities.InspectFirst<SkillResultState>((ref state) => state.HasRequested = true);
        return Dispatch.FromTask(async (_, cancel) =>
        {
            // Held until the answer is in, and released even if the call throws.
            using var mask = ApiMask.On();
            return new RequestedDecideSkillChangeMsg(
                message.Apply, await Answer<DecideUserAdventurerPassiveSkillChangeResponse>(
                    ApiList.DecideUserAdventurerPassiveSkillChange(result.Drawn.Id, message.Apply, cancel)));
        });
    }

    Command OnDecided(World world, RequestedDecideSkillChangeMsg message)
    {
        // Adventurer and place come from the popup's state, not from the message, so without a
        // popup there is nothing to apply the answer to.
        if (!world.Entities.First<SkillResultState>().TryGet(out var result))
            return Command.None;
        if (message.Response is not { } reply)
        {
            // The server still has the skill, and the player another try.
            world.Entities.InspectFirst<SkillResultState>((ref state) => state.HasRequested = false);
            return Command.None;
        }
        var drawn = result.Drawn;
        // Both answers close the popup, but only a taken skill changes the adventurer's data.
        return Command.Batch(
            Render.Just(now => PopupRunner.ClosePopupWindow<SkillResultState>(now, popups)),
            message.Apply
                ? TakeIn(
                    drawn.UserAdventurerId, drawn.SkillIndex, reply.UserPassiveSkill, reply.UserDungeonAdventurersData)
                : Command.None);
    }

    /// <summary>
    /// An open result already waits for its decision, so nothing is fetched over it.
    /// </summary>
    static Command OnRequestRetryableTransactionDetail(World world, RequestRetryableTransactionDetail message) =>
        world.Entities.Count<SkillResultState>() > 0 ? Command.None : Dispatch.FromTask(async (_, cancel) =>
        {
            using var mask = ApiMask.On();
            var result = await ApiList.GetUpdateUserAdventurerPassiveSkillTransaction(message.Id, cancel);
            // A reply of another type becomes null here, and OnDrawn then does nothing.
            return new RequestedReplaceUserAdventurerPassiveSkillMsg(
                (result.Response as GetUpdateUserAdventurerPassiveSkillTransactionResponse)
                    ?.UpdateUserAdventurerPassiveSkillTransaction, IsNew: false);
        });
}
