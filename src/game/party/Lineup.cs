namespace OSTREL.InGame;

/// <summary>
/// Who stands where, as the fight knows it: levels and statuses change before the server hears of them.
/// </summary>
/// <param name="People">Everybody who could stand there.</param>
sealed record Lineup(
    Rules Rules, DungeonData Dungeon, UserDungeonPartySlotData[] Slots, UserDungeonAdventurerData[] People)
{
    public static Lineup Of(ReadOnlyWorld world)
    {
        var members = PlayerData.UserDungeonAdventurer.GetAll().ToDictionary(member => member.UserAdventurerId);
        var people = PlayerData.UserAdventurer.GetAll()
            .Where(one => one is { Adventurer: not null, IsOnMarket: false })
            .Select(one => MemberOf(world, one, members.GetValueOrDefault(one.Id))).ToArray();
        return new(
            Rules.Of(world), MasterData.Dungeon.GetData(Run.Of(world).DungeonId),
            [
                .. from slot in world.Entities.ToList<InGamePartyRunner.SlotState, InGamePartyRunner.SlotState>(
                       slot => slot)
                   let member = Array.Find(people, one => one.Id != 0 && one.Id == slot.UserDungeonAdventurerId)
                   where slot.IsUnlock && member is not null
                   select new UserDungeonPartySlotData
                   {
                       SlotId = slot.Order, Enable = slot.IsEnbale, Level = slot.Level.ToString(),
                       UserDungeonAdventurer = member,
                   },
            ],
            people);
    }

    /// <summary>What decides who should stand where, to be compared with another time.</summary>
    public string Key => string.Join(' ', Slots.Select(slot =>
        $"{slot.SlotId}:{slot.Enable}:{slot.Level}:{slot.UserDungeonAdventurer!.UserAdventurerId}"))
        + string.Join(' ', People.Select(
            one => $"{one.UserAdventurerId}:{one.UserAdventurerData!.ProficiencyNum}:{one.StatusId}"));

    public bool IsSameAs(Lineup other) => Slots.Select(WhoStandsIn).SequenceEqual(other.Slots.Select(WhoStandsIn));

    /// <summary>How many times as much the party tab shows. Without anybody who fights there, infinitely.</summary>
    public double GainOver(Lineup other) => Ratio(Strikes, other.Strikes);

    /// <summary>The same for what comes of it in a second.</summary>
    public double PaceOver(Lineup other) => Ratio(Damage, other.Damage);

    /// <summary>As Auto would have it: the last is the best, and each takes a moment.</summary>
    public IEnumerable<Lineup> Search() => BestParty.Search(Rules, Dungeon, Slots, People).Select(With);

    /// <param name="slots">As the server has filled them.</param>
    public Lineup With(IEnumerable<UserDungeonPartySlotData> slots)
    {
        var places = slots.ToDictionary(slot => slot.SlotId, WhoStandsIn);
        return this with
        {
            Slots =
            [
                .. Slots.Select(slot => slot with
                {
                    UserDungeonAdventurer = Array.Find(
                        People, one => one.UserAdventurerId == places.GetValueOrDefault(slot.SlotId)),
                }),
            ],
        };
    }

    LargeNumber Damage => BestParty.DamageOf(Rules, Dungeon, Slots);
    LargeNumber Strikes => BestParty.StrikesOf(Rules, Dungeon, Slots);

    static double Ratio(LargeNumber now, LargeNumber before) =>
        before > 0 ? (double)(now / before) : now > 0 ? double.PositiveInfinity : 1;

    static uint WhoStandsIn(UserDungeonPartySlotData slot) => slot.UserDungeonAdventurer?.UserAdventurerId ?? 0;

    static UserDungeonAdventurerData MemberOf(
        ReadOnlyWorld world, UserAdventurerData one, UserDungeonAdventurerData? member) => new()
    {
        Id = member?.Id ?? 0, UserAdventurerData = one,
        StatusId = member is not null && InGameBattleRunner.StatusOf(world, member) is { IsOn: true, Id: var status }
            ? status
            : null,
    };
}
