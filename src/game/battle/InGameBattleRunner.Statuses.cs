namespace OSTREL.InGame;

/// <summary>Adventurers whom an enemy or a trap has put out of action for a while.</summary>
public sealed partial class InGameBattleRunner
{
    /// <summary>A fighter whom a boss's blow has put on the floor gets up so much sooner for each tap on him.</summary>
    internal static readonly TimeSpan Shake = TimeSpan.FromSeconds(4);

    /// <summary>Whoever lies there out of sight hears each tap on the enemy, and gets up so much sooner.</summary>
    static readonly TimeSpan Noise = TimeSpan.FromSeconds(0.5);

    /// <summary>For so long no blow strikes a fighter whom the player has woken.</summary>
    internal static readonly TimeSpan Breath = TimeSpan.FromSeconds(5);

    /// <summary>Not everybody is out of action, so the fight makes sense.</summary>
    public static bool IsAllPartyCharacterStatusEffect(World world) =>
        AnyFighter(world, static status => status.Kind == StatusEffect.Kind.None);

    public static bool IsAnyHaveStatusEffect(World world) =>
        AnyFighter(world, static status => status.Kind != StatusEffect.Kind.None);

    /// <summary>By the enemy that stands there.</summary>
    public static void CreateStatusEffect(
        World world, StatusEffect.Kind kind, uint statusId, IReadOnlyList<uint> characterIds) =>
        CreateStatusEffect(world, kind, [.. characterIds.Select(id => (id, statusId))]);

    /// <summary>A status that the tables do not know strikes nobody.</summary>
    /// <param name="culprit">The label of a name. Without it, it was the enemy.</param>
    public static void CreateStatusEffect(
        World world, StatusEffect.Kind kind, IReadOnlyList<(uint CharacterId, uint StatusId)> effects,
        string? culprit = null)
    {
        var now = GameTimer.Now;
        Wounds.Remember(effects, culprit ?? Run.Of(world).Enemy.Name);
        foreach (var (id, statusId) in effects)
        {
            if (!MasterData.AdventurerStatuses.TryGetData(statusId, out var status))
                continue;
            SetStatus(world, id, new(kind, now, now.AddSeconds(status.Duration), statusId));
            if (PlayerData.UserDungeonAdventurer.TryGetData(id, out var row))
                PlayerData.UserDungeonAdventurer.Replace(
                    row with { StatusId = statusId, StatusAt = GameTimer.ToISOFormat(now) });
        }
        TellOfStatuses(world);
    }

    /// <param name="characterIds">Null for all fighters.</param>
    public static void ClearStatusEffect(World world, IReadOnlyList<uint>? characterIds = null)
    {
        foreach (var id in characterIds ?? world.Entities.ToList<InGameCharacterRunner.CharacterState, uint>(
            fighter => fighter.Id))
            SetStatus(world, id, StatusEffect.State.New());
        TellOfStatuses(world);
    }

    /// <summary>How an adventurer is. For those who fight, the fight knows it before the server does.</summary>
    internal static StatusEffect.State StatusOf(ReadOnlyWorld world, UserDungeonAdventurerData member) =>
        world.Entities.FirstEntity<InGameCharacterRunner.CharacterState>((_, fighter) => fighter.Id == member.Id)
            .AndThen(fighter => fighter.Get<StatusEffect.State>()).WithDefaultLazy(() => new(member));

    /// <summary>Those of the adventurers who can still be struck.</summary>
    public static List<uint> CheckStatusEffectDuplication(World world, List<uint> characterIds) =>
        characterIds.FindAll(id => Fighter(world, id).Get<StatusEffect.State>()
            .Unwrap(status => status.Kind == StatusEffect.Kind.None && !IsSafe(status), false));

    static bool IsSafe(StatusEffect.State status) => status.IsShaken && GameTimer.Now < status.EndAt + Breath;

    public static List<string> GetNameByIds(World world, List<uint> characterIds) =>
    [
        .. characterIds.Select(id => Fighter(world, id).Get<InGameCharacterRunner.CharacterState>())
            .Where(fighter => fighter != Maybe<InGameCharacterRunner.CharacterState>.Nothing)
            .Select(fighter => fighter.WithDefault(default).Name),
    ];

    public static IEnumerable<StatusEffect.State> StatusesOf(World world, List<uint> characterIds) =>
        characterIds.Select(id => Fighter(world, id).Get<StatusEffect.State>().WithDefault(default));

    /// <summary>The player has tapped a fighter who lies on the floor.</summary>
    static Command OnWake(World world, WakeMessage message)
    {
        Preferences.SetInt(InGameContents.HAS_WOKEN_KEY, 1);
        Wake(world, message.CharacterId, Shake);
        return Command.None;
    }

    static void Wake(World world, uint id, TimeSpan sooner) =>
        Fighter(world, id).Inspect<StatusEffect.State>((ref status) =>
        {
            if (IsBrief(status))
                status = status with { EndAt = Later(status.EndAt - sooner, GameTimer.Now), IsShaken = true };
        });

    static DateTime Later(DateTime one, DateTime other) => one > other ? one : other;

    static Command OnWakeOthers(World world, WakeOthersMessage _)
    {
        Preferences.SetInt(InGameContents.HAS_WOKEN_KEY, 1);
        WakeOthers(world, Shake);
        return Command.None;
    }

    static void WakeOthers(World world, TimeSpan sooner)
    {
        var (entities, watched) = (world.Entities.AsReadOnly(), Run.Of(world).Battle.SelectPartyEntityId);
        foreach (var id in world.Entities.ToList<InGameCharacterRunner.CharacterState, uint>(
            fighter => PartyOf(entities, fighter) == watched ? 0 : fighter.Id))
            Wake(world, id, sooner);
    }

    internal static EntityId PartyOf(
        ReadOnlyEntityCollection entities, in InGameCharacterRunner.CharacterState fighter) =>
        entities.Get<InGamePartyRunner.SlotState>(fighter.SlotEntityId).WithDefault(default).PartyEntityId;

    /// <summary>Who lies on the floor for a boss's blow gets up to see him fall.</summary>
    public static void LetEverybodyUp(World world) =>
        world.Entities.ForEach<InGameCharacterRunner.CharacterState, StatusEffect.State>((ref _, ref status) =>
        {
            if (IsBrief(status))
                status = status with { EndAt = GameTimer.Now };
        });

    /// <summary>A boss's blow, after which he gets up by himself before the fight is over.</summary>
    internal static bool IsBrief(StatusEffect.State status) =>
        status.Id != 0 && !Recovery.IsNeeded((status.EndAt - status.CreateAt).TotalSeconds);

    internal static bool IsAnybodyOut(ReadOnlyWorld world) =>
        world.Entities.Any<StatusEffect.State>(static status => status.IsOn);

    /// <summary>Somebody lies on the floor whom a few taps wake.</summary>
    internal static bool IsAnybodyDazed(ReadOnlyWorld world) =>
        world.Entities.Any<StatusEffect.State>(static status => status.IsOn && IsBrief(status));

    /// <summary>How long a fighter still lies on the floor after a boss's blow. 0 for everybody else.</summary>
    internal static float SecondsOfDaze(ReadOnlyWorld world, uint id) =>
        world.Entities.FirstEntity<InGameCharacterRunner.CharacterState>((_, fighter) => fighter.Id == id)
            .AndThen(fighter => fighter.Get<StatusEffect.State>()).TryGet(out var status) && IsBrief(status)
            ? SecondsLeft(status)
            : 0;

    /// <summary>Rounded to tenths.</summary>
    internal static float SecondsLeft(StatusEffect.State status) =>
        MathF.Round((float)(status.EndAt - GameTimer.Now).TotalSeconds, 1);

    /// <summary>While the fight stands still, nobody gets up who is out for a few seconds of it.</summary>
    static void HoldDown(World world)
    {
        var passed = TimeSpan.FromSeconds(Frames.Current.DeltaTime);
        world.Entities.ForEach<InGameCharacterRunner.CharacterState, StatusEffect.State>((ref _, ref status) =>
        {
            if (IsBrief(status))
                status = status with { CreateAt = status.CreateAt + passed, EndAt = status.EndAt + passed };
        });
    }

    /// <summary>Who has suffered long enough fights again.</summary>
    static void UpdateStatusEffectState(World world)
    {
        if (!AnyFighter(world, static status => status is { Id: not 0, IsOn: false }))
            return;
        world.Entities.ForEach<InGameCharacterRunner.CharacterState, StatusEffect.State>((ref fighter, ref status) =>
        {
            if (status is { Id: not 0, IsOn: false })
                SetStatus(world, fighter.Id, status with { Id = 0, Kind = StatusEffect.Kind.None });
        });
        TellOfStatuses(world);
    }

    /// <summary>The status from which a fighter suffers at this moment; 0 for none.</summary>
    internal static uint SufferingOf(World world, uint id) =>
        Fighter(world, id).Get<StatusEffect.State>().Unwrap(status => status.IsOn ? status.Id : 0, 0u);

    static void SetStatus(World world, uint id, StatusEffect.State status)
    {
        // With the old row he would lie down again at the next change of the party.
        if (status.Id == 0 && PlayerData.UserDungeonAdventurer.TryGetData(id, out var row) && row.StatusId > 0)
            PlayerData.UserDungeonAdventurer.Replace(row with { StatusId = null });
        Fighter(world, id).Inspect<StatusEffect.State>((ref state) => state = status);
        world.Entities.ForEach<InGameBattleRenderRunner.CharacterRenderState>((ref seen) =>
        {
            if (seen.Id == id)
                seen.StateId = status.Id;
        });
    }

    static void TellOfStatuses(World world) =>
        world.Entities.InspectFirst<StatusEffect.EventState>((ref state) => state.UpdateEvent++);

    static Maybe<Entity> Fighter(World world, uint id) =>
        world.Entities.FirstEntity<InGameCharacterRunner.CharacterState>((_, fighter) => fighter.Id == id);

    static bool AnyFighter(World world, Func<StatusEffect.State, bool> condition) => world.Entities.Any(condition);
}
