using Newtonsoft.Json;

namespace OSTREL.Database.Master;

public sealed record MonsterData : DataBankItem
{
    [JsonProperty("name")] public string Name { get; init; } = "";
    [JsonProperty("design")] public int Design { get; init; }
    [JsonProperty("atk_trigger")] public int AtkTrigger { get; init; }
    [JsonProperty("atk_limit")] public int AtkLimit { get; init; }
    [JsonProperty("atk_rate1")] public int AtkRate1 { get; init; }
    [JsonProperty("atk_rate2")] public int AtkRate2 { get; init; }
    [JsonProperty("monster_attack_pattern1_id")] public uint AttackPattern1Id { get; init; }
    [JsonProperty("monster_attack_pattern2_id")] public uint AttackPattern2Id { get; init; }
}
