namespace OSTREL.InGame;

/// <summary>The room in which the party fights, and the one behind it.</summary>
public interface IStageTransition
{
    /// <summary>
    /// Another floor, while nobody sees it. Ends when the room can be seen. One that the tables do not know keeps its
    /// look.
    /// </summary>
    Task SetStages(RoomsData? now, RoomsData? next);

    /// <summary>
    /// The party walks into another room of the floor, mostly the next one. Ends when it stands there. Without a room
    /// it stays where it is.
    /// </summary>
    /// <param name="next">The room after that one. It is painted ahead.</param>
    Task AnimPlay(RoomsData? now, RoomsData? next);

    /// <summary>The party will come there behind the curtain, and should not have to wait for its picture.</summary>
    void Foresee(RoomsData? room);

    /// <summary>
    /// The party walks out of the picture or comes back, and the enemy gives way. Ends with the walk.
    /// </summary>
    Task MoveToPosition(bool isReturnPos);

    sealed class Unseen : IStageTransition
    {
        public Task SetStages(RoomsData? now, RoomsData? next) => Task.CompletedTask;
        public Task AnimPlay(RoomsData? now, RoomsData? next) => Task.CompletedTask;
        public void Foresee(RoomsData? room) { }
        public Task MoveToPosition(bool isReturnPos) => Task.CompletedTask;
    }
}
