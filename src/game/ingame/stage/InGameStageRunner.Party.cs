namespace OSTREL.InGame;

/// <summary>
/// Lets the player choose which party he watches. The button offers the next party with somebody in it, or first one
/// that has been put to sleep, and rests until that party stands in the room.
/// </summary>
public sealed partial class InGameStageRunner
{
    static readonly TimeSpan RestAfterChange = TimeSpan.FromSeconds(1);

    /// <summary>There while another party is on its way.</summary>
    public record struct PartyChangeState : IState;

    readonly record struct PartyChangedMessage : IMessage;

    static Updater PartyUpdater() => Updater.Batch(
        Updater.CaseOf<OnPartyChangeMessage>(OnPartyChange),
        Updater.CaseOf<PartyChangedMessage>(OnPartyChanged),
        Updater.CaseOf<InGameBattleRenderRunner.ChangePartySpawnedMessage>((_, _) =>
            Dispatch.Delay(RestAfterChange, _ => new PartyChangedMessage())),
        Updater.CaseOf<InGamePrestigeRunner.PartyRenderUpdatedMessage>(OnReturned));

    static OnPartyChangeMessage OnPartyChangeClick(ReadOnlyWorld world) =>
        PartyWith(OtherParty(world.Entities).Number, world.Entities);

    /// <summary>The party to which the button leads, or 0, and for how long somebody there still sleeps.</summary>
    internal static (int Number, int SecondsAsleep) OtherParty(ReadOnlyEntityCollection entities)
    {
        if (SleepersElsewhere(entities) is { Number: > 0 } sleepers)
            return sleepers;
        var offered = PartiesWithFighters(entities);
        var now = NumberOfWatchedParty(entities);
        for (var number = now % 32 + 1; number != now; number = number % 32 + 1)
            if ((offered & 1u << (number - 1)) != 0)
                return (number, 0);
        return default;
    }

    static Command OnPartyChange(World world, OnPartyChangeMessage message)
    {
        if (!message.ChangeParty || world.Entities.Count<PartyChangeState>() > 0)
            return Command.None;
        world.CreateEntity(new PartyChangeState());
        return Dispatch.Just(_ => new InGameBattleRunner.SelectPartyMessage(
            IsFirst: false, IsChangeParty: true, message.PartyEntityId));
    }

    static Command OnPartyChanged(World world, PartyChangedMessage _)
    {
        world.Entities.WithAll<PartyChangeState>().ForEachEntity(entity => entity.Destroy());
        return Command.None;
    }

    /// <summary>A new run begins with the first party.</summary>
    static Command OnReturned(World world, InGamePrestigeRunner.PartyRenderUpdatedMessage _) =>
        NumberOfWatchedParty(world.Entities) == 1
            ? Command.None
            : Dispatch.Just(now => PartyWith(1, now.Entities));

    static OnPartyChangeMessage PartyWith(int number, ReadOnlyEntityCollection entities) =>
        entities.FirstEntity<InGamePartyRunner.PartyState>((_, party) => party.Order == number).TryGet(out var party)
            ? new(ChangeParty: true, party.Id)
            : new(ChangeParty: false, EntityId.None);

    /// <summary>The party that the player watched before he looked elsewhere, if anybody of it still fights.</summary>
    internal static EntityId? WatchedBefore(ReadOnlyEntityCollection entities) =>
        entities.First<FightBookmark>().TryGet(out var mark) && mark.Party > 0
        && (PartiesWithFighters(entities) & 1u << (mark.Party - 1)) != 0
        && PartyWith(mark.Party, entities) is { ChangeParty: true, PartyEntityId: var party }
            ? party
            : null;

    /// <summary>
    /// Their party, or 0, and how long the last of them sleeps. Nobody can tap them: only the party that the player
    /// watches is in the picture.
    /// </summary>
    static (int Number, int Seconds) SleepersElsewhere(ReadOnlyEntityCollection entities)
    {
        var (last, watched) = ((Seconds: 0f, Party: 0), NumberOfWatchedParty(entities));
        entities.ForEach<InGameCharacterRunner.CharacterState, StatusEffect.State>((fighter, status) =>
        {
            if (InGameBattleRunner.IsBrief(status) && InGameBattleRunner.SecondsLeft(status) is var seconds
                && seconds > last.Seconds
                && entities.Get<InGamePartyRunner.PartyState>(InGameBattleRunner.PartyOf(entities, fighter))
                    .Unwrap(known => known.Order, watched) is var party
                && party != watched)
                last = (seconds, party);
        });
        return (last.Party, (int)MathF.Ceiling(last.Seconds));
    }

    /// <summary>One bit for each party; the first is the lowest.</summary>
    internal static uint PartiesWithFighters(ReadOnlyEntityCollection entities) =>
        entities.Fold<InGamePartyRunner.SlotState, uint>(static (parties, slot) =>
            slot.IsEnbale ? parties | 1u << (new PartyPlace(slot.Order).Party - 1) : parties, 0);

    internal static int NumberOfWatchedParty(ReadOnlyEntityCollection entities)
    {
        var watched = entities.First<InGameBattleRunner.State>()
            .Unwrap(battle => battle.SelectPartyEntityId, EntityId.None);
        return entities.Get<InGamePartyRunner.PartyState>(watched).Unwrap(party => party.Order, 1);
    }
}
