namespace OSTREL.InGame;

/// <summary>The room in which the party fights, and the one behind it.</summary>
public interface IStageTransition
{
    /// <summary>
    /// Another floor, while nobody sees it. Ends when the room can be seen. One that the tables do not know keeps its
    /// look.
    /// </summary>
    Task SetStages(RoomsData? now, RoomsData? next);

    /// <summary>The party walks into the next room. Ends when it stands there.</summary>
    /// <param name="next">The room after that one; without it the old one stays in its place.</param>
    Task AnimPlay(RoomsData? next);

    /// <summary>The party will come there behind the curtain, and should not have to wait for its picture.</summary>
    void Foresee(RoomsData? room);

    /// <summary>
    /// The party walks out of the picture or comes back, and the enemy gives way. Ends with the walk.
    /// </summary>
    Task MoveToPosition(bool isReturnPos);

    sealed class Unseen : IStageTransition
    {
        public Task SetStages(RoomsData? now, RoomsData? next) => Task.CompletedTask;
        public Task AnimPlay(RoomsData? next) => Task.CompletedTask;
        public void Foresee(RoomsData? room) { }
        public Task MoveToPosition(bool isReturnPos) => Task.CompletedTask;
    }
}
