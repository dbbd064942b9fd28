namespace OSTREL.InGame;

/// <summary>
/// The places of the dungeon's picture, from back to front. Whoever shows something there takes the layout through the
/// constructor and adds nodes. The fight itself is painted below all of them, down to the panel.
/// </summary>
public sealed class InGameLayout : Overlay
{
    /// <summary>Where the panel's upper edge lies.</summary>
    public const float HighEdge = 840, LowEdge = 2060;

    /// <summary>Where floor, enemy and counter begin, below the purse and the strip for words.</summary>
    public const float InfoTop = 176;

    /// <summary>
    /// Above it stand the enemy's name, its hit points and the time to beat a boss. From here down to the high panel
    /// the fighters fill the picture, and nothing may be written there.
    /// </summary>
    public const float EnemyInfoFoot = InfoTop + 182;

    /// <summary>Of the round buttons around the fight, and where the feet of those in the right menu are.</summary>
    public const float ToolSize = 96, ToolFoot = EnemyInfoFoot + 6;

    public const float FooterHeight = 204;

    /// <summary>The gaps between the round buttons at the left, with and without the names below them.</summary>
    const float LeftGap = 66, NamelessGap = 8;

    /// <summary>The part of the large stage, from its top, where nobody's head is.</summary>
    const float Air = 0.3f;

    /// <summary>So far from the left nobody stands any more.</summary>
    const float MonsterBack = 1200;

    /// <summary>The part of its way that the sinking panel covers before a hand can react, in about 0.2 s.</summary>
    const float Unseen = 0.6f;

    /// <summary>Until so many seconds after a press on its handle the player himself has moved the panel.</summary>
    const double SecondsOfHandle = 0.3;

    Motion? moving;
    double handled = double.NegativeInfinity;

    public InGameLayout()
    {
        Panel = new()
        {
            Left = 0, Right = 0, Top = HighEdge, Height = 2560 - FooterHeight - HighEdge, IsLayer = true,
            HasCrest = true, Children = [PanelContent],
        };
        Panel.Add(Panel.Handle);
        Panel.Handle.OnPress = press => handled = press == Press.Over ? handled : Screen!.Time;
        Children = [Fight, Hud, Blows, Speech, RightMenu, Panel, LeftMenu, Footer];
    }

    /// <summary>
    /// What flies over the fighters: numbers, prizes, the log. As high as the fight is now.
    /// </summary>
    public Overlay Fight { get; } = new() { Left = 0, Right = 0, Top = 0, Height = HighEdge };

    /// <summary>What a press on the free part of the fight does, with its place on the canvas.</summary>
    public Action<SKPoint> Strike { get; set; } = _ => { };

    /// <summary>All that anybody says.</summary>
    public SpeechStrip Speech { get; } = new() { Top = 110 };

    /// <summary>The upper edge: currencies, the floor, the enemy.</summary>
    public Overlay Hud { get; } = new() { Left = 0, Right = 0, Top = 0, Height = EnemyInfoFoot + 64, IsLayer = true };

    /// <summary>The numbers of the player's blows. Behind the upper edge they would lie in its shade.</summary>
    public Overlay Blows { get; } = new() { Left = 0, Top = 0, IsInert = true };

    /// <summary>Round buttons: the ways to another party and dungeon. The party stands beside them.</summary>
    public Column LeftMenu { get; } = new()
    {
        Left = 56, Top = InfoTop + 170, Gap = NamelessGap, Align = Align.Center, IsLayer = true,
    };

    /// <summary>
    /// Round buttons: events, advice, the menu. They lie beside the enemy's hit points, for below them monsters come in
    /// and chests run off.
    /// </summary>
    public Row RightMenu { get; } = new() { Right = 28, Top = ToolFoot - ToolSize, Gap = 16, IsLayer = true };

    /// <summary>
    /// The counter that holds the tabs. It is always as high as it can be; when it lies low, its foot is hidden.
    /// </summary>
    public Panel Panel { get; }

    /// <summary>The open tab fills it.</summary>
    public Overlay PanelContent { get; } = new() { Grow = 1 };

    /// <summary>A button of the open tab, if it can be seen there.</summary>
    public Node? FindInPanel(string button) => PanelContent.All().FirstOrDefault(node =>
        node.Name == button && node.IsVisible && node.Size.Height > 0);

    public Overlay Footer { get; } = new() { Left = 0, Right = 0, Bottom = 0, Height = FooterHeight };

    /// <summary>The player sees more of the fight and less of the tab.</summary>
    public bool IsPanelLow { get; private set; }

    /// <summary>The pointing finger is at the panel's handle, so the log above it keeps clear.</summary>
    public bool IsHandleShown { get; set; }

    /// <summary>
    /// What they fill of the picture. On the large stage there is air above them, and behind the monster there always is.
    /// </summary>
    public SKRect Fighters => new(0, Math.Max(EnemyInfoFoot, Air * PanelEdge), MonsterBack, PanelEdge);

    public bool IsPanelMoving => moving is { IsOver: false };

    /// <summary>Where the panel's upper edge is now, also on its way.</summary>
    public float PanelEdge
    {
        get => Panel.Top;
        private set => (Panel.Top, Fight.Height) = (value, value);
    }

    /// <summary>The button has its name on the large stage. On the small one that would hide fighters.</summary>
    public void AddToLeftMenu(RoundButton tool)
    {
        tool.HasText = IsPanelLow;
        LeftMenu.Add(tool);
    }

    /// <summary>
    /// The panel slides there. The fight grows and shrinks with it. A press that was meant for a button on the sinking
    /// panel still meets it, but whoever has lowered it himself wants to strike.
    /// </summary>
    public Motion MovePanel(bool isLow, float seconds = 0.5f)
    {
        moving?.Stop();
        IsPanelLow = isLow;
        LeftMenu.Gap = isLow ? LeftGap : NamelessGap;
        foreach (var tool in LeftMenu.Children.OfType<RoundButton>())
            tool.HasText = isLow;
        var (from, to) = (PanelEdge, isLow ? LowEdge : HighEdge);
        var isOwnWish = Screen is { } screen && screen.Time - handled < SecondsOfHandle;
        return moving = Tween(seconds, Ease.OutSine, part =>
        {
            PanelEdge = from + (to - from) * part;
            var isLeaving = isLow && part < Unseen;
            Panel.Lag = isLeaving && !isOwnWish ? from - PanelEdge : 0;
            PanelContent.IsInert = isLeaving && isOwnWish;
        });
    }
}
