namespace OSTREL.InGame;

/// <summary>Shows the guild master as he is now. Nothing that is shown is remembered, so nothing grows old.</summary>
public sealed partial class PlayerInfoUIRunner
{
    const int FirstLevel = 1;

    /// <summary>The least gain that is told, as a share of a tap's damage: most of that comes from the party.</summary>
    const double LeastToTell = 0.01;

    /// <summary>The same for many levels at once, which cost much of the gold.</summary>
    const double LeastToLeap = 0.05;

    readonly LeapGoal goal = new();

    Command RenderPlayerInfoUI() => Spawner<State>.Spawn(
        Spawnable.FromTemplate(
            () => new PlayerInfoUI([.. MasterData.ActiveSkill.GetAll().Select(SkillOf)]), footer.Window),
        (_, _, _, view) => Command.Batch(
        [
            Render.OnChanged(HeadOf, (look, _, _) => view.Show(look)),
            Render.OnChanged(_ => PlayerData.UserItemBoxes.Edition, (_, _, _) => view.ShowBoxes(BoxShelf.Count())),
            Render.OnChanged(MpOf, (look, _, _) => view.Mp.Show(look)),
            ShowInList(StatusOf, view.Status.Show),
            ShowInList(AllSkillsOf, view.SkillsHead.Show),
            PrestigeEntryRunner.Bind(view.Prestige),
            InGameSkillBoardRunner.Bind(view.SkillBoard),
            .. MasterData.ActiveSkill.GetAll().Select(
                (skill, index) => ShowSkill(skill, view.Slots[index], view.Skills[index])),
            Listen(view),
        ]));

    /// <summary>Nobody sees the list on the low panel, so nothing is worked out for it.</summary>
    static Command ShowInList<T>(Func<ReadOnlyWorld, T> read, Action<T> show) where T : struct =>
        ShowInList(read, (value, _) => show(value));

    static Command ShowInList<T>(Func<ReadOnlyWorld, T> read, Action<T, ReadOnlyWorld> show) where T : struct =>
        Render.OnChanged(
            world => world.Entities.First<InGameFooterRunner.SliderWindowAnimState>().WithDefault(default).HalfSize
                ? null as T?
                : read(world),
            (value, _, world) =>
            {
                if (value is { } seen)
                    show(seen, world);
            });

    Command Listen(PlayerInfoUI view) => Command.Batch(
        Dispatch.OnEvent(view.Status.OnLevelUp, _ => new InGamePlayerRunner.OnGuildMasterLevelUpMessage()),
        Dispatch.OnEvent(
            view.Status.OnLeap, _ => new InGamePlayerRunner.OnGuildMasterJumpMessage(view.Status.LeapLevel)),
        Dispatch.OnEvent(view.SkillsHead.OnAll, _ => new OnAllSkillsUpMessage(offered.ReadAt(time))),
        Dispatch.OnEvent(view.Status.OnEditClick, _ => new OnOpenProfileMessage()),
        Dispatch.OnEvent(view.OnMpRecoveryClick, _ => new OpenMpRecoveryUIMessage()),
        Dispatch.OnEvent(view.OnItemBoxClick, _ => new InGameInventoryItemRunner.OpenItemBoxUIMessage()),
        Dispatch.OnEvent(
            view.OnInventoryClick, _ => new InGameInventoryItemRunner.OpenInventoryUIMessage(IsSellMode: false)),
        Dispatch.OnEvent(view.BuyCount.OnBuyCountChanged, (count, _) =>
        {
            InGameContents.SetBuyCount(InGameContents.BUYCOUNT_PLAYERINFO_KEY, count);
            return new OnBuyCountChangedMessage(count);
        }));

    internal static PlayerInfoUI.Skill SkillOf(ActiveSkillData skill) => new(
        $"PlayerActiveSkill_{skill.IconName:000}", Localizer.GetString(skill.Name));

    static PlayerInfoUI.Look HeadOf(ReadOnlyWorld world)
    {
        var level = Run.Of(world).Player.Level;
        var items = ItemsOf(world);
        var boxes = world.Entities.First<InGameInventoryItemRunner.ItemBoxNotificationState>().WithDefault(default);
        var hasBag = InGameLifetimeScope.Has<InGameInventoryItemRunner>();
        var rules = Rules.Of(world);
        var calm = rules with
        {
            Moment = rules.Moment.With(ActiveSkillType.Blaze, 0, 0).With(ActiveSkillType.Rally, 0, 0),
        };
        var (now, own) = (TapDamageAt(world, level), TapDamageAt(world, level, calm));
        var alone = calm.TotalTapDamage(level, partyDamage: 0, ceiling: true);
        return new(
            new(now.Shown, Lent: Lent(now / own)),
            (int)(100 * (1 - (double)(alone / own))),
            PotionsOf(items).Count, boxes.LuckyBoxNotificationType != 0,
            hasBag ? items.Sum(CountOf) : null, InGameInventoryItemRunner.CaughtState.Of(world));
    }

    static MpStatusUI.Look MpOf(ReadOnlyWorld world)
    {
        var mp = Run.Of(world).Mp;
        // A room of the house gives MP before there is a skill that needs them.
        return world.Entities.Any<PlayerActiveSkillState>(static skill => skill.Level > 0)
            ? new((int)mp.Mp, (int)mp.MaxMp, mp.CurrentRegenMP)
            : default;
    }

    PlayerStatusUI.Look StatusOf(ReadOnlyWorld world)
    {
        var player = Run.Of(world).Player;
        var rules = Rules.Of(world);
        var kept = InGamePlayerRunner.KeptForFriends(rules, world.Entities);
        var next = InGamePlayerRunner.NextLevels(rules, world.Entities, kept);
        var isLast = player.Level >= MasterData.GameIntSetting.GetDataByLabel("PLAYER_LEVEL_MAX");
        var levels = isLast ? 0 : Math.Max(next.Levels, 1);
        var damage = DamageAt(rules, player.Level);
        var jump = isLast ? null : MasterData.PlayerBoostData.GetNextLevel(player.Level);
        var isAdvised = AdvisedLevels(world) != 0;
        // The finger of the first lesson means one button, and no other.
        var isTaught = player.Level <= FirstLevel && world.Entities.Any<TutorialPopupRunner.FingerState>(
            static finger => finger.Target == PlayerStatusUI.LevelButton);
        var leap = isTaught ? default : LeapIn(world);
        if (leap.IsPayable && LastSkillWithin(world, player.Level, player.Level + leap.Way.Levels) is null)
            leap = InGamePlayerRunner.JumpTo(
                goal.At(player.Level, player.Level + leap.Way.Levels, Frames.Current.Time), rules, world.Entities);
        var far = jump is { } level ? TargetAt(world, player.Level, (uint)(double)level) : default;
        return new(NameOf(world), player.Level, damage, far, new(
            isLast ? Offer.Maximum : next.IsPayable(player) ? Offer.Payable : Offer.TooDear,
            levels, next.Cost,
            GainOf(world, player.Level, player.Level + levels),
            Reason: next.Levels < levels ? Localizer.GetString("INGAME_PlayerInfoUI_KEPTALL") : "",
            IsAdvised: isAdvised), kept, LeapOf(world, player.Level, leap.Way.Levels), leap.Way.Cost, leap.IsPayable,
            !leap.IsPayable && leap.Way.IsPayable(player) ? Localizer.GetString("INGAME_PlayerInfoUI_KEPTLEAP") : "");
    }

    /// <summary>The player has seen what one level does, and can pay for many with one press.</summary>
    internal static bool CanLeap(ReadOnlyWorld world) => Run.Of(world).Player.Level > FirstLevel
        && LeapIn(world).IsPayable;

    /// <summary>Nothing where the levels that the adviser has promised lead there too: one button is enough.</summary>
    static (GoldPurchase Way, bool IsPayable) LeapIn(ReadOnlyWorld world)
    {
        var (rules, level) = (Rules.Of(world), Run.Of(world).Player.Level);
        var leap = InGamePlayerRunner.Jump(rules, world.Entities);
        if (LastSkillWithin(world, level, level + leap.Way.Levels) is { } opens)
            leap = InGamePlayerRunner.JumpTo(opens, rules, world.Entities);
        return leap.Way.Levels == AdvisedLevels(world) ? default : leap;
    }

    static int AdvisedLevels(ReadOnlyWorld world) =>
        AdviceRunner.LevelsForMaster(world.Entities, Run.Of(world).Player.Level, usual: 0);

    /// <summary>The button stays however little it does: one that comes and goes is pressed when it has gone.</summary>
    static PlayerStatusUI.Target LeapOf(ReadOnlyWorld world, uint level, uint levels) =>
        levels == 0 ? default : TargetAt(world, level, level + levels, LeastToLeap) with
        {
            Opens = LastSkillWithin(world, level, level + levels) is null ? PlayerStatusUI.LevelOpens.Nothing
                : MasterSkills.Unknown(world) is { Count: > 1 } unknown
                    && unknown.All(skill => skill.SkillUnlockPlayerLevel <= level + levels)
                ? PlayerStatusUI.LevelOpens.AllSkills
                : PlayerStatusUI.LevelOpens.Skill,
        };

    /// <summary>
    /// A new skill is worth more than what the levels do for his taps, and no more of them are sold in its name.
    /// </summary>
    /// <returns>The level that opens the last one.</returns>
    static uint? LastSkillWithin(ReadOnlyWorld world, uint level, uint next) => MasterSkills.Unknown(world)
        .Select(skill => (uint?)skill.SkillUnlockPlayerLevel).Where(opens => opens > level && opens <= next).Max();

    static PlayerStatusUI.Target TargetAt(
        ReadOnlyWorld world, uint level, uint next, double least = LeastToTell) =>
        new(next, GainOf(world, level, next, least));

    /// <param name="least">What adds a smaller share is nothing to speak of.</param>
    static LargeNumber GainOf(ReadOnlyWorld world, uint level, uint next, double least = LeastToTell)
    {
        var now = TapDamageAt(world, level);
        var gain = TapDamageAt(world, next) - now;
        return gain >= now * least ? gain : 0;
    }

    /// <summary>What a tap deals at this level, with all that the party and bonuses add.</summary>
    static LargeNumber TapDamageAt(ReadOnlyWorld world, LargeNumber level) =>
        TapDamageAt(world, level, Rules.Of(world));

    static LargeNumber TapDamageAt(ReadOnlyWorld world, LargeNumber level, Rules rules) =>
        rules.TotalTapDamage(level, Strikes.OfAll(rules, world.Entities, areWhole: true), ceiling: true);

    static LargeNumber DamageAt(Rules rules, LargeNumber level) => rules.PlayerDamage(level, rules.TapBonus(level));

    static string NameOf(ReadOnlyWorld world) =>
        world.Entities.First<UserState>().Unwrap(user => user.Name, InGameContents.PLAYER_DEFAULT_NAME);
}
