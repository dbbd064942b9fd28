using Dapper;
using OSTREL.InGame;

namespace Tests;

/// <summary>What an administrator writes into the table closes the guild, or a part of it, and says so.</summary>
public sealed class MaintenanceTests : IDisposable
{
    readonly ServerStage stage = new();

    [Theory]
    [InlineData("all", "1503", "1503", "1503")]
    [InlineData("shop_part", "", "1501", "")]
    [InlineData("market_part", "", "", "1502")]
    [InlineData("trade_part", "", "", "")]
    public async Task What_is_closed_refuses_until_it_opens(string part, string account, string shop, string market)
    {
        var player = stage.NewClient();
        await player.Start();
        Close(part, "2026-12-24T10:10:00Z", "2026-12-24T10:20:00Z");

        foreach (var (minute, isClosed) in new[] { (0, false), (10, true), (20, false) })
        {
            stage.Frames.Step(minute == 0 ? 0 : 600);
            Assert.Equal(
                isClosed ? (account, shop, market) : ("", "", ""),
                ((await player.Get("users/me")).Code, (await player.Get("shop_products")).Code,
                    (await player.Get("market_products")).Code));
            var windows = (await player.Get("maintenances/not_expired")).Json["maintenances"]!;
            Assert.Equal(minute < 20 ? 1 : 0, windows.Count());
        }
    }

    [Fact]
    public void The_game_reads_why()
    {
        Close("all", "2026-12-24T09:00:00Z", "2026-12-24T11:00:00Z");
        var window = stage.Ask<MaintenanceResponse>(
            () => ApiList.MaintenanceGameStatus(default, isErrorCheck: false)).EnableMaintenanceData();
        Assert.True(window.IsAllMaintenance);
        Assert.Contains("{1}", window.GetContentData.TextEn);
        Assert.Equal("1503", stage.Refused(() => ApiList.GuestAuth("", "", "", "", default)));
    }

    [Fact]
    public void Whoever_plays_when_it_closes_is_told_and_led_to_the_gate()
    {
        using var run = new RunStage().Start();
        run.Write(db => db.Execute(
            """
            INSERT INTO maintenance (all_maintenance, start_at, end_at)
            VALUES (1, '2026-12-24T10:00:00Z', '2026-12-24T12:00:00Z')
            """));
        run.Change((ref PlayerState player) => player.Coin = player.Coin.WithAdded(5, CoinChangeReason.EnemyDefeat));
        run.PlayUntil(() => run.Screen.Shows("The gate is closed"));
        run.Play(1);
        run.Screen.Tap("OK");
        run.PlayUntil(() => run.Next == InGameNextSceneType.Boot);
    }

    public void Dispose() => stage.Dispose();

    void Close(string part, string start, string end) => stage.Write(
        $"INSERT INTO maintenance ({part}_maintenance, start_at, end_at) VALUES (1, @start, @end)", new { start, end });
}
