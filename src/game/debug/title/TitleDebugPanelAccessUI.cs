namespace OSTREL.DEBUG;

/// <summary>
/// A small button in a corner of the title. Only several clicks lead on, so that nobody gets there by chance.
/// </summary>
public sealed class TitleDebugPanelAccessUI : Overlay
{
    public enum CornerType { LeftButtom, LeftTop, RightTop, RightBottom }

    int clicks;

    public TitleDebugPanelAccessUI(CornerType corner)
    {
        (Width, Height, Name, Ground) = (112, 112, "TitleDebug", Skin.Plain(Skin.Ink.WithAlpha(90), 28));
        (Left, Top, Right, Bottom) = corner switch
        {
            CornerType.LeftButtom => (0f, Auto, Auto, 0f),
            CornerType.LeftTop => (0, 0, Auto, Auto),
            CornerType.RightTop => (Auto, 0, 0, Auto),
            CornerType.RightBottom => (Auto, Auto, 0, 0),
            _ => throw new ArgumentOutOfRangeException(nameof(corner), corner, "A picture has four corners."),
        };
        Children = [new Icon("menu_options", 64) { Self = Align.Center, Opacity = 0.6f }];
        OnClick = () =>
        {
            if (++clicks % ClickCountLimit == 0)
                OnOpen();
        };
    }

    public int ClickCountLimit { get; init; } = 3;
    public Action OnOpen { get; init; } = () => { };
}
