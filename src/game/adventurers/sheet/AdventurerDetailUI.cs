using System.Globalization;

namespace OSTREL.InGame;

/// <summary>Everything about one adventurer.</summary>
public sealed class AdventurerDetailUI : Column
{
    /// <summary>From where the sheet was opened: from a list, from a party slot, or to be sold.</summary>
    public enum OpenType { Normal, Edit, Sell }

    public readonly record struct SlotShare(string Level, string Factor, string Damage);

    /// <summary>What can be done for him here.</summary>
    /// <param name="Training">Why he cannot train; empty when he can.</param>
    /// <param name="IsPayable">The player has the UT for a training.</param>
    /// <param name="Rest">Why he cannot rest.</param>
    /// <param name="IsRested">He needs no rest.</param>
    public readonly record struct Care(
        string Training, bool IsPayable, string Rest, bool CanCure, bool IsRested = false);

    /// <param name="Story">Who he is, in two sentences.</param>
    /// <param name="Strength">The number by which the player compares people, the same in every window.</param>
    /// <param name="Abroad">What is left of it in another guild, for somebody who is traded.</param>
    /// <param name="Slot">
    /// Level of his party slot, by how much it and the others multiply his strength, and what that makes. Nothing while
    /// he does not fight.
    /// </param>
    /// <param name="Experience">What he has on this step and what it takes; nothing at the last step.</param>
    /// <param name="Bonus">What this dungeon adds to him; empty for nothing.</param>
    /// <param name="HasMoreFacts">The player has not asked for all yet, and sees what matters first.</param>
    /// <param name="Help">Nothing for somebody who is to be sold.</param>
    /// <param name="Ways">Into the party.</param>
    /// <param name="Knacks">What he is good at besides his skills, in words.</param>
    public sealed record Look(
        AdventurerData Born, string Name, string Story, string Level, double Strength, double? Abroad, SlotShare? Slot,
        (int Has, int Needs)? Experience, StatusEffect.State Status, string Bonus, AdventurerFactsUI.Fact[] Facts,
        bool HasMoreFacts, AdventurerSkillUI.Look[] Skills, Care? Help, Companions.Ways? Ways,
        string Knacks)
    {
        /// <summary>The player may ask which shard teaches whom.</summary>
        public bool HasShardGuide { get; init; }

        /// <summary>They add to the strength. Who has none yet need not wonder what they are.</summary>
        public bool HasRelics { get; init; }
    }

    readonly AdventurerFigureUI figure = new();
    readonly Label name = new("", TextStyle.Title) { Shrink = 1, Least = 36 };
    readonly RoundButton rename = new("pencil", Skin.Azure, 76) { Name = "Rename" };
    readonly Label story = new("", TextStyle.Body) { Colour = Skin.Slate, Lines = 5, Margin = (4, 8, 0, 0) };
    readonly Row traits = new() { Wraps = true, Gap = 8, LineGap = 12 };
    readonly AdventurerStrengthUI strength = new();
    readonly Label experience = new("", TextStyle.Small.Bold);
    readonly Gauge progress = new(Skin.Marigold, 48);
    readonly Column practice;
    readonly AdventurerFactsUI facts = new();
    readonly Button allFacts = new(
        Localizer.GetString("ADVENTURER_SHEET_ALL"), Skin.Cream, "arrow_down", ButtonSize.Small)
    {
        Name = "All values", Self = Align.Center, Margin = (0, 28, 0, 8),
    };
    readonly Column skills = new() { Padding = (14, 12), Ground = Skin.Well };
    readonly Emitter<AdventurerSkillUI.Look> skillDetail = new();
    readonly Emitter<uint> skillReplace = new();
    readonly RoundButton shards = new("help", Skin.Azure, 64) { Name = "All shards" };
    readonly Button train = new(Localizer.GetString("CARE_BUTTON_TRAIN"), icon: "book") { Name = "Train" };
    readonly Button rest = new(Localizer.GetString("CARE_BUTTON_REST"), Skin.Marigold, "mining_power")
    {
        Name = "Refill",
    };
    readonly Button cure = new(Localizer.GetString("CARE_BUTTON_CURE"), Skin.Violet, "potion_cure") { Name = "Cure" };
    readonly Button swap = new(Localizer.GetString("ADVENTURER_SHEET_SWAP"), Skin.Azure, "swap");
    readonly Label knacks = new("", TextStyle.Body.Bold) { Colour = Skin.Slate, Lines = 2, Margin = (0, 0, 0, 12) };
    readonly ButtonRow buttons;

    public AdventurerDetailUI()
    {
        Shrink = 1;
        practice = new() { Gap = 4, Children = [Mastery(), progress] };
        Children =
        [
            new ScrollView(
                new Row { Gap = 32, Align = Align.Start, Children = [figure, Summary()] },
                new Row
                {
                    Gap = 16, Margin = (0, 26, 0, 14),
                    Children =
                    [
                        new Label(Localizer.GetString("ADVENTURER_SHEET_SKILLS"), TextStyle.Head), Rule(Skin.Rule),
                        shards,
                    ],
                },
                knacks, skills, facts, allFacts)
            {
                Grow = 0, Shrink = 1, Margin = (-12, 0), Inset = (12, 0),
            },
            Ways,
            buttons = new(train, rest, cure, swap) { Gap = 20, Margin = (0, 40, 0, 0) },
        ];
    }

    public AdventurerConditionUI Condition { get; } = new();
    public AdventurerWaysUI Ways { get; } = new();
    public Listenable<Unit> EditNameListable => rename.ToListenable();
    public Listenable<Unit> OnSwapEvent => swap.ToListenable();
    public Listenable<Unit> ProficiencyUpListable => train.ToListenable();
    public Listenable<Unit> MiningRecoveryListable => rest.ToListenable();
    public Listenable<Unit> RestoreListable => cure.ToListenable();

    /// <summary>The first values are not enough for the player.</summary>
    public Listenable<Unit> OnAllFacts => allFacts.ToListenable();

    /// <summary>The player asks which shard teaches what.</summary>
    public Listenable<Unit> OnShards => shards.ToListenable();

    /// <summary>Another skill is wanted for this place.</summary>
    public Listenable<uint> SelectSkillReplaceButtonEvent => skillReplace;

    /// <summary>The player wants to know more of a skill.</summary>
    public Listenable<AdventurerSkillUI.Look> SkillDetailButtonEvent => skillDetail;

    public void Show(Look look)
    {
        figure.Show(look.Born, look.Level);
        (name.Text, story.Text) = (look.Name, look.Story);
        ShowTraits(look);
        strength.Show(look);
        swap.IsVisible = look.Slot is not null;
        ShowHelp(look.Help, look.HasMoreFacts);
        (rename.IsEnabled, rename.Reason) = (
            look.Born.IsCanRename, Localizer.GetString("INGAME_AdventurerRenameUI_SPECIALNAME"));
        Ways.Show(look.Ways);
        shards.IsVisible = look.HasShardGuide;
        (knacks.Text, knacks.IsVisible) = (look.Knacks, look.Knacks.Length > 0);
        experience.Text = look.Experience is { } step
            ? $"{step.Has:#,0} / {step.Needs:#,0}"
            : Localizer.GetString("COMMON_Common_MAX");
        progress.Part = look.Experience is { Needs: > 0 } next ? (float)next.Has / next.Needs : 1;
        Condition.Show(look.Status);
        facts.Show(look.Facts, isInGroups: !look.HasMoreFacts);
        allFacts.IsVisible = look.HasMoreFacts;
        practice.IsVisible = !look.HasMoreFacts || look.Experience is { Has: > 0 };
        skills.Children = [.. look.Skills.SelectMany(SkillLine).Skip(1)];
    }

    /// <summary>A boost as the player reads it: exact below a thousand, then with a unit.</summary>
    public static string ValueStringConvert(LargeNumber boost, int digits) => boost < 1000
        ? ((double)boost).ToString($"F{digits}", CultureInfo.InvariantCulture)
        : LargeNumberExtra.ScientificNotation(boost, digits);

    /// <param name="isShort">What he cannot do, or does not need, is no button yet.</param>
    void ShowHelp(Care? help, bool isShort)
    {
        rename.IsVisible = help is not null;
        train.IsVisible = help is not null && !(isShort && help.Value.Training.Length > 0);
        rest.IsVisible = help is not null && !(isShort && (help.Value.Rest.Length > 0 || help.Value.IsRested));
        cure.IsVisible = help is { CanCure: true };
        train.Enamel = help is { IsPayable: true } ? Skin.Jade : Skin.Petrol;
        buttons.IsVisible = train.IsVisible || rest.IsVisible || cure.IsVisible || swap.IsVisible;
        (train.Reason, rest.Reason) = (help?.Training ?? "", help?.Rest ?? "");
        (train.IsEnabled, rest.IsEnabled) = (train.Reason.Length == 0, rest.Reason.Length == 0);
    }

    Column Summary() => new()
    {
        Grow = 1, Gap = 12,
        Children =
        [
            new Row { Gap = 16, Height = 80, Children = [name, rename] },
            traits,
            strength,
            story,
            practice,
            Condition,
        ],
    };

    Row Mastery()
    {
        var title = Localizer.GetString("INGAME_Common_PROFICIENCY");
        var line = new Row
        {
            Gap = 12, Height = 60,
            Children = [new Label(title, TextStyle.Small.Bold) { Grow = 1 }, experience, HelpSign()],
        };
        line.OnClick = () => Explain(line, title, Localizer.GetString("ADVENTURER_PROFICIENCY_DETAIL"));
        return line;
    }

    void ShowTraits(Look look)
    {
        var born = look.Born;
        traits.Children =
        [
            Trait(born.Job, "JOB"), Trait(born.Race, "RACE"), Trait(born.Sex, "SEX"),
            Trait(born.Alignment, "ALIGNMENT"),
        ];
        if (look.Bonus.Length == 0)
            return;
        var bonus = new Chip(look.Bonus, Skin.Jade.Low, "damage_up", 64, 46);
        bonus.OnClick = () => Explain(bonus, look.Bonus, Localizer.GetString("ADVENTURER_DUNGEONEFFECT_DETAIL"));
        traits.Add(bonus);
    }

    static Chip Trait(string value, string kind) =>
        new(Localizer.GetString($"{kind}_{value}"), Skin.Hollow, $"{value}_Icon", 64, 50) { Padding = (8, 0, 12, 0) };

    IEnumerable<Node> SkillLine(AdventurerSkillUI.Look skill)
    {
        yield return Rule(new(0xFFD8BE8F));
        var line = new AdventurerSkillUI(skill);
        if (skill.Id != 0)
            line.OnClick = () => skillDetail.Emit(skill);
        else if (skill.Change.Length > 0)
            line.OnClick = () => skillReplace.Emit(skill.Index);
        line.OnChange.Listen(_ => skillReplace.Emit(skill.Index));
        yield return line;
    }

    void Explain(Node node, string title, string text) => Screen!.ShowTooltip(node, new Tooltip(title, text));

    internal static Overlay HelpSign() => new()
    {
        Width = 44, Height = 44, Ground = Skin.Plain(Skin.Text2.WithAlpha(150), 22),
        Children = [new Label("?", TextStyle.Caption.Black) { Colour = Skin.White, Self = Align.Center }],
    };

    static Overlay Rule(SKColor colour) => new() { Grow = 1, Height = 4, Ground = Skin.Plain(colour, 2) };
}
