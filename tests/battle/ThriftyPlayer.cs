using Balance;
using OSTREL.InGame;

namespace Tests;

/// <summary>Looks after a run as the balance tool thinks a player does, with the messages that buttons send.</summary>
sealed class ThriftyPlayer
{
    const double Patience = 45, Caution = 0.85;

    readonly RunStage stage;
    readonly GameContext plans;
    readonly Guild guild;
    LargeNumber wanted;

    public ThriftyPlayer(RunStage stage)
    {
        this.stage = stage;
        // Plans must not change what the run counts with.
        var game = GameContext.Current;
        GameContext.Current = plans = new();
        MasterContent.Load();
        guild = new Guild();
        GameContext.Current = game;
    }

    public void Earn(LargeNumber gold) => stage.Change((ref PlayerState player) =>
        player.Coin = player.Coin.WithAdded(gold, CoinChangeReason.GivenReward));

    /// <summary>Buys what is worth it, and calls back a boss who can be beaten now.</summary>
    public void Look()
    {
        if (stage.Look<PlayerState>().Coin.Value >= wanted)
            Shop();
        if (stage.Look<RoomInfoState>().IsSwitchEnemy && CanBeatBoss(isEverybodyWell: false))
            stage.Send(new InGameStageRunner.OnSwitchEnemyClickMessage(IsOn: true));
    }

    /// <summary>The boss has won, and would win again if all were well.</summary>
    public bool IsStuck => stage.Look<RoomInfoState>().IsSwitchEnemy && !CanBeatBoss(isEverybodyWell: true);

    bool CanBeatBoss(bool isEverybodyWell) =>
        stage.Rules.EnemyHp(Room, true) / BossDamage(isEverybodyWell)
            < BossFight.SecondsOfParty(
                BossFight.BossOf((int)(double)Room), Pace.BossSeconds,
                stage.Read(world => InGameEnemyRunner.FormationOf(world.Entities))) * Caution;

    /// <summary>
    /// What the party deals a second. Who is stunned or lost does not count, unless all are thought well.
    /// </summary>
    LargeNumber BossDamage(bool isEverybodyWell) => stage.Read(world =>
    {
        var rules = Rules.Of(world);
        LargeNumber sum = 0;
        world.Entities.ForEach((
            InGameCharacterRunner.CharacterState fighter, InGameCharacterRunner.AttackState attack,
            StatusEffect.State status) =>
        {
            if (isEverybodyWell || status.Kind == StatusEffect.Kind.None)
                sum += Strikes.Of(rules, fighter, attack, world.Entities) / attack.Interval;
        });
        return sum * Pace.AverageFactor(rules, isBoss: true);
    });

    public LargeNumber Room => FloorInfoData.CalculateCurrentRoom(
        stage.Look<FloorInfoState>().Floor, stage.Look<RoomInfoState>().RoomIndexInFloor);

    /// <summary>Lets the player think with the rules of the game.</summary>
    public T Plan<T>(Func<Guild, T> think)
    {
        var game = GameContext.Current;
        GameContext.Current = plans;
        try
        {
            return think(guild);
        }
        finally
        {
            GameContext.Current = game;
        }
    }

    /// <summary>Gold and levels have stayed in the dungeon.</summary>
    public void StartJourney()
    {
        wanted = 0;
        Plan(guild =>
        {
            guild.StartRun();
            return guild;
        });
    }

    void Shop()
    {
        var (gold, room) = (stage.Look<PlayerState>().Coin.Value, Room);
        wanted = Plan(guild =>
        {
            var hp = guild.Rules.EnemyHp(room, false);
            var drop = guild.Rules.MonsterGoldDrop(guild.Rules.BaseGoldOf(room));
            guild.Gold = gold;
            return guild.Shop(LargeNumber.Max(drop, 1) / Pace.SecondsFor(hp, guild.MonsterDamage), taps: 0, Patience);
        });
        for (var order = 1; order <= guild.SlotLevels.Length; order++)
            Raise(order, guild.SlotLevels[order - 1]);
    }

    void Raise(int order, int level)
    {
        if (level == 0)
            return;
        if (!Slot(order).IsUnlock)
        {
            Buy(order);
            stage.PlayUntil(() => Slot(order).IsUnlock);
        }
        if (!Slot(order).IsEnbale)
            Buy(order);
        var missing = level - Slot(order).Level;
        if (missing > 0)
            Buy(order, (int)(double)missing);
    }

    void Buy(int order, int levels = 1)
    {
        Preferences.SetInt(InGameContents.BUYCOUNT_PARTYINFO_KEY, levels);
        stage.Send(new InGamePartyRunner.SlotCoinConsumeMessage(order));
        stage.Step(2);
    }

    InGamePartyRunner.SlotState Slot(int order) => stage.Read(world => world.Entities
        .First<InGamePartyRunner.SlotState>((_, slot) => slot.Order == order).WithDefault(default));
}
