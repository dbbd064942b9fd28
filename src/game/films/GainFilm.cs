namespace OSTREL.Films;

/// <summary>
/// Something is the player's now. It stands in the light of its rarity, over the view in which he got it. He gets many
/// things in a day, so all is there in less than a second, and from then on any press ends it.
/// </summary>
public sealed class GainFilm : Film
{
    /// <param name="Gains">Of more than twenty the rarest are shown.</param>
    /// <param name="Places">Where he finds it from now on.</param>
    public sealed record Look(string Title, IReadOnlyList<BoxFilm.Find> Gains, IReadOnlyList<Sign> Places)
    {
        /// <summary>What the places are.</summary>
        public string Where { get; init; } = "";

        /// <summary>What is new to him, and what it is for.</summary>
        public string Note { get; init; } = "";

        /// <summary>How it ends.</summary>
        public string Hint { get; init; } = "";

        /// <summary>The button that opens a box among them at once.</summary>
        public Sign? Offer { get; init; }
    }

    public sealed record Sign(string Icon, string Text);

    const int Most = 20, InRow = 5;

    const float RowHigh = 300, Popping = 0.24f;

    readonly FindCard great;
    readonly FindCard[] others;
    readonly int rarity;
    readonly Light light = new();
    readonly Bunting bunting = new() { Left = 0, Right = 0, Top = 12, IsLayer = true };
    readonly Node title, places, foot;
    readonly float shown;

    public GainFilm(Look look)
    {
        BoxFilm.Find[] gains = [.. look.Gains.OrderByDescending(gain => gain.Rarity).Take(Most)];
        rarity = Math.Clamp(gains[0].Rarity, 0, 4);
        great = new(gains[0], isBest: true);
        others = [.. gains.Skip(1).Select(gain => new FindCard(gain, isBest: false))];
        shown = others.Length > 0 ? 0.32f : 0.06f;
        Length = shown + 0.5f;
        title = new FilmTitle(look.Title);
        places = PlacesOf(look, Arrange());
        foot = FootOf(look);
        Children = [.. others, great, places, bunting, title, foot];
        for (var i = 0; i < Math.Min(others.Length, 4); i++)
            Cue(StartOf(i * others.Length / 4) + 0.02f, "BoxPop");
        Cue(shown + 0.02f, rarity >= 3 ? "RewardLegend" : "Reward");
    }

    /// <summary>The player wants to open what is on offer.</summary>
    public bool IsOpening { get; private set; }

    protected override bool IsReady => true;

    /// <summary>He reads as long as he likes, and his finger may be on its way to the button.</summary>
    protected override float LastLook => float.PositiveInfinity;

    protected override void OnLeave() => light.Dispose();

    protected override void Pose(float time)
    {
        for (var i = 0; i < others.Length; i++)
        {
            var pop = Beat.Part(time, StartOf(i), Popping);
            others[i].Pose(others[i].Home, others[i].Share * Math.Max(0.01f, Ease.OutBack(pop)), turn: 0, pop * 8);
        }
        var rise = Beat.Part(time, shown, 0.3f);
        great.Pose(
            new(great.Home.X, great.Home.Y + 160 * (1 - Ease.OutBack(rise))),
            great.Share * Beat.Mix(0.4f, 1, Ease.OutBack(rise)), turn: 0, rise * 8);
        var drop = Beat.Part(time, shown + 0.04f, 0.36f);
        bunting.Shift = new(0, -190 * (1 - Ease.OutBack(drop)));
        title.Shift = new(0, -260 * (1 - Ease.OutBack(drop)));
        title.Turn = 2 * MathF.Sin(drop * MathF.Tau) * (1 - drop);
        places.Opacity = Beat.Part(time, shown + 0.2f, 0.16f);
        var come = Beat.Part(time, shown + 0.2f, 0.3f);
        (foot.IsVisible, foot.Shift) = (come > 0, new(0, 380 * (1 - Ease.OutBack(come))));
    }

    protected override void Paint(Painter painter)
    {
        var (time, tone) = (Time, Light.Of(rarity));
        Light.Cover(painter, this, new(0xFF06121A), Beat.Part(time, 0, 0.14f));
        var strength = Beat.Smooth(Beat.Part(time, shown, 0.25f));
        light.Rays(painter, great.Home, 2300 * Beat.Mix(0.5f, 1, strength), 6 * time, tone, 0.8f * strength);
        light.Glow(painter, great.Home, 660 * great.Share + 120, tone, 0.85f * strength);
        if (!IsCalm)
            light.Sparks(
                painter, great.Home, time - shown - 0.08f, 0.9f, 12 + 5 * rarity, 900, 30, 11, 300, tone, Light.White,
                Skin.Brass);
        if (time >= shown)
            light.Flash(painter, great.Home, tone, 1 - Beat.Part(time, shown, 0.2f));
    }

    /// <summary>Below what he got: where he finds it, and what it is for.</summary>
    static Column PlacesOf(Look look, float top) => new()
    {
        Left = 60, Right = 60, Top = top, Gap = 40, IsLayer = true,
        Children =
        [
            Signpost(look.Where, look.Places),
            new Label(look.Note, TextStyle.Body.Bold)
            {
                Colour = Skin.White, Lines = 4, TextAlign = Align.Center, IsVisible = look.Note.Length > 0,
            },
        ],
    };

    Column FootOf(Look look) => new()
    {
        Left = 0, Right = 0, Bottom = 70, Gap = 34, Align = Align.Center,
        Children =
        [
            new Button(look.Offer?.Text ?? "", icon: look.Offer?.Icon, size: ButtonSize.Large)
            {
                MinWidth = 560, Name = "Open", IsVisible = look.Offer is not null, OnClick = () =>
                {
                    IsOpening = true;
                    End();
                },
            },
            new Label(look.Hint, TextStyle.Body.Bold) { Colour = Skin.Mist },
        ],
    };

    /// <summary>The rarest above, the others in rows of five below it, all in the middle of the screen.</summary>
    /// <returns>Where the last of them ends.</returns>
    float Arrange()
    {
        var rows = (others.Length + InRow - 1) / InRow;
        var share = rows switch { 0 => 1, 1 => 0.8f, 2 => 0.66f, _ => 0.5f };
        var high = great.Height * share;
        var top = 290 + Math.Max(0, (1660 - high - rows * RowHigh) / 2);
        great.PutAt(720, top + 280 * share, share);
        for (var i = 0; i < others.Length; i++)
        {
            var (row, inRow) = (i / InRow, Math.Min(InRow, others.Length - i / InRow * InRow));
            others[i].PutAt(720 + (i % InRow - (inRow - 1) / 2f) * 268, top + high + 120 + row * RowHigh, 1);
        }
        return top + high + rows * RowHigh + 36;
    }

    /// <summary>One after the other, however many they are.</summary>
    float StartOf(int number) => 0.04f + 0.26f * number / others.Length;

    /// <summary>Without a ground, and after the words: it only tells, and nobody shall take it for buttons.</summary>
    internal static Row Signpost(string where, IReadOnlyList<Sign> places, bool isOnPaper = false) => new()
    {
        Gap = 32, LineGap = 14, Wraps = true, Justify = Justify.Center, IsVisible = places.Count > 0,
        Children =
        [
            new Label(where, TextStyle.Small.Bold) { Colour = isOnPaper ? Skin.Text2 : Skin.Mist },
            .. places.Select(place => Note(place, isOnPaper ? Skin.Text : Skin.White)),
        ],
    };

    static Row Note(Sign place, SKColor colour) => new()
    {
        Gap = 12,
        Children =
        [
            new Icon(place.Icon, 64), new Label(place.Text, TextStyle.Body.Bold) { Colour = colour, Least = 32 },
        ],
    };
}
