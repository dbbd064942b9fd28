using static OSTREL.InGame.MasterSkills;

namespace OSTREL.InGame;

/// <summary>Several skills at once, one level each and the cheapest first.</summary>
public sealed partial class PlayerInfoUIRunner
{
    const double SecondsToStand = 10;

    /// <summary>
    /// What the button for all offers. More gold would add a skill in every other second, and whoever has read of two
    /// wants neither three nor their price.
    /// </summary>
    Promise<SkillGrowth[]> offered = new([]);

    double offeredUntil, time;

    SkillsHeadUI.Look AllSkillsOf(ReadOnlyWorld world)
    {
        time = Frames.Current.RealTime.TotalSeconds;
        // Whoever has just bought it presses for the next, and where there was no button there was nothing to read.
        if (!IsForSeveral(offered.Now) || !CanGrow(world.Entities, offered.Now))
            (offered, offeredUntil) = (new([]), 0);
        // Whoever has been sent here by the adviser looks for all that he was promised.
        if (time >= offeredUntil || AdviceRunner.State.Of(world.Entities).Chosen.Kind == AdviceKind.RaiseSkills)
            Propose(SkillGrowth.ForAll(Rules.Of(world), world.Entities));
        var next = offered.Now;
        return new(next.Length, next.All(skill => skill.Level == 0), SkillGrowth.CostOf(next), MustChoose(world));
    }

    static bool MustChoose(ReadOnlyWorld world) =>
        world.Entities.ToList<PlayerActiveSkillState>().Where(skill => skill.Level > 0).Aggregate(
            (LargeNumber)0, (sum, skill) => sum + PriceOf(Rules.Of(world), skill.SkillId, skill.Level))
        > Run.Of(world).Mp.MaxMp;

    void Propose(SkillGrowth[] next)
    {
        if (next.SequenceEqual(offered.Now))
            return;
        offered = offered.Now.Length > 0 ? offered.Change(next, time) : new(next);
        offeredUntil = time + SecondsToStand;
    }

    /// <summary>A single skill has a button of its own.</summary>
    static bool IsForSeveral(SkillGrowth[] skills) => skills.Length > 1;

    static bool CanGrow(ReadOnlyEntityCollection entities, SkillGrowth[] skills) =>
        SkillGrowth.CostOf(skills) <= Run.Of(entities).Gold && skills.All(skill =>
            LevelOf(entities, skill.Skill.Id) == skill.Level && !StateOf(entities, skill.Skill.Id).IsActive);

    static Command OnAllSkillsUp(World world, OnAllSkillsUpMessage message)
    {
        var skills = message.Read;
        if (!CanGrow(world.Entities, skills))
            return Command.None;
        return new GoldPurchase(SkillGrowth.CostOf(skills), (uint)skills.Length).Buy(
            world, CoinChangeReason.ActiveSkillUpdate, "ActiveSkill_LevelUp", () =>
            {
                SE.Play(SEType.UseGold);
                return Command.Batch(skills.Select(skill => Learn(world, skill.Skill, skill.Level + 1)));
            });
    }
}
