/*
 * Checks the terms, then the privacy policy, and goes on to the download check once both are
 * agreed to. EmitGetPolicyMsg names the step; its request fetches the latest document and the
 * player's agreements, and Decide then moves on, stops, or creates the AgreePolicyUpdateState
 * entity that opens the popup. BindAgreement ties the popup to that entity: taps become messages,
 * and the handlers answer by setting IsAgreeFailed or IsClose, which the binding watches. A
 * successful post starts the next step.
 */
namespace OSTREL.Title;

/// <summary>Terms and privacy policy: whoever has not agreed to the latest ones reads them first.</summary>
public sealed partial class LoginRunner
{
    public record struct AgreePolicyUpdateState : IState
    {
        /// <summary>
        /// A signal rather than a lasting state: true turns the confirm button on again, and the
        /// binding then has it set back to false, so that the next failure is a change too.
        /// </summary>
        public bool IsAgreeFailed;
        public bool IsClose;
        public AgreeUpdateUI.CheckUpdateEnum CheckPolicyName;
    }

    public readonly record struct EmitGetPolicyMsg(AgreeUpdateUI.CheckUpdateEnum PolicyCheckUpdate) : IMessage;
    public readonly record struct GetTermsDataAndUserDataMsg : IMessage;
    public readonly record struct GetPrivacyPolicyDataMsg : IMessage;
    /// <summary>
    /// An empty array means that nothing has been agreed to only where IsSuccessful is true; with
    /// false it means that there was no usable answer.
    /// </summary>
    public readonly record struct EmitTermsUpdateCheckMsg(bool IsSuccessful, UserTermsData[] UserTermsDatas) : IMessage;
    public readonly record struct EmitPrivacyPolicyUpdateCheckMsg(
        bool IsSuccessful, UserPrivacyPolicyData[] UserPrivacyPolicyDatas) : IMessage;

    public readonly record struct AgreePolicyCheckMsg(
        bool IsAgree, AgreeUpdateUI.CheckUpdateEnum CheckPolicyName) : IMessage;

    /// <summary>
    /// PolicyCheckUpdate is the step that follows the posted document, not that document.
    /// </summary>
    public readonly record struct PolicyPostCheckMessage(
        bool IsSuccess, AgreeUpdateUI.CheckUpdateEnum PolicyCheckUpdate) : IMessage;

    public readonly record struct IsAgreeFailedFlagChangeMsg : IMessage;

    Updater PolicyUpdater() => Updater.Batch(
        Updater.CaseOf<EmitGetPolicyMsg>(OnGetPolicy),
        Updater.CaseOf<GetTermsDataAndUserDataMsg>((_, _) => AskForTerms()),
        Updater.CaseOf<GetPrivacyPolicyDataMsg>((_, _) => AskForPrivacyPolicy()),
        Updater.CaseOf<EmitTermsUpdateCheckMsg>((world, message) => Decide(
            world, message.IsSuccessful, message.UserTermsDatas.Any(one => one.TermsId == GameStatus.TermsData?.Id),
            AgreeUpdateUI.CheckUpdateEnum.Terms, "TITLE_Common_UPDATETERMSTITLE")),
        Updater.CaseOf<EmitPrivacyPolicyUpdateCheckMsg>((world, message) => Decide(
            world, message.IsSuccessful,
            message.UserPrivacyPolicyDatas.Any(one => one.PrivacyPolicyId == GameStatus.PrivacyPolicyData?.Id),
            AgreeUpdateUI.CheckUpdateEnum.Privacy, "TITLE_Common_UPDATEPRIVACYPOLICYTITLE")),
        Updater.CaseOf<AgreePolicyCheckMsg>(OnAgree),
        Updater.CaseOf<PolicyPostCheckMessage>(OnAgreementPosted),
        Updater.CaseOf<IsAgreeFailedFlagChangeMsg>((world, _) => SetAgreeFailed(world, false)),
        Updater.FromCommand(PopupRunner.SpawnContent<AgreePolicyUpdateState, AgreeUpdateUI>(
            ui, () => new AgreeUpdateUI(), BindAgreement, _ => false, width: 1160)));

    Command OnGetPolicy(World world, EmitGetPolicyMsg message) => message.PolicyCheckUpdate switch
    {
        AgreeUpdateUI.CheckUpdateEnum.Terms => Dispatch.Just<GetTermsDataAndUserDataMsg>(),
        AgreeUpdateUI.CheckUpdateEnum.Privacy => Dispatch.Just<GetPrivacyPolicyDataMsg>(),
        AgreeUpdateUI.CheckUpdateEnum.End =>
            Dispatch.FromTask((_, cancel) => ResourceDownloadRunner.CheckDownloadSize(catalog, cancel)),
        _ => Command.None,
    };

    Command AskForTerms() => Dispatch.FromTask(async (_, cancel) =>
    {
        using var mask = ApiMask.On();
        // A load that has ended, even in failure, is started anew, while a running one is kept.
        // Nothing here waits for it.
        if (tables.IsCompleted)
            tables = MasterData.GetInGameData(cancel);
        // Stored before the result is sent, because the handler compares the agreements with
        // GameStatus. Without a usable answer, the terms held there before remain the measure.
        if ((await ApiList.GetTerms(cancel)).Response is GetTermResponse latest)
            GameStatus.SetTermsData(latest.TermsData);
        var agreed = (await ApiList.GetUserTerms(cancel)).Response as UserTermsResponse;
        return new EmitTermsUpdateCheckMsg(agreed is not null, agreed?.UserTermsDatas ?? []);
    });

    static Command AskForPrivacyPolicy() => Dispatch.FromTask(async (_, cancel) =>
    {
        using var mask = ApiMask.On();
        if ((await ApiList.GetPrivacyPolicy(cancel)).Response is GetPrivacyPolicyResponse latest)
            GameStatus.SetPrivacyPolicyData(latest.PrivacyPolicyData);
        var agreed = (await ApiList.GetUserPrivacyPolicy(cancel)).Response as UserPrivacyPoliciesResponse;
        return new EmitPrivacyPolicyUpdateCheckMsg(agreed is not null, agreed?.UserPrivacyPoliciesDatas ?? []);
    });

    /// <summary>
    /// If the player has agreed to 3 and 5, a latest id of 5 leads on to the next step, and 6 opens
    /// the popup. That last case returns no command, so the chain rests until the player confirms.
    /// </summary>
    static Command Decide(
        World world, bool isKnown, bool isAgreed, AgreeUpdateUI.CheckUpdateEnum policy, string title)
    {
        // The player has read why, and can start again.
        if (!isKnown)
            return Dispatch.Just(_ => new StartButtonActiveMessage(true));
        if (isAgreed)
            return Dispatch.Just(_ => new EmitGetPolicyMsg(After(policy)));
        world.CreateEntity(
            new PopupRunner.State { TitleName = Text(title) }, new AgreePolicyUpdateState { CheckPolicyName = policy });
        return Command.None;
    }

    /// <summary>
    /// Relies on the order of the enum: Terms (1) gives Privacy (2), which gives End (3). A further
    /// document has to stand before End and needs its own case in OnGetPolicy.
    /// </summary>
    static AgreeUpdateUI.CheckUpdateEnum After(AgreeUpdateUI.CheckUpdateEnum policy) => policy + 1;

    Command BindAgreement(AgreePolicyUpdateState state, ReadOnlyEntity entity, ReadOnlyWorld world, AgreeUpdateUI view)
    {
        var id = entity.Id;
        view.EmitSetObject(state.CheckPolicyName);
        return Command.Batch(
            Dispatch.OnEvent(view.OnClickConfirmButton, _ =>
            {
                // Off until a failure is reported, so that a second tap cannot post the same
                // agreement twice.
                view.IntractableConfirmButton(false);
                return new AgreePolicyCheckMsg(view.IsAgree, state.CheckPolicyName);
            }),
            Dispatch.WithEntity<AgreePolicyUpdateState>(id).OnChanged((now, _) => now.IsAgreeFailed, (failed, _, _) =>
            {
                // The reset to false arrives here as well and must not send another message.
                if (!failed)
                    return Maybe.Nothing;
                view.IntractableConfirmButton(true);
                return Maybe.Just(new IsAgreeFailedFlagChangeMsg());
            }),
            Render.WithEntity<AgreePolicyUpdateState>(id).OnChanged((now, _) => now.IsClose, (isClosing, _, _) =>
            {
                if (isClosing)
                    ui.Close(id, PopUpUI.CloseType.OK);
            }));
    }

    static Command OnAgree(World world, AgreePolicyCheckMsg message)
    {
        var isTerms = message.CheckPolicyName == AgreeUpdateUI.CheckUpdateEnum.Terms;
        if (message.IsAgree)
            return Dispatch.FromTask(async (_, cancel) =>
            {
                using var mask = ApiMask.On();
                var result = await (isTerms
                    ? ApiList.PostUserTerms(GameStatus.TermsData!.Id, cancel)
                    : ApiList.PostUserPrivacyPolicy(GameStatus.PrivacyPolicyData!.Id, cancel));
                return new PolicyPostCheckMessage(result.IsSuccessful, After(message.CheckPolicyName));
            });
        // Confirmed without having agreed: nothing is posted, and the flag gives the button back.
        PopupRunner.OpenMessagePopup(
            world, Text("COMMON_Common_RETRY"),
            Text(isTerms ? "TITLE_Register_AGREETERMSERROR" : "TITILE_Common_CHECKPRIVACYERROR"),
            Text("COMMON_Common_OK"));
        return SetAgreeFailed(world, true);
    }

    static Command OnAgreementPosted(World world, PolicyPostCheckMessage message)
    {
        // The popup stays open with its button on again, for another try.
        if (!message.IsSuccess)
            return SetAgreeFailed(world, true);
        // Stays 0 if no popup is left, and the next step follows without a wait. With a CloseTime
        // of 0.3 it comes 0.3 seconds later, so that this popup has its time to close before
        // another opens.
        var closeTime = 0f;
        world.Entities.ForEach<PopupRunner.State, AgreePolicyUpdateState>((ref popup, ref state) =>
            (closeTime, state.IsClose) = (popup.CloseTime, true));
        return Dispatch.Delay(TimeSpan.FromSeconds(closeTime), _ => new EmitGetPolicyMsg(message.PolicyCheckUpdate));
    }

    static Command SetAgreeFailed(World world, bool hasFailed)
    {
        world.Entities.InspectFirst<AgreePolicyUpdateState>((ref state) => state.IsAgreeFailed = hasFailed);
        return Command.None;
    }
}
