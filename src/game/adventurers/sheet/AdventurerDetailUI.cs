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
    }

    readonly AdventurerFigureUI figure = new();
    readonly Label name = new("", TextStyle.Title) { Shrink = 1, Least = 36 };
    readonly RoundButton rename = new("pencil", Skin.Azure, 76) { Name = "Rename" };
    readonly Label story = new("", TextStyle.Body) { Colour = Skin.Slate, Lines = 5, Margin = (4, 8, 0, 0) };
    readonly Row traits = new() { Wraps = true, Gap = 8, LineGap = 12 };
    readonly Number damage = new(TextStyle.Title with { Line = 64 });
    readonly Label slotLevel = Note();
    readonly Label slotFactor = Share(), slotDamage = Share();
    readonly Column own;
    readonly Column[] slot;
    readonly Label sum = Note();
    readonly Row strength;
    readonly Label experience = new("", TextStyle.Small.Bold);
    readonly Gauge progress = new(Skin.Marigold, 48);
    readonly Icon statusIcon = new("", 56);
    readonly Label statusName = new("", TextStyle.Small.Bold) { Grow = 1 };
    readonly Label statusTime = new("", TextStyle.Body.Black) { Colour = Skin.Bad };
    readonly Row status, mastery;
    readonly Column practice;
    readonly AdventurerFactsUI facts = new();
    readonly Button allFacts = new(
        Localizer.GetString("ADVENTURER_SHEET_ALL"), Skin.Cream, "arrow_down", ButtonSize.Small)
    {
        Name = "All values", Self = Align.Center, Margin = (0, 28, 0, 8),
    };
    readonly Column skills = new() { Padding = (24, 12), Margin = (-10, 0), Ground = Skin.Well };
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
    readonly Button join = new(" ") { Name = "JoinParty", Grow = 1 };
    readonly Button chooseWho = new(" ") { Name = "ChooseWho", Grow = 1 };
    readonly Row joining;
    readonly Label knacks = new("", TextStyle.Body.Bold) { Colour = Skin.Slate, Lines = 2, Margin = (0, 0, 0, 12) };
    readonly Emitter<int> onJoin = new();
    int place;
    readonly ButtonRow buttons;
    StatusEffect.State suffers;

    public AdventurerDetailUI()
    {
        Shrink = 1;
        slot = [.. new[] { (slotFactor, slotLevel), (slotDamage, sum) }.Select(pair => new Column
        {
            Grow = 1, Shrink = 1, Children = [pair.Item1, pair.Item2],
        })];
        own = new()
        {
            Grow = 1, Shrink = 1,
            Children = [damage, Note().With(note => note.Text = Localizer.GetString("INGAME_Common_DMG"))],
        };
        strength = new()
        {
            Gap = 12, Padding = (22, 14), Margin = (0, 4, 0, 0), Ground = Skin.Well,
            Children =
            [
                new Icon("damage", 76), own, .. slot,
            ],
        };
        strength.OnClick = () => Explain(
            strength, Localizer.GetString("INGAME_Common_DMG"), Localizer.GetString("ADVENTURER_DAMAGE_DETAIL"));
        status = new()
        {
            Gap = 12, Height = 76, Padding = (16, 8), Ground = Skin.Plain(new(0xFFFBD9D3), 20),
            Children = [statusIcon, statusName, statusTime],
        };
        status.OnClick = () => Explain(status, statusName.Text, Localizer.GetString("ADVENTURER_STATE_DETAIL"));
        mastery = new()
        {
            Gap = 12, Height = 60,
            Children =
            [
                new Label(Localizer.GetString("INGAME_Common_PROFICIENCY"), TextStyle.Small.Bold) { Grow = 1 },
                experience, HelpSign(),
            ],
        };
        mastery.OnClick = () => Explain(
            mastery, Localizer.GetString("INGAME_Common_PROFICIENCY"),
            Localizer.GetString("ADVENTURER_PROFICIENCY_DETAIL"));
        join.OnClick = () => onJoin.Emit(place);
        practice = new() { Gap = 4, Children = [mastery, progress] };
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
            joining = new() { Gap = 20, Self = Align.Stretch, Margin = (0, 32, 0, 0), Children = [join, chooseWho] },
            buttons = new(train, rest, cure, swap) { Gap = 20, Margin = (0, 40, 0, 0) },
        ];
    }

    public Listenable<Unit> EditNameListable => rename.ToListenable();
    public Listenable<Unit> OnSwapEvent => swap.ToListenable();

    /// <summary>In this place.</summary>
    public Listenable<int> OnJoin => onJoin;

    /// <summary>Whoever the guild would send home shall perhaps stay.</summary>
    public Listenable<Unit> OnChooseWho => chooseWho.ToListenable();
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
        (name.Text, story.Text, damage.Value) = (look.Name, look.Story, look.Strength);
        ShowTraits(look);
        swap.IsVisible = look.Slot is not null;
        // Of a fighter the player knows one number, that of the party's tab. From what it comes is for those who ask.
        own.IsVisible = look is { Slot: null } or { HasMoreFacts: false };
        slot[0].IsVisible = look is { Slot: not null, HasMoreFacts: false };
        slot[1].IsVisible = look.Slot is not null || look.Abroad is not null;
        sum.Text = Localizer.GetString(
            look.Slot is null ? "ADVENTURER_SHEET_BASE"
            : own.IsVisible ? "ADVENTURER_SHEET_PARTY"
            : "INGAME_PartyInfo_DAMAGE");
        slotDamage.Text = look.Abroad is { } abroad ? Numbers.Short(abroad) : "";
        if (look.Slot is { } place)
            (slotLevel.Text, slotFactor.Text, slotDamage.Text) = (
                Localizer.GetStringFormat("ADVENTURER_SHEET_SLOT", place.Level), "×" + place.Factor,
                (look.HasMoreFacts ? "" : "= ") + place.Damage);
        ShowHelp(look.Help, look.HasMoreFacts);
        ShowWays(look.Ways);
        shards.IsVisible = look.HasShardGuide;
        (knacks.Text, knacks.IsVisible) = (look.Knacks, look.Knacks.Length > 0);
        experience.Text = look.Experience is { } step
            ? $"{step.Has:#,0} / {step.Needs:#,0}"
            : Localizer.GetString("COMMON_Common_MAX");
        progress.Part = look.Experience is { Needs: > 0 } next ? (float)next.Has / next.Needs : 1;
        suffers = look.Status;
        ShowTime();
        facts.Show(look.Facts, isInGroups: !look.HasMoreFacts);
        allFacts.IsVisible = look.HasMoreFacts;
        practice.IsVisible = !look.HasMoreFacts || look.Experience is { Has: > 0 };
        skills.Children = [.. look.Skills.SelectMany(SkillLine).Skip(1)];
    }

    /// <summary>A condition passes while one looks at it.</summary>
    public void ShowTime()
    {
        status.IsVisible = suffers is { Id: > 0, IsOn: true };
        if (!status.IsVisible || !MasterData.AdventurerStatuses.TryGetData(suffers.Id, out var row))
            return;
        var left = suffers.GetCurrentDurationTimeSpan();
        (statusIcon.Image, statusName.Text) = (row.IconName, Localizer.GetString(row.Name));
        statusTime.Text = $"{(int)left.TotalHours:00}:{left.Minutes:00}:{left.Seconds:00}";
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

    void ShowWays(Companions.Ways? ways)
    {
        place = ways?.Place ?? 0;
        Show(join, ways?.Join);
        Show(chooseWho, ways?.Swap);
        joining.IsVisible = join.IsVisible || chooseWho.IsVisible;

        void Show(Button button, Companions.Way? way)
        {
            button.IsVisible = way is not null;
            if (way is null)
                return;
            (button.Text, button.Enamel) = (way.Words, way == ways!.Best ? Skin.Jade : Skin.Petrol);
            button.ShowPrice(way.Icon, way.Worth);
        }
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
            status,
        ],
    };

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

    static Label Note() => new("", TextStyle.Note) { Colour = Skin.Text2, Least = 28 };
    static Label Share() => new("", TextStyle.Title with { Line = 64 }) { Least = 36 };
    internal static Icon HelpSign() => new("help", 36) { Opacity = 0.4f };

    static Overlay Rule(SKColor colour) => new() { Grow = 1, Height = 4, Ground = Skin.Plain(colour, 2) };
}
