using Newtonsoft.Json;

namespace OSTREL.Database;

/// <summary>A present in the inbox.</summary>
public sealed record UserPresentBoxesData : DataBankItem
{
    [JsonProperty("rewards")] public Reward[] Rewards { get; init; } = [];
    [JsonProperty("received")] public bool Received { get; init; }
    [JsonProperty("title")] public TitleContentData Title { get; init; } = new();
    [JsonProperty("content")] public ContentData Content { get; init; } = new();
    [JsonProperty("start_at")] public DateTime StartAt { get; init; }
    [JsonProperty("end_at")] public DateTime EndAt { get; init; }
    [JsonProperty("received_at")] public DateTime ReceivedAt { get; init; }

    public UserPresentBoxesData ReceiveRewards() => this with { Received = true };

    public sealed record Reward
    {
        [JsonProperty("reward_id")] public uint ID { get; init; }
        [JsonProperty("reward_num")] public string Num { get; init; } = "";
        [JsonProperty("reward_icon")] public string Icon { get; init; } = "";
        [JsonProperty("reward_type")] public string Type { get; init; } = "";

        public GivenResourceData.RewardType GetRewardType() => GivenResourceData.ConvertToRewardType(Type);
    }

    public sealed record TitleContentData
    {
        [JsonProperty("ja")] public string TextJa { get; init; } = "";
        [JsonProperty("en")] public string TextEn { get; init; } = "";
    }

    /// <summary>A text in which {0}, {1} … stand for the dates that come with it.</summary>
    public sealed record ContentData
    {
        [JsonProperty("ja")] public string TextJa { get; init; } = "";
        [JsonProperty("en")] public string TextEn { get; init; } = "";
        [JsonProperty("times")] public TimeData[] TimeDatas { get; init; } = [];

        public sealed record TimeData
        {
            [JsonProperty("mode")] public string Mode { get; init; } = "";
            [JsonProperty("at")] public DateTime At { get; init; }
        }
    }
}
