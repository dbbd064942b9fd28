using System.Data;
using Loomwork;
using OSTREL.Database;
using OSTREL.InGame;

namespace Tests;

/// <summary>A guild that has come some way, on its way home and down again.</summary>
sealed class TownStage : IDisposable
{
    /// <param name="save">What is different about the saved run.</param>
    public TownStage(
        string save = "gold = '1e9', player_level = '50'", Line? line = null, int dungeon = 1,
        Action<IDbConnection>? write = null)
    {
        Run = new(line: line);
        Run.Save("current_floor = 2, current_room = 10, deepest_reach_floor = 2, deepest_reach_room = 10", dungeon);
        Run.Save(save, dungeon);
        if (write is not null)
            Run.Write(write);
        Run.Start();
        Look();
    }

    /// <param name="run">A guild that is on its way already.</param>
    public TownStage(RunStage run)
    {
        Run = run;
        Look();
    }

    public RunStage Run { get; private set; }
    public PlayerState Player => Run.Look<PlayerState>();
    public string Position => $"{Run.Look<FloorInfoState>().Floor}/{Run.Look<RoomInfoState>().RoomIndexInFloor}";

    public Journey Journey => Run.Read(Journey.Of).WithDefault(default);

    /// <summary>Ends the game wherever it is, and opens it again.</summary>
    public void StartGameAgain()
    {
        Run = new(killed: Run);
        Run.Start();
        Look();
    }

    /// <summary>With the panel high.</summary>
    public void OpenTab(FooterType tab)
    {
        Run.Send(new InGameFooterRunner.CheckSliderWindowLoadMessage(
            ShouldGetState: false, IsUseButton: false, IsLockScaling: false, HalfSize: false, (int)tab));
        Run.Play(0.6f);
    }

    /// <summary>The party fights its way there in no time.</summary>
    public void Reach(int floor, int room)
    {
        Run.Save(
            $"current_floor = {floor}, current_room = {room}, "
                + $"deepest_reach_floor = {floor}, deepest_reach_room = {room}");
        Run.Do(world => world.Entities.ForEach<FloorInfoState, RoomInfoState>((ref floors, ref rooms) =>
            (floors.Floor, floors.DeepestReachFloor, rooms.RoomIndexInFloor, floors.DeepestReachRoom) =
                (floor, floor, room, room)));
    }

    /// <summary>Says yes to everything, up to the rewards.</summary>
    public void GoHome()
    {
        Run.Send(new PlayerInfoUIRunner.OnRetornToTownClickMessage());
        Run.PlayUntil(() => Run.Screen.Shows("To town"));
        Run.Step(2);
        Run.Screen.Tap("To town");
        Run.Step(3);
        if (Run.Screen.Windows.Count > 0 && Run.Screen.Shows("Go anyway"))
            Run.Screen.Tap("Go anyway");
    }

    public void GoDown()
    {
        Run.PlayUntil(() => Run.Screen.Shows("Down again"));
        Run.Screen.Tap("Down again");
        Run.PlayUntil(() => Run.Look<InGameBattleRunner.State>().IsInProgress);
    }

    /// <summary>A whole return. Everything that it brings has to be what the player was promised.</summary>
    public void GoHomeAndDown()
    {
        var (before, promised, ut) = (Player, Journey, Run.Look<UserState>().Ut);
        var most = promised.UtAt("RETURN_UT_RAND_MAX");
        GoHome();
        Run.PlayUntil(() => Run.Screen.Shows("Down again"));
        (PrestigeRewardType Type, LargeNumber Gain)[] gains =
        [
            (PrestigeRewardType.AP, Player.Ap - before.Ap),
            (PrestigeRewardType.SkillPoint, Player.SkillPoint - before.SkillPoint),
            (PrestigeRewardType.ElevatorKey, Player.ElevatorKey - before.ElevatorKey),
        ];
        Assert.All(gains, gain =>
        {
            Assert.Equal(promised.Reward(gain.Type), $"+{LargeNumberExtra.ScientificNotation(gain.Gain, 0)}");
            Assert.True(
                Run.Screen.Shows(promised.Reward(gain.Type)), $"The rewards hide {promised.Reward(gain.Type)}.");
        });
        Assert.InRange((double)(Run.Look<UserState>().Ut - ut), 0, (double)most);
        Assert.Equal($"{promised.Start.Floor}/{promised.Start.Room}", Position);
        GoDown();
    }

    /// <summary>Spends relic points on a new relic.</summary>
    public void Discover()
    {
        Run.Send(new LegacyItemShopRunner.BuyArtifateProcess());
        Run.Send(new LegacyItemShopRunner.DiscoverLegacyItemMessage());
        Run.PlayUntil(() => Run.Screen.Shows("Collect"));
        Run.Screen.Tap("Collect");
    }

    /// <summary>Buys one level of a relic.</summary>
    public void Raise(uint item)
    {
        int Level() => PlayerData.UserLegacyItems.GetData(item).Level;

        var level = Level();
        Run.Send(new LegacyItemShopRunner.LegacyItemLevelUp(item));
        Run.PlayUntil(() => Level() > level);
    }

    public void OpenBoard()
    {
        Run.Send(new InGameSkillBoardRunner.OpenMsg());
        Run.PlayUntil(() => Run.Screen.Windows.Count > 0);
    }

    /// <summary>Buys one level of a cell on the skill board.</summary>
    public void Furnish(uint cell)
    {
        var points = Player.SkillPoint;
        OpenBoard();
        Run.Send(new InGameSkillBoardRunner.SelectedMsg(cell));
        Run.Send(new InGameSkillBoardRunner.MinusAndPlusMsg(IsPlus: true));
        Run.Send(new InGameSkillBoardRunner.OnApllyMsg());
        Run.PlayUntil(() => Player.SkillPoint < points);
        Run.Send(new InGameSkillBoardRunner.OnCloseMsg());
        Run.PlayUntil(() => Run.Screen.Windows.Count == 0);
    }

    public void Dispose() => Run.Dispose();

    void Look()
    {
        Run.Screen.Content = Run.Get<InGameLayout>();
        Run.Step(2);
    }

    [Picture("town-choice")]
    static Screen Choice() =>
        new TownStage("elevator_key = 5").Picture(new PlayerInfoUIRunner.OnRetornToTownClickMessage());

    [Picture("town-detail")]
    static Screen Detail() => new TownStage().Picture(
        new PlayerInfoUIRunner.OpenRewardDetailMessage(PrestigeRewardType.AP));

    [Picture("town-warning")]
    static Screen Warning() => new TownStage().Picture(new PlayerInfoUIRunner.OpenPrestigeWarningMessage());

    [Picture("skill-details")]
    static Screen Skill() => new TownStage().Picture(
        new SkillDetailsRunner.OpenSkillDetailsUIMessage(IsActiveSkill: true, Id: 1));

    Screen Picture<M>(M message) where M : struct, IMessage
    {
        Run.Send(message);
        Run.Play(0.5f);
        return Run.Screen;
    }
}
