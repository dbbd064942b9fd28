using Newtonsoft.Json;
using OSTREL.Common;
using OSTREL.Database.Master;

namespace OSTREL.Database;

/// <summary>An adventurer of the player.</summary>
public sealed record UserAdventurerData : DataBankItem
{
    static readonly TimeSpan TimeToArrive = TimeSpan.FromMinutes(10);

    [JsonProperty("name")] public string Name { get; init; } = "";
    [JsonProperty("introduction_num")] public int introductionNum { get; init; }
    [JsonProperty("proficiency_num")] public int ProficiencyNum { get; init; }
    [JsonProperty("proficiency_experience")] public int ProficiencyExperience { get; init; }
    [JsonProperty("alchemical_power")] public float AlchemicalPower { get; init; }
    [JsonProperty("mining_power")] public float LastUpdatedMiningPower { get; init; }
    [JsonProperty("last_updated_mining_power_at")] public DateTime? LastUpdatedMiningPowerAt { get; init; }
    [JsonProperty("joined_at", DefaultValueHandling = DefaultValueHandling.Ignore)]
    public DateTime? JoinedAt { get; init; }
    [JsonProperty("adventurer")] public AdventurerData? Adventurer { get; init; }

    /// <summary>Whether the adventurer is for sale on the market. Some lists still show him, barred.</summary>
    [JsonProperty("is_on_market", DefaultValueHandling = DefaultValueHandling.Ignore)]
    public bool IsOnMarket { get; init; }

    /// <summary>Whether the adventurer joined the guild, or came into a party, only a few minutes ago.</summary>
    [JsonIgnore] public bool HasJustCome => GameTimer.Now - JoinedAt < TimeToArrive;

    [JsonIgnore] public float MiningPower => MiningPowerAfterHeal();

    /// <summary>The stored power and whatever has come back since. More than the limit stays as it is.</summary>
    public float MiningPowerAfterHeal()
    {
        var limit = AutoHealLimit();
        if (LastUpdatedMiningPower >= limit)
            return LastUpdatedMiningPower;

        var amount = (int)MasterData.GameFloatSetting.GetDataByLabel("MINING_POWER_HEAL_AMOUNT");
        return (float)Math.Min(limit, LastUpdatedMiningPower + Math.Floor(MinutesPassed / HealInterval) * amount);
    }

    /// <summary>The adventurer with so much stamina from now on. His wait for the next point still counts.</summary>
    public UserAdventurerData WithMiningPower(float power) => this with
    {
        LastUpdatedMiningPower = power,
        LastUpdatedMiningPowerAt =
            GameTimer.Now.AddMinutes(HasReachedAutoHealLimit() ? 0 : -MinutesPassed % HealInterval),
    };

    public bool HasReachedAutoHealLimit() => MiningPowerAfterHeal() >= AutoHealLimit();

    /// <summary>How many introductions are left.</summary>
    public int GetIntroductionNum() =>
        Adventurer?.GetIsMatingType() == true ? AdventurerData.MatingCount - introductionNum : 0;

    public bool GetCanMating() => Adventurer is { } born && !born.isTutorialChara() && GetIntroductionNum() > 0;

    public string GetUIProficiencyNum() =>
        ProficiencyNum == MasterData.GameIntSetting.GetDataByLabel("MINUS_ADVENTURER_PROFICIENCY")
            ? "1"
            : $"{ProficiencyNum}";

    double MinutesPassed =>
        LastUpdatedMiningPowerAt is { } since ? Math.Max(0, (GameTimer.Now - since).TotalMinutes) : 0;

    static int HealInterval =>
        (int)MasterData.GameFloatSetting.GetDataByLabel("MINING_POWER_HEAL_INTERVAL_MINUTES");

    int AutoHealLimit() => (int)Math.Min(
        MasterData.GameFloatSetting.GetDataByLabel("MINING_POWER_HEAL_MAX"), Adventurer!.GetMaxMiningPower());
}

public sealed class UserAdventurerDataBank : DataBank<UserAdventurerData>;
