using OSTREL.Town;

namespace OSTREL.InGame;

/// <summary>The party that a newcomer could join now, whether the player is in the dungeon or in town.</summary>
/// <param name="Run">The number under which the server keeps it.</param>
/// <param name="Party">All its places in which somebody stands.</param>
public sealed partial record Companions(uint Run, Rules Rules, DungeonData Dungeon, UserDungeonPartySlotData[] Party)
{
    /// <summary>Levels of a place: where the first skill works, and one that is soon reached after a return.</summary>
    const int FirstSkill = 10, SoonReached = 100;

    public LargeNumber Gold { get; init; }
    public int NewRooms { get; init; } = 1;

    /// <summary>A place that somebody could take.</summary>
    /// <param name="Level">The level of the place. It decides which skills work there.</param>
    /// <param name="Former">Who stands there now and would make way.</param>
    /// <param name="Belongs">Former is the guild's very first friend: only the player may send him home.</param>
    /// <param name="People">How many stand in the party.</param>
    public sealed record Room(
        int Place, LargeNumber Level, UserAdventurerData Former, bool Belongs, PartyChange Change, int People)
    {
        /// <summary>How many times as strong the party is then.</summary>
        public double Gain => Change.Damage;

        public bool IsBetter => Change.Worth >= PartyChange.LeastFelt;

        /// <summary>The player is advised to do it. The first friend only goes if he himself wants it.</summary>
        public bool IsProposed => !Belongs && Change.Worth >= Farewell.LeastFor(Former, People);
    }

    public static Companions? Of(ReadOnlyWorld world)
    {
        var isInDungeon = InGame.Run.Find(world).TryGet(out _);
        var dungeon = isInDungeon ? InGame.Run.DungeonOf(world) : MasterData.Dungeon.GetMain().Id;
        return PlayerData.UserDungeon.GetAll().FirstOrDefault(run => run.DungeonId == dungeon) is { } run
            ? new(
                run.Id, Rules.Of(world), MasterData.Dungeon.GetData(dungeon),
                [.. PlacesOf(world, isInDungeon).Select(slot => slot with { Enable = true })])
            {
                Gold = isInDungeon ? InGame.Run.Of(world).Gold : LargeNumberExtra.Parse(run.Gold),
                NewRooms = Journey.NewRoomsIn(world),
            }
            : null;
    }

    /// <summary>After a return some wait to be called back. They belong to the party, and could make way.</summary>
    static IEnumerable<UserDungeonPartySlotData> PlacesOf(ReadOnlyWorld world, bool isInDungeon) => isInDungeon
        ? InGame.Lineup.Of(world).Slots
        : PlayerData.UserDungeonPartySlots.GetAll().Where(slot => slot.UserDungeonAdventurer is not null);

    /// <summary>The place that a newcomer is advised to take.</summary>
    public Room? RoomFor(UserAdventurerData newcomer) =>
        RoomsFor(newcomer).FirstOrDefault(static room => room.IsProposed);

    /// <summary>0 for a place that nobody has yet.</summary>
    public LargeNumber LevelOf(int place) =>
        Array.Find(Party, slot => slot.SlotId == place) is { } slot ? LargeNumber.Parse(slot.Level) : 0;

    public bool Fights(UserAdventurerData person) => SlotOf(person) is not null;

    /// <summary>The level of the place where the person stands, or else of the best one that he could take.</summary>
    public LargeNumber LevelFor(UserAdventurerData person) =>
        LevelOf(SlotOf(person)?.SlotId ?? RoomsFor(person).FirstOrDefault()?.Place ?? 0);

    UserDungeonPartySlotData? SlotOf(UserAdventurerData person) =>
        Array.Find(Party, slot => slot.UserDungeonAdventurer?.UserAdventurerId == person.Id);

    /// <returns>Nothing for somebody who fights already, or would make nobody stronger.</returns>
    public Room? BestRoomFor(UserAdventurerData person) => RoomsFor(person).FirstOrDefault(
        room => !room.Belongs && room.IsBetter);

    /// <summary>All that he could take, the best first, and last that of the friend with whom it all began.</summary>
    public Room[] RoomsFor(UserAdventurerData person)
    {
        var before = WorthOf(Party);
        return before.Damage == 0 || Fights(person) ? [] :
        [
            .. Party.Select(slot => new Room(
                slot.SlotId, LargeNumber.Parse(slot.Level), slot.UserDungeonAdventurer!.UserAdventurerData!,
                Party.Length > 1 && IsFirstFriend(slot.UserDungeonAdventurer!.UserAdventurerData!),
                PartyChange.Of(before, WorthOf(With(person, slot.SlotId).Party)), Party.Length))
                .OrderBy(room => room.Belongs).ThenByDescending(room => room.IsBetter && !room.Former.HasJustCome)
                .ThenByDescending(room => room.Change.Worth),
        ];
    }

    /// <summary>How much better the party would be with him, wherever he helps most.</summary>
    public double GainBy(UserAdventurerData person) =>
        RoomsFor(person).Select(room => room.Change.Worth).DefaultIfEmpty().Max();

    /// <summary>
    /// The same for the player to choose from. He decides, so even the first friend is weighed like everybody else. But
    /// where he would not feel the difference, nobody is proposed who has just come.
    /// </summary>
    public Room[] ChoicesFor(UserAdventurerData person)
    {
        Room[] rooms = [.. RoomsFor(person).OrderByDescending(room => room.Change.Worth)];
        return
        [
            .. rooms.TakeWhile(room => room.Change.Worth * PartyChange.LeastFelt > rooms[0].Change.Worth)
                .OrderBy(room => room.Belongs).ThenBy(room => room.Former.HasJustCome).Take(1).Union(rooms),
        ];
    }

    /// <summary>The same party as a lineup, which can tell why somebody should stay or make way.</summary>
    public Lineup Lineup => new(Rules, Dungeon, Grown(Party), []);

    PartyWorth WorthOf(UserDungeonPartySlotData[] party) =>
        BestParty.WorthOf(Rules, Dungeon, Grown(party), NewRooms);

    /// <summary>
    /// After a return no place has the level for any skill. Then people are compared as if all places had grown.
    /// </summary>
    internal static UserDungeonPartySlotData[] Grown(UserDungeonPartySlotData[] party) =>
        TownDoors.HasEverReturned && party.All(slot => LargeNumber.Parse(slot.Level) < FirstSkill)
            ? [.. party.Select(slot => slot with { Level = $"{SoonReached}" })]
            : party;

    static bool IsFirstFriend(UserAdventurerData person) => MasterData.CommonAdventurer.GetAll()
        .Any(friend => friend.PartySlotId == 1 && friend.AdventurerData.Id == person.Adventurer?.Id);

    /// <summary>What it brings if the person stands there. Somebody who fights already changes places.</summary>
    public PartyChange ChangeBy(UserAdventurerData person, int place)
    {
        var after = With(person, place);
        if (Party.FirstOrDefault(slot => slot.UserDungeonAdventurer?.UserAdventurerId == person.Id) is { } left
            && Array.Find(Party, slot => slot.SlotId == place)?.UserDungeonAdventurer?.UserAdventurerData is { } former)
            after = after.With(former, left.SlotId);
        return PartyChange.Of(WorthOf(Party), WorthOf(after.Party));
    }

    /// <summary>The party once the newcomer has joined, as the next one will find it.</summary>
    public Companions With(UserAdventurerData newcomer, PartyEntry entry) => Now(entry) switch
    {
        PartyEntry.Swap(var place) => With(newcomer, place),
        PartyEntry.Light(var place) => WithLamp(newcomer, place),
        _ => this,
    };

    /// <summary>Somebody else may have got the lamp since it was offered. Then he makes way.</summary>
    internal PartyEntry Now(PartyEntry entry) =>
        entry is PartyEntry.Light(var place) && place <= Party.Length ? new PartyEntry.Swap(place) : entry;

    /// <param name="place">Whoever stands there makes way.</param>
    public Companions With(UserAdventurerData newcomer, int place) => this with
    {
        Party =
        [
            .. Party.Select(slot => slot.SlotId != place ? slot : slot with
            {
                UserDungeonAdventurer = new() { UserAdventurerData = newcomer },
            }),
        ],
    };
}
