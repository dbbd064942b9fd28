using static OSTREL.InGame.MasterSkills;

namespace OSTREL.InGame;

/// <summary>Skills are learned and raised for gold. The player has them at once; the server hears of it.</summary>
public sealed partial class PlayerInfoUIRunner
{
    /// <summary>At least one level, so that the player sees what he lacks.</summary>
    static GoldPurchase NextLevels(
        Rules rules, ReadOnlyEntityCollection entities, ActiveSkillData skill, uint target = 0)
    {
        var level = LevelOf(entities, skill.Id);
        if (level >= skill.MaxLevel || (target > 0 && target <= level))
            return default;
        var count = target > 0
            ? (int)(target - level)
            : entities.First<State>().Unwrap(tab => tab.BuyCount, InGameContents.DEFAULT_BUY_COUNT);
        var (cost, levels) = rules.ActiveSkillLevelUpCost(
            Run.Of(entities).Gold, level == 0 ? 1 : count, level,
            skill.MaxLevel, skill.Id);
        return new(cost, levels);
    }

    static Command OnActiveSkillUpClick(World world, OnActiveSkillUpClickMessage message)
    {
        var (id, level) = (message.SkillId, LevelOf(world.Entities, message.SkillId));
        var skill = MasterData.ActiveSkill.GetData(id);
        var (player, next) = (
            Run.Of(world).Player, NextLevels(Rules.Of(world), world.Entities, skill, message.Target));
        if (!next.IsPayable(player) || (level == 0 && player.Level < skill.SkillUnlockPlayerLevel))
            return Command.None;
        // Before a boss the sand is running, and nobody has time for a question: the skill grows while it is at work.
        // So does one that a gift has started before it was learned.
        if (level == 0 || Run.Of(world).Enemy.IsBoss || !IsRunning(world, id))
            return next.Buy(
                world, CoinChangeReason.ActiveSkillUpdate, level == 0 ? "ActiveSkill_Unlock" : "ActiveSkill_LevelUp",
                () => Learn(world, skill, level + next.Levels));
        var question = PopupRunner.OpenMessagePopup(
            world, Localizer.GetString("INGAME_ActiveSkillUI_TITLE"),
            Localizer.GetStringFormat("ACTIVATE_ACTIVE_SKILL_UP_TEXT", Localizer.GetString(skill.Name)),
            Localizer.GetString("COMMON_Common_OK"), Localizer.GetString("COMMON_Common_CANCEL"),
            OkCommand: Command.Batch(
                Dispatch.Just(_ => new CancelActiveSkillMessage(id)), Dispatch.Just(_ => message)));
        world.CreateEntity(new EndSkillState(skill.GetActiveSkillType, question));
        return Command.None;
    }

    /// <summary>Shows where it can be learned. Nobody pays for a picture before he has read what it does.</summary>
    static Command OnLearnClick(World world, OnLearnClickMessage message) =>
        Dispatch.Just(_ => new AdviceRunner.LeadMessage(
            FooterType.PlayerInfo, PlayerActiveSkillUI.LevelButton(
                Localizer.GetString(MasterData.ActiveSkill.GetData(message.SkillId).Name))));

    static Command Learn(World world, ActiveSkillData skill, uint level)
    {
        var (rules, learned) = (Rules.Of(world), 0);
        world.Entities.ForEach<PlayerActiveSkillState>((ref state) =>
        {
            if (state.SkillId == skill.Id)
                state.Level = level;
            learned += state.Level > 0 ? 1 : 0;
        });
        world.Entities.InspectFirst<MpState>((ref mp) =>
        {
            mp.Learn(rules, learned);
            mp.UpdateRegenMP(rules);
        });
        if (skill.GetActiveSkillType == ActiveSkillType.MirrorBlade)
            LearnBlade(world, level);
        if (!IsRunning(world, skill.Id)
            || MasterData.ActiveSkillLevel.FindLevel((int)skill.Id, (int)level) is not { } row)
            return Command.None;
        var (first, second, _) = PowerOf(rules, skill, row);
        Raise(world, skill.GetActiveSkillType, first, second);
        return InGamePartyRunner.TellOfChange(world);
    }
}
