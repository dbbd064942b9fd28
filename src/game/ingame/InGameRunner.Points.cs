using OSTREL.SpendingWallet;

namespace OSTREL.InGame;

/// <summary>Keeps current what others change in passing: how much MP there can be, and the player's tokens.</summary>
public sealed partial class InGameRunner
{
    /// <summary>
    /// Reads the player's tokens when somebody asks, and all that he owns when he comes back from his wallet. The town
    /// does the same.
    /// </summary>
    public static Updater TokenUpdater() => Updater.Batch(
        Updater.FromCommand(Command.Batch(
            Dispatch.OnLoopEvent(SpendingWalletPresenter.OnClosed, _ => new GetBCGPointMessage(ChangeUtType.None)),
            Dispatch.OnLoopEvent(
                SpendingWalletPresenter.OnClosed, _ => new InGameInventoryItemRunner.RefreshItemStateMessage()))),
        Updater.CaseOf<GetBCGPointMessage>((_, message) => Dispatch.FromTask((_, cancel) =>
            RequestGetBCGPoint(message.ChangeUtType, message.MaybeGetCGPointAfterCommand, cancel))),
        Updater.CaseOf<GetBCGPointReponseMessage>((world, message) =>
            message.IsSuccessful ? UpdateBCGPoint(message, world) : Command.None));

    static Updater PointUpdater() => Updater.Batch(
        TokenUpdater(),
        Updater.CaseOf<InGamePartyRunner.LogicUpdatedMessage>(OnLogicUpdated),
        Updater.CaseOf<InGamePartyRunner.UpdateAfterLegacyItemEffectMessage>((world, _) => OnEffectsChanged(world)),
        Updater.CaseOf<InGameSkillBoardRunner.UpdateSkillBoardEffectMessage>((world, _) => OnEffectsChanged(world)));

    public static void UpdateMPState(World world)
    {
        var rules = Rules.Of(world);
        var learned = world.Entities.Count<PlayerActiveSkillState>(skill => skill.Level > 0);
        world.Entities.InspectFirst<MpState>((ref mp) =>
        {
            mp.UpdateMaxMP(rules, learned);
            mp.UpdateRegenMP(rules);
        });
    }

    /// <summary>Asks for the player's tokens.</summary>
    public static async Task<GetBCGPointReponseMessage> RequestGetBCGPoint(
        ChangeUtType changeUtType, Maybe<Command> command, CancellationToken cancel) =>
        (await ApiList.BCGGetPoint(cancel)).Response is BCGGetPointsResponse reply
            ? new(IsSuccessful: true, reply.UserPoints, changeUtType, command)
            : new(IsSuccessful: false, [], default, default);

    /// <summary>What the reply does not name, the player does not have.</summary>
    public static Command UpdateBCGPoint(GetBCGPointReponseMessage message, World world)
    {
        LargeNumber BalanceOf(AssetType type) => LargeNumberExtra.Parse(
            message.UserPointDatas.LastOrDefault(point => point.GetAssetType() == type)?.Balance);

        world.Entities.InspectFirst<UserState>((ref user) => (user.Ut, user.MATIC, user.Gt) =
            (BalanceOf(AssetType.UT), BalanceOf(AssetType.MATIC), BalanceOf(AssetType.GT)));
        return message.MaybeGetCGPointAfterCommand.WithDefault(Command.None);
    }

    /// <summary>By now the maximum of MP is known, so those that the server remembers have their place.</summary>
    static Command OnLogicUpdated(World world, InGamePartyRunner.LogicUpdatedMessage _)
    {
        world.Entities.InspectFirst<MpState>((ref mp) => mp.Initialied());
        return Command.None;
    }

    static Command OnEffectsChanged(World world)
    {
        UpdateMPState(world);
        return Command.None;
    }
}
