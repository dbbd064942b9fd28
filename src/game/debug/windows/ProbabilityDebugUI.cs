namespace OSTREL.DEBUG;

/// <summary>The chances of this moment in percent.</summary>
[Tool("Chances", NeedsRun = true)]
public sealed class ProbabilityDebugUI() : DebugCellsUI(
    "Chances", height: 680, ("", EffectTable.Chances.Select(
        chance => new DebugCell(
            chance.Title, () => $"{EffectTable.Write(chance.Value(RunValues.Now.Rules) * 100, "0.###")}%"))));
