namespace OSTREL.InGame;

/// <summary>
/// Tells whoever was out for a moment, or behind a window, how far his party has come without him, and whoever comes to
/// another dungeon for the first time why it does not begin there. A longer absence has a window of its own.
/// </summary>
public sealed class MeanwhileRunner(InGameLayout layout) : IInGameRunner
{
    /// <summary>A run younger than this has begun with this visit.</summary>
    static readonly TimeSpan FirstMoments = TimeSpan.FromMinutes(1);

    /// <summary>A fight that was covered for less is not told of: to read a window is no absence.</summary>
    static readonly TimeSpan Absence = TimeSpan.FromSeconds(30);

    /// <summary>The party is told of if it has got so many rooms further: one more is no news.</summary>
    const int Noticeable = 2;

    /// <summary>Where the party has stayed in its room, gold is news from so many times as much on.</summary>
    const double Felt = 1.1;

    /// <summary>
    /// Where the party was when it was covered, with how much gold, and how long ago. Nothing while it can be seen.
    /// </summary>
    (int Room, LargeNumber Gold, TimeSpan Time) covered;

    /// <summary>So long the words may be hidden by windows, in seconds. After that "meanwhile" is long ago.</summary>
    const float Patience = 30;

    /// <summary>The player sees for himself who guards the end of the room.</summary>
    bool isGreatBossThere;

    /// <summary>Counts what has been told. Words that wait are dropped once newer ones are there.</summary>
    int told;

    /// <summary>Exists once the player has been told, here or by the window after a longer absence.</summary>
    record struct ToldState : IState;

    /// <summary>The party has earned this while the player was elsewhere in the game.</summary>
    public readonly record struct EarnedMessage(LargeNumber Gold, int Rooms) : IMessage;

    public InGameOrder Order => InGameOrder.IdleReward;

    public Updater GetUpdater() => Updater.Batch(
        Updater.CaseOf<IdleRewardRunner.OpenWelcomeBackPopupMessage>((world, _) =>
        {
            world.CreateEntity(new ToldState());
            return Command.None;
        }),
        Updater.CaseOf<EarnedMessage>(OnEarned),
        // He has been told that a great boss waits, and sees him now.
        Updater.CaseOf<InGameEnemyRunner.SpawnedMessage>((world, _) =>
        {
            isGreatBossThere = Run.Of(world).Enemy.IsGreat;
            told += isGreatBossThere ? 1 : 0;
            return Command.None;
        }),
        Updater.CaseOf<InGameRunner.SpawnLoadedMessage>(OnBegun),
        Updater.CaseOf<InGameRunner.UpdateMessage>(OnUpdate));

    Command OnEarned(World world, EarnedMessage message)
    {
        world.CreateEntity(new ToldState());
        return message.Rooms > 0
            ? TellOf(message.Rooms, Run.Find(world).Unwrap(run => (int)run.RoomTotal, 1), message.Gold)
            : TellOfGold(message.Gold);
    }

    Command OnBegun(World world, InGameRunner.SpawnLoadedMessage _)
    {
        var (left, here) = (world.Entities.First<FightBookmark>().WithDefault(default), Run.Of(world));
        var room = (int)here.RoomTotal;
        var rooms = room - left.Room;
        if (room > 1 && MasterData.Dungeon.GetData(here.DungeonId).IsEvent
            && (GameTimer.Now - PlayerData.UserDungeon.GetData(here.Id).CreatedAt).Duration() < FirstMoments)
            return Say("event_treasure", () => Localizer.GetStringFormat("INGAME_HEAD_START", room - 1));
        if (left.Room == 0 || world.Entities.Count<ToldState>() > 0)
            return Command.None;
        var before = string.IsNullOrEmpty(left.Gold) ? here.Gold : LargeNumberExtra.Parse(left.Gold);
        return rooms > 0 ? TellOf(rooms, room, here.Gold - before)
            : rooms == 0 && here.Gold > before * Felt
                ? TellOfGold(here.Gold - before)
                : Command.None;
    }

    Command OnUpdate(World world, InGameRunner.UpdateMessage _)
    {
        if (!Run.Find(world).TryGet(out var run))
            return Command.None;
        var ((left, gold, time), room) = (covered, (int)run.RoomTotal);
        if (AttentionRunner.TimeAway(world) is var away && away > TimeSpan.Zero)
        {
            covered = left == 0 ? (room, run.Gold, away) : (left, gold, away);
            return Command.None;
        }
        covered = default;
        return time >= Absence && room - left >= Noticeable
            ? TellOf(room - left, room, run.Gold - gold)
            : Command.None;
    }

    /// <summary>Before a great boss the party waits for the player, who would wonder why it is no further.</summary>
    /// <param name="gold">How much more the player has than before.</param>
    Command TellOf(int rooms, int here, LargeNumber gold) => Say("hourglass", () =>
    {
        var label = FloorInfoData.HasGreatBoss(here) && !isGreatBossThere
            ? "INGAME_MEANWHILE_BOSS"
            : "INGAME_MEANWHILE";
        return Localizer.GetStringFormat(gold > 0 ? $"{label}_EARNED" : label, rooms, Numbers.Short(gold.Shown));
    });

    Command TellOfGold(LargeNumber gold) => Say(
        "hourglass", () => Localizer.GetStringFormat("INGAME_MEANWHILE_GOLD", Numbers.Short(gold.Shown)));

    Command Say(string icon, Func<string> words) => Command.FromTask(async cancel =>
    {
        await Frames.Current.WaitUntil(ScreenManager.IsLoaded, cancel);
        var turn = ++told;
        layout.Speech.Say(new(icon, words())
        {
            Turn = Saying.Rank.Answer, IsImportant = true, IsOver = () => told != turn, Patience = Patience,
        });
    });
}
