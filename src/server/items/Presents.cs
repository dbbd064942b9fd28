using Newtonsoft.Json;

namespace OSTREL.Server;

/// <summary>What the house puts into the player's present box, and when.</summary>
public sealed class Presents(Rewards rewards)
{
    /// <summary>Fills the box of somebody who has just joined, with what he can use at once.</summary>
    public const string Start = "start";

    /// <summary>For the first return to town. By then the player knows what keys and drinks are good for.</summary>
    public const string FirstReturn = "first_return";
    public const string TutorialEnd = "tutorial_end";

    /// <summary>For a guest who gives an address. The box in it is the one that the game has promised.</summary>
    public const string Account = "account";

    /// <summary>For the end of a ranking. What is in it depends on the player's place.</summary>
    public const string RankingEnd = "ranking_end";

    /// <summary>What missions owed the player when their time was over.</summary>
    public const string MissionEnd = "mission_end";

    /// <summary>What was in a chest and did not fit into the bag.</summary>
    public const string LeftOver = "left_over";

    const int DaysOfWeek = 7;

    sealed record Gift
    {
        [JsonProperty("when")] public string When { get; init; } = "";
        [JsonProperty("title")] public UserPresentBoxesData.TitleContentData Title { get; init; } = new();
        [JsonProperty("content")] public Words Content { get; init; } = new();
        [JsonProperty("days")] public int Days { get; init; }
        [JsonProperty("rewards")] public UserPresentBoxesData.Reward[] Rewards { get; init; } = [];
    }

    sealed record Words
    {
        [JsonProperty("ja")] public string Japanese { get; init; } = "";
        [JsonProperty("en")] public string English { get; init; } = "";
    }

    readonly Lazy<Gift[]> gifts = new(() => Json.ReadContent<Gift[]>("house/presents.json"));

    /// <summary>What the house gives on this occasion.</summary>
    /// <param name="more">Comes on top of what the house has put in.</param>
    /// <param name="word">Stands for {word} in the letter.</param>
    public void Send(
        Call call, uint player, string when, UserPresentBoxesData.Reward[]? more = null, string word = "")
    {
        foreach (var gift in gifts.Value.Where(gift => gift.When == when))
            Send(
                call, player, gift.Title, new()
                {
                    TextJa = gift.Content.Japanese.Replace("{word}", word),
                    TextEn = gift.Content.English.Replace("{word}", word),
                },
                TimeSpan.FromDays(gift.Days), [.. gift.Rewards, .. more ?? []]);
    }

    /// <summary>Puts a present with words of its own into the box: a prize, or thanks for something.</summary>
    /// <param name="life">How long the present can be opened.</param>
    public static void Send(
        Call call, uint player, UserPresentBoxesData.TitleContentData title, UserPresentBoxesData.ContentData content,
        TimeSpan life, params UserPresentBoxesData.Reward[] rewards) => call.Db.Execute(
        """
        INSERT INTO user_present_box (user_id, rewards, title, content, start_at, end_at)
        VALUES (@player, @rewards, @title, @content, @now, @end)
        """,
        new { player, rewards, title, content, now = call.Now, end = call.Now + life });

    /// <summary>
    /// One present a day, a better one for each further day of the week. Only the first call of a day counts.
    /// </summary>
    /// <returns>Whether it was the first.</returns>
    public bool SendDaily(Call call, uint player)
    {
        var visits = call.Db.QuerySingleOrDefault<int?>(
            """
            UPDATE user SET last_visit = @today, visits = visits + 1 WHERE id = @player AND last_visit < @today
            RETURNING visits
            """,
            new { player, today = call.Today });
        if (visits is { } count)
            Send(call, player, $"daily_{(count - 1) % DaysOfWeek + 1}");
        return visits is not null;
    }

    /// <summary>The presents that can be opened, and for a while those that were.</summary>
    public static UserPresentBoxesData[] All(Call call) =>
    [
        .. call.Db.Query<UserPresentBoxesData>(
            """
            SELECT *, received_at IS NOT NULL AS received FROM user_present_box
            WHERE user_id = @player AND end_at > @now ORDER BY id DESC
            """,
            new { player = call.Player, now = call.Now }),
    ];

    public GivenResourceData[] Open(Call call, UserPresentBoxesData present)
    {
        call.Db.Execute("UPDATE user_present_box SET received_at = @Now WHERE id = @Id", new { call.Now, present.Id });
        return
        [
            .. present.Rewards.Select(
                reward => rewards.Give(call, reward.Type, reward.ID, LargeNumber.Parse(reward.Num))),
        ];
    }
}
