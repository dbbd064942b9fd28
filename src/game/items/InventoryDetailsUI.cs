namespace OSTREL.InGame;

/// <summary>One thing closely: what it is for, and which skills a shard may bring.</summary>
public sealed class InventoryDetailsUI : Column
{
    /// <param name="Count">Empty for what is only explained.</param>
    public sealed record Look(string Name, string Icon, int Rarity, string Count, string Text)
    {
        public bool IsToken { get; init; }

        /// <summary>It is the player's own, and the market is open to him.</summary>
        public bool CanSell { get; init; }
        public IReadOnlyList<PrizeLook> Skills { get; init; } = [];

        /// <summary>How likely each of the skills is, where all are alike.</summary>
        public string Chance { get; init; } = "";

        /// <summary>What it does for the player now, and the button for it; both may be empty.</summary>
        public (string Text, string Button) Use { get; init; } = ("", "");

        /// <summary>Who can learn from a shard.</summary>
        public IReadOnlyList<PatientUI.Look> Pupils { get; init; } = [];
    }

    /// <summary>How many rows are in sight. More would leave the skills no room. Half a row tells of others.</summary>
    const float PupilsAtOnce = 3.7f;

    readonly Emitter<int> onSkill = new();
    readonly Emitter<int> onPupil = new();
    readonly Emitter<Unit> onUse = new(), onSell = new();
    readonly RoundButton shards = new("help", Skin.Azure, 76) { Name = "All shards" };

    public InventoryDetailsUI() => Gap = 36;

    /// <summary>The place of the skill that was pressed.</summary>
    public Listenable<int> SkillDetailButtonEvent => onSkill;

    public Listenable<Unit> OnUse => onUse;
    public Listenable<Unit> OnSell => onSell;

    /// <summary>The player wants to compare it with the other kinds.</summary>
    public Listenable<Unit> OnShards => shards.ToListenable();

    /// <summary>The place of the pupil who was pressed.</summary>
    public Listenable<int> OnPupil => onPupil;

    public void Show(Look look)
    {
        shards.IsVisible = look.Skills.Count > 0;
        Children = [Head(look)];
        if (look.Use.Text.Length > 0)
            Add(new Label(look.Use.Text, TextStyle.Strong) { Lines = 3, TextAlign = Align.Center });
        if (look.Pupils.Count > 0)
            Add(new ScrollView([.. look.Pupils.Select(RowOf)])
            {
                Grow = 0, Inset = (16, 8), MaxHeight = PupilsAtOnce * PatientUI.RowHeight, Ground = Skin.Well,
            });
        else if (look.Use.Button.Length > 0)
            Add(new Button(look.Use.Button, size: ButtonSize.Large)
            {
                Name = "Use", Self = Align.Center, MinWidth = 560, OnClick = () => onUse.Emit(default),
            });
        if (look.Skills.Count > 0)
            AddSkills(look);
    }

    Row Head(Look look) => new()
    {
        Gap = 36,
        Children =
        [
            new ItemPicture(look.Icon, look.Rarity, look.Count, 300),
            new Column
            {
                Grow = 1, Shrink = 1, Gap = 14, Align = Align.Start,
                Children =
                [
                    new Row
                    {
                        Gap = 16, Self = Align.Stretch,
                        Children =
                        [
                            new Label(look.Name, TextStyle.Title) { Grow = 1, Shrink = 1, Lines = 2, Least = 44 },
                            shards,
                        ],
                    },
                    new Label(look.Text, TextStyle.Body) { Colour = Skin.Text2, Lines = 5 },
                    look.IsToken ? WayChip.ToMarket(look.CanSell ? () => onSell.Emit(default) : null) : new Space(),
                ],
            },
        ],
    };

    void AddSkills(Look look)
    {
        Add(new Row
        {
            Gap = 20,
            Children =
            [
                new Label(Localizer.GetString("INGAME_IINVENTRYDETAIL_SKILL_CONTENT"), TextStyle.Strong) { Grow = 1 },
                new Label(look.Chance, TextStyle.Small) { Colour = Skin.Text2, Shrink = 1 },
            ],
        });
        Add(PrizeLine.List(look.Skills, onSkill.Emit).With(list => list.Ground = Skin.Well));
    }

    PatientUI RowOf(PatientUI.Look pupil, int place)
    {
        var row = new PatientUI { Name = pupil.Name, OnClick = () => onPupil.Emit(place) };
        row.Show(pupil);
        row.Add(new Icon("arrow_next", 56));
        return row;
    }
}
