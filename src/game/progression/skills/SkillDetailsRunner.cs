using OSTREL.InGame;
using OSTREL.Town;

namespace OSTREL.Shared;

/// <summary>Explains one skill of the guild master or of an adventurer, for every screen that shows skills.</summary>
public sealed partial class SkillDetailsRunner(PopUpUI popups) : IInGameRunner, IMintContentsRunner
{
    public record struct SkillDetailsUIState(OpenSkillDetailsUIMessage Wanted) : IState;

    public InGameOrder Order => InGameOrder.SkillDetails;
    public MintContentsOrder MintOrder => MintContentsOrder.SkillDetails;

    public Updater GetUpdater() => Updater.Batch(
        Updater.FromCommand(PopupRunner.SpawnContent<SkillDetailsUIState, SkillDetailsUI>(
            popups, () => new SkillDetailsUI(), (state, _, world, view) =>
            {
                view.Show(LookOf(state.Wanted, world));
                return Command.None;
            },
            width: 1100)),
        Updater.CaseOf<OpenSkillDetailsUIMessage>(OnOpenSkillDetailsUI));

    static Command OnOpenSkillDetailsUI(World world, OpenSkillDetailsUIMessage message)
    {
        world.CreateEntity(
            new PopupRunner.State
            {
                TitleName = Localizer.GetString(
                    message.IsActiveSkill ? "COMMON_SkillDetailsUI_ACTIVESKILLTITLE" : "COMMON_SkillDetailsUI_TITLE"),
            },
            new SkillDetailsUIState(message));
        return Command.None;
    }

    static SkillDetailsUI.Look LookOf(OpenSkillDetailsUIMessage wanted, ReadOnlyWorld world) =>
        wanted.IsActiveSkill && MasterData.ActiveSkill.TryGetData(wanted.Id, out var active) ? LookOf(active, world)
        : !wanted.IsActiveSkill && MasterData.AdventurerSkills.TryGetData(wanted.Id, out var passive)
            ? LookOf(world, passive, wanted)
        : new("none", "", "", "", []);

    /// <summary>A skill that is not learned yet shows what its first level does.</summary>
    static SkillDetailsUI.Look LookOf(ActiveSkillData skill, ReadOnlyWorld world)
    {
        var rules = Rules.Of(world);
        var level = MasterSkills.LevelOf(world.Entities, skill.Id);
        var row = MasterData.ActiveSkillLevel.FindLevel((int)skill.Id, (int)Math.Max(level, 1))!;
        var (first, second, seconds) = MasterSkills.PowerOf(rules, skill, row);
        var effects = new List<SkillDetailsUI.SkillEffectData>
        {
            new(LineOf(row.EffectType1, EffectText.Of(row.EffectType1, first, isActiveSkill: true)),
                Localizer.GetString(skill.Text)),
        };
        if (row.EffectType2 != SkillEffectType.nothing)
            effects.Add(new(LineOf(row.EffectType2, EffectText.Of(row.EffectType2, second, isActiveSkill: true)), ""));
        effects.Add(new(Localizer.GetStringFormat("INGAME_PlayerInfoUI_SECONDS", seconds), ""));
        return new(
            $"PlayerActiveSkill_{skill.IconName:000}", Localizer.GetString(skill.Name), level == 0 ? "" : $"{level}",
            $"{MasterSkills.PriceOf(rules, skill.Id, Math.Max(level, 1))}",
            effects, Scales.Of(world)?.OfActive(skill.GetActiveSkillType, first, second) ?? default);
    }

    static SkillDetailsUI.Look LookOf(
        ReadOnlyWorld world, AdventurerSkillsData skill, OpenSkillDetailsUIMessage wanted)
    {
        var effect = SkillEffect.ConvertTypeFormString(skill.Effect);
        var (value, worth) = wanted.NeedAdventurerSkillDetailsData.MaybeAdventurerData.Unwrap(
            owner => (
                EffectText.Of(effect, StrengthOf(Rules.Of(world), skill, owner, wanted)),
                WorthOf(world, skill, owner, wanted)),
            ("", default));
        return new(
            skill.IconName, Localizer.GetString(skill.Name), "", "",
            [
                new(
                    LineOf(effect, value),
                    LaterSkill.Explain(effect, world) is { Length: > 0 } later
                        ? later
                        : Localizer.GetString(skill.Text)),
            ],
            worth);
    }

    static Worth WorthOf(
        ReadOnlyWorld world, AdventurerSkillsData skill, AdventurerData owner, OpenSkillDetailsUIMessage wanted)
    {
        // Somebody of another guild is looked at as if he had come.
        var known = wanted.NeedAdventurerSkillDetailsData;
        var person = PlayerData.UserAdventurer.TryGetData(known.OwnerId, out var own)
            ? own
            : new() { Adventurer = owner, ProficiencyNum = known.ProficiencyNum };
        var (place, strength) = PlaceOf(owner, wanted);
        return PassiveSkillLooks.WorthOf(Scales.For(person, world), person, skill, place, strength);
    }

    static (uint Place, double Strength) PlaceOf(AdventurerData owner, OpenSkillDetailsUIMessage wanted) =>
        owner.GetMaybePassiveSkill(wanted.NeedAdventurerSkillDetailsData.AdventurerSkillIndex).Unwrap(
            known => (known.SkillIndex, known.BaseEffectParam), (wanted.SkillIndex, wanted.SkillBaseEffectParam));

    /// <summary>How strong the skill is, with what the adventurer's training and the skill board add.</summary>
    static LargeNumber StrengthOf(
        Rules rules, AdventurerSkillsData skill, AdventurerData owner, OpenSkillDetailsUIMessage wanted)
    {
        var (place, strength) = PlaceOf(owner, wanted);
        var training = MasterData.AdventurerProficiency.FindByRarityAndProficiency(
            owner.Rarity, Math.Max(wanted.NeedAdventurerSkillDetailsData.ProficiencyNum, 1));
        return rules.PassiveSkill(skill.Effect, strength, place, training);
    }

    static string LineOf(SkillEffectType effect, string value) => $"{Localizer.GetString($"{effect}")} <b>{value}</>";
}
