namespace OSTREL.InGame;

/// <summary>
/// Whoever comes for a new slot leaps into the fight in full sight, and says a word. The fight goes on meanwhile, but
/// beside a great boss or a mimic nobody would hear him: he waits until that one is gone.
/// </summary>
public sealed class NewcomerRunner(InGameLayout layout) : IInGameRunner
{
    /// <summary>Seconds after which nobody greets any more, also who has been interrupted.</summary>
    const float Fresh = 15;

    public InGameOrder Order => InGameOrder.PartyInfo;

    /// <param name="Turn">How urgent the greeting is. One that had to wait for a boss lets others speak first.</param>
    readonly record struct HelloMessage(uint Newcomer, Saying.Rank Turn) : IMessage;

    /// <summary>The new place was promised to somebody else, and the friend who has lit it makes way.</summary>
    readonly record struct MakeWayMessage(uint Guest, int Place) : IMessage;

    /// <summary>The guest has the promised place, or cannot have it any more.</summary>
    readonly record struct KeptMessage(uint Guest) : IMessage;

    /// <summary>The promise is forgotten after this time, when the party tab has shown who stands there.</summary>
    static readonly TimeSpan Glance = TimeSpan.FromSeconds(5);

    public Updater GetUpdater() => Updater.Batch(
        Updater.CaseOf<InGamePartyRunner.RequestedUnlockSlotMessage>(OnSlotUnlocked),
        Updater.CaseOf<InGameRunner.SpawnLoadedMessage>(OnSpawnLoaded),
        Updater.CaseOf<MakeWayMessage>((world, message) =>
            Companions.Of(world) is { } party
                ? new PlaceTaking(party, message.Guest).Take(world, new PartyEntry.Swap(message.Place))
                : Command.None),
        Updater.CaseOf<KeptMessage>((_, message) =>
        {
            NextGuest.Forget(message.Guest);
            return Command.None;
        }),
        Updater.CaseOf<HelloMessage>(OnHello));

    Command OnSlotUnlocked(World world, InGamePartyRunner.RequestedUnlockSlotMessage message)
    {
        if (!message.IsSuccessful)
            return Command.None;
        if (NextGuest.Promised is { Id: var guest })
            return KeepPromise(guest, message.SelectSlotOrder);
        return message.UserDungeonPartySlotData?.UserDungeonAdventurer is { } newcomer
            ? OnHello(world, new(newcomer.UserAdventurerId, Saying.Rank.Answer))
            : Command.None;
    }

    /// <summary>The last game may have ended after a lamp was lit, and before its guest stood there.</summary>
    static Command OnSpawnLoaded(World world, InGameRunner.SpawnLoadedMessage _)
    {
        var place = PlayerData.UserDungeonPartySlots.GetCount;
        var guest = NextGuest.LitFor(Run.Of(world).Id, place);
        return guest == 0 ? Command.None
            : guest == NextGuest.Promised?.Id ? KeepPromise(guest, place)
            : Dispatch.Just(_ => new KeptMessage(guest));
    }

    static Command KeepPromise(uint guest, int place) => Command.Batch(
        Dispatch.Just(_ => new MakeWayMessage(guest, place)), Dispatch.Delay(Glance, _ => new KeptMessage(guest)),
        Dispatch.FromLoopTask(async cancel =>
        {
            // Whoever lit the lamp for him has said nothing. If he cannot come, nobody waits for his words.
            await Frames.Current.WaitUntil(() => Find(guest) is not null || !NextGuest.HasComeFor(guest), cancel);
            return new HelloMessage(guest, Saying.Rank.Answer);
        }));

    Command OnHello(World world, HelloMessage message) =>
        Find(message.Newcomer) is not { } newcomer ? Command.None
            : !Run.Of(world).Enemy.IsGreat && !AttentionRunner.IsChestThere(world) ? Greet(newcomer, message.Turn)
            : ReadingRunner.Soon(message with { Turn = Saying.Rank.News });

    Command Greet(UserAdventurerData newcomer, Saying.Rank turn)
    {
        if (newcomer.Adventurer is not { } born || PersonalWords.HelloOf(born) is not { } words)
            return Command.None;
        return Command.FromTask(async cancel =>
        {
            var face = await CharacterModelData.GetIcon(new(born), cancel);
            layout.Speech.Say(new("", words, newcomer.Name)
            {
                Face = face, Turn = turn, Patience = Fresh, IsOver = () => Find(newcomer.Id) is null,
            });
        });
    }

    /// <summary>Nobody when somebody else has taken the place before the words had their turn.</summary>
    static UserAdventurerData? Find(uint id) => PlayerData.UserDungeonPartySlots.GetAll()
        .FirstOrDefault(slot => slot.UserDungeonAdventurer?.UserAdventurerId == id)
        ?.UserDungeonAdventurer?.UserAdventurerData;
}
