using Loomwork;

namespace Tests;

public sealed class ValueTests
{
    [Fact]
    public void A_missing_value_differs_from_every_present_one()
    {
        Maybe<string?> none = Maybe.Nothing, empty = (string?)null, text = "a";
        Assert.Equal(["Nothing", "Just()", "Just(a)"], [$"{none}", $"{empty}", $"{text}"]);
        Assert.True(none != empty && none == default(Maybe<string?>) && text == "a");
        Assert.Equal(text, none | text);
        Assert.Equal("b", none.WithDefault("b"));
        Assert.Equal(3, Maybe.Map((Maybe.Just(1), Maybe.Just(2)), (a, b) => a + b));
        Assert.Equal(Maybe.Nothing, Maybe.Map(Maybe.Just(1), Maybe<int>.Nothing, (a, b) => a + b));
        Assert.Equal(Maybe.Nothing, Maybe.Just(1).AndThen(_ => Maybe<int>.Nothing));
    }

    [Fact]
    public void The_first_error_is_the_result()
    {
        Result<int, string> two = 2, bad = Result.Error("bad"), worse = Result.Error("worse");
        Assert.Equal(Result.Ok(4), Result.Map(two, two, (a, b) => a * b));
        Assert.Equal(bad, Result.Map(two, bad, worse, (a, b, c) => a + b + c));
        Assert.Equal(["Ok(2)", "Error(bad)"], [$"{two}", $"{bad}"]);
        Assert.Equal(3, bad.Extract(error => error.Length));
        Assert.NotEqual(Result<int, int>.Ok(1), Result<int, int>.Error(1));
    }

    [Fact]
    public void A_union_knows_which_of_the_two_it_holds()
    {
        static string Name(Union<string, int[]> union) =>
            union.Match(text => $"text {text}", numbers => $"{numbers.Length} numbers", () => "nothing");

        Assert.Equal(["text a", "2 numbers", "nothing"], [Name("a"), Name((int[])[1, 2]), Name((string?)null)]);
    }

    [Theory]
    [InlineData(-2, 9, "de")]
    [InlineData(-7, 2, "ab")]
    [InlineData(1, 100, "bcde")]
    [InlineData(7, 1, "")]
    [InlineData(2, -1, "")]
    public void A_slice_stays_within_the_array(int index, int count, string expected) =>
        Assert.Equal(expected, string.Concat("abcde".ToImmutableArray().Slice(index, count)));

    [Fact]
    public void An_immutable_array_stays_as_it_was()
    {
        var array = "aba".ToImmutableArray();
        Assert.Equal(
            ["ba", "aa", "ab", "aba", "abac", "axa", "aba", "bb"],
            new[]
            {
                array.Remove('a'), array.RemoveAt(1), array.RemoveAt(2), array.Remove('z'), array.Add('c'),
                array.Set(1, 'x'), array.Set(3, 'x'), array.Filter(x => x == 'b').Append(array.Slice(1, 1)),
            }.Select(some => string.Concat(some)));
        Assert.Equal("aba".ToImmutableArray(), array);
        Assert.Equal([5, 6, 7], ImmutableArray.Range(5, 3));
    }

    [Fact]
    public void Who_comes_or_leaves_during_an_event_does_so_from_the_next_on()
    {
        var heard = new List<string>();
        var emitter = new Emitter<int>();
        Listenable<int> listenable = emitter;
        IDisposable? last = null;
        using var first = listenable.Listen(value =>
        {
            heard.Add($"a{value}");
            last!.Dispose();
            if (value == 1)
                listenable.Listen(later => heard.Add($"c{later}"));
        });
        last = listenable.Listen(value => heard.Add($"b{value}"));
        emitter.Emit(1);
        emitter.Emit(2);

        Assert.Equal(["a1", "b1", "a2", "c2"], heard);
    }

    [Fact]
    public void Draws_follow_the_generator_and_its_weights()
    {
        var state = new RandomState(1);
        Assert.Equal([270369u, 67634689u], [state.Next(), state.Next()]);

        var weighted = Rng.Weighted((1, "a"), (0, "never"), (3, "b"));
        var drawn = Enumerable.Range(0, 4000).Select(_ => weighted.Step(state)).CountBy(name => name).ToDictionary();
        Assert.InRange(drawn["a"], 900, 1100);
        Assert.Equal(["a", "b"], drawn.Keys.Order());

        var dice = Rng.Map(Rng.Int(-1, 1), Rng.Float(2, 2), (a, b) => a + b);
        Assert.Equal([1f, 2f], Enumerable.Range(0, 99).Select(_ => dice.Step(state)).Distinct().Order());
        Assert.NotEqual(0u, new RandomState(0).Next());
    }
}
