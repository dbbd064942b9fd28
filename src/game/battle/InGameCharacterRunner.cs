using System.Diagnostics.CodeAnalysis;
using static OSTREL.InGame.InGameBattleRenderRunner;

namespace OSTREL.InGame;

/// <summary>
/// The adventurers in all lit slots of all parties. Each strikes whenever his time has come; those of the watched party
/// can also be seen.
/// </summary>
public sealed partial class InGameCharacterRunner : IInGameRunner
{
    public InGameOrder Order => InGameOrder.Character;

    public Updater GetUpdater() => Updater.Batch(
        Updater.CaseOf<InGameRunner.UpdateMessage>(OnUpdate), Updater.CaseOf<ChangePartyMessage>(OnChangeParty),
        Updater.CaseOf<GenerationMessage>(OnGeneration), Updater.CaseOf<GenerationsMessage>(OnGenerations),
        Updater.CaseOf<DestroyMessage>(OnDestroy),
        Updater.CaseOf<CharaAndRenderCharaDestroyedMessage>(OnCharaAndRenderCharaDestroyed),
        Updater.CaseOf<SwapCharacterMessage>(OnSwapCharacter),
        Updater.CaseOf<SwapedCharacterMessage>(OnSwapedCharacter));

    /// <summary>Somebody or something has made all faster or slower.</summary>
    public static void UpdateAdventurerInterval(World world)
    {
        var coefficient = IntervalCoefficient(world);
        world.Entities.ForEach<AttackState>((ref attack) =>
            attack.Interval = Rules.Of(world).AttackInterval(attack.BaseInterval, coefficient));
    }

    public static LargeNumber AttackDamage(LargeNumber dps, float Interval) => dps * Interval;

    /// <param name="id">Of an adventurer's row in this dungeon.</param>
    internal static bool FindAdventurer(
        uint id, [NotNullWhen(true)] out UserDungeonAdventurerData? row,
        [NotNullWhen(true)] out UserAdventurerData? adventurer)
    {
        adventurer = null;
        return PlayerData.UserDungeonAdventurer.TryGetData(id, out row)
            && PlayerData.UserAdventurer.TryGetData(row.UserAdventurerId, out adventurer)
            && adventurer.Adventurer is not null;
    }

    static Command OnUpdate(World world, InGameRunner.UpdateMessage message)
    {
        if (!Run.IsInProgress(world) || Run.Of(world).Enemy is not { Spawned: true, Hp: var health } || health <= 0)
            return Command.None;

        List<uint>? strikers = null;
        world.Entities.ForEach<CharacterState, AttackState, StatusEffect.State>((ref fighter, ref attack, ref status) =>
        {
            if (status.Kind == StatusEffect.Kind.Incapacitate)
            {
                attack.ResetTimeCounter();
                return;
            }
            attack.AddTimeCounter(message.Dt);
            if (attack.IsAutoAttack)
            {
                (strikers ??= []).Add(fighter.Id);
                attack.ResetTimeCounter();
            }
            if (attack.IsAutoAttackAnim)
                RaiseWeapon(world, fighter.Id);
        });
        return strikers is null ? Command.None : Dispatch.Just(_ => new AutoAttackMessage(strikers));
    }

    static void RaiseWeapon(World world, uint id) => world.Entities.ForEach<CharacterRenderState>((ref seen) =>
        seen.IsAutoAttackAnimTrigger |= seen.Id == id);

    static Command OnChangeParty(World world, ChangePartyMessage message)
    {
        var places = new List<Place>();
        world.Entities.ForEachEntity<InGamePartyRunner.SlotState>((entity, ref slot) =>
        {
            if (slot is { UserDungeonAdventurerId: not 0, IsUnlock: true, IsEnbale: true })
                places.Add(new(
                    slot.UserDungeonAdventurerId, entity.Id, slot.Order, slot.PartyEntityId == message.EntityId));
        });
        if (places.Count == 0)
            Log.Error("No slot with a burning lamp holds an adventurer, so nobody fights.");
        // Those who could be seen start anew when their party is watched again.
        var seen = message.IsChangeParty
            ? world.Entities.ToList<CharacterRenderState, uint>(fighter => fighter.Id)
            : [];
        var generation = Dispatch.Just(_ => new GenerationsMessage(message.IsFirst, places, message.IsChangeParty));
        return seen.Count == 0
            ? generation
            : Command.Batch(
                Dispatch.Just(_ => new DestroyMessage(IsPrestigeKill: false, seen, Command.None)), generation);
    }

    static Command OnGeneration(World world, GenerationMessage message)
    {
        // Whoever draws him decides whether he can be seen: the player may be changing the party.
        var look = Enlist(world, new(message.Id, message.SlotEntityId, message.SlotOrder, IsSelectParty: true));
        return Command.Batch(
            Dispatch.Just<InGamePartyRunner.CalculationAdventurerParameterMessage>(),
            look.TryGet(out var seen)
                ? Dispatch.Just(_ => new CreateCharacterRenderMessage(seen, message.IsNew))
                : Command.None);
    }

    static Command OnGenerations(World world, GenerationsMessage message)
    {
        var looks = PlaceAll(world, message.CharaDataMap);
        return Command.Batch(
            message.IsFirst
                ? Dispatch.Just<InGamePartyRunner.CalculationAdventurerParameterMessage>()
                : Command.None,
            Dispatch.Just(_ => new CreateCharacterRendersMessage(message.IsFirst, looks, message.IsChangeParty)));
    }

    static Command OnDestroy(World world, DestroyMessage message)
    {
        world.Entities.ForEachEntity<CharacterState>((entity, ref fighter) =>
        {
            if (message.CharacterIds.Contains(fighter.Id))
                entity.Destroy();
        });
        return Command.Batch(
            message.CharacterIds.Count > 0
                ? Dispatch.Just(_ => new DestroyCharacterRenderMessage(message.IsPrestigeKill, message.CharacterIds))
                : Dispatch.Just(_ => new CharaAndRenderCharaDestroyedMessage(message.IsPrestigeKill)),
            message.Command ?? Command.None);
    }

    /// <summary>The fighters of the last run are gone, so its last enemy may go too.</summary>
    static Command OnCharaAndRenderCharaDestroyed(World world, CharaAndRenderCharaDestroyedMessage message)
    {
        if (!message.IsPrestigeKill)
            return Command.None;
        world.Entities.InspectFirst<InGameBattleRunner.State>(
            (ref battle) => battle.PrestigeProgress = InGameBattleRunner.PrestigeProgress.Complete);
        return Command.Batch(
            Dispatch.Just<InGamePrestigeRunner.PartyRenderUpdatedMessage>(),
            Dispatch.Just(_ => new InGameEnemyRunner.DeathCompulsoryMessage(IsPrestigeKill: true)),
            Dispatch.Just<InGamePartyRunner.CalculationAdventurerParameterMessage>());
    }

    static Command OnSwapCharacter(World world, SwapCharacterMessage message)
    {
        var moved = new List<uint>();
        foreach (var place in message.SwapCharacterData)
        {
            Find(world, place.Id).Inspect<CharacterState>((ref fighter) => fighter.SlotEntityId = place.SlotEntityId);
            if (world.Entities.Any<CharacterRenderState>(seen => seen.Id == place.Id))
                moved.Add(place.Id);
        }
        var looks = PlaceAll(world, message.SwapCharacterData);
        return Dispatch.Just(_ => new CharacterRenderUpdateMessage(
            moved, looks, IsChangeParty: true, message.UserDungeonPartySlots));
    }

    static Command OnSwapedCharacter(World world, SwapedCharacterMessage message)
    {
        var newcomers = message.UserDungeonPartySlots
            .Select(place => PlayerData.UserDungeonAdventurer.GetAll()
                .FirstOrDefault(row => row.UserAdventurerId == place.UserAdventurerId))
            .OfType<UserDungeonAdventurerData>().Select(row => row.Id).ToList();
        world.Entities.InspectFirst<PartyInfoUIRunner.State>((ref tab) => tab.UpdateUserAdventuerIds =
        [
            .. PlayerData.UserDungeonPartySlots.GetAll().Select(slot => slot.UserDungeonAdventurer)
                .OfType<UserDungeonAdventurerData>().Select(row => row.UserAdventurerId),
        ]);
        return Command.Batch(
            Dispatch.Just(_ => new PartyInfoUIRunner.FooterUILoadingActiveMessage(IsActive: false)),
            Dispatch.Just(_ => new InGamePartyRunner.CalculationAdventurerParameterMessage(
                InGamePartyRunner.UpdateType.Slot, ShouldUnlockAPI: true)));
    }

    /// <summary>Lets all of them fight. Returns the looks of those whom the player sees.</summary>
    static List<Look> PlaceAll(World world, List<Place> places)
    {
        var looks = new List<Look>();
        foreach (var place in places)
            if (Enlist(world, place).TryGet(out var look) && place.IsSelectParty)
                looks.Add(look);
        return looks;
    }

    /// <summary>Makes a fighter of an adventurer, unless he is one already. Nothing when nobody knows him.</summary>
    static Maybe<Look> Enlist(World world, Place place)
    {
        if (!FindAdventurer(place.Id, out var row, out var adventurer))
        {
            Log.Error($"Nobody knows the adventurer {place.Id} in slot {place.SlotOrder}, so he cannot fight.");
            return default;
        }
        if (Find(world, place.Id) == Maybe<Entity>.Nothing)
            CharaCreate(world, adventurer, row.Id, place.SlotEntityId, new(row));
        return new Look(
            place.Id, adventurer.Adventurer!.GetRaceIndex, place.SlotOrder, new(adventurer.Adventurer));
    }

    static void CharaCreate(
        World world, UserAdventurerData data, uint id, EntityId slotEntityId, StatusEffect.State status)
    {
        var born = data.Adventurer!;
        world.CreateEntity(
            new CharacterState(
                id, data.Id, data.ProficiencyNum, data.Name, born.GetRaceIndex, born.GetJobIndex,
                AdventurerType.GetAlignmentType(born.Alignment), slotEntityId),
            new AttackState
            {
                DpsBase = AdventurerGrowth.CalcCharacterDps(born.Rarity, data.ProficiencyNum, born.Dps),
                BaseInterval = born.AttackInterval,
                Interval = Rules.Of(world).AttackInterval(born.AttackInterval, IntervalCoefficient(world)),
            },
            status);
    }

    static Maybe<Entity> Find(World world, uint id) =>
        world.Entities.FirstEntity<CharacterState>((_, fighter) => fighter.Id == id);

    static float IntervalCoefficient(World world) => MasterData.Dungeon
        .GetData(Run.Of(world).DungeonId)
        .AttackIntervalAdjustCoefficient;
}
