namespace OSTREL.InGame;

/// <summary>
/// What adventurers can do changes what everybody deals. The tables behind the formulas follow first; the slots' damage
/// follows them one message later.
/// </summary>
public sealed partial class InGamePartyRunner
{
    static Updater ParameterUpdater() => Updater.Batch(
        Updater.CaseOf<UpdateSlotDPSMessage>(OnUpdateSlotDPS),
        Updater.CaseOf<UpdateAdventurerSkillEffectMessage>((world, _) => Refresh(world)),
        Updater.CaseOf<UpdateAfterLegacyItemEffectMessage>((world, _) => Refresh(world)),
        Updater.CaseOf<MultipleUpdateAfterLegacyItemEffectMessage>((world, _) => Refresh(world)),
        Updater.CaseOf<InGameSkillBoardRunner.UpdateSkillBoardEffectMessage>((world, _) => Refresh(world)),
        Updater.CaseOf<CalculationAdventurerParameterMessage>(OnCalculation),
        Updater.CaseOf<UpdateLegacyItemEffectMessage>(OnRelicChanged),
        Updater.CaseOf<MultipleUpdateLegacyItemEffectMessage>(OnRelicsChanged),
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
        return Refresh(world);
    }

    static Command Refresh(World world)
    {
        UpdateSlotsDPS(world);
        return TellOfChange(world);
    }

    /// <summary>Whoever shows what the party deals looks again.</summary>
    internal static Command TellOfChange(World world)
    {
        world.Entities.InspectFirst<LogicUpdateState>((ref state) => state.IsUpdate++);
        return Dispatch.Just<LogicUpdatedMessage>();
    }

    static Command OnCalculation(World world, CalculationAdventurerParameterMessage message)
    {
        // Whoever waits for this has a reply in his hands that nobody else can use.
        using var unlock = message.ShouldUnlockAPI
            ? Disposable.Create(WebRequest.Instance.RemoveAPILockRequest)
            : Disposable.None;
        var dungeon = Run.Of(world).DungeonId;
        world.Entities.ForEach<SlotState>((ref slot) =>
        {
            if (slot is { IsUnlock: true, IsEnbale: true, UserDungeonAdventurerId: not 0 }
                && (message.IsAllUpdate || message.UserDungeonAdventurerIds!.Contains(slot.UserDungeonAdventurerId)))
                UpdateEffectsOf(slot, world, dungeon);
        });
        AdventurerSkillEffects.UpdateTotalSlotSkillEffect();
        InGameCharacterRunner.UpdateAdventurerInterval(world);
        InGameRunner.UpdateMPState(world, SkillEffectType.max);
        world.Entities.InspectFirst<PlayerInfoUIRunner.State>(
            (ref tab) => tab.IsPrestigeRefresh++);
        return Dispatch.Just(_ => new UpdateSlotDPSMessage(message.UpdateType));
    }

    static void UpdateEffectsOf(SlotState slot, World world, uint dungeon)
    {
        var id = slot.UserDungeonAdventurerId;
        if (!InGameCharacterRunner.FindAdventurer(id, out _, out var adventurer))
        {
            Log.Error($"Nobody knows the adventurer {id} in slot {slot.Order}, so he counts for nothing.");
            Forget(slot.Order);
            return;
        }
        var born = adventurer.Adventurer!;
        var fighter = world.Entities.FirstEntity<InGameCharacterRunner.CharacterState>((_, other) => other.Id == id);
        var training = fighter.Get<InGameCharacterRunner.CharacterState>().Unwrap(state => state.ProficiencyNum, 1);
        if (MasterData.AdventurerProficiency.FindByRarityAndProficiency(born.Rarity, training) is not { } growth)
        {
            Forget(slot.Order);
            return;
        }
        var isOut = fighter.Get<StatusEffect.State>().WithDefault(default).Id != 0;
        AdventurerSkillEffects.UpdateSlotSkillEffect(slot.Order, slot.Level, born, growth, dungeon, isOut);
        AdventurerProficiencyBoosts.UpdatePartySlotBoost(slot.Order, born, growth.GrowthLegacy, isOut);
        AdventurerDungeonEffects.UpdateSlotDpsAdditive(
            slot.Order, LogicCalculations.CalculateAdventurerDpsAdditive(dungeon, born), isOut);
    }

    /// <summary>Whoever stood there before must not go on counting.</summary>
    static void Forget(int slot)
    {
        AdventurerSkillEffects.Forget(slot);
        AdventurerProficiencyBoosts.Forget(slot);
        AdventurerDungeonEffects.Forget(slot);
    }

    static Command OnRelicChanged(World world, UpdateLegacyItemEffectMessage message) =>
        message.IsSuccessful && TakeRelic(world, message.LegacyMasterDataId)
            ? Dispatch.Just(_ => new UpdateAfterLegacyItemEffectMessage(message.LegacyMasterDataId))
            : Command.None;

    static Command OnRelicsChanged(World world, MultipleUpdateLegacyItemEffectMessage message)
    {
        foreach (var relic in message.LegacyMasterDataIds)
            TakeRelic(world, relic);
        return Dispatch.Just(_ => new MultipleUpdateAfterLegacyItemEffectMessage(message.LegacyMasterDataIds));
    }

    /// <summary>False for a relic that nobody knows.</summary>
    static bool TakeRelic(World world, uint relic)
    {
        var effect = LegacyItemEffects.GetEffectType(relic);
        if (effect == SkillEffectType.nothing)
            return false;
        var dungeon = Run.Of(world).DungeonId;
        LegacyItemEffects.UpdateLegacyItemEffect(
            effect, MasterData.Dungeon.GetData(dungeon).DungeonDetailData.LegacyItemGroupId);
        return true;
    }

    static Command OnStatusesChanged(World world, PartyStatusEffectUpdateMessage message)
    {
        var isReturning = Run.Find(world).Unwrap(
            run => run.Battle.PrestigeProgress == InGameBattleRunner.PrestigeProgress.InProgress, false);
        return message.IsSuccessful && !isReturning
            ? Dispatch.Just(_ => new CalculationAdventurerParameterMessage(
                IsAllUpdate: true, UpdateType.Slot, UserDungeonAdventurerIds: null, ShouldUnlockAPI: false))
            : Command.None;
    }
}
