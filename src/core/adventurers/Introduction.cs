using Newtonsoft.Json;
using OSTREL.Database.Master;
using OSTREL.Shared;

namespace OSTREL.Generator;

/// <summary>The better the two are who write a letter, the better is the list that comes back.</summary>
public static class Introduction
{
    sealed record Answer
    {
        [JsonProperty("id")] public uint Id { get; init; }

        /// <summary>How many of the two writers are epic or rarer.</summary>
        [JsonProperty("epic_or_better")] public int Epic { get; init; }
        [JsonProperty("item_box_id")] public uint ItemBox { get; init; }
    }

    static readonly Lazy<Answer[]> Answers = new(() => Json.ReadContent<Answer[]>("house/introductions.json"));

    /// <summary>The item that an introduction takes, besides <see cref="Price"/>.</summary>
    public const uint Letter = 201;

    /// <summary>Of one introduction, in UT.</summary>
    public static float Price => MasterData.GameFloatSetting.GetDataByLabel("INTRODUCTION_LETTER_USE_COST");

    /// <returns>The id of the item box that holds the list.</returns>
    public static uint ListFor(AdventurerData first, AdventurerData second)
    {
        var epic = new[] { first, second }.Count(writer => writer.GetRarity() >= AdventurerType.Rarity.epic);
        return Answers.Value.Single(answer => answer.Epic == epic).ItemBox;
    }
}
