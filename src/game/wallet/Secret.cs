namespace OSTREL.SpendingWallet;

/// <summary>
/// A passcode, or the words of a phrase. Whoever prints what holds it, in a log or a dump, learns nothing.
/// </summary>
public sealed class Secret(string text)
{
    public string Read() => text;

    public override string ToString() => "(secret)";
}
