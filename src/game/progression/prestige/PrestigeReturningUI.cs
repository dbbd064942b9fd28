namespace OSTREL.InGame;

/// <summary>
/// The party walks home in the evening. From the first moment on it keeps the player from pressing anything behind it.
/// </summary>
public sealed class PrestigeReturningUI : Overlay
{
    public const int PicturesInStep = 6;

    const float SecondsOfWalk = 3, PartOfDark = 0.08f, PartOfDusk = 0.16f, PartOfArrival = 0.15f;

    /// <summary>How dark it gets while the party leaves. A boss who comes in may keep it for a while.</summary>
    const float Dim = 0.6f, SecondsToDim = 0.2f;

    /// <summary>How bright the lamps burn for whoever comes home. White would be glaring in the evening.</summary>
    internal const float Lamplight = 0.4f;

    public static readonly TimeSpan Duration = TimeSpan.FromSeconds(SecondsOfWalk);

    readonly TownPicture town = new() { Left = 0, Right = 0, Top = 0, Bottom = 0 };
    readonly Walkers walkers = new() { Left = 0, Right = 0, Top = 0, Bottom = 0 };
    readonly Label words = new("", TextStyle.Title)
    {
        IsOutlined = true, TextAlign = Align.Center, Lines = 3, Left = 120, Width = 1200, Top = 330,
    };
    readonly Overlay dark = Cover(Skin.Ink), light = Cover(Skin.Brass);
    readonly Row call = new()
    {
        Self = Align.Center, Height = 190, Padding = (90, 10, 90, 50), Overhang = 64,
        Ground = Skin.Pennant(Skin.Vermilion, hasRod: true),
        Children = [new Label(Localizer.GetString("PRESTIGE_LEAVE"), TextStyle.Title) { IsOutlined = true }],
    };
    readonly LoadingMark waiting = new() { Left = 650, Top = 1640, IsVisible = false };

    public PrestigeReturningUI()
    {
        (Left, Right, Top, Bottom, Sound, OnClick) = (0, 0, 0, 0, "", () => { });
        Children = [town, walkers, light, words, dark, call, waiting];
        ShowRoom(true);
    }

    public void Say(string text) => words.Text = text;

    /// <summary>Lets these walk. Who is not painted in time comes later.</summary>
    public void Invite(IEnumerable<UserAdventurerData> party)
    {
        var looks = party.Select(fighter => CharacterModelData.GetLook(new(fighter.Adventurer!))).ToArray();
        MakeRoom(looks.Length);
        Frames.Current.Forget(async () =>
        {
            foreach (var look in looks)
                Join(await Portraits.PaintWalkLater(look, 240, 240, PicturesInStep, turn: 180));
        });
    }

    public void MakeRoom(int people) => town.Lit = walkers.Expected = people;

    public void Join(Painting[] step) => walkers.Join([.. step.Select(painting => painting.ToImage())]);

    /// <summary>The press was heard, though the party has yet to leave its room.</summary>
    protected override void OnEnter() => Tween(SecondsToDim, Ease.Linear, part =>
    {
        if (call.IsVisible)
            (dark.Opacity, call.Opacity) = (Dim * part, part);
    });

    /// <summary>
    /// Ends in the lamplight before the hall, which stays until somebody takes the view away: the rewards are given in
    /// the same place, where it grows calm again.
    /// </summary>
    public void Run() => Play(new Timeline().Then(SecondsOfWalk, Ease.Linear, Show).Wait(0.7f)
        .Call(() => waiting.IsVisible = true));

    /// <summary>A moment of the way, from 0 to 1.</summary>
    public void Show(float part)
    {
        ShowRoom(part < PartOfDark);
        dark.Opacity = part < PartOfDark
            ? float.Lerp(Dim, 1, part / PartOfDark)
            : 1 - Math.Clamp((part - PartOfDark) / PartOfDusk, 0, 1);
        (walkers.Way, town.Night) = (part, part);
        walkers.Opacity = Math.Clamp((1 - part) / PartOfArrival, 0, 1);
        light.Opacity = Lamplight * (1 - walkers.Opacity);
    }

    void ShowRoom(bool isSeen) =>
        (call.IsVisible, town.IsVisible, walkers.IsVisible, light.IsVisible, words.IsVisible) =
            (isSeen, !isSeen, !isSeen, !isSeen, !isSeen);

    /// <summary>Colour over all that lies below it, once it gets some opacity.</summary>
    internal static Overlay Cover(SKColor colour) => new()
    {
        Left = 0, Right = 0, Top = 0, Bottom = 0, Ground = Skin.Plain(colour), IsInert = true, Opacity = 0,
    };

    /// <summary>Everybody on one way, the first far ahead.</summary>
    sealed class Walkers : Node
    {
        const float StepsOnTheWay = 9, Queue = 0.6f;

        /// <summary>More of them walk three abreast, or the last ones would never come into sight.</summary>
        const int MostInPairs = 6;

        readonly List<SKImage[]> all = [];

        public int Expected { get; set; } = MostInPairs;
        public float Way { get; set => Show(ref field, value); }

        protected override bool IsAlwaysLive => true;
        protected override bool HasPicture => true;

        public void Join(SKImage[] step)
        {
            all.Add(step);
            Repaint();
        }

        protected override void OnLeave()
        {
            foreach (var picture in all.SelectMany(step => step))
                picture.Dispose();
            all.Clear();
        }

        protected override void Paint(Painter painter)
        {
            var (abreast, aside) = Expected > MostInPairs ? (3, 0.7f) : (2, 0.84f);
            var apart = Queue / Math.Max(Expected, MostInPairs);
            for (var i = 0; i < all.Count; i++)
            {
                // From the lower edge, which the last ones reach later, to the door.
                var rest = Math.Clamp(1.02f + apart * i - 0.98f * Way, 0, 1.2f);
                var near = rest * rest;
                var (at, unit) = TownPicture.WayAt(near);
                var height = 2.2f * unit;
                var step = (int)(Way * StepsOnTheWay * PicturesInStep + i * 2) % PicturesInStep;
                var lane = i % abreast - (abreast - 1) / 2f;
                var (x, y) = (at.X + TownPicture.Aside(lane * aside, unit), at.Y);
                painter.Oval(SKRect.Create(x - height * 0.2f, y - height * 0.05f, height * 0.4f, height * 0.1f),
                    Skin.Ink.WithAlpha(90));
                painter.Image(
                    all[i][step], SKRect.Create(x - height * 0.5f, y - height * 0.92f, height, height));
            }
        }
    }
}
