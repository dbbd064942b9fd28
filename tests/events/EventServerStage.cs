using OSTREL.Database;

namespace Testing;

/// <summary>A guild with a run, at any moment. Its own computer may know the time or not.</summary>
sealed class EventServerStage : IDisposable
{
    static readonly DateTime Start = new(2026, 12, 24, 10, 0, 0, DateTimeKind.Utc);

    readonly ServerStage server = new();

    /// <param name="wrongHours">By which the player's computer is ahead.</param>
    public EventServerStage(DateTime? now = null, uint dungeon = 1, double wrongHours = 0)
    {
        GoTo(now ?? Start);
        server.Game.Set<TimeProvider>(new ServerClock(() => server.Frames.RealTime + TimeSpan.FromHours(wrongHours)));
        server.SignIn();
        Run = Enter((int)dungeon);
    }

    public UserDungeonData Run { get; private set; }

    public UserDungeonData Enter(int dungeon) => server.Enter(dungeon);
    public T Ask<T>(Func<Task<ApiResult>> call) => server.Ask<T>(call);
    public string Refused(Func<Task<ApiResult>> call) => server.Refused(call);

    public void GoTo(DateTime now) =>
        server.Frames.Step((float)(now - Start - server.Frames.RealTime).TotalSeconds + 0.01f);

    /// <summary>The party beats the boss of its room.</summary>
    public void Advance(int rooms = 1)
    {
        for (; rooms > 0; rooms--)
            Run = Ask<PlayerFloorAdvanceResponse>(() => ApiList.PlayerFloorAdvance(
                Run.Id, new()
                {
                    CurrentFloor = Run.CurrentFloor + Run.CurrentRoom / 49, CurrentRoom = Run.CurrentRoom % 49 + 1,
                    CurrentEnemyNum = 1,
                }, default)).UserDungeon;
    }

    public UserEventMissionGroup Group(int id) =>
        Ask<GetUserEventMissionGroupsResponse>(() => ApiList.GetUserEventMissionGroups(default))
            .UserEventMissionGroups.Single(group => group.EventMissionGroupId == id);

    public Task<ApiResult> Receive(uint group, params uint[] rewards) => ApiList.PostEventMissionGroupsReceiveReward(
        [new() { EventMissionGroupId = group, RewardIDs = rewards }], default);

    public void Write(string change) => server.Write(change);
    public string? Read(string question) => server.Saved<string?>(question);

    /// <summary>The server's clock, as the player's game knows it.</summary>
    public T InGame<T>(Func<T> ask)
    {
        GameContext.Current = server.Game;
        return ask();
    }

    public void Dispose() => server.Dispose();
}
