namespace OSTREL.InGame;

/// <summary>The tabs at the foot of the dungeon, and the panel on which the open one lies.</summary>
public sealed class FooterUI
{
    static readonly (FooterType Type, string Icon, string Label)[] Tabs =
    [
        (FooterType.PlayerInfo, "tab_player", "INGAME_FooterUI_PLAYER"),
        (FooterType.PartyInfo, "tab_party", "INGAME_FooterUI_PARTY"),
        (FooterType.Artifact, "tab_relic", "INGAME_FooterUI_RELICS"),
        (FooterType.Shop, "tab_shop", "INGAME_FooterUI_SHOP"),
    ];

    /// <summary>The panel's colour where the low one ends.</summary>
    static readonly SKColor Counter = new(0xFF1E5262);

    /// <summary>Where the head of a tab ends, and how far the signs on its buttons hang down.</summary>
    const float FootTop = 182, HangingSigns = 36;

    readonly InGameLayout layout;
    readonly Emitter<FooterType> onClick = new();
    readonly bool[] activeNotifications = new bool[Enum.GetValues<CampNormalNotificationName>().Length];
    readonly Footer tabs = new([.. Tabs.Select(tab => (tab.Icon, Localizer.GetString(tab.Label)))], 0);
    readonly Icon arrow = new("arrow_down", 52) { Margin = (0, 0, 0, 6) };
    readonly Icon newAdventurer = new("badge_new", 80) { Right = 2, Top = -20, IsVisible = false, IsInert = true };
    readonly Icon shopLock = new("lock", 60)
    {
        Right = 96, Top = 18, IsInert = true,
        IsVisible = !GameContext.Current.Get<SceneList>().Has(nameof(InGameNextSceneType.MintContents)),
    };
    readonly LockedRelicsUI lockedRelics = new();
    readonly Overlay foot = new()
    {
        Left = 0, Right = 0, Top = FootTop, Bottom = 0, Opacity = 0, OnClick = () => { }, Sound = "",
        Ground = (painter, node) => painter.Fade(node.Box, 0, Counter.WithAlpha(0), Counter, 8 / node.Size.Height),
    };
    readonly Button more = new(Localizer.GetString("INGAME_FooterUI_MORE"), Skin.Petrol, "arrow_up", ButtonSize.Small);
    readonly Row moreRow;
    readonly Overlay lockPanel;
    readonly Overlay loadingPanel;
    Motion? bouncing, waiting;

    public FooterUI(InGameLayout layout)
    {
        this.layout = layout;
        tabs.OnChoose = tab => onClick.Emit(Tabs[tab].Type);
        lockPanel = Cover(lockedRelics, Veil(255));
        loadingPanel = Cover(new LoadingMark { Self = Align.Center }, Veil(214));
        moreRow = new()
        {
            Left = 430, Right = 260, Top = 72, Justify = Justify.Center, IsVisible = false, Children = [more],
        };
        layout.Panel.Handle.Children = [arrow];
        more.OnClick = () => layout.Panel.Handle.OnClick?.Invoke();
        layout.Panel.Add(foot);
        layout.Panel.Add(moreRow);
        layout.Panel.Add(lockPanel);
        layout.Panel.Add(loadingPanel);
        layout.Footer.Children =
            [tabs.With(row => (row.Left, row.Right, row.Bottom) = (0, 0, 0)), shopLock, newAdventurer];
    }

    /// <summary>What is written on a tab, which is also its name on the screen.</summary>
    public static string NameOf(FooterType type) => Localizer.GetString(Tabs.First(tab => tab.Type == type).Label);

    /// <summary>The player has pressed a tab.</summary>
    public Listenable<FooterType> OnClick => onClick;

    /// <summary>The player wants the panel higher or lower.</summary>
    public Listenable<Unit> OnScalingClick => layout.Panel.Handle.ToListenable();

    /// <summary>The open tab puts its view in here.</summary>
    public Node Window => layout.PanelContent;

    /// <summary>False while the open tab waits for something.</summary>
    public bool Loaded => !loadingPanel.IsVisible;

    /// <summary>The pennant stands on this tab. Nobody hears of it.</summary>
    public void SelectToggle(FooterType type) => tabs.Build(Array.FindIndex(Tabs, tab => tab.Type == type));

    public void SliderWindowAnim(float duration, bool halfSize)
    {
        arrow.Image = halfSize ? "arrow_up" : "arrow_down";
        layout.MovePanel(halfSize, duration);
    }

    /// <summary>
    /// The low panel has room for the head of a tab. What would be cut in two below it fades into the counter, and a
    /// button says that there is more, unless the head needs the room.
    /// </summary>
    public void ShowHeadOnly(bool isLow, bool hasRoom)
    {
        foot.Top = FootTop + (hasRoom ? 0 : HangingSigns);
        _ = foot.FadeTo(isLow ? 1 : 0, 0.3f);
        // A hand that was on its way to something below it still meets that.
        foot.Tween(0.3f, Ease.Linear, part => foot.IsInert = part < 1);
        moreRow.IsVisible = isLow && hasRoom;
    }

    /// <summary>The open tab waits for something: neither it nor another one can be used meanwhile.</summary>
    public void LoadDisplay(bool active)
    {
        (loadingPanel.IsVisible, tabs.IsInert) = (active, active);
        waiting?.Stop();
        // It takes the presses at once, but a short wait needs no sign.
        waiting = active
            ? loadingPanel.Tween(0.4f, Ease.Linear, part => loadingPanel.Opacity = part < 1 ? 0.01f : 1)
            : null;
    }

    /// <summary>Nothing can be done in the open tab before the party has come this deep.</summary>
    public void SetLockPanel(bool isActive, string floor, string room)
    {
        lockPanel.IsVisible = isActive;
        if (isActive)
            lockedRelics.Show(floor, room);
    }

    public void UpdateCampTabNotification(bool isEnable, CampNormalNotificationName name)
    {
        activeNotifications[(int)name] = isEnable;
        ShowNews(FooterType.Shop, activeNotifications.Contains(true));
    }

    /// <param name="hasCaught">What a mimic has held can be looked at when there is time.</param>
    public void SetPlayerTabNotificationIcon(bool isActive, bool hasCaught) =>
        ShowNews(FooterType.PlayerInfo, isActive ? -1 : hasCaught ? Badge.AtLeisure : 0);

    public void SetPartyNotificationIcon(bool isActive) => ShowNews(FooterType.PartyInfo, isActive);

    /// <param name="canFind">A new relic helps at once. Levels of the old ones can be bought at any time.</param>
    public void SetRelicNotificationIcon(bool canFind, bool canRaise) =>
        ShowNews(FooterType.Artifact, canFind ? -1 : canRaise ? Badge.AtLeisure : 0);

    /// <summary>Adventurers are for sale that the player has not seen yet.</summary>
    public void SetAdventurerSaleNotificationIcon(bool isActive)
    {
        newAdventurer.IsVisible = isActive;
        bouncing?.Stop();
        bouncing = !isActive ? null : newAdventurer.Tween(float.PositiveInfinity, Ease.Linear, _ =>
            newAdventurer.Shift = new(0, -7 * Ease.Arch((float)(newAdventurer.Screen!.Time % 2 / 2))));
    }

    /// <summary>The dungeon of an event has colours of its own.</summary>
    public void ChangeToEventFooter()
    {
        tabs.Cloth = Skin.Violet;
        tabs.Build(tabs.Chosen);
    }

    void ShowNews(FooterType type, bool isNew) => ShowNews(type, isNew ? -1 : 0);

    void ShowNews(FooterType type, int count) =>
        tabs.ShowNews(Array.FindIndex(Tabs, tab => tab.Type == type), count);

    static Overlay Cover(Node sign, Ground veil) => new()
    {
        Left = 0, Right = 0, Top = 0, Bottom = 0, IsVisible = false, OnClick = () => { }, Sound = "", Ground = veil,
        Children = [sign],
    };

    /// <summary>As round at the top as the panel. Behind the sign nothing shines through.</summary>
    static Ground Veil(byte density) => (painter, node) =>
    {
        painter.Canvas.Save();
        painter.Canvas.ClipRect(node.Box);
        painter.ClipRound(new(0, 6, node.Size.Width, node.Size.Height + 80), 54);
        using var veil = SKShader.CreateLinearGradient(
            new(0, 230), new(0, 420), [Skin.Deep, Skin.Deep.WithAlpha(density)], SKShaderTileMode.Clamp);
        painter.Shaded(node.Box, veil);
        painter.Canvas.Restore();
    };
}
