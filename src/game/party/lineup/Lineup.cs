namespace OSTREL.InGame;

/// <summary>
/// Who stands where, as the fight knows it: levels and statuses change before the server hears of them.
/// </summary>
/// <param name="People">Everybody who could stand there.</param>
public sealed partial record Lineup(
    Rules Rules, DungeonData Dungeon, UserDungeonPartySlotData[] Slots, UserDungeonAdventurerData[] People)
{
    /// <summary>The player waits while so many other ways are tried.</summary>
    const int OtherWays = 5;

    public PartyWish Wish { get; init; } = new();

    /// <summary>The guild master's level. Only the search needs it: some friends make his own strikes harder.</summary>
    public LargeNumber MasterLevel { get; init; }

    public int NewRooms { get; init; } = 1;

    /// <summary>The last lineup to which the player has agreed was one for gold.</summary>
    public static bool WasChosenForGold
    {
        get => Preferences.GetInt("Party/IsForGold") != 0;
        set => Preferences.SetInt("Party/IsForGold", value ? 1 : 0);
    }

    public static Lineup Of(ReadOnlyWorld world)
    {
        var members = PlayerData.UserDungeonAdventurer.GetAll().ToDictionary(member => member.UserAdventurerId);
        var people = PlayerData.UserAdventurer.GetAll()
            .Where(one => one is { Adventurer: not null, IsOnMarket: false })
            .Select(one => MemberOf(world, one, members.GetValueOrDefault(one.Id))).ToArray();
        UserDungeonPartySlotData[] slots =
        [
            .. from slot in world.Entities.ToList<InGamePartyRunner.SlotState>()
               let member = Array.Find(people, one => one.Id != 0 && one.Id == slot.UserDungeonAdventurerId)
               where slot.IsUnlock && member is not null
               select new UserDungeonPartySlotData
               {
                   SlotId = slot.Order, Enable = slot.IsEnbale, Level = slot.Level.ToString(),
                   UserDungeonAdventurer = member,
               },
        ];
        // While the first party grows, whoever was promised the next lamp waits for a place of his own.
        var guest = slots.Length < InGameContents.MAX_PARTY_ADVENTURER_NUM ? NextGuest.Promised?.Id : null;
        return new(
            Rules.Of(world), MasterData.Dungeon.GetData(Run.Of(world).DungeonId), SoonIn(world, slots),
            [.. people.Where(one => one.UserAdventurerId != guest)])
        {
            Wish = new() { Staying = world.Entities.First<AutoPartyRunner.State>().Unwrap(auto => auto.Staying, []) },
            MasterLevel = Run.Of(world).Player.Level,
            NewRooms = Journey.NewRoomsIn(world),
        };
    }

    /// <summary>
    /// After a return the gold pays for hundreds of levels at once. Whoever was best without them would have to go
    /// again a moment later.
    /// </summary>
    static UserDungeonPartySlotData[] SoonIn(ReadOnlyWorld world, UserDungeonPartySlotData[] slots)
    {
        var grown = Companions.Grown(slots);
        if (grown == slots)
            return slots;
        // Counted to the coin, the guild would look for better places with every enemy that falls.
        var gold = LargeNumber.Pow(10, Run.Of(world).Gold.Exponent);
        var bought = InGamePartyRunner.RaiseAll(world, gold).Members
            .Where(seat => seat.Level > 1).ToDictionary(seat => MasterData.PartySlots.GetOrder(seat.Slot));
        return
        [
            .. grown.Select(slot => bought.TryGetValue(slot.SlotId, out var seat)
                ? slot with { Level = $"{seat.Level}" }
                : slot),
        ];
    }

    /// <summary>Changes with everything that decides who should stand where.</summary>
    public string Key => string.Join(' ', Slots.Select(slot =>
        $"{slot.SlotId}:{slot.Enable}:{slot.Level}:{slot.UserDungeonAdventurer!.UserAdventurerId}"))
        + string.Join(' ', People.Select(
            one => $"{one.UserAdventurerId}:{one.UserAdventurerData!.ProficiencyNum}:{one.StatusId}"
                + $":{one.UserAdventurerData.HasJustCome}"))
        + string.Join(' ', Wish.Staying);

    /// <summary>Those of <see cref="PartyWish.Staying"/> who still stand in the party, the last one last.</summary>
    public IReadOnlyList<UserAdventurerData> Kept =>
    [
        .. from person in Wish.Staying
           from slot in Slots
           where WhoStandsIn(slot) == person
           select PersonIn(slot),
    ];

    public bool HasNewcomers => People.Any(one => one.UserAdventurerData!.HasJustCome);

    /// <summary>The same lineup, in which even those who have only just come may be sent home again.</summary>
    public Lineup Settled => (this with
    {
        People =
        [
            .. People.Select(one => one with { UserAdventurerData = one.UserAdventurerData! with { JoinedAt = null } }),
        ],
    }).With(Slots);

    public Lineup For(Benefit aim) => this with { Wish = Wish with { Aim = aim } };

    public Lineup Keeping(params uint[] people) => this with { Wish = Wish with { Staying = people } };

    /// <summary>How many places are in the fight. The others wait to be called back.</summary>
    public int Fighting => Slots.Count(slot => slot.Enable);

    public bool IsSameAs(Lineup other) => Slots.Select(WhoStandsIn).SequenceEqual(other.Slots.Select(WhoStandsIn));

    /// <summary>How many times the damage of the other one; infinite where nobody fights there.</summary>
    public double GainOver(Lineup other) => Ratio(Worth.Damage, other.Worth.Damage);

    /// <summary>How this lineup compares in damage, in gold and against bosses.</summary>
    public PartyChange ChangeSince(Lineup before) => PartyChange.Of(before.Worth, Worth);

    /// <summary>
    /// The same in words. If it only concerns places that wait for their people after a return, what it brings then.
    /// </summary>
    public string GainSince(Lineup before) => ChangeSince(before) is var change && (!change.IsNothing || AreAllBack)
        ? change.InFull
        : Localizer.GetStringFormat("INGAME_Lineup_LATER", OnceAllAreBack.ChangeSince(before.OnceAllAreBack).InFull);

    bool AreAllBack => Fighting == Slots.Length;

    Lineup OnceAllAreBack => this with { Slots = [.. Slots.Select(slot => slot with { Enable = true })] };

    PartyWorth Worth => BestParty.WorthOf(Rules, Dungeon, Slots, NewRooms);

    /// <summary>
    /// The best lineup that the guild finds. It weighs hundreds, a few in each frame, and the fight goes on meanwhile.
    /// </summary>
    public async Task<Lineup> Improve(int weighedInFrame, CancellationToken cancel)
    {
        var best = Slots;
        foreach (var (number, found) in BestParty.Search(Rules, Dungeon, MasterLevel, Slots, People, Wish).Index())
        {
            best = found;
            if (number % weighedInFrame == 0)
                await Frames.Current.NextFrame(Phase.Update);
            cancel.ThrowIfCancellationRequested();
        }
        return With(best);
    }

    /// <summary>
    /// The search takes the steepest way up, and may end on a lower hill. Where somebody stays whom it would send home,
    /// it may get higher: no player shall find that out before the guild does.
    /// </summary>
    public async Task<Lineup> ImproveFurther(int weighedInFrame, CancellationToken cancel)
    {
        var best = await Improve(weighedInFrame, cancel);
        foreach (var exchange in best.ExchangesSince(this).Take(OtherWays))
        {
            var other = await exchange.Otherwise.Keeping([.. Wish.Staying, exchange.Goes.Id])
                .Improve(weighedInFrame, cancel);
            // As far as the player could read it. It began between two parties, so it may have lost what he has now.
            if (Math.Round(other.GainOver(best), 2) > 1
                && other.ChangeSince(this) is { CostsUt: false, IsWorse: false, Bosses: >= 1 })
                best = other with { Wish = Wish };
        }
        return best;
    }

    /// <summary>Who has come for whom. Whoever was moved on to make room is not the one who went.</summary>
    public IReadOnlyList<Exchange> ExchangesSince(Lineup before)
    {
        var (now, then) = (Slots.Select(WhoStandsIn).ToList(), before.Slots.Select(WhoStandsIn).ToList());
        return
        [
            .. from place in Enumerable.Range(0, Slots.Length)
               where !then.Contains(now[place])
               let gone = Gone(place)
               select new Exchange(
                   PersonIn(Slots[place]), PersonIn(before.Slots[gone]),
                   With(before.Slots[gone].UserDungeonAdventurer, place)),
        ];

        int Gone(int place)
        {
            while (now.IndexOf(then[place]) is >= 0 and var next)
                place = next;
            return place;
        }
    }

    /// <summary>The proposal without the exchange that the player refuses, as far as it is still felt.</summary>
    public Lineup RestOf(Lineup proposal) =>
        proposal.ExchangesSince(this).FirstOrDefault(exchange => Wish.Staying.Contains(exchange.Goes.Id)) is { } refused
        && refused.Otherwise.ChangeSince(this).Worth >= PartyChange.LeastFelt
            ? refused.Otherwise with { Wish = Wish }
            : this;

    /// <summary>The places that have changed, for the server.</summary>
    public List<UpdatePartyRequest.UserDungeonPartySlot> PlacesSince(Lineup before)
    {
        var then = before.Slots.ToDictionary(slot => slot.SlotId, WhoStandsIn);
        return
        [
            .. Slots.Where(slot => then.GetValueOrDefault(slot.SlotId) != WhoStandsIn(slot)).Select(
                slot => new UpdatePartyRequest.UserDungeonPartySlot
                {
                    PartySlotId = slot.SlotId, UserAdventurerId = WhoStandsIn(slot),
                }),
        ];
    }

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

    Lineup With(UserDungeonAdventurerData? member, int place) => this with
    {
        Slots =
        [
            .. Slots.Select((slot, number) => number != place ? slot : slot with { UserDungeonAdventurer = member }),
        ],
    };

    static double Ratio(LargeNumber now, LargeNumber before) =>
        before > 0 ? (double)(now / before) : now > 0 ? double.PositiveInfinity : 1;

    static UserAdventurerData PersonIn(UserDungeonPartySlotData slot) =>
        slot.UserDungeonAdventurer!.UserAdventurerData!;

    static uint WhoStandsIn(UserDungeonPartySlotData slot) => slot.UserDungeonAdventurer?.UserAdventurerId ?? 0;

    static UserDungeonAdventurerData MemberOf(
        ReadOnlyWorld world, UserAdventurerData one, UserDungeonAdventurerData? member) => new()
    {
        Id = member?.Id ?? 0, UserAdventurerData = one,
        // Nobody loses his place for a boss's blow: he is up again before anybody could come for him.
        StatusId = member is not null && InGameBattleRunner.StatusOf(world, member) is { IsOn: true } status
            && !InGameBattleRunner.IsBrief(status)
            ? status.Id
            : null,
    };
}
