namespace OSTREL.InGame;

/// <summary>
/// Where the game gets the <see cref="Rules"/> of the run that is played: a handler asks once and hands them on. Who has
/// no world, such as a view, a component or a sum, cannot ask and has to be told.
/// </summary>
static class RunRules
{
    extension(Rules)
    {
        public static Rules Of(World _) => LogicCalculations.Now;
        public static Rules Of(ReadOnlyWorld _) => LogicCalculations.Now;
    }

    /// <summary>From here on the run goes by these. What was worked out before has to be worked out anew.</summary>
    public static void Set(this World _, Rules rules) => LogicCalculations.Now = rules;
}
