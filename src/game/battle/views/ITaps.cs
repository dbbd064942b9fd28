namespace OSTREL.InGame;

/// <summary>Where the player strikes himself.</summary>
public interface ITaps
{
    /// <summary>
    /// A press has begun on the fight and on no control: once for each press, however long it lasts, and never while
    /// more than two fingers are down.
    /// </summary>
    Listenable<Unit> OnTap { get; }

    sealed class Unseen : ITaps
    {
        public Listenable<Unit> OnTap => Listenable<Unit>.None;
    }
}
