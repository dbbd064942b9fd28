namespace Tests;

public class MoneyTests
{
    /// <summary>The long form is a measurement: ./measure killed-wallet</summary>
    [Fact]
    public Task Whoever_kills_the_server_finds_all_the_money() => MoneyTrial.Run(kills: 5, seed: 1);
}
