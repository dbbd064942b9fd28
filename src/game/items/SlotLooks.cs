using static OSTREL.Database.GivenResourceData;

namespace OSTREL.InGame;

/// <summary>How things, boxes and rewards look, wherever they are shown.</summary>
public static class SlotLooks
{
    public static readonly IReadOnlyDictionary<TrapData.TrapType, string> TrapIcons =
        new Dictionary<TrapData.TrapType, string>
        {
            [TrapData.TrapType.Nothing] = "shield", [TrapData.TrapType.Poison] = "status_poison",
            [TrapData.TrapType.Crossbow] = "trap_bolt", [TrapData.TrapType.Electric] = "status_paralysis",
            [TrapData.TrapType.Fist] = "glove", [TrapData.TrapType.Exploding] = "trap_firecracker",
            [TrapData.TrapType.Rainbow] = "trap_rainbow",
        };

    /// <param name="knowsTrade">Whoever has heard of the market sees what can be sold there.</param>
    public static InventorySlotUI.Look Of(UserItemData item, bool knowsTrade)
    {
        var kind = MasterData.Item.GetData(item.ItemId);
        return new(Localizer.GetString(kind.Name), kind.IconName, kind.Rarity, CountOf(item))
        {
            IsToken = kind.IsNft && knowsTrade,
        };
    }

    public static InventorySlotUI.Look Of(ItemBoxContent box, bool knowsTrade)
    {
        var kind = box.ItemBoxData;
        var left = box.OpenTime - GameTimer.Now;
        return new(Localizer.GetString(kind.Name), kind.IconName, kind.Rarity, CountOf(box))
        {
            IsToken = kind.IsNft && knowsTrade, IsNew = box.IsNew, IsLocked = IsLocked(kind),
            IsReady = box.BoxMode == ItemBoxMode.CanOpen,
            Trap = box.CheckedTrapType == TrapData.TrapType.None ? ""
                : TrapIcons.GetValueOrDefault(box.ConfirmedTrapType, "eye"),
            Time = box.BoxMode == ItemBoxMode.Timing ? TextOf(left) : "",
            Waited = kind.OpenTime is { } whole ? 1 - (float)(left.TotalSeconds / whole) : 0,
        };
    }

    public static string CountOf(UserItemData item) =>
        item.Count == "-1" ? "∞" : $"×{TextOf(LargeNumberExtra.Parse(item.Count))}";

    /// <summary>In full while there is room, for whoever sells some of them wants to subtract.</summary>
    public static string TextOf(LargeNumber count) =>
        count < 10_000 ? $"{(double)count:#,0}" : Numbers.Short((double)count);

    public static string CountOf(ItemBoxContent box) => box.Value == -1 ? "∞" : $"×{box.Value}";

    /// <summary>Its dungeon has not opened yet.</summary>
    public static bool IsLocked(ItemBoxData kind) =>
        kind.DungeonId is { } id && MasterData.Dungeon.TryGetData(id, out var dungeon)
        && GameTimer.Now < dungeon.StartAt;

    /// <summary>To the second, so that one sees it tick.</summary>
    public static string TextOf(TimeSpan left) =>
        $"{TimeSpan.FromSeconds(Math.Max(0, (int)left.TotalSeconds)):h\\:mm\\:ss}";

    /// <summary>In the largest unit of which there is more than one. What has begun counts whole.</summary>
    public static string TimeOf(TimeSpan left)
    {
        var (number, unit) = left.TotalHours > 1 ? (left.TotalHours, "H")
            : left.TotalMinutes > 1 ? (left.TotalMinutes, "M")
            : (Math.Max(0, left.TotalSeconds), "S");
        return $"{Math.Ceiling(number)}{Localizer.GetString($"INGAME_Common_{unit}")}";
    }

    public static int RarityOf(RewardType type, uint id) => type switch
    {
        RewardType.Item => MasterData.Item.GetData(id).Rarity,
        RewardType.ItemBox => MasterData.ItemBoxData.GetData(id).Rarity,
        RewardType.Adventure => (int)id - 1,
        RewardType.Gold or RewardType.TokenUt or RewardType.Ap or RewardType.SkillPoint => 1,
        RewardType.TokenBt => 3,
        RewardType.TokenGt => 4,
        _ => 0,
    };
}
