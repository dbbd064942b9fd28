namespace OSTREL.InGame;

/// <summary>Skills are learned and raised for gold. The player has them at once; the server hears of it.</summary>
public sealed partial class PlayerInfoUIRunner
{
    static Updater SkillLevelUpdater() => Updater.Batch(
        Updater.CaseOf<OnActiveSkillUpClickMessage>(OnActiveSkillUpClick),
        Updater.CaseOf<OnActiveSkillUpedMessage>(OnActiveSkillUped));

    /// <summary>At least one level, so that the player sees what he lacks.</summary>
    static GoldPurchase NextLevels(Rules rules, ReadOnlyEntityCollection entities, ActiveSkillData skill)
    {
        var level = LevelOf(entities, skill.Id);
        if (level >= skill.MaxLevel)
            return default;
        var count = entities.First<State>().Unwrap(tab => tab.BuyCount, InGameContents.DEFAULT_BUY_COUNT);
        var (cost, levels) = rules.ActiveSkillLevelUpCost(
            Run.Of(entities).Gold, level == 0 ? 1 : count, level,
            skill.MaxLevel, skill.Id);
        return new(cost, levels);
    }

    static Command OnActiveSkillUpClick(World world, OnActiveSkillUpClickMessage message)
    {
        var (id, level) = (message.SkillId, LevelOf(world.Entities.AsReadOnly(), message.SkillId));
        var skill = MasterData.ActiveSkill.GetData(id);
        var player = Run.Of(world).Player;
        var rules = Rules.Of(world);
        var next = NextLevels(rules, world.Entities.AsReadOnly(), skill);
        if (!next.IsPayable(player) || (level == 0 && player.Level < skill.SkillUnlockPlayerLevel)
            || IsOnItsWay(world, id))
            return Command.None;
        if (world.Entities.Any<ActiveSkillState>(state => state.SkillId == id && state.IsActive))
        {
            PopupRunner.OpenMessagePopup(
                world, Localizer.GetString("INGAME_ActiveSkillUI_TITLE"),
                Localizer.GetString("ACTIVATE_ACTIVE_SKILL_UP_TEXT"), Localizer.GetString("COMMON_Common_OK"),
                Localizer.GetString("COMMON_Common_CANCEL"),
                OkCommand: Dispatch.Just(_ => new CancelActiveSkillMessage(id)));
            return Command.None;
        }

        next.Pay(world, CoinChangeReason.ActiveSkillUpdate);
        var learned = 0;
        world.Entities.ForEach<PlayerActiveSkillState>((ref state) =>
        {
            if (state.SkillId == id)
                state.Level += next.Levels;
            learned += state.Level > 0 ? 1 : 0;
        });
        world.Entities.InspectFirst<MpState>((ref mp) =>
        {
            var before = mp.MaxMp;
            mp.Mp += LargeNumber.Max(mp.UpdateMaxMP(rules, learned) - before, 0);
            mp.UpdateRegenMP(rules);
        });
        if (skill.GetActiveSkillType == ActiveSkillType.MirrorBlade)
            LearnBlade(world, level + next.Levels);
        return Report(world, id, level == 0 ? "ActiveSkill_Unlock" : "ActiveSkill_LevelUp");
    }

    /// <summary>Should it fail, the next report says the same.</summary>
    static Command Report(World world, uint id, string caller)
    {
        WillReport(world);
        world.Entities.InspectFirst<InGamePlayerRunner.ActiveSkillProgressLevelUpState>(
            (ref state) => state.Start(id));
        return Dispatch.FromTask(async (now, cancel) =>
        {
            await InGameStageRunner.Report(caller, now, cancel);
            return new OnActiveSkillUpedMessage(id);
        });
    }

    static Command OnActiveSkillUped(World world, OnActiveSkillUpedMessage message)
    {
        world.Entities.InspectFirst<InGamePlayerRunner.ActiveSkillProgressLevelUpState>(
            (ref state) => state.End(message.ActiveSkillId));
        return Command.None;
    }

    static bool IsOnItsWay(World world, uint id) =>
        world.Entities.Any<InGamePlayerRunner.ActiveSkillProgressLevelUpState>(
            state => state.CurrentLevelUpIds.Contains(id));
}
