namespace OSTREL.InGame;

/// <summary>
/// What everybody in the dungeon reads of the run that is played. It is there as soon as the server has told of it, and
/// until then and in town there is none: who plays there too asks <see cref="Find"/>.
/// </summary>
public readonly struct Run
{
    readonly ReadOnlyEntityCollection entities;

    Run(ReadOnlyEntityCollection entities) => this.entities = entities;

    public static Run Of(ReadOnlyWorld world) => new(world.Entities);
    public static Run Of(ReadOnlyEntityCollection entities) => new(entities);

    public static Maybe<Run> Find(ReadOnlyWorld world) => Find(world.Entities);

    /// <summary>The dungeon in which the player is, 0 in town.</summary>
    public static uint DungeonOf(ReadOnlyWorld world) => Find(world).Unwrap(run => run.DungeonId, 0u);

    /// <summary>The <see cref="Id"/> of the run that is played, 0 in town.</summary>
    public static uint IdOf(ReadOnlyWorld world) => Find(world).Unwrap(run => run.Id, 0u);

    public static bool IsInProgress(ReadOnlyWorld world) => Find(world).Unwrap(run => run.Battle.IsInProgress, false);

    public InGameBattleRunner.State Battle => Get<InGameBattleRunner.State>();
    public PlayerState Player => Get<PlayerState>();
    public EnemyState Enemy => Get<EnemyState>();
    public FloorInfoState Floor => Get<FloorInfoState>();
    public RoomInfoState Room => Get<RoomInfoState>();
    public MpState Mp => Get<MpState>();
    public TeleportBuff Teleport => Get<PlayerBuffState>().Teleport;
    public EnemyAttackState EnemyAttack => Get<EnemyAttackState>();
    public SplashAttackState Splash => Get<SplashAttackState>();
    public InGameEnemyRunner.TimerState BossTimer => Get<InGameEnemyRunner.TimerState>();

    /// <summary>What the server will hear of this room's fight.</summary>
    public InGameStageRunner.AdvanceState LastFight => Get<InGameStageRunner.AdvanceState>();
    public Evidence Evidence => LastFight.Evidence;

    /// <summary>The number under which the server keeps it.</summary>
    public uint Id => Battle.UserDungeonId;

    public uint DungeonId => Battle.DungeonId;
    public LargeNumber Gold => Player.Coin.Value;

    /// <summary>
    /// The player has returned to town from this dungeon before. For all dungeons together there is
    /// <see cref="Town.TownDoors.HasEverReturned"/>.
    /// </summary>
    public bool HasReturned => Floor.PrestigeNum > 0;

    /// <summary>The room, counted through all floors.</summary>
    public LargeNumber RoomTotal => FloorInfoData.CalculateCurrentRoom(Floor.Floor, Room.RoomIndexInFloor);

    static Maybe<Run> Find(ReadOnlyEntityCollection entities) =>
        entities.First<InGameBattleRunner.State>().TryGet(out _) ? new Run(entities) : Maybe.Nothing;

    S Get<S>() where S : struct, IState => entities.First<S>().TryGet(out var state)
        ? state
        : throw new InvalidOperationException($"{typeof(S).FullName} is asked for, and no run is being played.");
}
