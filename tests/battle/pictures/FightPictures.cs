using OSTREL.InGame;
using OSTREL.Localization;

namespace Tests;

static class FightPictures
{
    static readonly StageLook Room = new(
        Design: 4, Pattern: "B2", Floor: 4, Room: 17,
        new(EnemyCountLook.Kind.Count, 3, 5, IsSwitchOn: false, CanSwitch: true), IsFloorMax: false, IsNewRecord: true,
        IsEvent: false, Party: 2, new(1, SecondsAsleep: 0, CanChange: true),
        new(
            2, Localizer.GetString("DUNGEON_002_NAME"), "", InGameDungeonSwitchRunner.TimeText(TimeSpan.FromDays(12)),
            CanSwitch: true));

    [Picture("fight-high")]
    public static Screen HighPanel(float scale)
    {
        var studio = Begin(scale, isPanelLow: false, floor: 4, new(18, IsBoss: true, IsMiniBoss: true));
        studio.Stage.Show(Room);
        studio.Enemy.Show(new("Moss Golem", 0.62f, 3.1e6, IsBoss: true, HasTeleporter: false, 17));
        studio.Play(1);
        studio.Enemy.AnnounceAttack("Everybody on the Grill", seconds: 3);
        Strike(studio);
        return studio.Shoot();
    }

    /// <summary>With everything that can stand at the left edge.</summary>
    [Picture("fight-events")]
    public static Screen Events(float scale)
    {
        var studio = Begin(scale, isPanelLow: false, floor: 4, new(18, IsBoss: false, IsMiniBoss: false));
        var (buttons, guide) = (new EventSideButtonUI(), new BeginnerMissionGuideUI());
        _ = new DungeonEvents(studio.Layout, buttons, guide);
        buttons.Show(
            [new(1, "Event_BeginnerMission_Icon", "First steps", "", 2), new(2, "menu_news", "Many hands", "", -1)]);
        guide.Show(new("Invite somebody through “Recruits”", HasHint: true, "Item_301", "+2"));
        studio.Stage.Show(Room);
        studio.Enemy.Show(new("Dozecap", 0.62f, 3.1e3, IsBoss: false, HasTeleporter: false, 0));
        studio.Play(1);
        return studio.Shoot();
    }

    /// <summary>All speak at once: the boss comes, a chest has just been opened, and the player has a task.</summary>
    [Picture("fight-words")]
    public static Screen Words(float scale) => Speak(scale, isPanelLow: false);

    [Picture("fight-words-low")]
    public static Screen LowWords(float scale) => Speak(scale, isPanelLow: true);

    /// <summary>What rests in the strip when nobody speaks.</summary>
    [Picture("fight-rest")]
    public static Screen Rest(float scale)
    {
        var studio = Begin(scale, isPanelLow: false, floor: 2, new(7, IsBoss: false, IsMiniBoss: false));
        studio.Stage.Show(Room);
        studio.Enemy.Show(new("Dozecap", 0.62f, 3.1e3, IsBoss: false, HasTeleporter: false, -1));
        var lessons = new TutorialUI(studio.Layout);
        lessons.Show(new(Localizer.GetString("TUTORIAL_010_TEXT"), CurrentCount: 120, TargetCount: 250));
        var purse = new PlayerDataUI(studio.Layout);
        purse.Show(new(2.42e6, 29.88, 0, IsTaught: true));
        purse.ShowBuff("gold_up", 300, GameTimer.Now);
        purse.ShowBuff("damage_up", 200, GameTimer.Now);
        studio.Play(1);
        purse.ShowGain(16.4e3);
        studio.Play(0.2f);
        return studio.Shoot();
    }

    static Screen Speak(float scale, bool isPanelLow)
    {
        var studio = Begin(scale, isPanelLow, floor: 2, new(9, IsBoss: true, IsMiniBoss: true));
        studio.Stage.Show(Room);
        studio.Enemy.Show(new("Captain Bathtub", 1, 393e6, IsBoss: true, HasTeleporter: false, 30));
        var purse = new PlayerDataUI(studio.Layout);
        purse.Show(new(2.42e6, 29.88, 0, IsTaught: true));
        studio.Mimics.Enter(Loomwork.EntityId.NewId(), "Mimic", "gold_up");
        studio.Finish();
        studio.Play(6);
        studio.Layout.Speech.Say(new("portal_town", Localizer.GetString("PRESTIGE_WAY_OPEN")));
        studio.Play(2);
        _ = studio.Enemy.Enter(new(9, IsBoss: true, IsMiniBoss: true));
        studio.Enemy.Show(new("Captain Bathtub", 0.97f, 381e6, IsBoss: true, HasTeleporter: false, 29.2f));
        purse.Say(Localizer.GetString("INGAME_AdventurerSpeechBalloonUI_ALLDODGE"));
        purse.ShowSkip(7, isShortCut: true);
        studio.Play(0.7f);
        Strike(studio);
        return studio.Shoot();
    }

    [Picture("fight-great")]
    public static Screen GreatBoss(float scale)
    {
        var studio = Begin(scale, isPanelLow: false, floor: 1, new(21, IsBoss: true, IsMiniBoss: false));
        studio.Stage.Show(Room);
        studio.Enemy.Show(
            new("Brundo the Lost", 0.62f, 3.1e6, IsBoss: true, HasTeleporter: false, 17)
            {
                IsGreat = true, Sand = 0.57f,
            });
        studio.Play(2);
        return studio.Shoot();
    }

    [Picture("fight-triumph")]
    public static Screen Triumph(float scale) => TriumphOn(scale, isPanelLow: false);

    [Picture("fight-triumph-low")]
    public static Screen TriumphOnLargeStage(float scale) => TriumphOn(scale, isPanelLow: true);

    static Screen TriumphOn(float scale, bool isPanelLow)
    {
        var studio = Begin(
            scale, isPanelLow, floor: 1, new(21, IsBoss: true, IsMiniBoss: false) { GetsTired = true });
        studio.Stage.Show(Room);
        studio.Play(4);
        studio.Enemy.Show(
            new("Brundo the Lost", 0, 0, IsBoss: true, HasTeleporter: false, SecondsLeft: 3.7f) { IsGreat = true });
        _ = studio.Enemy.Die(
            new(IsBoss: true, IsMiniBoss: false, HasCoins: true, IsGoldenTouch: false, HasEventPoints: false));
        studio.Play(1.4f);
        return studio.Shoot();
    }

    [Picture("fight-boss")]
    public static Screen LowPanel(float scale)
    {
        var studio = Begin(scale, isPanelLow: true, floor: 6, new(24, IsBoss: true, IsMiniBoss: false));
        studio.Stage.Show(Room with
        {
            Enemies = new(EnemyCountLook.Kind.Switch, 5, 5, IsSwitchOn: true, CanSwitch: true),
            Party = 0,
        });
        studio.Enemy.Show(
            new("Emberwing", 0.44f, 48.1e6, IsBoss: true, HasTeleporter: true, 3.7f) { IsGreat = true, Sand = 0.12f });
        studio.Play(2);
        studio.Enemy.AnnounceAttack("Searing Breath", seconds: 3);
        Strike(studio);
        return studio.Shoot();
    }

    /// <summary>A blow has put all of them to sleep, and the player has shaken the first two.</summary>
    [Picture("fight-asleep")]
    public static Screen Asleep(float scale) => LieDown(scale, isPanelLow: false);

    [Picture("fight-asleep-low")]
    public static Screen LowAsleep(float scale) => LieDown(scale, isPanelLow: true);

    /// <summary>The other party lies there, and a boss fights on.</summary>
    [Picture("fight-others-asleep")]
    public static Screen OthersAsleep(float scale) => LeaveAsleep(scale, isPanelLow: false);

    [Picture("fight-others-asleep-low")]
    public static Screen LowOthersAsleep(float scale) => LeaveAsleep(scale, isPanelLow: true);

    static Screen LeaveAsleep(float scale, bool isPanelLow)
    {
        var studio = Begin(scale, isPanelLow, floor: 4, new(18, IsBoss: true, IsMiniBoss: true));
        studio.Enemy.Show(new("Moss Golem", 0.62f, 3.1e6, IsBoss: true, HasTeleporter: false, 17));
        studio.Stage.Show(Room with { OtherParty = new(1, SecondsAsleep: 7, CanChange: true) });
        studio.Play(1.5f);
        return studio.Shoot();
    }

    static Screen LieDown(float scale, bool isPanelLow)
    {
        var studio = new FightStudio(isPanelLow, scale);
        studio.Enter(1, 17);
        var party = studio.HireParty();
        studio.Enemy.Enter(new(22, IsBoss: true, IsMiniBoss: false));
        studio.Enemy.Show(new("Folimar", 0.62f, 3.1e6, IsBoss: true, HasTeleporter: false, 17)
        {
            IsGreat = true, Sand = 0.57f,
        });
        studio.Finish();
        studio.Play(4);
        foreach (var member in party)
            studio.Fighters.ShowStatus(member, 14, isNews: false);
        studio.Play(1);
        studio.Fighters.ShowRest(party[0], 5);
        studio.Fighters.ShowRest(party[1], 1);
        studio.Play(0.1f);
        return studio.Shoot();
    }

    [Picture("fight-film", height: 1600)]
    public static Node Film(float scale)
    {
        using var studio = Begin(scale / 2, isPanelLow: false, floor: 1, new(1, IsBoss: false, IsMiniBoss: false));
        studio.Stage.Show(Room);
        var frames = new List<Node>();
        frames.AddRange(studio.Film(4, 0.1f));
        studio.Enemy.ShowHit(new(48.2e3, IsCrit: false, IsMirrorBlade: false, IsBlazing: false));
        _ = studio.Enemy.Die(new(false, false, HasCoins: true, false, HasEventPoints: true));
        frames.AddRange(studio.Film(8, 0.1f));
        _ = studio.Enemy.Enter(new(15, IsBoss: true, IsMiniBoss: true));
        frames.AddRange(studio.Film(8, 0.1f));
        _ = studio.Rooms.AnimPlay(FightStudio.RoomOf(1, 18), FightStudio.RoomOf(1, 19));
        frames.AddRange(studio.Film(8, 0.1f));
        return new Row { Wraps = true, Children = frames };
    }

    /// <summary>Two who are out come along into the next room.</summary>
    [Picture("fight-stone", height: 420)]
    public static Node Stone(float scale)
    {
        using var studio = new FightStudio(isPanelLow: false, scale / 2);
        studio.Enter(1, 17);
        foreach (var member in studio.HireParty().Take(2))
            studio.Fighters.ShowStatus(member, 5, isNews: false);
        studio.Finish();
        studio.Play(2);
        _ = studio.Rooms.AnimPlay(FightStudio.RoomOf(1, 18), FightStudio.RoomOf(1, 19));
        return new Row { Wraps = true, Children = [.. studio.Film(8, 0.1f)] };
    }

    /// <summary>The panel has given way for it.</summary>
    [Picture("fight-newcomer", height: 3200)]
    public static Node Newcomer(float scale)
    {
        using var studio = new FightStudio(isPanelLow: true, scale / 2);
        studio.Enter(1, 17);
        studio.HireParty(2);
        studio.Enemy.Enter(new(1, IsBoss: false, IsMiniBoss: false));
        studio.Finish();
        studio.Play(1);
        _ = studio.Fighters.Enter(
            Loomwork.EntityId.NewId(), 3, new(MasterData.CommonAdventurer.GetAll()[2].AdventurerData), isNew: true);
        studio.Finish();
        return new Row { Wraps = true, Children = [.. studio.Film(24, 0.2f)] };
    }

    [Picture("fight-skills", height: 2080)]
    public static Node Skills(float scale)
    {
        using var studio = Begin(scale / 2, isPanelLow: true, floor: 5, new(18, IsBoss: false, IsMiniBoss: false));
        var frames = new List<Node>();
        foreach (var skill in Enum.GetValues<ActiveSkillType>()[1..])
        {
            studio.Skills.Show(skill, isRunning: true);
            frames.AddRange(studio.Film(1, 0.15f));
            frames.AddRange(studio.Film(1, 0.25f));
            frames.AddRange(studio.Film(1, 0.9f));
            studio.Skills.Show(skill, isRunning: false);
            studio.Play(1);
        }
        return new Row { Wraps = true, Children = frames };
    }

    /// <summary>Whoever is struck can still be seen.</summary>
    [Picture("fight-all-skills")]
    public static Screen AllSkills(float scale)
    {
        var studio = Begin(scale, isPanelLow: false, floor: 2, new(9, IsBoss: true, IsMiniBoss: true));
        studio.Stage.Show(Room);
        foreach (var skill in Enum.GetValues<ActiveSkillType>()[1..])
            studio.Skills.Show(skill, isRunning: true);
        studio.Play(2);
        Strike(studio);
        return studio.Shoot();
    }

    [Picture("fight-mimic")]
    public static Screen Mimic(float scale) => OpenMimic(scale, isPanelLow: false);

    [Picture("fight-mimic-low")]
    public static Screen LowMimic(float scale) => OpenMimic(scale, isPanelLow: true);

    [Picture("fight-mimic-storm")]
    public static Screen MimicWithAllSkills(float scale) => OpenMimic(
        scale, isPanelLow: false, new(
            Localizer.GetString("All Five at Once"),
            Localizer.GetString("All five skills run for a while, learnt or not.").Split('\n')[0],
            Thing: "", Amount: "", IsGold: false) { IsStorm = true });

    /// <summary>The first of two chests has just been opened.</summary>
    static Screen OpenMimic(float scale, bool isPanelLow, MimicFind? find = null)
    {
        var studio = Begin(scale, isPanelLow, floor: 3, new(17, IsBoss: false, IsMiniBoss: false));
        studio.Stage.Show(Room with
        {
            Enemies = new(EnemyCountLook.Kind.Switch, 5, 5, IsSwitchOn: false, CanSwitch: true),
            IsFloorMax = true,
        });
        studio.Enemy.Show(new("Dozecap", 0.62f, 3.1e3, IsBoss: false, HasTeleporter: false, 0));
        var prize = isPanelLow ? "mimic_icon_skill_point" : "mimic_icon_gold";
        studio.Mimics.Enter(Loomwork.EntityId.NewId(), "Mimic", prize);
        studio.Mimics.Enter(Loomwork.EntityId.NewId(), "Mimic", "mimic_icon_gold");
        studio.Finish();
        studio.Play(5.5f);
        var chest = studio.Fight.Find(studio.Fight.Battle.Guests[0].Shift);
        studio.Screen.Point(new(chest.X * scale, (chest.Y - 80) * scale), isNowDown: true);
        studio.Mimics.Tell(find ?? new(
            Localizer.GetString("Loose Change"), "",
            Localizer.GetString(isPanelLow ? "INGAME_Common_SKILLPOINT" : "INGAME_Common_GOLD"),
            isPanelLow ? "+1" : $"+{Numbers.Short(2.68e17)}", IsGold: true));
        studio.Play(0.6f);
        return studio.Shoot();
    }

    [Picture("floor-map")]
    public static Screen Map()
    {
        var studio = new FightStudio(isPanelLow: true);
        studio.Stage.Show(Room);
        studio.Play(0.1f);
        studio.Screen.Tap("Floor");
        Portraits.Finish();
        studio.Play(0.1f);
        return studio.Screen;
    }

    [Picture("floor-new")]
    public static Screen NewFloor(float scale) => EnterFloor(scale, isPanelLow: false);

    [Picture("floor-new-low")]
    public static Screen NewFloorLow(float scale) => EnterFloor(scale, isPanelLow: true);

    static Screen EnterFloor(float scale, bool isPanelLow)
    {
        var studio = Begin(scale, isPanelLow, floor: 2, new(9, IsBoss: false, IsMiniBoss: false));
        studio.Stage.Show(Room);
        _ = studio.Stage.NextFloor(5, [.. SampleGuild.Create(6).Select(member => member.Adventurer!)]);
        studio.Play(2.2f);
        return studio.Shoot();
    }

    static FightStudio Begin(float scale, bool isPanelLow, uint floor, EnemyModel enemy)
    {
        var studio = new FightStudio(isPanelLow, scale);
        studio.Enter(floor, 17);
        var party = studio.HireParty();
        var menu = new SideCommonUI(studio.Layout);
        menu.ShowInbox(isOpen: true);
        menu.SetNotificationReadMark(3);
        studio.Enemy.Enter(enemy);
        studio.Finish();
        studio.Play(1.5f);
        studio.Fighters.ShowStatus(party[4], 1, isNews: false);
        studio.Fighters.Attack(party[0]);
        studio.Fighters.Attack(party[1]);
        return studio;
    }

    static void Strike(FightStudio studio)
    {
        studio.Play(0.13f);
        studio.Enemy.ShowHit(new(5.59e19, IsCrit: false, IsMirrorBlade: false, IsBlazing: false));
        studio.Play(0.1f);
        studio.Enemy.ShowHit(new(3.1e21, IsCrit: true, IsMirrorBlade: false, IsBlazing: true));
        studio.Enemy.ShowHit(new(412e18, IsCrit: false, IsMirrorBlade: true, IsBlazing: false));
        studio.Play(0.13f);
    }
}
