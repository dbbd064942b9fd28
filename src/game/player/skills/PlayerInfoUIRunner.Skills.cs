using static OSTREL.InGame.MasterSkills;

namespace OSTREL.InGame;

/// <summary>The guild master uses his skills: he pays, and they raise something while they run.</summary>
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
        Updater.CaseOf<ResumeActiveSkillsMessage>(OnResume),
        Updater.CaseOf<CancelActiveSkillMessage>((world, message) => Cancel(world, skill => skill == message.SkillId)),
        Updater.CaseOf<CancelAllActiveSkillMessage>((world, _) => Cancel(world, _ => true)));

    /// <summary>The MP that relics save.</summary>
    public static LargeNumber GetSkillMp(Rules rules, uint skillId) => SavedMp(rules, skillId);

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
        LearnBlade(world, LevelOf(world.Entities, (uint)ActiveSkillType.MirrorBlade));
        return Command.None;
    }

    static Command OnUpdate(World world, InGameRunner.UpdateMessage message)
    {
        // Until a great boss has made his entrance nobody could use what has been paid for.
        if (world.Entities.Any<EnemyState>(static enemy => enemy is { IsGreat: true, Spawned: false }))
            return Command.None;
        var (hasEnded, seconds) = (false, message.Dt);
        world.Entities.ForEach<ActiveSkillState>((ref skill) =>
        {
            if (!skill.AddTimeCounter(seconds))
                return;
            skill.Complete();
            SetParametersOnSkillCompleted(skill.Type, world);
            hasEnded = true;
        });
        return hasEnded ? InGamePartyRunner.TellOfChange(world) : Command.None;
    }

    /// <summary>Pays at once, so that two skills never spend the same points.</summary>
    static Command OnApplySkill(World world, OnApplySkillMessage message)
    {
        var (id, level, isPaid) = (message.Id, LevelOf(world.Entities, message.Id), false);
        var rules = Rules.Of(world);
        var price = PriceOf(rules, id, level);
        world.Entities.ForEach<ActiveSkillState>((ref skill) =>
        {
            if (skill.SkillId != id || !skill.IsReady || level == 0)
                return;
            world.Entities.InspectFirst<MpState>((ref mp) =>
            {
                if (mp.Mp < price)
                    return;
                mp.ConsumeMp(price);
                mp.RefundMp(price * rules.MPRefund(0));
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
            var level = Math.Max(LevelOf(world.Entities, id), 1);
            world.Entities.ForEach<ActiveSkillState>((ref skill) =>
            {
                if (skill.SkillId == id)
                    skill.SetActiveDuration((float)SetSkillParametersOnStart(skill.Type, level, world));
            });
        }
        return InGamePartyRunner.TellOfChange(world);
    }

    /// <summary>Lets skills go on that ran when the player left the dungeon.</summary>
    static Command OnResume(World world, ResumeActiveSkillsMessage message)
    {
        foreach (var running in message.Skills)
        {
            var level = Math.Max(LevelOf(world.Entities, (uint)running.Id), 1);
            world.Entities.ForEach<ActiveSkillState>((ref skill) =>
            {
                if (skill.SkillId != running.Id)
                    return;
                SetSkillParametersOnStart(skill.Type, level, world);
                skill.SetActiveDuration(running.Full);
                skill.ActiveDuration = running.Left;
            });
        }
        return InGamePartyRunner.TellOfChange(world);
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
        return InGamePartyRunner.TellOfChange(world);
    }

    /// <summary>Returns the seconds that it lasts.</summary>
    static LargeNumber SetSkillParametersOnStart(ActiveSkillType type, uint level, World world)
    {
        if (MasterData.ActiveSkillLevel.FindLevel((int)type, (int)level) is not { } row)
            return 0;
        var rules = Rules.Of(world);
        var (first, second, seconds) = PowerOf(rules, MasterData.ActiveSkill.GetData((uint)type), row);
        SE.Play(SEType.ActiveSkill01 + ((int)type - 1));
        Raise(world, type, first, second);
        if (type == ActiveSkillType.MirrorBlade)
        {
            LearnBlade(world, level);
            // A second one beside the first strikes as well, until both end.
            world.CreateEntity(new InGameBattleRunner.MiirrorBladeTimerState(
                1 / (float)rules.MirrorBladeRate(1), Time: 0));
        }
        return seconds;
    }

    static void SetParametersOnSkillCompleted(ActiveSkillType type, World world)
    {
        Raise(world, type, first: 0, second: 0);
        if (type == ActiveSkillType.MirrorBlade)
            world.Entities.WithAll<InGameBattleRunner.MiirrorBladeTimerState>().ForEachEntity(timer => timer.Destroy());
        world.Entities.ForEachEntity<EndSkillState>((asked, ref about) =>
        {
            if (about.Type != type)
                return;
            // The skill has ended by itself: the question is answered, and the player wants it to grow.
            var wish = Dispatch.Just(_ => new OnActiveSkillUpClickMessage((uint)type));
            world.Entities.Get(about.Question).Inspect((ref PopupRunner.State popup) =>
                (popup.OnBGClose, popup.OkCommand) = (true, wish));
            asked.Destroy();
        });
    }

    static void Raise(World world, ActiveSkillType type, LargeNumber first, LargeNumber second)
    {
        var rules = Rules.Of(world);
        world.Set(rules with { Moment = rules.Moment.With(type, first, second) });
    }

    /// <summary>The fight asks at any time what the blade would do at its level.</summary>
    static void LearnBlade(World world, uint level)
    {
        var rules = Rules.Of(world);
        if (MasterData.ActiveSkillLevel.FindLevel((int)ActiveSkillType.MirrorBlade, (int)level) is { } row)
            world.Set(rules with
            {
                Moment = rules.Moment with { MirrorBladeDamageActiveSkill = row.EffectParameter1 },
            });
    }

    /// <summary>In words, how many times as strong skills make somebody for a while; empty without any.</summary>
    internal static string Lent(LargeNumber strength) =>
        strength >= PartyChange.LeastFelt ? PartyChange.Times((double)strength) : "";
}
