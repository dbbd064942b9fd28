using Loomwork;
using OSTREL.Database;
using OSTREL.Localization;

namespace Testing;

/// <summary>
/// The game's own client without the rest of the game. The test plays its frames, and an answer is there as soon as the
/// frame that asked is over.
/// </summary>
class ClientStage
{
    public Frames Frames { get; } = new();

    /// <summary>The client that asks.</summary>
    public GameContext Game { get; set; } = new();

    /// <param name="guest">Who was here before. Without one it is a new guest.</param>
    public GuestAuthResponse SignIn(string guest = "") =>
        Ask<GuestAuthResponse>(() => ApiList.GuestAuth(guest, "", "", "", default));

    /// <summary>The run there, which begins with the first visit.</summary>
    public UserDungeonData Enter(int dungeon = 1) =>
        Ask<DungeonEnterResponse>(() => ApiList.DungeonEnter(dungeon, default)).UserDungeon;

    public UserDungeonData[] Runs() =>
        Ask<GetUserDungeonResponse>(() => ApiList.GetUserDungeon(default)).UserDungeons;

    /// <summary>Pays for one more place in the party.</summary>
    public UserDungeonPartySlotData[] LightLamp(uint run) =>
        Ask<UnlockPartyResponse>(() => ApiList.UnlockParty(run, Command.None, default)).UserDungeonPartySlots;

    public UserDungeonPartySlotData[] Slots(uint run) =>
        Ask<GetPartySlotResponse>(() => ApiList.GetPartySlots(run, default)).UserDungeonPartySlots;

    public UserAdventurerData[] Guild() => Ask<UserAdventurerResponse>(
        () => ApiList.GetUserAdventurers(default, "", "", page: 1)).UserAdventurers;

    public UserPresentBoxesData[] Presents() =>
        Ask<GetPresentBoxesResponse>(() => ApiList.GetPresentBoxes(default)).UserPresentBoxesDatas;

    /// <summary>Plays frames until the answer is there.</summary>
    public ApiResult Ask(Func<Task<ApiResult>> call)
    {
        using var thread = new GameThread(this);
        var answer = call();
        for (var frame = 0; !answer.IsCompleted && frame < 1000; frame++)
            Frames.Step();
        Assert.True(answer.IsCompleted, "The call never ends.");
        return answer.GetAwaiter().GetResult();
    }

    /// <summary>The record of an answer that has to be a yes.</summary>
    public T Ask<T>(Func<Task<ApiResult>> call)
    {
        var result = Ask(call);
        if (!result.IsSuccessful)
            Assert.Fail($"{result.Response}");
        return (T)result.Response!;
    }

    /// <summary>The code of an answer that has to be a no.</summary>
    public string Refused(Func<Task<ApiResult>> call)
    {
        var result = Ask(call);
        Assert.False(result.IsSuccessful);
        Game.Get<WebRequest>().CancelRequestCancellation(); // the player has closed the message
        return ((ErrorResult)result.Response!).ErrorCode;
    }

    /// <param name="way">To the server. It has the answer when it returns.</param>
    protected GameContext NewGame(HttpMessageHandler way, ApiSettings? settings = null)
    {
        var game = new GameContext(new Texts(), new WebRequest(new HttpMessageInvoker(way)), settings ?? new());
        game.Set<TimeProvider>(new SimulatedClock(Frames));
        return game;
    }

    /// <summary>The test's thread plays the game's only while it asks.</summary>
    readonly struct GameThread : IDisposable
    {
        readonly SynchronizationContext? outside = SynchronizationContext.Current;

        public GameThread(ClientStage stage)
        {
            GameContext.Current = stage.Game;
            SynchronizationContext.SetSynchronizationContext(stage.Frames);
        }

        public void Dispose() => SynchronizationContext.SetSynchronizationContext(outside);
    }

    protected sealed class SimulatedClock(Frames frames) : TimeProvider
    {
        static readonly DateTimeOffset Start = new(2026, 12, 24, 10, 0, 0, TimeSpan.Zero);
        public override DateTimeOffset GetUtcNow() => Start + frames.RealTime;
    }
}
