namespace Tests;

public class KillTests
{
    /// <summary>The long form is a measurement: ./measure killed-server</summary>
    [Fact]
    public Task Whoever_kills_the_server_finds_whole_calls_only() => KillTrial.Run(kills: 5, seed: 1);
}
