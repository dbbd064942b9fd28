namespace OSTREL.InGame;

/// <summary>
/// The last time the player left the places to the guild. Every level makes another order of the same people a little
/// better, and whoever were told each time would have a chore.
/// </summary>
/// <param name="At">In real time.</param>
/// <param name="Places">So many fought then; none as long as he has not done it since he came from town.</param>
public readonly record struct Arranged(TimeSpan At, int Places)
{
    /// <summary>Somebody at home who brings so much is worth a thought at any time.</summary>
    const double WorthComing = 1.3;

    /// <summary>The same people in another order must bring so much.</summary>
    const double WorthMoving = 2;

    static readonly TimeSpan Rest = TimeSpan.FromMinutes(5);

    /// <param name="gain">How many times as strong the party would be.</param>
    /// <param name="gainOfComing">What the best of those who would come from home does for that alone.</param>
    /// <param name="places">So many fight now.</param>
    public bool LeavesAChoice(double gain, double gainOfComing, int places, TimeSpan now) =>
        places != Places || gainOfComing >= WorthComing || (gain >= WorthMoving && now - At >= Rest);
}
