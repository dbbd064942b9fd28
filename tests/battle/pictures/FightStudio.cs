using Loomwork;
using OSTREL.InGame;

namespace Tests;

/// <summary>The views of a fight without a window and without rules: the test says what happens, and looks.</summary>
sealed class FightStudio : IDisposable
{
    public static readonly CommonAdventurerData[] People =
        Json.ReadContent<CommonAdventurerData[]>("master/common_adventurers.json");

    readonly SynchronizationContext? outside = SynchronizationContext.Current;
    readonly Assets assets = new(TestContext.Content);
    readonly Frames frames = new();
    readonly Picture picture = new() { Left = 0, Top = 0 };

    /// <param name="scale">The size of its pictures: each costs its pixels.</param>
    /// <param name="window">To measure in a real one.</param>
    public FightStudio(bool isPanelLow = false, float scale = 0.5f, GameWindow? window = null)
    {
        GameContext.Current = TestContext.Create();
        MasterContent.Load();
        SynchronizationContext.SetSynchronizationContext(frames);
        if (window is not null)
            GameContext.Current.Set(window);
        GameContext.Current.Set(Screen = window?.Screen ?? new(assets));
        if (window is null)
            Screen.Resize((int)(1440 * scale), (int)(2560 * scale));
        Screen.Content = new Overlay { Children = [picture, Layout] };
        Screen.Step(0);
        Layout.MovePanel(isPanelLow, 0).Finish();
        Fight = new(Layout, Screen, frames);
        Rooms = new(Fight);
        Enemy = new(Fight, Layout);
        Taps = new(Fight, Layout);
        Fighters = new(Fight, Enemy, Taps);
        Mimics = new(Fight, Layout, Taps);
        Skills = new(Fight);
        Stage = new(Fight, Layout);
    }

    public Screen Screen { get; }
    public InGameLayout Layout { get; } = new();
    public FightPicture Fight { get; }
    public RoomPictures Rooms { get; }
    public EnemyPicture Enemy { get; }
    public CharacterPictures Fighters { get; }
    public FightTaps Taps { get; }
    public MimicManager Mimics { get; }
    public SkillPictures Skills { get; }
    public StageInfoUI Stage { get; }

    /// <summary>Six people of the first evening. Returns their names in the picture.</summary>
    public EntityId[] HireParty(int count = 6)
    {
        var ids = Enumerable.Range(0, count).Select(_ => EntityId.NewId()).ToArray();
        for (var i = 0; i < count; i++)
            _ = Fighters.Enter(ids[i], i + 1, new(People[i].AdventurerData), isNew: false);
        return ids;
    }

    public void Enter(uint floor, uint room) =>
        _ = Rooms.SetStages(RoomOf(floor, room), RoomOf(floor, room + 1));

    public static RoomsData? RoomOf(uint floor, uint room) =>
        MasterData.Room.GetAll().FirstOrDefault(row => row.FloorId == floor && row.RoomNum == room);

    public void Play(float seconds)
    {
        for (var left = MathF.Round(seconds / Frames.StepSeconds); left > 0; left--)
        {
            frames.Step();
            Screen.Step(Frames.StepSeconds);
            Fight.Draw(Screen.ToPixels(Fight.Area).Size, 0);
        }
    }

    /// <summary>As if everything had long been painted.</summary>
    public void Finish() => Fight.Battle.Finish();

    /// <summary>Puts the painted fight below the views.</summary>
    public Screen Shoot()
    {
        picture.Texture = Fight.Paint(Screen.ToPixels(Fight.Area).Size);
        (picture.Width, picture.Height) = (Fight.Area.Width, Fight.Area.Height);
        return Screen;
    }

    /// <summary>What the player sees above the panel, several times one after the other.</summary>
    public IEnumerable<Node> Film(int count, float seconds)
    {
        for (; count > 0; count--)
        {
            Play(seconds);
            var seen = Screen.ToPixels(SKRect.Create(1440, Layout.PanelEdge));
            var bitmap = Shoot().Picture(Skin.Base, seen.Width / 1440f);
            yield return new Picture
            {
                Texture = SKImage.FromBitmap(bitmap).Subset(seen), Width = 360, Height = Layout.PanelEdge / 4,
            };
        }
    }

    public void Dispose()
    {
        SynchronizationContext.SetSynchronizationContext(outside);
        Fight.Dispose();
        if (GameContext.Current.Find<GameWindow>() is null)
            Screen.Dispose();
        assets.Dispose();
    }
}
