namespace OSTREL.Common;

/// <summary>
/// Marks what answers for the run on the screen without being told which run is meant. Only projects that show one run
/// may use it; everywhere else the compiler refuses.
/// </summary>
static class HiddenState
{
    public const string Id = "HIDDEN";
    public const string Advice = "This reads the run on the screen. Ask the Rules that you were given.";
}
