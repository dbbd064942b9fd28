using Loomwork;
using Newtonsoft.Json;
using OSTREL.Database.Master;

namespace OSTREL.Api;

/// <summary>The mimic that turned up, if any, and the skills that came with it.</summary>
public sealed record MimicDrawResponse
{
    [JsonProperty("selected_mimic")] public MimicData? SelectedMimic { get; init; }
    [JsonProperty("gem_amount")] public string GemAmount { get; init; } = "";
    [JsonProperty("selected_skill_ids")] public uint[]? SelectedSkillIds { get; init; }

    [JsonIgnore] public Maybe<MimicData> GetMimicData => SelectedMimic is { } mimic ? mimic : default(Maybe<MimicData>);
    [JsonIgnore] public Maybe<uint[]> GetSelectedSkillId => SelectedSkillIds is { } ids ? ids : default(Maybe<uint[]>);
}
