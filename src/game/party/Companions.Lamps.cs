namespace OSTREL.InGame;

/// <summary>Whoever comes may also stand under a lamp of his own, and nobody has to make way for him.</summary>
public sealed partial record Companions
{
    const int FirstFriends = 3;

    /// <summary>A dark lamp at the gate, under which somebody could stand without pushing anybody out.</summary>
    public sealed record Lamp(int Place, LargeNumber Price);

    bool HasDarkLamp => Party.Length is >= FirstFriends and < InGameContents.MAX_PARTY_ADVENTURER_NUM;

    /// <summary>
    /// Nothing once all six are lit, nor while somebody waits for the next one, unless a rarer one comes. The first few
    /// belong to the friends of the first minutes.
    /// </summary>
    public Lamp? LampFor(UserAdventurerData person) =>
        HasDarkLamp && !person.IsOnMarket && !Fights(person)
        && (NextGuest.Promised is not { } waiting
            || person.Adventurer!.GetRarityIndex > waiting.Adventurer!.GetRarityIndex)
            ? new(Party.Length + 1, PriceOf(Party.Length + 1))
            : null;

    LargeNumber PriceOf(int place) => Rules.SlotActivationCost(
        LargeNumber.Parse(MasterData.PartySlots.GetData((uint)place).GoldCost));

    /// <summary>The party as it will be, unless he only waits.</summary>
    Companions WithLamp(UserAdventurerData newcomer, int place) => Gold < PriceOf(place) ? this : this with
    {
        Gold = Gold - PriceOf(place), Party = PartyWith(newcomer, place),
    };

    UserDungeonPartySlotData[] PartyWith(UserAdventurerData newcomer, int place) =>
    [
        .. Party,
        new()
        {
            SlotId = place, Enable = true, Level = "1",
            UserDungeonAdventurer = new() { UserAdventurerData = newcomer },
        },
    ];

    /// <summary>
    /// He waits at the gate until the player lets him in, even if the gold has come while the player made up his mind.
    /// </summary>
    Command LightFor(World world, uint newcomer, PartyEntry entry)
    {
        NextGuest.Promise(newcomer);
        if (entry is PartyEntry.Light(var place) && Gold >= PriceOf(place))
            return InGame.Run.Find(world).TryGet(out _)
                ? Dispatch.Just(_ => new InGamePartyRunner.SlotCoinConsumeMessage(place))
                : Command.FromTask(cancel => LightFromTown(newcomer, place, cancel));
        GameContext.Current.Find<Screen>()?.Tell(
            Localizer.GetStringFormat(
                "PARTY_LAMP_WAITS", PlayerData.UserAdventurer.GetData(newcomer).Name,
                Numbers.Short((double)PriceOf(Party.Length + 1))),
            "tab_party");
        return Command.None;
    }

    /// <summary>In town the gold is the server's, which takes the price itself.</summary>
    async Task LightFromTown(uint newcomer, int place, CancellationToken cancel)
    {
        using var mask = ApiMask.On();
        if ((await ApiList.UnlockParty(Run, Command.None, cancel)).Response is not UnlockPartyResponse reply)
            return;
        PlayerData.UserDungeonPartySlots.UpdateByData(reply.UserDungeonPartySlots);
        WebRequest.Instance.RemoveAPILockRequest();
        if (place == InGameContents.MAX_PARTY_ADVENTURER_NUM)
            SixLampsRunner.ShowLater();
        await PlayerData.UserDungeon.SyncFromServer(cancel);
        await PlayerData.UserAdventurer.RequestAllData(cancel);
        await (this with { Party = reply.UserDungeonPartySlots }).MoveIn(
            new() { PartySlotId = place, UserAdventurerId = newcomer }, cancel);
        NextGuest.Forget(newcomer);
    }
}
