using OSTREL;
using OSTREL.Database;

namespace Tests;

/// <summary>What the records themselves make of their values.</summary>
public class RecordTests
{
    static readonly DateTime Now = new(2024, 5, 1, 10, 0, 0, DateTimeKind.Utc);

    public RecordTests()
    {
        GameContext.Current = new();
        var clock = new ServerClock(() => TimeSpan.Zero);
        clock.Set(Now);
        GameContext.Current.Set<TimeProvider>(clock);
    }

    [Fact]
    public void The_most_important_open_window_counts()
    {
        MaintenanceData Window(int priority, int start, int end) => new()
        {
            Enable = true, Priority = priority, StartAt = Now.AddHours(start), EndAt = Now.AddHours(end),
        };
        var windows = new MaintenanceResponse
        {
            MaintenanceData = [Window(9, -2, 0), Window(5, 0, 1), Window(5, -1, 1), Window(8, 1, 2)],
        };
        Assert.Same(windows.MaintenanceData[1], windows.EnableMaintenanceData());
        Assert.False(new MaintenanceResponse().EnableMaintenanceData().IsAllMaintenance);
    }

    [Theory]
    [InlineData(GamePhase.Before_TGE, "other", "ino_phase:9", "ino_phase:before_tge", "ino_phase:2")]
    [InlineData(GamePhase.None, "INO_PHASE:1", "ino_phase")]
    public void A_label_names_the_phase(GamePhase phase, params string[] labels) =>
        Assert.Equal(phase, new MaintenanceData { Labels = labels }.GetPhase());

    [Fact]
    public void A_kept_market_filter_that_no_longer_fits_gives_way_to_the_default()
    {
        MasterData.Item.Update([new ItemData { Id = 4, IsNft = true }, new ItemData { Id = 5 }]);
        var chosen = new MarketProductAdvFilter { Sex = [Sex.female], ProficiencyNum = 2 }.ToBase64String();

        Assert.Equal(2u, MarketProductAdvFilter.FromKept($"<Version:0>{chosen}").ProficiencyNum);
        Assert.All(
            [$"<Version:12>{chosen}", chosen, "<Version:0>?", "<Version:99999999999>", ""],
            text => Assert.True(MarketProductAdvFilter.FromKept(text).IsDefaultSettings()));
        Assert.Equal([4u], MarketProductItemsFilter.FromKept("<Count:7>e30=").ItemIds);
    }

    [Fact]
    public void The_first_row_of_a_kind_is_its_balance()
    {
        var points = Json.ReadWire<BCGGetPointsResponse>(
            """
            {"tokens":[{"assetName":"matic","balance":"1,000.25"},{"assetName":"bt","balance":"2"},{"assetName":"ut"}]}
            """);
        Assert.Equal((1000.25m, 0m), (points.GetBalance(AssetType.MATIC), points.GetBalance(AssetType.UT)));
    }
}
