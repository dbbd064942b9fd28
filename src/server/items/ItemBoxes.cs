using Newtonsoft.Json;
using OSTREL.Common;
using static OSTREL.Database.GivenResourceData;

namespace OSTREL.Server;

/// <summary>
/// Opens boxes: draws what is in them, gives it, and lets the boxes go. Whoever opens some for another reason than a
/// press on "open" calls this too.
/// </summary>
public sealed class ItemBoxes(Rewards rewards, Presents presents)
{
    /// <summary>A box of the player with what he does not know about it.</summary>
    public sealed record Owned : DataBankItem
    {
        [JsonProperty("item_box_id")] public uint Kind { get; init; }
        [JsonProperty("checked_trap")] public string CheckedTrap { get; init; } = "";
        [JsonProperty("real_trap")] public string RealTrap { get; init; } = "";
        [JsonProperty("openable_at")] public string OpenableAt { get; init; } = "";
    }

    /// <param name="IsCut">The player could not carry all of it. The rest waits in his present box.</param>
    public readonly record struct Content(GivenResourceData[] Resources, bool IsCut);

    /// <summary>The client cuts the seconds off, so it may ask a little early.</summary>
    static readonly TimeSpan Early = TimeSpan.FromSeconds(1);

    /// <summary>A box that the path names. It must be the player's own and still closed.</summary>
    public static Owned Find(Call call) =>
        call.Db.QuerySingleOrDefault<Owned>(
            "SELECT * FROM user_item_box WHERE id = @box AND user_id = @player AND NOT opened",
            new { box = call.Id(), player = call.Player })
        ?? throw new Refusal(Reasons.NothingToCollect);

    /// <summary>The first boxes of a kind that fit, all of the wanted number or a refusal.</summary>
    /// <param name="condition">More about user_item_box. Never text from outside, nor is the order.</param>
    public static Owned[] Take(Call call, ItemBoxData kind, int count, string condition, string order = "id")
    {
        Reasons.NotAllowed.Unless(count >= 1 && count <= kind.MostAtOnce);
        var boxes = call.Db.Query<Owned>(
            $"""
            SELECT * FROM user_item_box
            WHERE user_id = @player AND item_box_id = @Id AND NOT opened AND {condition} ORDER BY {order} LIMIT @count
            """,
            new { player = call.Player, kind.Id, count, soon = call.Now + Early }).ToArray();
        Reasons.NothingToCollect.Unless(boxes.Length == count);
        return boxes;
    }

    public static bool IsDue(Call call, Owned box) =>
        box.OpenableAt != "" && Times.Read(box.OpenableAt) <= call.Now + Early;

    /// <summary>Gives what is in these boxes, which are all of one kind, and lets them go.</summary>
    /// <remarks>When the player can carry nothing of it, they stay closed.</remarks>
    /// <param name="run">Whose party opens them.</param>
    public Content Open(Call call, IReadOnlyCollection<Owned> boxes, UserDungeonData run)
    {
        var kind = MasterData.ItemBoxData.GetData(boxes.First().Kind);
        Remove(call, boxes);
        var content = Open(call, kind, boxes.Count, run);
        Reasons.TooManyItems.Unless(content.Resources.Length > 0 || !content.IsCut);
        return content;
    }

    /// <summary>The same for boxes that nobody has ever owned.</summary>
    public Content Open(Call call, ItemBoxData kind, int count, UserDungeonData run)
    {
        // What a box of another dungeon holds may not count before that dungeon is there.
        Reasons.NotAllowed.Unless(kind.DungeonId is not { } id || MasterData.Dungeon.GetData(id).StartAt <= call.Now);
        var home = RunOf(call, kind);

        var (given, isCut) = (new List<GivenResourceData>(), false);
        foreach (var ((type, thing), num) in Draw(kind, count, LuckOf(call, kind, run), call.Dice))
        {
            var reward = ConvertToRewardType(type);
            var fitting = Math.Min(num, Belongings.RoomFor(call, reward, thing));
            isCut |= fitting < num;
            if (reward == RewardType.Adventure)
                for (var left = num; left > 0; left--)
                    given.Add(rewards.Give(call, type, thing, 1));
            else if (fitting > 0)
                given.Add(rewards.Give(call, type, thing, fitting, home));
            if (fitting < num)
                presents.Send(call, call.Player, Presents.LeftOver, [RestOf(type, thing, num - fitting)]);
        }
        return new([.. given], isCut);
    }

    static UserPresentBoxesData.Reward RestOf(string type, uint thing, double num) => new()
    {
        ID = thing, Num = Times.Write((int)num), Type = type,
        Icon = ConvertToRewardType(type) == RewardType.Item
            ? MasterData.Item.GetData(thing).IconName : MasterData.ItemBoxData.GetData(thing).IconName,
    };

    /// <summary>What so many boxes hold together, in the order in which it was found.</summary>
    public static OrderedDictionary<(string Type, uint Id), double> Draw(
        ItemBoxData kind, int count, int luck, Random dice)
    {
        var prizes = BoxLottery.PrizesOf(kind, luck);
        var finds = new OrderedDictionary<(string Type, uint Id), double>();
        for (; count > 0; count--)
            foreach (var prize in BoxLottery.Draw(kind, prizes, dice))
            {
                var thing = (prize.RewardType, prize.RewardId);
                finds[thing] = finds.GetValueOrDefault(thing) + prize.Num;
            }
        return finds;
    }

    /// <summary>
    /// The newest box stays as a mark until there is a newer one, for the client takes another greatest id for news.
    /// </summary>
    static void Remove(Call call, IEnumerable<Owned> boxes) => call.Db.Execute(
        """
        UPDATE user_item_box SET opened = 1 WHERE id IN (SELECT value FROM json_each(@ids));
        DELETE FROM user_item_box WHERE user_id = @player AND opened
            AND id < (SELECT max(id) FROM user_item_box WHERE user_id = @player)
        """,
        new { player = call.Player, ids = $"[{string.Join(',', boxes.Select(box => box.Id))}]" });

    /// <summary>
    /// Gold and points go to the dungeon to which the box belongs, or to the main one. A new season would take them
    /// away again, so it begins first.
    /// </summary>
    static uint? RunOf(Call call, ItemBoxData kind) =>
        Runs.All(call).FirstOrDefault(run => run.DungeonId == kind.DungeonId) is { } run
            ? Season.Begin(call, run).Id
            : null;

    static int LuckOf(Call call, ItemBoxData kind, UserDungeonData run) =>
        kind.GetLotTypeFromString() != ItemBoxData.LotType.Luck ? 0 : Party.Slots(call, run.Id)
            .Where(slot => slot.Enable).Sum(slot => slot.UserDungeonAdventurer!.UserAdventurerData!.Adventurer!.Luck);
}
