using Loomwork;

namespace Tests;

public sealed class GameLoopTests : IDisposable
{
    readonly Emitter<string> events = new();
    LoopStage stage = null!;

    // Frame 1 only hands the start message on, so events of frame N are raised before it is stepped.
    void Open(params Updater[] updaters) => stage = new(
    [
        Updater.Init(_ => Dispatch.OnEvent((Listenable<string>)events, (text, _) => new TextMessage(text))),
        .. updaters,
    ]);

    public void Dispose() => stage.Dispose();

    Command Write(string text)
    {
        stage.Log.Add(text);
        return Command.None;
    }

    [Fact]
    public void Messages_are_handled_in_the_next_frame_in_the_order_of_sending()
    {
        Open(
            Updater.CaseOf<TextMessage>((_, message) => message.Text == "a"
                ? Dispatch.Just(_ => new TextMessage("answer"))
                : Command.None),
            Updater.CaseOf<TextMessage>((_, message) => Write(message.Text)));
        stage.Play(1);
        events.Emit("a");
        events.Emit("b");

        Assert.Equal("1: a, b; 2: answer", stage.Play(3));
    }

    [Fact]
    public void A_view_follows_its_entity_by_one_frame_and_leaves_one_frame_after_it()
    {
        Open(
            Updater.Init(_ => Spawner<CountState>.Spawn(new Views(Write), (state, entity, _, view) => Command.Batch(
                Render.Just(_ => Write($"{view} is shown")),
                Render.WithEntity<CountState>(entity.Id).OnChanged(
                    (now, _) => now.Count, (count, _, _) => Write($"{view} counts {count}"))))),
            Updater.CaseOf<TextMessage>((world, message) =>
            {
                if (message.Text == "create")
                    world.CreateEntity(new CountState(7));
                else if (message.Text == "change")
                    world.Entities.InspectFirst<CountState>((ref state) => state.Count++);
                else
                    world.Entities.ForEachEntity<CountState>((entity, ref _) =>
                    {
                        // Twice is once, and the view goes once.
                        entity.Destroy();
                        entity.Destroy();
                    });
                return Write(message.Text);
            }));
        stage.Play(1);

        events.Emit("create");
        Assert.Equal(
            "1: create; 2: view 1 comes, view 1 is shown; 3: view 1 counts 7", stage.Play(4));
        events.Emit("change");
        Assert.Equal("1: change, view 1 counts 8", stage.Play(2));
        events.Emit("destroy");
        Assert.Equal("1: destroy; 2: view 1 goes", stage.Play(3));

        // An entity that lives for less than a frame never gets a view.
        events.Emit("create");
        events.Emit("destroy");
        Assert.Equal("1: create, destroy", stage.Play(3));
    }

    [Fact]
    public void A_failing_handler_costs_its_message_and_what_it_created_comes_with_the_next()
    {
        Open(
            Updater.CaseOf<TextMessage>((world, message) =>
            {
                Write($"{message.Text} sees {world.Entities.Count<CountState>()}");
                if (message.Text != "bad")
                    return Command.None;
                world.CreateEntity(new CountState());
                throw new("oops");
            }),
            Updater.CaseOf<TextMessage>((_, message) => Write($"{message.Text} done")));
        stage.Play(1);
        events.Emit("bad");
        events.Emit("good");
        events.Emit("last");

        Assert.Equal(
            "1: bad sees 0, unobserved oops, good sees 0, good done, last sees 1, last done", stage.Play(2));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task A_failing_tick_or_render_ends_the_loop(bool inTick)
    {
        Open(Updater.FromCommand(Command.Batch(
            Command.FromLoopTask(async cancel =>
            {
                using var end = cancel.Register(() => Write("task ends with the loop"));
                await stage.Frames.Delay(TimeSpan.FromDays(1), cancel);
            }),
            inTick
                ? Dispatch.OnEveryFrame<TextMessage>((_, _) => throw new("broken"))
                : Render.OnEveryFrame((_, _) => throw new("broken")))));

        Assert.Equal("2: task ends with the loop", stage.Play(3));
        Assert.Equal("broken", (await Assert.ThrowsAsync<Exception>(() => stage.Loop)).Message);
    }

    [Fact]
    public async Task Leaving_handles_the_messages_of_the_last_frame_and_returns_the_world()
    {
        Open(
            Updater.Init(_ => Render.OnEveryFrame((_, _) => Write("render"))),
            Updater.CaseOf<TextMessage>((world, message) =>
            {
                world.CreateEntity(new CountState(5));
                if (message.Text == "leave")
                    world.ExitGameLoop();
                return message.Text == "leave" ? Dispatch.Just(_ => new TextMessage("late")) : Write(message.Text);
            }));
        stage.Play(1);
        events.Emit("leave");

        Assert.Equal("1: render; 2: late", stage.Play(3));
        Assert.Equal(2, (await stage.Loop).Entities.WithAll<CountState>().Count());
    }

    [Fact]
    public async Task A_cancelled_loop_says_so()
    {
        Open();
        stage.Cancel();
        stage.Play(1);
        await Assert.ThrowsAnyAsync<OperationCanceledException>(() => stage.Loop);
    }

    /// <summary>Two listeners of one loop do not get in each other's way.</summary>
    [Fact]
    public void What_outlives_a_loop_is_heard_by_all_its_listeners_and_only_while_it_lasts()
    {
        var outside = new Emitter<Unit>();
        Command Listen(string text) => Dispatch.OnLoopEvent(outside, _ => new TextMessage(text));
        Open(
            Updater.Init(_ => Listen("a")), Updater.Init(_ => Listen("b")),
            Updater.CaseOf<TextMessage>((_, message) => Write(message.Text)));
        stage.Play(1);
        outside.Emit();
        Assert.Equal("1: a, b", stage.Play(2));
        stage.Cancel();
        stage.Play(1);
        outside.Emit();
        Assert.Equal("", stage.Play(2));
    }

    [Fact]
    public void A_change_is_noticed_once_with_the_value_before()
    {
        Open(
            Updater.Init(world =>
            {
                world.CreateEntity(new CountState(1));
                return Dispatch.OnChangedIf(
                    seen => seen.Entities.First<CountState>().WithDefault(default).Count,
                    (now, before, _) => now == 3 ? Maybe.Nothing : Maybe.Just(new TextMessage($"{before} {now}")));
            }),
            Updater.CaseOf<TextMessage>((world, message) =>
            {
                if (!int.TryParse(message.Text, out var count))
                    return Write(message.Text);
                world.Entities.InspectFirst<CountState>((ref state) => state.Count = count);
                return Command.None;
            }));
        stage.Play(2);
        Assert.Equal("1: Nothing 1", stage.Play(2));

        events.Emit("3"); // noticed, though nothing is sent
        stage.Play(2);
        events.Emit("2");
        events.Emit("1"); // only what a frame ends with counts
        Assert.Equal("3: Just(3) 1", stage.Play(4));
    }

    [Fact]
    public void A_loader_asks_one_after_the_other_and_ends_what_it_started()
    {
        var first = new TaskCompletionSource<int>();
        var loader = Loader.Load(
            Loadable.Create((_, _) => first.Task),
            Loadable.Create((_, _) => Task.FromResult(stage.Log.Count)),
            (_, a, b) => Command.Just(() =>
            {
                Write($"started with {a} and {b}");
                return Disposable.Create(() => Write("ended"));
            }));
        Open(Updater.Init(_ => Spawner<CountState>.Spawn(new Views(Write), (_, _, _, _) => loader)),
            Updater.CaseOf<TextMessage>((world, message) =>
            {
                if (message.Text == "create")
                    world.CreateEntity(new CountState());
                else
                    world.Entities.FirstEntity<CountState>().Inspect(entity => entity.Destroy());
                return Command.None;
            }));
        stage.Play(1);
        events.Emit("create");
        stage.Play(2);
        first.SetResult(6);
        Assert.Equal(["view 1 comes", "started with 6 and 1"], stage.Log);

        events.Emit("destroy");
        Assert.Equal("2: ended, view 1 goes", stage.Play(3));
    }

    sealed class Views(Func<string, Command> write) : ISpawnable<string>
    {
        int count;

        public string Spawn(ReadOnlyWorld world)
        {
            var view = $"view {++count}";
            write($"{view} comes");
            return view;
        }

        public void Despawn(string instance) => write($"{instance} goes");
    }
}
