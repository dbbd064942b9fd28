/*
 * Leads a training from the open popup to the server and back by messages. `OnOpen` creates the
 * `State` which the popup shows; a press asks for confirmation or goes straight to the request,
 * and the reply arrives as a message of its own. `OnRequestedAfterTraining` stores the trained
 * adventurer first and then raises `ResultTrigger`, upon which `Bind` lets the view play the
 * result. When the gauge is full the view reports back and the trigger falls, which makes room for
 * the next training.
 */
using OSTREL.Town;

namespace OSTREL.InGame;

/// <summary>
/// Adventurers learn for UT. The server says how well it went; by the time the player sees it, it already counts
/// everywhere.
/// </summary>
public sealed partial class AdventurerTrainingRunner(PopUpUI popups) : IInGameRunner, IMintContentsRunner
{
    public InGameOrder Order => InGameOrder.AdventurerTraining;
    public MintContentsOrder MintOrder => MintContentsOrder.AdventurerTraining;

    public Updater GetUpdater() => Updater.Batch(
        Updater.FromCommand(PopupRunner.SpawnContent<State, AdventurerTrainingUI>(
            popups, () => new AdventurerTrainingUI(), Bind)),
        Updater.CaseOf<OpenMsg>(OnOpen),
        Updater.CaseOf<ChangeTrainingCountMsg>(OnChangeTrainingCount),
        Updater.CaseOf<TrainingConfirmationPopupOpenMessage>(OnTrainingConfirmationPopupOpen),
        Updater.CaseOf<RequestTrainingMsg>(OnRequestTraining),
        Updater.CaseOf<RequestedAfterTrainingMsg>(OnRequestedAfterTraining),
        Updater.CaseOf<ExperienceGainAnimationCompletedMessage>(OnExperienceGainAnimationCompleted));

    /// <summary>
    /// Also the fallback for `LargestCountFor`. The table needs at least one row, as `Min` throws
    /// on an empty one.
    /// </summary>
    static int SmallestCount => MasterData.AdventurerProficiencyTraining.GetAll().Min(row => row.TrainingCount);

    /// <summary>
    /// If 1, 10 and 100 trainings cost 100, 900 and 8000, then 1000 UT give 10. With 50 UT no row
    /// is left and the smallest count stands in, although it cannot be paid; the view then disables
    /// its button and tells why.
    /// </summary>
    static int LargestCountFor(LargeNumber ut) => MasterData.AdventurerProficiencyTraining.GetAll()
        .Where(row => row.TokenCost <= ut).Select(row => row.TrainingCount).DefaultIfEmpty(SmallestCount).Max();

    static Command Bind(State _, ReadOnlyEntity entity, ReadOnlyWorld world, AdventurerTrainingUI view)
    {
        var yard = Render.WithEntity<State>(entity.Id);
        // The first watcher sees a result while the trigger is up and null otherwise. The null
        // between two trainings makes the second one count as a change, and has nothing to play
        // itself.
        return Command.Batch(
            // The new balance arrives while the gauge still fills, and must not repeat that.
            yard.OnChanged((state, _) => state.ResultTrigger ? state.ResultData : null, (result, _, _) =>
            {
                if (result is not null)
                    view.Play(TrainingLooks.ResultOf(result));
            }),
            // A campaign may begin or end while the player thinks.
            yard.OnChanged(
                (state, now) => (
                    state, Purse.Of(now), MasterData.AdventurerProficiencyTrainingBonus.Current(),
                    PlayerData.UserAdventurer.GetData(state.UserAdventurerId)),
                (known, _, now) => view.Show(TrainingLooks.Of(
                    now, known.Item4, known.state.TrainingCount, known.Item2, known.Item3))),
            Dispatch.OnEvent(view.OnTrainingCountChanged, (count, _) => new ChangeTrainingCountMsg(count)),
            Dispatch.OnEvent(view.TrainingListenable, _ => new TrainingConfirmationPopupOpenMessage()),
            Dispatch.OnEvent(
                view.OnExperienceGainAnimationCompleted, _ => new ExperienceGainAnimationCompletedMessage()));
    }

    static Command OnOpen(World world, OpenMsg message)
    {
        // An id the player does not own opens nothing.
        if (!PlayerData.UserAdventurer.TryGetData(message.UserAdventurerId, out var adventurer))
            return Command.None;
        var count = message.IsAdvised ? LargestCountFor(Purse.Of(world).Ut) : SmallestCount;
        return PopupRunner.Open(
            world, "INGAME_AdventurerTrainingUI_TITLE",
            new State(adventurer.Id, count, ResultData: null, ResultTrigger: false));
    }

    static Command OnChangeTrainingCount(World world, ChangeTrainingCountMsg message)
    {
        // Written through the reference into the world's own state. The state is part of what
        // `Bind` watches, so the view is shown anew with the other count.
        world.Entities.InspectFirst<State>((ref yard) => yard.TrainingCount = message.TrainingCount);
        return Command.None;
    }

    static Command OnTrainingConfirmationPopupOpen(World world, TrainingConfirmationPopupOpenMessage _)
    {
        if (!world.Entities.First<State>().TryGet(out var yard))
            return Command.None;
        var adventurer = PlayerData.UserAdventurer.GetData(yard.UserAdventurerId);
        // `yard` is a copy of the struct, and the adventurer is the one looked up just now. What
        // is requested is therefore what the player was asked about, even if the state changes
        // while the question is open.
        var training = Dispatch.Just(_ => new RequestTrainingMsg(
            yard.UserAdventurerId, yard.TrainingCount, adventurer.ProficiencyExperience));
        // The button has told the price, and above it stands what comes of it.
        if (!HarmlessQuestions.AreAsked)
            return training;
        var price = MasterData.AdventurerProficiencyTraining.FindByTrainingCount(yard.TrainingCount).TokenCost;
        // The command is handed to the popup and `None` is returned. Returning it here as well
        // would train at once, before the player has answered.
        PopupRunner.OpenMessagePopup(
            world, "",
            Localizer.GetStringFormat(
                "INGAME_PopupTrainingConfirm_MESSAGE", LargeNumberExtra.FixTokenValue(price, isPlayerData: false),
                yard.TrainingCount)
                + "\n" + TrainingLooks.PromiseOf(Rules.Of(world), adventurer, yard.TrainingCount),
            Localizer.GetString("INGAME_PopupTrainingConfirm_OK"),
            Localizer.GetString("INGAME_PopupTrainingConfirm_CANCEL"), isClose: true,
            training, isHarmless: true);
        return Command.None;
    }

    static Command OnRequestTraining(World world, RequestTrainingMsg message) => Dispatch.FromTask(async (_, cancel) =>
    {
        // Held until the task ends, and let go also when the call throws or is cancelled.
        using var mask = ApiMask.On();
        var result = await ApiList.IncreaseUserAdventurerLevel(
            message.UserAdventurerId, message.TrainingCount, message.CurrentProficiencyExperience, cancel);
        // A response of another type becomes null here, which the handler of this message takes
        // for "nothing happened".
        return new RequestedAfterTrainingMsg(result.Response as IncreaseUserAdventurerLevelResponse);
    });

    static Command OnRequestedAfterTraining(World world, RequestedAfterTrainingMsg message)
    {
        // Without a trained adventurer in the reply, neither player data nor the popup changes,
        // and no result is played.
        if (message.Reply is not { UserAdventurerData: { } trained } reply)
            return Command.None;
        // Has to come before the update below: `Before` is looked up in the player data which that
        // update changes. The other way round, the gauge would start where it ends.
        var result = new TrainingResultData(
            PlayerData.UserAdventurer.GetData(trained.Id), trained, reply.IsGreatSuccess, reply.TotalCostUt);
        var isPlaced = PlayerData.UserDungeonAdventurer.UpdateUserAdventurerData([trained]);
        // The player may have opened the yard of somebody else while the server was answering.
        // That one must not play this result; the messages below go out all the same, since the
        // training counts in either case.
        world.Entities.InspectFirst<State>((ref yard) =>
        {
            if (yard.UserAdventurerId == trained.Id)
                (yard.ResultData, yard.ResultTrigger) = (result, true);
        });
        TellFighter(world, trained);
        // These go out without waiting for the gauge, so other views can already tell the new
        // values while it fills. The party info is told only if the adventurer has a place there.
        return Command.Batch(
            Dispatch.Just<AdventurerDetailRunner.UpdateDetailMsg>(), Dispatch.Just<AdventurerListRunner.RefreshMsg>(),
            Dispatch.Just(_ => new InGameRunner.GetBCGPointMessage(ChangeUtType.ProficiencyLevelUp)),
            Dispatch.Just<PartyPresetRunner.RefreshMessage>(),
            isPlaced
                ? Dispatch.Just(_ => new PartyInfoUIRunner.UpdateAdventurerMessage(
                    IsImmediatelyReflected: true, trained.Id, ShouldUnlockAPI: false))
                : Command.None);
    }

    /// <summary>If he fights just now, he strikes harder from the next blow on.</summary>
    static void TellFighter(World world, UserAdventurerData trained)
    {
        // The strength is worked out from the inborn values and the new proficiency, not added to
        // the present one, so telling a fighter twice does no more than telling him once.
        var born = trained.Adventurer!;
        world.Entities.ForEach<InGameCharacterRunner.CharacterState, InGameCharacterRunner.AttackState>(
            (ref fighter, ref attack) =>
            {
                if (fighter.AdventurerId == trained.Id)
                    (fighter.ProficiencyNum, attack.DpsBase) = (
                        trained.ProficiencyNum,
                        AdventurerGrowth.CalcCharacterDps(born.Rarity, trained.ProficiencyNum, born.Dps));
            });
    }

    static Command OnExperienceGainAnimationCompleted(World world, ExperienceGainAnimationCompletedMessage _)
    {
        // Lowering the trigger changes the state, so the view is shown once more, now with its
        // cover gone, and can draw the gauge for the next training. A count that is maxed out for
        // the adventurer as he is now goes back to the smallest.
        world.Entities.InspectFirst<State>((ref yard) =>
        {
            yard.ResultTrigger = false;
            if (AdventurerUtility.IsPreviousTrainingMaxedOut(
                PlayerData.UserAdventurer.GetData(yard.UserAdventurerId), yard.TrainingCount))
                yard.TrainingCount = SmallestCount;
        });
        return Command.None;
    }
}
