namespace OSTREL.InGame;

public enum CoinChangeReason
{
    GuildMasterUpdate, ActiveSkillUpdate, SlotUpdate, EnemyDefeat, GivenReward, Mimic, Prestige, Other,
}

/// <summary>The player's gold. It is only added to and taken from, and never falls below nothing.</summary>
public readonly record struct OwnedCoin
{
    readonly LargeNumber value;

    public OwnedCoin(LargeNumber initialValue) => value = LargeNumber.Max(0, initialValue);

    public LargeNumber Value => value;

    public OwnedCoin WithAdded(LargeNumber amount, CoinChangeReason reason) => amount < 0
        ? throw new ArgumentException("マイナスの量は足せません")
        : new(value + amount);

    public OwnedCoin WithSubtracted(LargeNumber amount, CoinChangeReason reason) => amount < 0
        ? throw new ArgumentException("マイナスの量は引けません")
        : new(value - amount);

    /// <summary>Sets the gold to another amount. Only a return to town may do so.</summary>
    public OwnedCoin WithNewValue(LargeNumber newValue, CoinChangeReason reason) => reason == CoinChangeReason.Prestige
        ? new(newValue)
        : throw new ArgumentException($"理由 '{reason}' では値を直接設定することはできません");
}
