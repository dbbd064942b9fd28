namespace OSTREL.InGame;

/// <summary>Somebody comes into the party, from the dungeon or from town.</summary>
sealed class PlaceTaking(Companions party, uint newcomer)
{
    public Command Take(World world, PartyEntry entry)
    {
        var isInDungeon = Run.Find(world).TryGet(out _);
        return party.Now(entry) switch
        {
            PartyEntry.Swap(var place) => Swap(place, isInDungeon),
            PartyEntry.Light(var place) when party.Gold >= party.PriceOf(place) => Light(place, isInDungeon),
            _ => Wait(),
        };
    }

    /// <summary>In the dungeon the swap is seen at once; from town it counts for the next descent.</summary>
    Command Swap(int place, bool isInDungeon) => !isInDungeon
        ? Command.FromTask(cancel => MoveIn(place, cancel))
        : Dispatch.FromTask(async (now, cancel) =>
        {
            var isListOpen = InGameFooterRunner.IsOpen(now, FooterType.PartyInfo);
            var changed = await InGamePartyRunner.RequestUpdatePartyData(
                party.Run, [WishFor(place)], isSwapParty: true, Maybe<EntityId>.Nothing, cancel);
            // In the list whoever makes way says so himself.
            var isSeen = isListOpen && GameContext.Current.Find<Screen>() is { Windows.Count: 0 };
            if (changed.IsSuccessful && !isSeen)
                TellOfSwap(place);
            return changed;
        });

    async Task MoveIn(int place, CancellationToken cancel)
    {
        using var mask = ApiMask.On();
        var result = await ApiList.UpdateParty(party.Run, new() { UserDungeonPartySlots = [WishFor(place)] }, cancel);
        if (result.Response is not UpdatePartyResponse reply)
            return;
        PlayerData.UserDungeonPartySlots.UpdateByData(reply.UserDungeonPartySlots);
        TellOfSwap(place);
        await InGameEventRunner.CountFromTown(BeginnerMissionData.CompletionEnum.SetAdventurerToTarty, cancel);
    }

    UpdatePartyRequest.UserDungeonPartySlot WishFor(int place) =>
        new() { PartySlotId = place, UserAdventurerId = newcomer };

    void TellOfSwap(int place)
    {
        if (Array.Find(party.Party, slot => slot.SlotId == place)?.UserDungeonAdventurer?.UserAdventurerData
            is { } former)
            Tell(NextGuest.HasComeFor(newcomer) ? "PARTY_LAMP_JOINED" : "FILM_SWAPPED", former.Name);
    }

    /// <summary>Whoever comes for the lamp makes way for the newcomer, to whom it is promised.</summary>
    Command Light(int place, bool isInDungeon)
    {
        NextGuest.Promise(newcomer);
        return isInDungeon
            ? Dispatch.Just(_ => new InGamePartyRunner.SlotCoinConsumeMessage(place))
            : Command.FromTask(cancel => LightFromTown(place, cancel));
    }

    /// <summary>In town the gold is the server's, which takes the price itself.</summary>
    async Task LightFromTown(int place, CancellationToken cancel)
    {
        using var mask = ApiMask.On();
        NextGuest.Light(party.Run, place);
        SixLampsRunner.ShowOnceLit(place);
        if ((await ApiList.UnlockParty(party.Run, Command.None, cancel)).Response is not UnlockPartyResponse reply)
            return;
        PlayerData.UserDungeonPartySlots.UpdateByData(reply.UserDungeonPartySlots);
        WebRequest.Instance.RemoveAPILockRequest();
        await PlayerData.UserDungeon.SyncFromServer(cancel);
        await PlayerData.UserAdventurer.RequestAllData(cancel);
        await new PlaceTaking(party with { Party = reply.UserDungeonPartySlots }, newcomer).MoveIn(place, cancel);
        NextGuest.Forget(newcomer);
    }

    /// <summary>The newcomer waits even if the gold has come in while the player made up his mind.</summary>
    Command Wait()
    {
        NextGuest.Promise(newcomer);
        Tell("PARTY_LAMP_WAITS", Numbers.Short((double)party.PriceOf(party.Party.Length + 1)));
        return Command.None;
    }

    /// <param name="more">After the newcomer's name.</param>
    void Tell(string label, string more) => GameContext.Current.Find<Screen>()?.Tell(
        Localizer.GetStringFormat(label, PlayerData.UserAdventurer.GetData(newcomer).Name, more), "tab_party");
}
