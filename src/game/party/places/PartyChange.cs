namespace OSTREL.InGame;

/// <summary>
/// What another party does better or worse, in times of what the player has now. The strongest one is not always the
/// best: somebody may be good at bosses, or bring more gold.
/// </summary>
/// <param name="Damage">In a second: light blows may come fast.</param>
/// <param name="Ut">So much more comes home.</param>
public readonly record struct PartyChange(double Damage, double Bosses, double Taps, double Gold, double Ut)
{
    public static PartyChange Of(PartyWorth before, PartyWorth after) => new(
        Ratio(after.Damage, before.Damage), Ratio(after.Bosses, before.Bosses), Ratio(after.Taps, before.Taps),
        Ratio(after.Gold, before.Gold), after.Ut - before.Ut);

    /// <summary>What the damage alone does not tell, in colours. Mostly nothing.</summary>
    public string Besides => string.Join(" · ", new[]
    {
        // Bosses feel the party's damage anyway.
        IsFelt(Bosses / Damage) ? Mark("PARTY_CHANGE_BOSSES", $"×{Times(Bosses)}", Bosses >= 1) : "",
        IsFelt(Taps) ? Mark("PARTY_CHANGE_TAPS", $"×{Times(Taps)}", Taps >= 1) : "",
        IsFelt(Gold) ? Mark("PARTY_CHANGE_GOLD", $"×{Times(Gold)}", Gold >= 1) : "",
        Math.Abs(Ut) >= 0.05 ? Mark("PARTY_CHANGE_UT", $"{Ut:+0.#;−0.#}", Ut > 0) : "",
    }.Where(words => words.Length > 0));

    /// <summary>The damage, and what it alone does not tell.</summary>
    public string InFull => string.Join(" · ", new[]
    {
        Mark("PARTY_CHANGE_PARTY", $"×{Times(Damage)}", Damage >= 1), Besides,
    }.Where(words => words.Length > 0));

    /// <summary>Two digits, for the choice is often between such.</summary>
    public static string Times(double factor) => factor < 2 ? $"{factor:0.##}" : AdviceWords.Times(factor);

    static bool IsFelt(double factor) => Math.Abs(factor - 1) >= AutoPartyRunner.Noticeable;

    static string Mark(string label, string value, bool isGood) =>
        $"<{(isGood ? "good" : "bad")}>{Localizer.GetStringFormat(label, value)}</>";

    static double Ratio(LargeNumber now, LargeNumber before) => before > 0 ? (double)(now / before) : 1;
}
