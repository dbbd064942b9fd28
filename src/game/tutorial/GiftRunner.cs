namespace OSTREL.InGame;

/// <summary>
/// Some of the best things lie behind a small mark. Each is pointed at once, in the first quiet moment after it exists.
/// </summary>
public sealed class GiftRunner : IInGameRunner
{
    const string Advice = "GIFT_ADVICE";

    /// <summary>Time for the player to find a gift himself, and for a lesson that is due, before it is named.</summary>
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(20);

    /// <param name="Words">A label, by which the settings remember that it was said.</param>
    /// <param name="IsWaiting">The player could have it now.</param>
    sealed record Gift(
        string Words, string Icon, TutorialPopupRunner.FingerState Way, Func<ReadOnlyWorld, bool> IsWaiting);

    static readonly Gift[] Gifts =
    [
        new("GIFT_PRESENTS", "menu_inbox", new(FooterType.None, SideCommonUI.MenuButton), static world =>
            TutorialRunner.HasInbox(world) && InGameInboxRunner.CountWaiting(world) > 0),
        // The first way home is paid there as well, and by now the player has long forgotten the menu.
        new("GIFT_HOME", "menu_inbox", new(FooterType.None, SideCommonUI.MenuButton), static world =>
            Run.Of(world).HasReturned && InGameInboxRunner.CountWaiting(world) > 0),
        new("GIFT_RELIC", "tab_relic", new(FooterType.Artifact, LegacyItemShopUI.DiscoverButton), static world =>
            TutorialRunner.TutorialProgressState.Of(world).IsUnlockLegacyShop
            && PlayerData.UserLegacyItems.GetCount == 0
            && Run.Of(world).Player.Ap >= CalculateAP.GetDiscoverNextApCost(0)),
        new(Advice, "menu_reward", new(FooterType.None, SideCommonUI.AdviceButton), static world =>
            DebutRunner.Met > 0 && TutorialRunner.TutorialProgressState.Of(world).IsCompleted),
    ];

    /// <summary>What the player could have now. Whoever has it needs no word of it any more.</summary>
    readonly HashSet<Gift> waiting = [];

    readonly record struct ChangedMessage(Gift Gift) : IMessage;
    readonly record struct PointMessage(Gift Gift) : IMessage;

    public InGameOrder Order => InGameOrder.Gift;

    public Updater GetUpdater() => Updater.Batch(
        Updater.FromCommand(Command.Batch(Gifts.Select(gift => Dispatch.OnChanged(
            world => IsThere(world, gift), (_, _, _) => new ChangedMessage(gift))))),
        Updater.CaseOf<ChangedMessage>(OnChanged),
        Updater.CaseOf<PointMessage>(OnPoint),
        // Whoever has found it himself needs no finger.
        Updater.CaseOf<AdviceRunner.OpenMessage>((_, _) =>
        {
            Preferences.SetInt(Advice, 1);
            return Command.None;
        }));

    static bool IsThere(ReadOnlyWorld world, Gift gift) =>
        Run.Find(world).TryGet(out _) && DebutRunner.IsNewcomer(world) && gift.IsWaiting(world);

    Command OnChanged(World world, ChangedMessage message)
    {
        var gift = message.Gift;
        if (!IsThere(world, gift))
            waiting.Remove(gift);
        else if (waiting.Add(gift) && !Preferences.HasKey(gift.Words))
            return Dispatch.Delay(Patience, _ => new ReadingRunner.ReadMessage(new(
                gift.Words, Dispatch.Just(_ => new PointMessage(gift)), ReadingRunner.PageKind.Word)));
        return Command.None;
    }

    /// <summary>The player may have found the gift while it waited for its turn.</summary>
    Command OnPoint(World world, PointMessage message)
    {
        var gift = message.Gift;
        if (!waiting.Contains(gift) || Preferences.HasKey(gift.Words))
            return Command.None;
        Preferences.SetInt(gift.Words, 1);
        return Dispatch.Just(_ => new TutorialPopupRunner.ShowHintMessage(
            gift.Way, new(gift.Icon, Localizer.GetString(gift.Words)) { IsOver = () => !waiting.Contains(gift) }));
    }
}
