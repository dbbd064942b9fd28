namespace OSTREL.InGame;

/// <summary>The guild master in this run.</summary>
public record struct PlayerState : IState
{
    const float SecondsOfPace = 3;

    /// <summary>Whoever has not struck for so long only watches.</summary>
    static readonly TimeSpan HandRests = TimeSpan.FromSeconds(15);

    public uint Level;
    public LargeNumber BaseAtk;

    /// <summary>The level as an amount.</summary>
    public LargeNumber Atk;

    public OwnedCoin Coin;
    public LargeNumber Ap;
    public int SkillPoint;
    public uint CritMultipler;
    public float CritChance;
    public uint ElevatorKey;

    /// <summary>When he last struck himself, in the time of the game.</summary>
    TimeSpan lastTap;

    /// <summary>The player's strikes a second at that time, on average over some seconds.</summary>
    float pace;

    public void FeelTap(TimeSpan now)
    {
        var gap = (now - lastTap).TotalSeconds;
        (pace, lastTap) = ((pace * (float)Math.Exp(-gap / SecondsOfPace)) + (1 / SecondsOfPace), now);
    }

    /// <summary>The player's strikes a second; 0 while he only watches.</summary>
    public readonly float PaceAt(TimeSpan now) => lastTap == default || now - lastTap > HandRests ? 0 : pace;
}

/// <summary>One of the guild master's skills; level 0 is not learned yet.</summary>
public record struct PlayerActiveSkillState(uint SkillId, uint Level) : IState;

public record struct PlayerBuffState(TeleportBuff Teleport) : IState;

/// <summary>A shortcut: how many rooms it skips, and whether it stands in this room.</summary>
public record struct TeleportBuff(int TeleportEffect, bool AppearTeleporter);

/// <summary>How the scene was entered.</summary>
public record struct StartState(DungeonEnterType EnterType) : IState
{
    /// <summary>The player comes from another place of the game, not from the title.</summary>
    public bool IsFromWithin { get; init; }

    public readonly bool IsDisableAutoNotification() =>
        EnterType is DungeonEnterType.Switch or DungeonEnterType.ReEnter;

    public readonly bool IsDisableSubTutorialAtEntrance() => EnterType != DungeonEnterType.Switch;
}

public enum DungeonEnterType { Normal, Switch, ReEnter }
