namespace OSTREL.InGame;

/// <summary>
/// The last time the player left the places to the guild. Every level makes another order of the same people a little
/// better, and to be told of that each time would be a chore.
/// </summary>
/// <param name="At">In real time.</param>
/// <param name="Places">How many fought then; 0 if the player has not done it since he came from town.</param>
public readonly record struct Arranged(TimeSpan At, int Places)
{
    /// <summary>Another order of the same people is proposed only if it is this many times as strong.</summary>
    const double WorthMoving = 2;

    static readonly TimeSpan Rest = TimeSpan.FromMinutes(5);

    /// <param name="gain">How many times as strong the party would be.</param>
    /// <param name="gainOfComing">How many times as strong the best of those at home would make it alone.</param>
    /// <param name="places">How many fight now.</param>
    public bool LeavesAChoice(double gain, double gainOfComing, int places, TimeSpan now) =>
        places != Places || gainOfComing >= Farewell.Worth || (gain >= WorthMoving && now - At >= Rest);
}
