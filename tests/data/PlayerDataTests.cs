using OSTREL.Database;

namespace Tests;

public class PlayerDataTests
{
    [Fact]
    public async Task All_adventurers_are_replaced_when_their_last_page_has_come()
    {
        using var stage = new ApiStage();
        PlayerData.UserAdventurer.AddData(new() { Id = 5, Name = "Left long ago" });

        var failing = PlayerData.UserAdventurer.RequestAllData(default);
        stage.Answer(200, """{"user_adventurers":[{"id":1}],"total_pages":2}""");
        stage.Answer(500, "{}");
        Assert.False(await failing);
        Assert.Equal([5u], PlayerData.UserAdventurer.Select(row => row.Id));

        var whole = PlayerData.UserAdventurer.RequestAllData(default);
        stage.Answer(200, """{"user_adventurers":[{"id":1},{"id":2}],"total_pages":2}""");
        stage.Answer(200, """{"user_adventurers":[{"id":2},{"id":3}],"total_pages":2}""");
        Assert.True(await whole);
        Assert.Equal([1u, 2, 3], PlayerData.UserAdventurer.Select(row => row.Id));
    }

    [Fact]
    public void Whoever_stands_in_a_slot_is_known_to_all_lists()
    {
        GameContext.Current = new();
        PlayerData.UserDungeonAdventurer.AddData(new() { Id = 4, UserAdventurerId = 9 });
        PlayerData.UserDungeonPartySlots.Update(
        [
            new() { Id = 1, SlotId = 1 },
            new() { Id = 2, UserDungeonAdventurer = new() { Id = 3, UserAdventurerData = new() { Id = 8 } } },
        ]);
        Assert.Equal(8u, PlayerData.UserAdventurer.GetData(8).Id);
        Assert.Equal([9u, 8], PlayerData.UserDungeonAdventurer.Select(row => row.UserAdventurerId));

        PlayerData.UserDungeonAdventurer.Replace(PlayerData.UserDungeonAdventurer.GetData(3) with { StatusId = 2 });
        PlayerData.UserAdventurer.AddOrUpdateData(new UserAdventurerData { Id = 8, Name = "Ida" });
        PlayerData.UserDungeonPartySlots.UpdateByData(UpdateDungeonHelper.UpdateDungeonSlotDataToPartySlotData(
        [
            new() { Id = 1, UpdateDungeonOnlyDungeonAdventurerId = 3 },
            new() { Id = 2, UpdateDungeonOnlyDungeonAdventurerId = 99 },
        ]));
        var member = PlayerData.UserDungeonPartySlots.FirstData.UserDungeonAdventurer!;
        Assert.Equal((2u, "Ida"), (member.StatusId, member.UserAdventurerData!.Name));
        Assert.Null(PlayerData.UserDungeonPartySlots.LastData.UserDungeonAdventurer);

        PlayerData.AllClearData();
        Assert.Empty(PlayerData.UserDungeonPartySlots);
        Assert.Empty(PlayerData.UserAdventurer);
    }

    // Ten minutes bring five points back, up to 100.
    [Theory]
    [InlineData("rare", 40, 25, 50)]
    [InlineData("rare", 40, 1000, 100)]
    [InlineData("rare", 40, -30, 40)] // set by a server whose clock is ahead
    [InlineData("rare", 120, 25, 120)]
    [InlineData("common", 0, 1000, 0)]
    public void Mining_power_comes_back_with_time(string rarity, float power, int minutes, float expected)
    {
        GameContext.Current = new(new GameFloatSettingDataBank(), new GameIntSettingDataBank
        {
            new GameIntSettingData { Id = 1, Label = "MINING_POWER_FIXED_ZERO_LABEL_ID", Param = 9002 },
        });
        foreach (var (label, value) in new[]
        {
            ("MINING_POWER_HEAL_MAX", "100.9"), ("DEFAULT_INITIAL_MINING_POWER", "100.9"),
            ("MINING_POWER_HEAL_AMOUNT", "5.5"), ("MINING_POWER_HEAL_INTERVAL_MINUTES", "10"),
        })
            MasterData.GameFloatSetting.AddData(new() { Label = label, Param = value });
        GameContext.Current.Set<TimeProvider>(new Clock(new(2026, 6, 1, 12, 0, 0, TimeSpan.Zero)));

        var adventurer = new UserAdventurerData
        {
            Adventurer = new() { Rarity = rarity }, LastUpdatedMiningPower = power,
            LastUpdatedMiningPowerAt = new DateTime(2026, 6, 1, 12, 0, 0, DateTimeKind.Utc).AddMinutes(-minutes),
        };
        Assert.Equal(expected, adventurer.MiningPower);
    }
}
