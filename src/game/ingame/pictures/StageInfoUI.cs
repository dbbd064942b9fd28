namespace OSTREL.InGame;

/// <summary>
/// The frame around the fight: the floor on its pennant, the enemies that are left or the way to and from the boss, the
/// ways to another party and another dungeon.
/// </summary>
public sealed class StageInfoUI : IStageView
{
    public const string DoorName = "DungeonSwitch";

    /// <summary>How long the news of a record may wait: later nobody knows which room it means.</summary>
    const float SecondsOfRecord = 10;

    /// <summary>For so long the curtain of a new floor tells of it, and others are silent.</summary>
    const float SecondsOfFeast = 7.2f;

    /// <summary>How long the party is glad where it has won, before it goes on.</summary>
    static readonly TimeSpan Cheer = TimeSpan.FromSeconds(1);

    /// <summary>A blank at which no line ends.</summary>
    const char Unbroken = '\u00A0';

    readonly FightPicture fight;
    readonly InGameLayout layout;
    readonly Emitter<uint> onDungeonSwitch = new();
    readonly FloorPennant pennant = new();
    readonly BossSwitch enemies;
    readonly PartySwitch party;
    readonly Chip end = new(Localizer.GetString("FLOOR_MAX_TEXT"), icon: "record")
    {
        IsVisible = false, IsInert = true,
    };
    readonly RoundButton dungeon = new("dungeon_switch", Skin.Violet, 96, " ")
    {
        Name = DoorName, IsVisible = false,
    };
    readonly FloorCurtain curtain = new();
    StageLook shown;

    public StageInfoUI(FightPicture fight, InGameLayout layout)
    {
        (this.fight, this.layout) = (fight, layout);
        (enemies, party) = (new(fight), new(layout));
        dungeon.OnClick = () => onDungeonSwitch.Emit(shown.OtherDungeon?.DungeonId ?? 0);
        layout.Hud.Insert(0, new Overlay
        {
            IsInert = true, Ground = Skin.Faded(new(0xB80A121C), new(0x000A121C)),
        });
        layout.Hud.Add(pennant);
        layout.Hud.Add(enemies);
        layout.Speech.Rest(end);
        layout.AddToLeftMenu(dungeon);
        layout.Fight.Add(curtain);
    }

    public Listenable<bool> OnSwitchEnemyClick => enemies.OnSwitch;
    public Listenable<Unit> OnPartyChangeClick => party.OnChange;
    public Listenable<Unit> OnWakeOthers => party.OnWake;
    public Listenable<uint> OnDungeonSwitch => onDungeonSwitch;

    public void Show(StageLook look)
    {
        shown = look;
        pennant.Show(look);
        enemies.Show(look.Enemies);
        party.Show(look.Party, look.OtherParty, hasDoor: look.OtherDungeon is not null);
        end.IsVisible = look.IsFloorMax;
        var other = look.OtherDungeon;
        (dungeon.IsVisible, dungeon.IsEnabled, dungeon.Text) = (
            other is not null, other?.CanSwitch ?? false, NameOf(other));
        dungeon.Icon = other is { ButtonAsset.Length: > 0 } ? other.Value.ButtonAsset : "dungeon_switch";
    }

    public async Task NextFloor(LargeNumber floor, IReadOnlyList<AdventurerData> pioneers)
    {
        if (pioneers.Count > 0)
        {
            SE.Play(SEType.MaxFloor);
            PartyLeaps.Cheer(fight);
            await Frames.Current.Delay(Cheer);
            layout.Speech.Hush(SecondsOfFeast);
        }
        SE.Play(SEType.NextFloor);
        // The same words stand over the fight afterwards, for whoever has not read to the end.
        var hasFind = pioneers.Count > 0 && !shown.IsEvent;
        await curtain.Close(floor, pioneers, hasFind ? TrailRunner.WordsOn(floor) : null);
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
        // One thing at a time: the curtain has told of the floor.
        await Frames.Current.WaitUntil(() => curtain.IsOpen);
        SE.Play(SEType.MaxFloor);
        layout.Speech.Say(new("record", Localizer.GetString("INGAME_StageInfoUI_NEWMAXROOM"))
        {
            Colour = Skin.Violet.Low, Patience = SecondsOfRecord,
        });
    });

    /// <summary>A name of one word has a line for itself.</summary>
    static string NameOf(DungeonSwitchLook? door) => door is not { } other ? ""
        : other.TimeLeft.Length == 0 ? Localizer.GetStringFormat("INGAME_StageInfoUI_WAYBACK", other.Name)
        : $"{other.Name}{(other.Name.Contains(' ') ? ' ' : '\n')}{other.TimeLeft.Replace(' ', Unbroken)}".TrimEnd();
}
