namespace OSTREL.InGame;

/// <summary>
/// What another party does better or worse, in times of what the player has now. The strongest one is not always the
/// best: somebody may be good at bosses, or bring more gold.
/// </summary>
/// <param name="Damage">By the damage of a second, not of a blow: light blows may come fast.</param>
/// <param name="Ut">How much more UT a return would bring now.</param>
public readonly record struct PartyChange(
    double Damage, double Bosses, double Taps, double Gold, double Mp, double Ut)
{
    /// <summary>From these factors on a player feels that something has grown, or shrunk.</summary>
    public const double LeastFelt = 1.05, LossFelt = 0.95;

    /// <summary>Less UT than this at a return speaks neither for anybody nor against him.</summary>
    const double UtFelt = 0.5;

    public static PartyChange Of(PartyWorth before, PartyWorth after) => new(
        Ratio(after.Damage, before.Damage), Ratio(after.Bosses, before.Bosses), Ratio(after.Taps, before.Taps),
        Ratio(after.Gold, before.Gold), Ratio(after.Mp, before.Mp), (double)(after.Ut - before.Ut));

    /// <param name="Sign">1 for better, -1 for worse, 0 where the player would not feel the change.</param>
    readonly record struct Point(string Words, int Sign)
    {
        /// <summary>A line never ends between a word and its number.</summary>
        public string Coloured => Sign == 0 ? Whole : $"<{(Sign > 0 ? "good" : "bad")}>{Whole}</>";

        string Whole => Words.Replace(' ', '\u00a0');
    }

    /// <summary>More gold from each enemy is as good as enemies that fall sooner.</summary>
    public double Worth => Damage * Gold;

    /// <summary>As far as the player can read it: behind ×1, no reason would make sense.</summary>
    public bool IsWorse => Math.Round(Worth, 2) < 1;

    /// <summary>Gold grows, and more than damage does.</summary>
    public bool IsForGold => IsFelt(Gold) && Gold > Math.Max(Damage, 1);

    public bool IsNothing => !Felt.Any();

    public bool FindsUt => Ut >= UtFelt;
    public bool CostsUt => Ut <= -UtFelt;

    public bool CostsDamageForGold => IsForGold && Math.Min(Damage, Bosses) <= LossFelt;

    /// <summary>The one number for a button.</summary>
    public (string Icon, string Times) Best => IsForGold
        ? ("gold", $"×{Times(Gold)}")
        : ("damage", $"×{Times(Damage)}");

    /// <summary>The colour of that number: plain where nothing is felt.</summary>
    public SKColor Colour => (IsForGold ? Gold : Damage) switch
    {
        var factor when !IsFelt(factor) => Skin.Text2,
        > 1 => Skin.Good,
        _ => Skin.Bad,
    };

    /// <summary>That number with a word for what it counts.</summary>
    public string BestInWords => IsForGold ? Localizer.GetStringFormat("PARTY_CHANGE_GOLD", Best.Times) : DamageInWords;

    /// <summary>The other one of damage and gold; empty where that would be gold, and no more of it.</summary>
    public string SecondInWords => IsForGold ? DamageInWords
        : IsFelt(Gold) && Gold > 1 ? Localizer.GetStringFormat("PARTY_CHANGE_GOLD", $"×{Times(Gold)}")
        : "";

    /// <summary>The damage, also where the player would not feel the change.</summary>
    public string DamageInWords => Times(Damage) is not "1" and var times
        ? Localizer.GetStringFormat("PARTY_CHANGE_DAMAGE", $"×{times}")
        : Localizer.GetString("PARTY_CHANGE_SAME");

    /// <summary>What gets worse besides <see cref="Best"/>, in colours.</summary>
    public string Price => Localizer.FactsOf(
        (IsForGold ? Felt : Others).Where(point => point.Sign < 0).Select(point => point.Coloured));

    /// <summary>The damage, and whatever else changes noticeably.</summary>
    public string InFull => Localizer.FactsOf(Others.Prepend(Dealt).Select(point => point.Coloured));

    IEnumerable<Point> Felt => IsFelt(Damage) ? Others.Prepend(Dealt) : Others;

    Point Dealt => Tell("PARTY_CHANGE_DAMAGE", Damage);

    IEnumerable<Point> Others =>
    [
        // Bosses feel the party's damage anyway, so only what goes beyond that is told.
        .. IsFelt(Bosses / Damage) ? [Tell("PARTY_CHANGE_BOSSES", Bosses)] : Array.Empty<Point>(),
        .. IsFelt(Taps) ? [Tell("PARTY_CHANGE_TAPS", Taps)] : Array.Empty<Point>(),
        .. IsFelt(Gold) ? [Tell("PARTY_CHANGE_GOLD", Gold)] : Array.Empty<Point>(),
        .. IsFelt(Mp) ? [Tell("PARTY_CHANGE_MP", Mp)] : Array.Empty<Point>(),
        .. FindsUt || CostsUt
            ? [new(Localizer.GetStringFormat("PARTY_CHANGE_UT", $"{Ut:+0.#;−0.#}"), Math.Sign(Ut))]
            : Array.Empty<Point>(),
    ];

    /// <summary>With two decimals, for the choice is often between factors close to each other.</summary>
    public static string Times(double factor) => factor < 2 ? $"{factor:0.##}" : AdviceWords.Times(factor);

    /// <summary>As the player reads it: the same number never stands there in two colours.</summary>
    internal static bool IsFelt(double factor) => Math.Round(factor, 2) is >= LeastFelt or <= LossFelt;

    static Point Tell(string label, double factor) =>
        new(Localizer.GetStringFormat(label, $"×{Times(factor)}"), IsFelt(factor) ? Math.Sign(factor - 1) : 0);

    static double Ratio(LargeNumber now, LargeNumber before) => before > 0 ? (double)(now / before) : 1;
}
