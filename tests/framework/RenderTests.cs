using Loomwork;

namespace Tests;

public sealed class RenderTests
{
    [Theory]
    [InlineData(RenderTiming.None, "2: 1 1 2")]
    [InlineData(RenderTiming.Changed, "2: 1 1 2; 4: 1 5 2")]
    [InlineData(RenderTiming.EveryFrame, "2: 1 1 2; 3: 1 1 2; 4: 1 5 2; 5: 1 5 2")]
    public void A_list_is_shown_again_as_its_timing_says(RenderTiming timing, string expected) =>
        Assert.Equal(expected, Play(show => Render.Map<CountState, int>(
            state => state.Count, (counts, _) => show(string.Join(' ', counts.AsEnumerable())), timing)));

    [Fact]
    public void Counting_groups_by_key() =>
        Assert.Equal("2: 1x2 2x1; 4: 1x1 5x1 2x1", Play(show => Render.CountBy<CountState, string, int>(
            state => state.Count, (state, count) => $"{state.Count}x{count}",
            (counts, _) => show(string.Join(' ', counts.AsEnumerable())), RenderTiming.Changed)));

    static string Play(Func<Action<string>, Command> render)
    {
        LoopStage stage = null!;
        using (stage = new LoopStage(
            Updater.Init(world =>
            {
                foreach (var count in (int[])[1, 1, 2])
                    world.CreateEntity(new CountState(count));
                return Command.Batch(
                    render(text => stage.Log.Add(text)),
                    Dispatch.Delay(TimeSpan.FromSeconds(2 * Frames.StepSeconds), _ => new TextMessage()));
            }),
            Updater.CaseOf<TextMessage>((world, _) =>
            {
                var seen = 0;
                world.Entities.ForEach<CountState>((ref state) => state.Count = ++seen == 2 ? 5 : state.Count);
                return Command.None;
            })))
            return stage.Play(5);
    }
}
