namespace OSTREL.Database;

/// <summary>Something worked out from a bank's rows, and worked out anew only after they have changed.</summary>
sealed class Derived<TRow, TValue>(Func<IReadOnlyList<TRow>, TValue> build) where TRow : DataBankItem
{
    Built? last;

    public TValue Of(DataBank<TRow> bank)
    {
        var built = last;
        if (built is null || built.Edition != bank.Edition)
            last = built = new(bank.Edition, build(bank.GetAll()));
        return built.Value;
    }

    sealed record Built(int Edition, TValue Value);
}
