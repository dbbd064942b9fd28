namespace OSTREL.InGame;

/// <summary>When the adviser stands by what he has said, and when he says something else.</summary>
public sealed partial class AdviceRunner
{
    /// <summary>The adviser says the same for so long: nothing changes under a finger that follows him.</summary>
    static readonly TimeSpan Steady = TimeSpan.FromSeconds(20);

    /// <summary>
    /// A player who raises the whole party knows what gold is for, and likes to find out himself what it does best.
    /// Only when gold has lain idle for so long is he told.
    /// </summary>
    static readonly TimeSpan Trust = TimeSpan.FromMinutes(3);

    /// <summary>House points come in one by one, and nobody wants to hear of each.</summary>
    static readonly TimeSpan BetweenRooms = TimeSpan.FromMinutes(5);

    static Command OnRound(World world, RoundMessage _)
    {
        if (AttentionRunner.TimeAway(world) == TimeSpan.Zero)
            LearnPace(world);
        var strength = Strikes.StrengthOfAll(world);
        world.Entities.InspectFirst<State>((ref state) =>
            state.Rooms = state.Rooms.Grow(strength, Frames.Current.Time));
        Say(world, WeighSteadily(world));
        return Command.Batch(
            Dispatch.Just<AutoPartyRunner.TryMessage>(),
            // A plain delay would keep a run alive that is over.
            Dispatch.FromLoopTask(async cancel =>
            {
                await Frames.Current.Delay(BetweenRounds, cancel);
                return new RoundMessage();
            }));
    }

    static Command OnEnteredRoom(World world, EnteredRoomMessage _)
    {
        var room = Run.Find(world).Unwrap(run => run.RoomTotal, 0);
        world.Entities.InspectFirst<State>((ref state) =>
            state.Rooms = state.Rooms.Enter(room, Frames.Current.Time));
        return Say(world, WeighSteadily(world));
    }

    static void LearnPace(World world)
    {
        var now = Run.Of(world).Player.PaceAt(Frames.Current.Time);
        world.Entities.InspectFirst<State>((ref state) =>
            state.UsualPace += (now - state.UsualPace) * (now > state.UsualPace ? 0.2 : 0.03));
    }

    /// <summary>The sentence changes only when it would say something else: its numbers would run.</summary>
    Command OnSecondPassed(World world, SecondPassedMessage _)
    {
        if (AttentionRunner.TimeAway(world) > TimeSpan.Zero)
            world.Entities.InspectFirst<State>(static (ref state) =>
                state.Rooms = state.Rooms.Wait(TimeSpan.FromSeconds(1)));
        // Where it has been read over the fight, the bulb need not call for it once a task lies there.
        if (layout.Speech is { HasAim: true, IsSpeaking: false } && AttentionRunner.TimeAway(world) == TimeSpan.Zero)
            world.Entities.InspectFirst<State>(static (ref state) =>
                state.Heard = state.Heard.Add(state.Counsel.Due.Kind));
        var (said, next) = (State.Of(world), WeighSteadily(world));
        return next.Counsel.SaysTheSameAs(said.Counsel) ? Command.None : Say(world, next);
    }

    /// <summary>
    /// What the player has just done must not be advised any longer. After something else the sentence stays, if it is
    /// still true: he may be about to press it.
    /// </summary>
    static Command OnBought(World world, GoldPurchase.BoughtMessage _)
    {
        var before = State.Of(world);
        var said = before.Counsel.Due.Kind;
        // Whoever has had time to read of training, of a shard or of his house, and spends gold, does not want it now.
        if (Frames.Current.RealTime > before.Until + Steady)
        {
            if (said is AdviceKind.TeachFriend or AdviceKind.TrainFriend)
                Hear(world, said);
            else if (said == AdviceKind.FurnishRoom)
                KnowPoints(world);
        }
        var next = Weigh(world, State.Of(world) with { Chosen = default });
        if (Array.Find(next.Counsel.Best, advice => advice.GoesOnWith(before.Chosen)) is
            { Kind: not AdviceKind.None } second)
        {
            // The list stays as it is: the hand that has just bought may be on its way to something else in it.
            Say(world, next with { Chosen = second });
            var (tab, button) = PlaceOf(second)!.Value;
            return Dispatch.Just(_ => new TutorialPopupRunner.ShowHintMessage(new(tab, button)));
        }
        var isTrue = said is not (AdviceKind.None or AdviceKind.RaiseEverybody)
            && next.Counsel.SaysTheSameAs(before.Counsel);
        if (!isTrue && (before.TrustedUntil is not null || said == AdviceKind.RaiseEverybody))
            next = Weigh(world, next with { TrustedUntil = Frames.Current.RealTime + Trust });
        return Say(world, next.Counsel.SaysTheSameAs(before.Counsel)
            ? next with { Counsel = before.Counsel }
            : next);
    }

    /// <summary>
    /// Where nobody has asked him the adviser stands by his word, unless it is some time ago or no longer true.
    /// </summary>
    static State WeighSteadily(World world)
    {
        var said = State.Of(world);
        var next = Weigh(world, said);
        var (before, now) = (said.Counsel, next.Counsel);
        return Frames.Current.RealTime >= said.Until || now.SaysTheSameAs(before) || !now.LeavesTrue(before)
            ? next
            : said with { Counsel = before with { Aim = now.Aim, BossNeeds = now.BossNeeds } };
    }

    /// <summary>
    /// What is best now, whatever he has said before. What no longer pays is forgotten, and news when it does again.
    /// Nobody hears of it before he is to <see cref="Say"/> it.
    /// </summary>
    static State Weigh(World world, State said)
    {
        if (!GuildReader.Read(world, said).TryGet(out var guild))
            return said;
        var counsel = Adviser.Advise(guild);
        return said with
        {
            Counsel = counsel, Heard = said.Heard.Intersect(counsel.Best.Select(advice => advice.Kind)),
            // Whatever else comes up: until he buys something, the button sells what the player was sent to it for.
            Chosen = said.Chosen.TakesGold || Array.Exists(counsel.Best, way => way.Kind == said.Chosen.Kind)
                ? said.Chosen
                : default,
            Until = counsel.SaysTheSameAs(said.Counsel) ? said.Until : Frames.Current.RealTime + Steady,
            HouseFrom = counsel.Due.Kind == AdviceKind.FurnishRoom
                ? Frames.Current.RealTime + BetweenRooms
                : said.HouseFrom,
        };
    }

    static Command Say(World world, State next)
    {
        world.Entities.InspectFirst<State>((ref state) => state = next);
        return Command.None;
    }
}
