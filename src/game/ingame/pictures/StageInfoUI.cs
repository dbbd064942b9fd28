namespace OSTREL.InGame;

/// <summary>
/// The frame around the fight: the floor on its pennant, the enemies that are left or the way to and from the boss, the
/// ways to another party and another dungeon.
/// </summary>
public sealed class StageInfoUI : IStageView
{
    /// <summary>Whoever taps for the boss again and again must not send him away.</summary>
    const float SecondsBeforeLeave = 3;

    /// <summary>Whoever taps once too often does not mean the button below.</summary>
    const float SecondsOfLastTap = 0.8f;

    /// <summary>The way to a boss who has won hops now and then, or nobody notices that the party practises.</summary>
    const float SecondsBetweenHops = 4, HopSeconds = 0.4f;

    /// <summary>So long the small stage names the party that has come, before its people have the room again.</summary>
    const float SecondsOfName = 5;

    /// <summary>Later nobody knows any more which room was the deepest.</summary>
    const float SecondsOfRecord = 10;

    /// <summary>The name below the button hangs so low.</summary>
    const float NameOverhang = 24;

    /// <summary>So long the party is glad where it has won, before it goes on.</summary>
    static readonly TimeSpan Cheer = TimeSpan.FromSeconds(1);

    /// <summary>A blank at which no line ends.</summary>
    const char Unbroken = '\u00A0';

    static readonly Enamel Cloth = Skin.Petrol with { Mid = Skin.Raise };

    readonly FightPicture fight;
    readonly InGameLayout layout;
    readonly Emitter<bool> onSwitchEnemyClick = new();
    readonly Emitter<Unit> onPartyChangeClick = new();
    readonly Emitter<uint> onDungeonSwitch = new();
    readonly Emitter<Unit> onWakeClick = new();

    readonly Label floor = new("", TextStyle.Head) { IsOutlined = true, TextAlign = Align.Center, Least = 32 };
    readonly Label room = new("", TextStyle.Small.Bold) { IsOutlined = true, TextAlign = Align.Center, Least = 28 };
    readonly Icon record = new("record", 62) { Right = -32, Top = -18, IsVisible = false };
    readonly Column pennant;
    readonly Label count = new("", TextStyle.Body.Black) { Colour = Skin.White };
    readonly Row counter;
    readonly Button toBoss = new(Localizer.GetString("INGAME_StageInfoUI_BOSS"), Skin.Jade, "boss", ButtonSize.Small)
    {
        Right = 28, Top = InGameLayout.InfoTop - 10, Padding = (22, 6, 26, 18), IsVisible = false, Name = "ToBoss",
    };
    readonly Button fromBoss = new(Localizer.GetString("INGAME_StageInfoUI_LEAVE"), Skin.Wine, size: ButtonSize.Small)
    {
        Right = 28, Top = InGameLayout.InfoTop - 10, IsVisible = false, Name = "FromBoss",
    };
    readonly Chip end = new(Localizer.GetString("FLOOR_MAX_TEXT"), icon: "record")
    {
        IsVisible = false, IsInert = true,
    };
    readonly RoundButton party = new("tab_party", size: 96, text: " ")
    {
        Name = "PartyChange", IsVisible = false,
    };
    readonly RoundButton dungeon = new("dungeon_switch", Skin.Violet, 96, " ")
    {
        Name = "DungeonSwitch", IsVisible = false,
    };
    readonly FloorCurtain curtain = new();
    StatusMark? sleepers;
    FloorMap? map;
    StageLook shown;
    bool wantsOtherParty;
    Motion? leaving, calling, naming;

    public StageInfoUI(FightPicture fight, InGameLayout layout)
    {
        (this.fight, this.layout) = (fight, layout);
        pennant = new()
        {
            Left = 28, Top = InGameLayout.InfoTop, Width = 250, Height = 170, Padding = (16, 16), Name = "Floor",
            Ground = Skin.Pennant(Cloth, 24), OnClick = ShowMap, Children = [floor, room, record],
        };
        counter = new()
        {
            Right = 28, Top = InGameLayout.InfoTop - 2, Width = 190, Height = 84, Gap = 8, Justify = Justify.Center,
            IsInert = true, Ground = Skin.Glassy(44), Children = [new Icon("boss", 56), count],
        };
        toBoss.OnClick = () => onSwitchEnemyClick.Emit(true);
        fromBoss.OnClick = () => onSwitchEnemyClick.Emit(false);
        party.OnClick = () =>
        {
            wantsOtherParty = true;
            onPartyChangeClick.Emit();
        };
        dungeon.OnClick = () => onDungeonSwitch.Emit(shown.OtherDungeon?.DungeonId ?? 0);
        layout.Hud.Insert(0, new Overlay
        {
            IsInert = true, Ground = Skin.Faded(new(0xB80A121C), new(0x000A121C)),
        });
        foreach (var part in new Node[] { pennant, counter, toBoss, fromBoss })
            layout.Hud.Add(part);
        layout.Speech.Rest(end);
        layout.AddToLeftMenu(party);
        layout.AddToLeftMenu(dungeon);
        layout.Fight.Add(curtain);
    }

    public Listenable<bool> OnSwitchEnemyClick => onSwitchEnemyClick;
    public Listenable<Unit> OnPartyChangeClick => onPartyChangeClick;
    public Listenable<uint> OnDungeonSwitch => onDungeonSwitch;
    public Listenable<Unit> OnWakeClick => onWakeClick;

    public void Show(StageLook look)
    {
        var isNewRoom = shown.Room != look.Room || shown.Floor != look.Floor;
        if (shown.IsEvent != look.IsEvent)
            pennant.Ground = Skin.Pennant(look.IsEvent ? Skin.Violet : Cloth, 24);
        if (wantsOtherParty && shown.Party != look.Party)
            ListParty(look.Party);
        if (shown.Party > 0 && shown.Party != look.Party)
            NameForAWhile();
        shown = look;
        floor.Text = Localizer.GetStringFormat("INGAME_StageInfoUI_NEXTFLOOR", look.Floor);
        room.Text = Localizer.GetStringFormat("INGAME_StageInfoUI_ROOM", look.Room, FloorInfoData.ROOMS_PER_FLOOR);
        (record.IsVisible, end.IsVisible) = (look.IsNewRecord, look.IsFloorMax);
        floor.Margin = (0, 0, look.IsNewRecord ? 18 : 0, 0); // the medal hangs over the corner
        ShowEnemies(look.Enemies);
        (party.IsVisible, party.IsEnabled) = (look.Party > 0, look.CanChangeParty);
        if (sleepers is null)
            NameParty(look.Party);
        var other = look.OtherDungeon;
        (dungeon.IsVisible, dungeon.IsEnabled, dungeon.Text) = (
            other is not null, other?.CanSwitch ?? false,
            NameOf(other));
        dungeon.Icon = other is { ButtonAsset.Length: > 0 } ? other.Value.ButtonAsset : "dungeon_switch";
        if (isNewRoom && map?.Parent is not null)
            ShowMap();
        if (isNewRoom)
            _ = pennant.Hop(12);
    }

    /// <summary>Their sign lies on the way to them, and takes the taps that would lead there.</summary>
    public void ShowSleepers(uint statusId, float seconds, int inParty)
    {
        if (statusId == 0)
        {
            HideSleepers();
            return;
        }
        sleepers ??= AddSleepers(MasterData.AdventurerStatuses.GetData(statusId).IconName);
        NameParty(inParty);
        sleepers.ShowRest(seconds);
    }

    StatusMark AddSleepers(string icon)
    {
        var mark = new StatusMark(icon, cure: null, hasTail: false)
        {
            Left = layout.LeftMenu.Left - 4, Top = layout.LeftMenu.Top - 4, Name = "Sleepers", Sound = "",
            IsInert = false, OnClick = Wake,
        };
        layout.Add(mark);
        _ = mark.Pop();
        return mark;
    }

    void HideSleepers()
    {
        if (sleepers is { } mark)
            mark.Tween(SecondsOfLastTap, Ease.Linear, part =>
            {
                mark.Opacity = 1 - part;
                if (part >= 1)
                    mark.Parent?.Remove(mark);
            });
        sleepers = null;
        NameParty(shown.Party);
    }

    void NameParty(int number) => party.Text = Localizer.GetStringFormat("INGAME_StageInfoUI_PARTY", number);

    /// <summary>Nobody should wonder where his friends have gone.</summary>
    void NameForAWhile()
    {
        naming?.Stop();
        naming = party.Tween(SecondsOfName, Ease.Linear, part =>
        {
            party.HasText = part < 1 || layout.IsPanelLow;
            party.Margin = (0, 0, 0, part < 1 && !layout.IsPanelLow ? NameOverhang : 0);
        });
    }

    void Wake()
    {
        SE.Play(SEType.Select);
        sleepers?.Swell();
        onWakeClick.Emit();
    }

    public async Task NextFloor(LargeNumber floor, IReadOnlyList<AdventurerData> pioneers)
    {
        if (pioneers.Count > 0)
        {
            SE.Play(SEType.MaxFloor);
            PartyLeaps.Cheer(fight);
            await Frames.Current.Delay(Cheer);
        }
        SE.Play(SEType.NextFloor);
        await curtain.Close(floor, pioneers);
    }

    public Task StartFloor() => curtain.Open();

    public void NewFloor(LargeNumber floor)
    {
        Feast.Begin(fight);
        layout.Screen?.Scatter(pennant, new Burst(count: 16) { Seconds = 1, Distance = 260 }, under: layout.Hud);
        var find = shown.IsEvent ? null : TrailRunner.FindOn(floor);
        layout.Speech.Say(find ?? new(
            "record", Localizer.GetString("INGAME_StageInfoUI_NEWFLOOR"),
            Localizer.GetStringFormat("INGAME_StageInfoUI_NEXTFLOOR", floor))
        {
            Turn = Saying.Rank.Urgent, Colour = Skin.Violet.Low,
        });
    }

    public void NewMaxRoom() => Frames.Current.Forget(async () =>
    {
        // One thing at a time.
        await Frames.Current.WaitUntil(() => curtain.IsOpen);
        SE.Play(SEType.MaxFloor);
        layout.Speech.Say(new("record", Localizer.GetString("INGAME_StageInfoUI_NEWMAXROOM"))
        {
            Colour = Skin.Violet.Low, Patience = SecondsOfRecord,
        });
    });

    void ShowEnemies(EnemyCountLook enemies)
    {
        var isSwitch = enemies.Shown == EnemyCountLook.Kind.Switch;
        counter.IsVisible = enemies.Shown == EnemyCountLook.Kind.Count;
        count.Text = $"{enemies.Count} / {enemies.Max}";
        ShowWayToBoss(isSwitch && !enemies.IsSwitchOn);
        var canLeave = isSwitch && enemies is { IsSwitchOn: true, CanSwitch: true };
        if (canLeave == leaving is not null)
            return;
        leaving?.Stop();
        fromBoss.IsVisible = false;
        leaving = canLeave
            ? layout.Hud.Tween(SecondsBeforeLeave, Ease.Linear, part => fromBoss.IsVisible = part >= 1)
            : null;
    }

    void ShowWayToBoss(bool isOpen)
    {
        if (toBoss.IsVisible == isOpen)
            return;
        toBoss.IsVisible = isOpen;
        calling?.Stop();
        calling = isOpen
            ? toBoss.Tween(float.PositiveInfinity, Ease.Linear, _ => toBoss.Shift = new(0, -HopAt(fight.Now)))
            : null;
    }

    /// <summary>Its people are what the player looks for. What the game shows by itself moves no list.</summary>
    void ListParty(int number)
    {
        wantsOtherParty = false;
        layout.PanelContent.All().OfType<PartyInfoUI>().FirstOrDefault()?.ShowParty(number);
    }

    float HopAt(float now) =>
        fight.IsCalm ? 0 : 24 * Ease.Arch(MathF.Min(now % SecondsBetweenHops / HopSeconds, 1));

    /// <summary>A name of one word has a line for itself.</summary>
    static string NameOf(DungeonSwitchLook? door) => door is not { } other ? ""
        : other.TimeLeft.Length == 0 ? Localizer.GetStringFormat("INGAME_StageInfoUI_WAYBACK", other.Name)
        : $"{other.Name}{(other.Name.Contains(' ') ? ' ' : '\n')}{other.TimeLeft.Replace(' ', Unbroken)}".TrimEnd();

    void ShowMap() =>
        layout.Screen?.ShowTooltip(pennant, map = new FloorMap(shown.Design, shown.Floor, shown.Room));
}
