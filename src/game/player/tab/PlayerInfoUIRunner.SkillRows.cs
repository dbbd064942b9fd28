using static OSTREL.InGame.MasterSkills;

namespace OSTREL.InGame;

/// <summary>Each skill stands twice in the tab: on the panel's edge to be used, in the list to be raised.</summary>
public sealed partial class PlayerInfoUIRunner
{
    /// <summary>What a row is written from, so that nothing is written as long as nothing changes.</summary>
    /// <param name="NextMp">With the levels that the next press buys.</param>
    /// <param name="Next">Of the first effect, likewise.</param>
    /// <param name="IsFar">The guild master is too young for it.</param>
    record struct SkillValues(
        bool IsFar, uint Level, LargeNumber Mp, LargeNumber NextMp, LargeNumber First, LargeNumber Next,
        LargeNumber Second, LargeNumber Seconds);

    static Command ShowSkill(ActiveSkillData skill, ActiveSkillSlotUI slot, PlayerActiveSkillUI row) => Command.Batch(
        Render.OnChanged(world => SlotOf(world, skill), (look, _, _) => slot.Show(look)),
        ShowInList(world => ValuesOf(world, skill), values => row.Show(WordsFor(skill, values))),
        ShowInList(
            world => (
                LevelOf(world.Entities, skill.Id), OfferOf(world, skill), Run.Of(world).Player.Level,
                world.Entities.First<InGamePartyRunner.LogicUpdateState>().WithDefault(default).IsUpdate),
            (known, world) => ShowWorth(row, skill, known.Item1, known.Item2, world)),
        ShowInList(world => OfferOf(world, skill), row.Show),
        Dispatch.OnEvent(slot.OnSkillButtonClick, _ => new OnApplySkillMessage(skill.Id)),
        Dispatch.OnEvent(slot.OnLearnClick, _ => new OnLearnClickMessage(skill.Id)),
        Dispatch.OnEvent(slot.OnDrink, _ => new OpenMpRecoveryUIMessage()),
        Dispatch.OnEvent(
            row.OnDetail, _ => new SkillDetailsRunner.OpenSkillDetailsUIMessage(IsActiveSkill: true, skill.Id)),
        Dispatch.OnEvent(row.OnLevelUp, _ => new OnActiveSkillUpClickMessage(skill.Id, row.Target)));

    static void ShowWorth(
        PlayerActiveSkillUI row, ActiveSkillData skill, long level, LevelOffer offer, ReadOnlyWorld world)
    {
        // What the golden touch brings in sum, its first line says already.
        if (offer.NeedLevel > 0 || skill.GetActiveSkillType == ActiveSkillType.GoldenTouch)
            row.ShowWorth(default, default);
        else if (Scales.Of(world) is { } scales)
            row.ShowWorth(
                WorthAt(scales, skill, Math.Max(level, 1)), WorthAt(scales, skill, Math.Max(level + offer.Levels, 1)));
    }

    internal static ActiveSkillSlotUI.Look SlotOf(ReadOnlyWorld world, ActiveSkillData skill)
    {
        var level = LevelOf(world.Entities, skill.Id);
        var state = StateOf(world.Entities, skill.Id);
        var mp = PriceOf(Rules.Of(world), skill.Id, Math.Max(level, 1));
        var price = (int)mp;
        if (state.IsActive)
            return new(
                SkillState.Running, price, MathF.Round(state.ActiveDuration / state.FullDuration, 2),
                (int)MathF.Ceiling(state.ActiveDuration));
        if (level == 0)
        {
            var offer = OfferOf(world, skill);
            return new(SkillState.Locked, price, NeedLevel: offer.NeedLevel, Price: offer.Cost);
        }
        return state.CooldownCounter > 0
            ? new(SkillState.Cooling, price, MathF.Round(state.CooldownCounter, 1),
                Seconds: state.FullDuration > 0 ? 1 : 0)
            : Run.Of(world).Mp.Mp < mp ? new(SkillState.TooLittleMp, price, Remedy: RemedyFor(world, mp))
            : new(SkillState.Ready, price, IsNeeded:
                skill.GetActiveSkillType != ActiveSkillType.GoldenTouch && InGameEnemyRunner.IsBossWinning(world));
    }

    static MpRemedy RemedyFor(ReadOnlyWorld world, LargeNumber price) =>
        price > Run.Of(world).Mp.MaxMp ? MpRemedy.Learning : HasDrink(world) ? MpRemedy.Drink : MpRemedy.Rest;

    static LevelOffer OfferOf(ReadOnlyWorld world, ActiveSkillData skill)
    {
        var player = Run.Of(world).Player;
        var level = LevelOf(world.Entities, skill.Id);
        if (level >= skill.MaxLevel)
            return new(Offer.Maximum, 0, 0);
        var next = NextLevels(Rules.Of(world), world.Entities, skill);
        var needed = level == 0 && player.Level < skill.SkillUnlockPlayerLevel ? skill.SkillUnlockPlayerLevel : 0;
        return new(
            needed > 0 || !next.IsPayable(player) ? Offer.TooDear : level == 0 ? Offer.Unlock : Offer.Payable,
            next.Levels, next.Cost, NeedLevel: needed, IsNew: level == 0);
    }

    static SkillValues ValuesOf(ReadOnlyWorld world, ActiveSkillData skill)
    {
        var (rules, level) = (Rules.Of(world), LevelOf(world.Entities, skill.Id));
        var row = MasterData.ActiveSkillLevel.FindLevel((int)skill.Id, Math.Max((int)level, 1))!;
        var offer = OfferOf(world, skill);
        var bought = level == 0 ? 0 : offer.Levels;
        var next = MasterData.ActiveSkillLevel.FindLevel((int)skill.Id, (int)(level + bought)) ?? row;
        var (first, _, seconds) = PowerOf(rules, skill, row);
        return new(
            offer.NeedLevel > 0, level, PriceOf(rules, skill.Id, (uint)row.SkillLevel),
            PriceOf(rules, skill.Id, (uint)next.SkillLevel),
            first, PowerOf(rules, skill, next).First, row.EffectParameter2, seconds);
    }

    /// <summary>Numbers are for whoever can have the skill. All others read what it is good for.</summary>
    static PlayerActiveSkillUI.Look WordsFor(ActiveSkillData skill, SkillValues values)
    {
        if (values.IsFar)
            return new(0, (int)values.Mp, (int)values.Mp, Localizer.GetString($"ACTIVE_SKILL_{skill.Id:D3}_PLAIN"), "");
        var row = MasterData.ActiveSkillLevel.FindLevel((int)skill.Id, 1)!;
        var first = $"<b>{Text(row.EffectType1, values.First)}</>";
        // On the blade's own row its name would explain nothing.
        first = row.EffectType1 == SkillEffectType.mirror_blade_effect
            ? Localizer.GetStringFormat("INGAME_PlayerInfoUI_BLADE", first)
            : $"{Localizer.GetString($"{row.EffectType1}")} {first}";
        if (values.Next != values.First)
            first += $" <good>→ {Text(row.EffectType1, values.Next)}</>";
        var second = row.EffectType2 == SkillEffectType.nothing
            ? Localizer.GetStringFormat("INGAME_PlayerInfoUI_SECONDS", values.Seconds)
            : $"{Localizer.GetString($"{row.EffectType2}")} {Text(row.EffectType2, values.Second)}";
        // Without its speed nobody could explain what a rally makes of the party.
        if (skill.GetActiveSkillType == ActiveSkillType.Rally && values.Level > 0)
            first = Localizer.FactsOf([first, second]);
        return new(values.Level, (int)values.Mp, (int)values.NextMp, first, second);

        static string Text(SkillEffectType effect, LargeNumber value)
        {
            var text = EffectText.Of(effect, value, isActiveSkill: true);
            return effect == SkillEffectType.mirror_blade_effect
                ? Localizer.GetStringFormat("UNIT_TIMES", text.TrimStart('×'))
                : text;
        }
    }
}
