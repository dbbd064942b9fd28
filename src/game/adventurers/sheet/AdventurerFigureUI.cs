/*
 * Shows one adventurer as a turnable 3D figure inside a frame coloured by rarity, with a level
 * pennant and a rarity chip. Show can be called again at will: the level is written each time, but
 * frame, chip and figure are rebuilt only when the adventurer's id changes. The figure loads in
 * the background, and its result decides whether the loading mark stays.
 */
namespace OSTREL.InGame;

/// <summary>The whole adventurer in the frame of the rarity. A finger turns him round.</summary>
public sealed class AdventurerFigureUI : Overlay
{
    readonly Portrait frame = new(460) { Height = 520, Radius = 44, PipScale = 1.5f };
    /// <summary>
    /// Eight wider than the frame on either side: -8 + 476 = 468 against 460.
    /// </summary>
    readonly ThreeDCharacterView figure = new() { Left = -8, Width = 476, Height = 520, IsInert = true };
    readonly LoadingMark loading = new() { Self = Align.Center };
    readonly Label level = new("", TextStyle.Price) { IsOutlined = true, Least = 32 };
    readonly Row rarity = new() { Right = 22, Top = 22 };
    AdventurerData? shown;
    float grip;

    public AdventurerFigureUI()
    {
        (Width, Height) = (460, 520);
        Children =
        [
            frame, new Overlay { Left = 80, Right = 80, Bottom = 44, Height = 62, Ground = Shadow }, loading, figure,
            new Row
            {
                Left = 28, Top = 0, Width = 104, Height = 124, Padding = (0, 0, 0, 36), Justify = Justify.Center,
                Ground = Skin.Pennant(Skin.Vermilion, 16, 7), Children = [level],
            },
            rarity,
        ];
    }

    static readonly Ground Shadow = (painter, node) => painter.Oval(node.Box, Skin.Ink.WithAlpha(89));

    protected override bool TakesPress => true;
    protected override bool TakesDrag => true;

    public void Show(AdventurerData born, string level)
    {
        this.level.Text = level;
        if (born.Id == shown?.Id)
            return;
        shown = born;
        // The index counts from 1 and the colours from 0, so 1 gives 0, and 0 is held at 0 too.
        frame.Rarity = Math.Max(born.GetRarityIndex - 1, 0);
        rarity.Children = [new Chip(Localizer.GetString($"RARITY_{born.Rarity}"), Skin.RarityDark[frame.Rarity])];
        _ = Open(born);
    }

    protected override void OnDrag(SKPoint point, bool isStart)
    {
        // Turns by half the way since the last point: from 100 to 110 gives -5. The first point
        // only sets the grip, or the figure would jump from where the last drag ended.
        if (!isStart)
            figure.RotateCharacter((grip - point.X) * 0.5f);
        grip = point.X;
    }

    async Task Open(AdventurerData born) => loading.IsVisible = !await figure.TryOpenAdventurerView(born);
}
