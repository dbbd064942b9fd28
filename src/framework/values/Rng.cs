namespace Loomwork;

/// <summary>Describes how to draw a value. Only a command draws, so chance enters the world as a message.</summary>
public sealed class Rng<T>
{
    readonly Func<RandomState, T> step;

    internal Rng(Func<RandomState, T> step) => this.step = step;

    public Rng<R> Map<R>(Func<T, R> selector) => new(state => selector(step(state)));

    public Command Generate<M>(Func<T, M> message) where M : struct, IMessage =>
        Command.Defer(context => Dispatch.Just(_ => message(step(context.Random))));

    internal T Step(RandomState state) => step(state);
}

public static class Rng
{
    public static Rng<int> Int(int minInclusive, int maxExclusive) => new(state => unchecked(
        minInclusive + (int)((ulong)state.Next() * (uint)(maxExclusive - minInclusive) >> 32)));

    public static Rng<float> Float(float minInclusive, float maxInclusive) =>
        new(state => minInclusive + (maxInclusive - minInclusive) * state.NextFloat());

    /// <summary>Chooses a value; one with twice the weight comes twice as often.</summary>
    public static Rng<T> Weighted<T>((float Weight, T Value) item, params (float Weight, T Value)[] items)
    {
        var others = items.ToArray();
        var total = item.Weight + others.Sum(other => other.Weight);
        return new(state =>
        {
            var rest = total * state.NextFloat() - item.Weight;
            if (rest < 0)
                return item.Value;
            foreach (var (weight, value) in others)
                if ((rest -= weight) < 0)
                    return value;
            return item.Value;
        });
    }

    public static Rng<R> Map<T1, T2, R>(Rng<T1> generator1, Rng<T2> generator2, Func<T1, T2, R> selector) =>
        new(state => selector(generator1.Step(state), generator2.Step(state)));

    public static Rng<R> Map<T1, T2, T3, R>(
        Rng<T1> generator1, Rng<T2> generator2, Rng<T3> generator3, Func<T1, T2, T3, R> selector) =>
        new(state => selector(generator1.Step(state), generator2.Step(state), generator3.Step(state)));

    public static Rng<R> Map<T1, T2, T3, T4, R>(
        Rng<T1> generator1, Rng<T2> generator2, Rng<T3> generator3, Rng<T4> generator4,
        Func<T1, T2, T3, T4, R> selector) =>
        new(state => selector(
            generator1.Step(state), generator2.Step(state), generator3.Step(state), generator4.Step(state)));

    public static Rng<R> Map<T1, T2, T3, T4, T5, R>(
        Rng<T1> generator1, Rng<T2> generator2, Rng<T3> generator3, Rng<T4> generator4, Rng<T5> generator5,
        Func<T1, T2, T3, T4, T5, R> selector) =>
        new(state => selector(
            generator1.Step(state), generator2.Step(state), generator3.Step(state), generator4.Step(state),
            generator5.Step(state)));
}
