namespace OSTREL.InGame;

/// <summary>The guild master in a run: his gold, his magic points, his levels and what he is told at the top.</summary>
public sealed partial class InGamePlayerRunner(IPlayerDataView view) : IInGameRunner
{
    /// <summary>How long the news of a short blow may wait. After that most are up again.</summary>
    const float SecondsOfDaze = 4;

    /// <summary>
    /// Blows and enemies since the game began, and how often all were up again. With each of them the last short blow
    /// is old news.
    /// </summary>
    int news;

    /// <summary>Counts how often the last patient got well. Then nobody needs to hear how to cure him.</summary>
    int healings;

    public InGameOrder Order => InGameOrder.Player;

    public Updater GetUpdater() => Updater.Batch(
        Updater.FromCommand(Command.Batch(
            Render.OnChanged(LookOf, (look, before, _) => Show(look, before.WithDefault(default))),
            Render.OnChanged(InGameBattleRunner.IsAnybodyDazed, (isDazed, _, _) => news += isDazed ? 0 : 1),
            Render.OnChanged(InGameBattleRunner.IsAnybodyOut, (isOut, _, _) => healings += isOut ? 0 : 1),
            Dispatch.OnEvent(view.OnWalletClick, _ => new LoadSpendingWalletSceneMessage()))),
        Updater.CaseOf<RewardCalculationMessage>(OnRewardCalculation),
        Updater.CaseOf<OnGuildMasterLevelUpMessage>(OnGuildMasterLevelUp),
        Updater.CaseOf<OnGuildMasterJumpMessage>(OnGuildMasterJump),
        GoldPurchase.GetUpdater(),
        Updater.CaseOf<InGameRunner.UpdateMessage>(OnUpdate),
        Updater.CaseOf<AttackStateMessage>(OnAttackState),
        Updater.CaseOf<InGameEnemyRunner.SpawnedMessage>((_, _) => OutdateNews()),
        Updater.CaseOf<InGameEnemyRunner.DeadMessage>((_, _) => OutdateNews()),
        Updater.CaseOf<AddBuffEffectTextMsg>(OnAddBuffEffectText),
        Updater.CaseOf<LoadSpendingWalletSceneMessage>(OnLoadSpendingWallet));

    public static AddBuffEffectTextMsg AddGoldUpBuffText(DateTime createAt) =>
        new("gold_up", (int)MimicRunner.BONUS_TIMER, createAt);

    public static AddBuffEffectTextMsg AddDamageUpBuffText(DateTime createAt) =>
        new("damage_up", (int)MimicRunner.BONUS_TIMER, createAt);

    /// <summary>Nothing before there is a run: what the player brings along is no gain.</summary>
    static Maybe<PlayerDataLook> LookOf(ReadOnlyWorld world)
    {
        if (!Run.Find(world).TryGet(out var run))
            return default;
        var user = world.Entities.First<UserState>().WithDefault(default);
        return new PlayerDataLook(
            run.Gold, user.Ut, user.MATIC, TutorialRunner.TutorialProgressState.Of(world).IsCompleted,
            Town.TownDoors.HasTrade(world));
    }

    void Show(Maybe<PlayerDataLook> now, Maybe<PlayerDataLook> before)
    {
        if (!now.TryGet(out var look))
            return;
        view.Show(look);
        if (before.TryGet(out var last) && look.Gold > last.Gold)
            view.ShowGain(look.Gold - last.Gold);
    }

    /// <summary>
    /// Magic points come back by the clock on the wall, whatever pace the fight has. But while it waits for the player,
    /// nobody gathers strength.
    /// </summary>
    static Command OnUpdate(World world, InGameRunner.UpdateMessage _)
    {
        var (now, hasGrown) = ((float)Frames.Current.RealTime.TotalSeconds, false);
        var isWaiting = InGameEnemyRunner.IsWaitingForPlayer(world);
        world.Entities.InspectFirst<MpState>((ref mp) =>
        {
            if (isWaiting)
                mp.ResetTime(now);
            mp.AddTimeCounter(now);
            if (!mp.CanAddMp())
                return;
            mp.RegenMP();
            mp.ResetTime(now);
            hasGrown = true;
        });
        if (!hasGrown)
            return Command.None;
        return Dispatch.Just<OptionNoticeSettingsUIRunner.SetLocalNotificationMessage>();
    }

    /// <summary>A beaten enemy's blow is no news.</summary>
    Command OutdateNews()
    {
        news++;
        return Command.None;
    }

    Command OnAttackState(World world, AttackStateMessage message)
    {
        var (now, then) = (++news, healings);
        return Render.Just(_ =>
        {
            foreach (var text in message.DisplayTexts)
                view.Say(
                    text, message.HasStruck, message.IsBrief ? SecondsOfDaze : float.PositiveInfinity,
                    isOver: () => message.HasStruck && (message.IsBrief ? news != now : healings != then));
        });
    }

    Command OnAddBuffEffectText(World world, AddBuffEffectTextMsg message) =>
        Render.Just(_ => view.ShowBuff(message.Icon, message.Duration, message.CreateAt));

    static Command OnLoadSpendingWallet(World world, LoadSpendingWalletSceneMessage _) => Run.IsInProgress(world)
            ? OpenWallet(world)
            : Command.None;

    /// <summary>A guest has none, and learns why, and how to get one.</summary>
    internal static Command OpenWallet(World world)
    {
        if (!GuestContents.IsGuestloggedIn())
            return Command.FromTask(_ => ShowWallet());
        PopupRunner.OpenMessagePopup(
            world, Localizer.GetString("INGAME_WALLET_GUESTINFOMATION_TITLE"),
            Localizer.GetString("INGAME_WALLET_GUESTINFOMATION_CONTENT"), Localizer.GetString("MARKET_GUEST_REGISTER"),
            LocalLocalizer.Localize("COMMON_Common_CLOSE"),
            OkCommand: Dispatch.Just(_ => new OptionUIRunner.OpenAccountMigrationMessage(IsForWallet: true)));
        return Command.None;
    }

    internal static async Task ShowWallet()
    {
        try
        {
            await ScreenManager.FadePanelOpen();
            await SceneLoader.LoadSceneAdditive("SpendingWallet");
        }
        catch
        {
            ScreenManager.SetFadePanel(false);
            throw;
        }
    }
}
