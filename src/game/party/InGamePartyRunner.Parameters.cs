namespace OSTREL.InGame;

/// <summary>
/// Works out anew what the party deals when an adventurer changes. The run's rules follow at once; views hear of it one
/// message later.
/// </summary>
public sealed partial class InGamePartyRunner
{
    static Updater ParameterUpdater() => Updater.Batch(
        Updater.CaseOf<UpdateSlotDPSMessage>(OnUpdateSlotDPS),
        Updater.CaseOf<UpdateAfterLegacyItemEffectMessage>((world, _) => TellOfChange(world)),
        Updater.CaseOf<InGameSkillBoardRunner.UpdateSkillBoardEffectMessage>((world, _) => TellOfChange(world)),
        Updater.CaseOf<CalculationAdventurerParameterMessage>(OnCalculation),
        Updater.CaseOf<UpdateLegacyItemEffectMessage>(OnRelicChanged),
        Updater.CaseOf<PartyStatusEffectUpdateMessage>(OnStatusesChanged));

    /// <summary>Slots that are not the player's keep the value of their first level.</summary>
    public static void UpdateSlotsDPS(World world)
    {
        var rules = Rules.Of(world);
        world.Entities.ForEach((ref SlotState slot, ref SlotParameterState parameters) =>
        {
            if (slot.IsUnlock)
                parameters.DPS = parameters.DpsAt(rules, slot.Level, slot.Order);
        });
    }

    static Command OnUpdateSlotDPS(World world, UpdateSlotDPSMessage message)
    {
        if (message.UpdateType == UpdateType.UpdateSkillBoard)
            ApiMask.Off();
        world.Entities.InspectFirst<PartyInfoUIRunner.State>((ref tab) =>
        {
            tab.IsUpdate |= message.UpdateType == UpdateType.Slot;
            tab.IsDungeonUpdateLevelChange |= message.UpdateType == UpdateType.UpdateDungeon;
        });
        return TellOfChange(world);
    }

    /// <summary>Tells all views of the party's damage to look again.</summary>
    internal static Command TellOfChange(World world)
    {
        world.Entities.InspectFirst<LogicUpdateState>((ref state) => state.IsUpdate++);
        return Dispatch.Just<LogicUpdatedMessage>();
    }

    static Command OnCalculation(World world, CalculationAdventurerParameterMessage message)
    {
        // The reply of a locking call has led here, and later calls go on afterwards.
        using var unlock = message.ShouldUnlockAPI ? WebRequest.TakeOver() : Disposable.None;
        world.Set(WithFighters(Rules.Of(world), world));
        InGameRunner.UpdateMPState(world);
        world.Entities.InspectFirst<PlayerInfoUIRunner.State>(
            (ref tab) => tab.IsPrestigeRefresh++);
        return Dispatch.Just(_ => new UpdateSlotDPSMessage(message.UpdateType));
    }

    /// <summary>The rules with the skills of all who fight. Whoever suffers from a status lends none.</summary>
    /// <param name="changed">Somebody as he might be. All others count as they are.</param>
    /// <param name="areAllWell">As if nobody suffered.</param>
    internal static Rules WithFighters(
        Rules rules, ReadOnlyWorld world, UserAdventurerData? changed = null, bool areAllWell = false)
    {
        var fighters = new List<Fighter>();
        world.Entities.ForEach<SlotState>(slot =>
        {
            var id = slot.UserDungeonAdventurerId;
            if (slot is not { IsUnlock: true, IsEnbale: true } || id == 0)
                return;
            if (!InGameCharacterRunner.FindAdventurer(id, out var member, out var adventurer))
                Log.Error($"Nobody knows the adventurer {id} in slot {slot.Order}, so he counts for nothing.");
            else if (areAllWell || InGameBattleRunner.StatusOf(world, member).Id == 0)
                fighters.Add(new(adventurer.Id == changed?.Id ? changed : adventurer, slot.Level));
        });
        return rules.WithParty(fighters, Run.DungeonOf(world));
    }

    static Command OnRelicChanged(World world, UpdateLegacyItemEffectMessage message)
    {
        if (!message.IsSuccessful)
            return Command.None;
        world.Set(Rules.Of(world).WithBelongings(Run.Of(world).DungeonId));
        return Dispatch.Just(_ => new UpdateAfterLegacyItemEffectMessage(message.LegacyMasterDataId));
    }

    static Command OnStatusesChanged(World world, PartyStatusEffectUpdateMessage message)
    {
        var isReturning = Run.Find(world).Unwrap(
            run => run.Battle.PrestigeProgress == InGameBattleRunner.PrestigeProgress.InProgress, false);
        return message.IsSuccessful && !isReturning
            ? Dispatch.Just(_ => new CalculationAdventurerParameterMessage(UpdateType.Slot))
            : Command.None;
    }
}
