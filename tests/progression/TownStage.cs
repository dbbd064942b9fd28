using System.Data;
using Loomwork;
using OSTREL.InGame;
using OSTREL.Shared;
using Testing;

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
        Run.Screen.Content = Run.Get<InGameLayout>();
        Run.Step(2);
    }

    public RunStage Run { get; }
    public PlayerState Player => Run.Look<PlayerState>();
    public string Position => $"{Run.Look<FloorInfoState>().Floor}/{Run.Look<RoomInfoState>().RoomIndexInFloor}";

    public Journey Journey => Run.Read(Journey.Of).WithDefault(default);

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
            $"current_floor = {floor}, current_room = {room}, deepest_reach_floor = {floor}, deepest_reach_room = {room}");
        Run.Do(world => world.Entities.ForEach<FloorInfoState, RoomInfoState>((ref floors, ref rooms) =>
            (floors.Floor, floors.DeepestReachFloor, rooms.RoomIndexInFloor, floors.DeepestReachRoom) =
                (floor, floor, room, room)));
    }

    /// <summary>Says yes to everything, up to the rewards.</summary>
    public void GoHome()
    {
        Run.Send(new PlayerInfoUIRunner.OnRetornToTownClickMessage());
        Run.PlayUntil(() => Run.Screen.Windows.Count > 0);
        Run.Step(2);
        Run.Screen.Tap("Go home");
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

    public void Dispose() => Run.Dispose();

    [Picture("town-choice")]
    static Screen Choice() => new TownStage().Picture(new PlayerInfoUIRunner.OnRetornToTownClickMessage());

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
