namespace OSTREL.Common;

/// <summary>Tells that the machine has slept, and the game with it.</summary>
public sealed class Waking
{
    readonly Emitter<Unit> woken = new();

    public Listenable<Unit> OnWoken => woken;

    internal void Tell() => woken.Emit();
}
