namespace OSTREL.InGame;

/// <summary>An adventurer in the list: to be chosen, or barred with a reason.</summary>
public sealed class AdventurerListSlotUI : Column
{
    /// <param name="Level">His own, which training raises.</param>
    /// <param name="Party">The number of the party that he stands in, or 0.</param>
    /// <param name="Barred">Why he cannot be chosen; empty when he can.</param>
    /// <param name="IsStronger">This dungeon does him good.</param>
    public sealed record Look(
        uint Id, AdventurerData Born, string Name, int Level, double Damage, PersonFactUI.Look First,
        PersonFactUI.Look Second, string[] Skills, int Party, StatusEffect.State Status, string Barred,
        bool IsChosen, bool IsStronger)
    {
        /// <summary>Names what counts in his damage. Abroad he has no relics of this guild.</summary>
        public string Kind { get; init; } = "ADVENTURER_SHEET_BASE";

        /// <summary>He may go to another guild, and the player knows of such things.</summary>
        public bool IsToken { get; init; }

        /// <summary>The label for what the player counts on him for, while he is in no party.</summary>
        public string Plan { get; init; } = "";

        /// <summary>What his skills do, line by line.</summary>
        public string SkillWords { get; init; } = "";

        /// <summary>What a press on a barred one tells besides: until when.</summary>
        public string Way { get; init; } = "";
    }

    /// <summary>The label for what somebody does alone, with the guild's relics.</summary>
    public const string Strength = "INGAME_Common_DMG";

    static readonly Ground Fighting = Skin.Ringed(Skin.Vermilion.Mid, 26), Planned = Skin.Ringed(Skin.Azure.Mid, 26);

    readonly ThumbnailUI portrait = new(232);
    readonly Icon[] traits = [new("", 60), new("", 60), new("", 60), new("nft_badge", 0)];
    readonly Label name = new("", TextStyle.Body.Black) { Margin = (0, 20, 0, 0), Least = 20 };
    readonly Label damage = new("", TextStyle.Body.Black);

    /// <summary>Names the damage: in the party his slot makes much more of somebody.</summary>
    readonly Label kind = new("", TextStyle.Caption) { Colour = Skin.Text2 };
    readonly PersonFactUI first = new(), second = new();
    readonly Column signs;
    readonly Row skills = new() { Gap = 4, Margin = (0, 8, 0, 0), Height = 52 };
    readonly Label party = new("", TextStyle.Caption) { Colour = Skin.White };
    readonly Icon status = new("", 46);
    readonly Label time = new("", TextStyle.Caption) { Colour = Skin.White };
    readonly Label reason = new("", TextStyle.Caption) { Colour = Skin.White, Least = 32 };
    readonly Row strength, partyChip, statusBand, barred, stronger;
    readonly Node[] person;
    readonly LoadingMark loading = new() { Left = 126, Top = 160 };
    Look? shown;

    public AdventurerListSlotUI()
    {
        (Height, Padding, Ground) = (490, (18, 16, 18, 26), Skin.Card);
        partyChip = new()
        {
            Right = 0, Top = 0, Height = 52, Padding = (19, 0), Children = [party],
        };
        // A long word grows over the portrait, not over the signs beside it.
        var corner = new Overlay
        {
            Left = 0, Top = 2, Width = 262, Height = 52, IsInert = true, Children = [partyChip],
        };
        statusBand = new()
        {
            Left = 24, Top = 184, Width = 220, Height = 60, Gap = 8, Justify = Justify.Center,
            Ground = Skin.Foot(new(0xE60E1E28), 18), Children = [status, time],
        };
        barred = new()
        {
            Left = 0, Right = 0, Bottom = 0, Height = 78, Padding = (12, 0, 12, 4), Justify = Justify.Center,
            Ground = Skin.Foot(new(0xFF5C6E76), 32), Children = [reason],
        };
        stronger = new()
        {
            Right = 16, Bottom = 20, Width = 64, Height = 64, Justify = Justify.Center,
            Ground = Skin.Disc(Skin.Jade, 5, isTool: false),
            Children = [new Icon("damage_up", 40) { Margin = (0, 0, 0, 6) }],
        };
        PersonFactUI.Explain(stronger, "", Localizer.GetString("ADVENTURER_DUNGEONEFFECT_DETAIL"), Choose);
        signs = new() { Gap = 8, Grow = 1, Align = Align.Center, Padding = (0, 2, 0, 0), Children = traits };
        strength = new() { Gap = 8, Children = [new Icon("damage", 40), kind, damage] };
        person =
        [
            new Row
            {
                Gap = 12, Align = Align.Start,
                Children = [portrait, signs],
            },
            name,
            strength,
            new Row { Gap = 16, Children = [first, second] },
            skills,
        ];
        Children = [.. person, corner, statusBand, barred, stronger, loading];
        Show(null);
    }

    /// <summary>Null as long as nobody knows who stands here.</summary>
    public void Show(Look? look)
    {
        shown = look;
        foreach (var part in person)
            part.IsVisible = look is not null;
        loading.IsVisible = look is null;
        partyChip.IsVisible = look is { Party: > 0 } or { Plan.Length: > 0, Barred: "" };
        partyChip.Ground = look is { Party: > 0 } ? Fighting : Planned;
        barred.IsVisible = look is { Barred.Length: > 0 };
        stronger.IsVisible = look is { IsStronger: true, Barred: "" };
        Ground = barred.IsVisible ? Skin.BarredCard : look is { IsChosen: true } ? Skin.ChosenCard : Skin.Card;
        IsEnabled = look is not null && !barred.IsVisible;
        ShowTime();
        if (look is null)
            return;

        portrait.Init(look.Born);
        // Level 1 is not shown: while everybody has it, it would only be a riddle.
        portrait.Level = look.Level > 1 ? look.Level : 0;
        ShowTraits(look.Born, look.IsToken);
        (name.Text, damage.Text, reason.Text, Reason) =
            (look.Name, Numbers.Short(look.Damage), look.Barred, look.Way);
        kind.Text = Localizer.GetString(look.Kind);
        PersonFactUI.Explain(
            strength, kind.Text, look.Kind == Strength ? Localizer.GetString("ADVENTURER_DAMAGE_DETAIL") : "", Choose);
        first.Show(look.First, Choose, isNamed: look.Second.Icon is null);
        second.Show(look.Second, Choose);
        ShowSkills(look.Barred == "" ? look.Skills : []);
        PersonFactUI.Explain(skills, Localizer.GetString("ADVENTURER_SHEET_SKILLS"), look.SkillWords, Choose);
        party.Text = look.Party > 0
            ? Localizer.GetStringFormat("ADVENTURER_LIST_PARTY", look.Party)
            : look.Plan.Length > 0 ? Localizer.GetString(look.Plan) : "";
    }

    /// <summary>A status runs out while one looks at it.</summary>
    public void ShowTime()
    {
        statusBand.IsVisible = shown is { Status: { Id: > 0, IsOn: true } };
        if (!statusBand.IsVisible)
            return;
        time.Text = shown!.Status.TimeLeft;
        status.Image = MasterData.AdventurerStatuses.TryGetData(shown.Status.Id, out var row) ? row.IconName : "";
    }

    void Choose() => OnClick?.Invoke();

    void ShowTraits(AdventurerData born, bool isToken)
    {
        (traits[0].Image, traits[1].Image, traits[2].Image) =
            ($"{born.Job}_Icon", $"{born.Race}_Icon", $"{born.Alignment}_Icon");
        var size = isToken ? 50 : 60;
        foreach (var trait in traits)
            trait.Width = trait.Height = size;
        traits[3].IsVisible = isToken;
        PersonFactUI.Explain(signs, born, isToken, Choose);
    }

    /// <summary>Keeps the icons that are there, so that scrolling builds nothing.</summary>
    void ShowSkills(string[] icons)
    {
        while (skills.Children.Count < icons.Length)
            skills.Add(new Icon("", 52));
        for (var i = 0; i < skills.Children.Count; i++)
        {
            skills.Children[i].IsVisible = i < icons.Length;
            if (i < icons.Length)
                ((Icon)skills.Children[i]).Image = icons[i];
        }
    }
}
