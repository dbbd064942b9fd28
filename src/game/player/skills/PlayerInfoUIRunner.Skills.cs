namespace OSTREL.InGame;

/// <summary>What the guild master's skills cost, and what they raise while they run.</summary>
public sealed partial class PlayerInfoUIRunner
{
    static Updater SkillUpdater() => Updater.Batch(
        Updater.CaseOf<InGameRunner.InitMessage>(OnInit),
        Updater.CaseOf<InGameRunner.SpawnLoadedMessage>(OnSpawnLoaded),
        Updater.CaseOf<InGameRunner.UpdateMessage>(OnUpdate),
        Updater.CaseOf<OnApplySkillMessage>(OnApplySkill),
        Updater.CaseOf<MimicRunner.MimicStartupActiveSkillMsg>(
            (_, message) => Dispatch.Just(_ => new StartupActiveSkillMessage(message.StartupActiveSkills))),
        Updater.CaseOf<StartupActiveSkillMessage>(OnStartupActiveSkill),
        Updater.CaseOf<CancelActiveSkillMessage>((world, message) => Cancel(world, skill => skill == message.SkillId)),
        Updater.CaseOf<CancelAllActiveSkillMessage>((world, _) => Cancel(world, _ => true)));

    /// <summary>What a skill costs at a level.</summary>
    public static LargeNumber PriceOf(uint skillId, uint level) => LargeNumber.Max(
        (MasterData.ActiveSkillLevel.FindLevel((int)skillId, (int)level)?.Mp ?? 0) - GetSkillMp(skillId), 0);

    /// <summary>The MP that relics save.</summary>
    public static LargeNumber GetSkillMp(uint skillId) => (ActiveSkillType)skillId switch
    {
        ActiveSkillType.FatalAssault => LogicCalculations.CalculateFatalAssaultReductionMp(0),
        ActiveSkillType.GoldenTouch => LogicCalculations.CalculateGoldenTouchReductionMp(0),
        ActiveSkillType.Blaze => LogicCalculations.CalculateBlazeReductionMp(0),
        ActiveSkillType.Rally => LogicCalculations.CalculateRallyReductionMp(0),
        ActiveSkillType.MirrorBlade => LogicCalculations.CalculateMirrorBladeReductionMp(0),
        _ => 0,
    };

    static Command OnInit(World world, InGameRunner.InitMessage _)
    {
        foreach (var skill in MasterData.ActiveSkill.GetAll())
            world.CreateEntity(new ActiveSkillState
            {
                SkillId = skill.Id, Type = skill.GetActiveSkillType, CooldownCounter = ActiveSkillState.Rest,
            });
        return Command.None;
    }

    static Command OnSpawnLoaded(World world, InGameRunner.SpawnLoadedMessage _)
    {
        world.Entities.ForEach<PlayerActiveSkillState>(
            (ref skill) => LogicParameters.AssignSkillEffectParameters(skill.SkillId, skill.Level));
        return Command.None;
    }

    static Command OnUpdate(World world, InGameRunner.UpdateMessage message)
    {
        var (hasEnded, seconds) = (false, message.Dt);
        world.Entities.ForEach<ActiveSkillState>((ref skill) =>
        {
            if (!skill.AddTimeCounter(seconds))
                return;
            skill.Complete();
            SetParametersOnSkillCompleted(skill.Type, world);
            hasEnded = true;
        });
        return hasEnded ? EffectsChanged(world) : Command.None;
    }

    /// <summary>Pays at once, so that two skills never spend the same points.</summary>
    static Command OnApplySkill(World world, OnApplySkillMessage message)
    {
        var (id, level, isPaid) = (message.Id, LevelOf(world.Entities.AsReadOnly(), message.Id), false);
        var price = PriceOf(id, level);
        world.Entities.ForEach<ActiveSkillState>((ref skill) =>
        {
            if (skill.SkillId != id || !skill.IsReady || level == 0)
                return;
            world.Entities.InspectFirst<MpState>((ref mp) =>
            {
                if (mp.Mp < price)
                    return;
                mp.ConsumeMp(price);
                mp.RefundMp(price * LogicCalculations.CalculateMPRefund(0));
                isPaid = true;
            });
            skill.IsStarting = isPaid;
        });
        return !isPaid ? Command.None : Command.Batch(
            Dispatch.Just(_ => new StartupActiveSkillMessage([id])),
            Dispatch.Just<OptionNoticeSettingsUIRunner.SetLocalNotificationMessage>());
    }

    /// <summary>A gift starts any skill, also one that still has to be learned.</summary>
    static Command OnStartupActiveSkill(World world, StartupActiveSkillMessage message)
    {
        foreach (var id in message.OnSkills)
        {
            var level = Math.Max(LevelOf(world.Entities.AsReadOnly(), id), 1);
            world.Entities.ForEach<ActiveSkillState>((ref skill) =>
            {
                if (skill.SkillId == id)
                    skill.SetActiveDuration((float)SetSkillParametersOnStart(skill.Type, level, world));
            });
        }
        WillReport(world);
        return EffectsChanged(world);
    }

    static Command Cancel(World world, Func<uint, bool> isMeant)
    {
        world.Entities.ForEach<ActiveSkillState>((ref skill) =>
        {
            if (!skill.IsActive || !isMeant(skill.SkillId))
                return;
            skill.CloseSkill();
            SetParametersOnSkillCompleted(skill.Type, world);
        });
        return EffectsChanged(world);
    }

    /// <summary>Returns the seconds that it lasts.</summary>
    static LargeNumber SetSkillParametersOnStart(ActiveSkillType type, uint level, World world)
    {
        if (MasterData.ActiveSkillLevel.FindLevel((int)type, (int)level) is not { } row)
            return 0;
        var (first, second, seconds) = PowerOf(MasterData.ActiveSkill.GetData((uint)type), row);
        var bonus = LogicParameters.Instance;
        SE.Play(SEType.ActiveSkill01 + ((int)type - 1));
        switch (type)
        {
            case ActiveSkillType.FatalAssault:
                (bonus.BashDmgSkillEffect, bonus.BashChanceSkillEffect) = (first, second);
                break;
            case ActiveSkillType.GoldenTouch:
                bonus.AllGoldSkillEffect = first;
                break;
            case ActiveSkillType.Blaze:
                bonus.TapDmgSkillEffect = first;
                break;
            case ActiveSkillType.Rally:
                (bonus.AllADDmgSkillEffect, bonus.AllADSpeedSkillEffect) = (first, second);
                InGameCharacterRunner.UpdateAdventurerInterval(world);
                break;
            case ActiveSkillType.MirrorBlade:
                LogicParameters.AssignSkillEffectParameters((uint)type, level);
                // A second one beside the first strikes as well, until both end.
                world.CreateEntity(new InGameBattleRunner.MiirrorBladeTimerState(
                    1 / (float)LogicCalculations.CalculateMirrorBladeRate(1), Time: 0));
                break;
        }
        return seconds;
    }

    /// <summary>What a level does, with all that relics and the skill board add.</summary>
    internal static (LargeNumber First, LargeNumber Second, LargeNumber Seconds) PowerOf(
        ActiveSkillData skill, ActiveSkillLevelData level)
    {
        var (first, second) = ((LargeNumber)level.EffectParameter1, (LargeNumber)level.EffectParameter2);
        LargeNumber seconds = skill.ActiveDuration;
        return skill.GetActiveSkillType switch
        {
            ActiveSkillType.FatalAssault => (
                LogicCalculations.CalculateFatalAssaultEffect(first),
                LogicCalculations.CalculateSecondoryFatalAssaultEffect(second),
                LogicCalculations.CalculateFatalAssaultDuration(seconds)),
            ActiveSkillType.GoldenTouch => (
                LogicCalculations.CalculateGoldenTouchEffect(first), 0,
                LogicCalculations.CalculateGoldenTouchDuration(seconds)),
            ActiveSkillType.Blaze => (
                LogicCalculations.CalculateBlazeEffect(first), 0, LogicCalculations.CalculateBlazeDuration(seconds)),
            ActiveSkillType.Rally => (
                LogicCalculations.CalculateRallyEffect(first), LogicCalculations.CalculateSecondoryRallyEffect(second),
                LogicCalculations.CalculateRallyDuration(seconds)),
            ActiveSkillType.MirrorBlade => (
                LogicCalculations.CalculateMirrorBladeEffect(1, first), 0,
                LogicCalculations.CalculateMirrorBladeDuration(seconds)),
            _ => default,
        };
    }

    static void SetParametersOnSkillCompleted(ActiveSkillType type, World world)
    {
        var bonus = LogicParameters.Instance;
        switch (type)
        {
            case ActiveSkillType.FatalAssault:
                (bonus.BashDmgSkillEffect, bonus.BashChanceSkillEffect) = (0, 0);
                break;
            case ActiveSkillType.GoldenTouch:
                bonus.AllGoldSkillEffect = 0;
                break;
            case ActiveSkillType.Blaze:
                bonus.TapDmgSkillEffect = 0;
                break;
            case ActiveSkillType.Rally:
                (bonus.AllADDmgSkillEffect, bonus.AllADSpeedSkillEffect) = (0, 0);
                InGameCharacterRunner.UpdateAdventurerInterval(world);
                break;
            case ActiveSkillType.MirrorBlade:
                bonus.MirrorBladeDamage = 0;
                world.Entities.WithAll<InGameBattleRunner.MiirrorBladeTimerState>()
                    .ForEachEntity(timer => timer.Destroy());
                break;
        }
    }

    /// <summary>0 while it is not learned.</summary>
    static uint LevelOf(ReadOnlyEntityCollection entities, uint skillId)
    {
        var level = 0u;
        entities.ForEach<PlayerActiveSkillState>(skill => level = skill.SkillId == skillId ? skill.Level : level);
        return level;
    }

    static ActiveSkillState StateOf(ReadOnlyEntityCollection entities, uint skillId)
    {
        var found = default(ActiveSkillState);
        entities.ForEach<ActiveSkillState>(skill => found = skill.SkillId == skillId ? skill : found);
        return found;
    }

    static Command EffectsChanged(World world)
    {
        world.Entities.InspectFirst<InGamePartyRunner.LogicUpdateState>((ref state) => state.IsUpdate = true);
        return Dispatch.Just<InGamePartyRunner.LogicUpdatedMessage>();
    }

    static void WillReport(World world) =>
        world.Entities.InspectFirst<InGameStageRunner.UpdateDungeonTaskState>(
            (ref state) => state.TaskSet.Add(UpdateDungeonTaskType.UpdateActiveSkills));
}
