namespace Tests;

public sealed class ErrorEventTests
{
    /// <summary>The computer has slept: the dungeon begins anew first, then the wallet over it ends.</summary>
    [Fact]
    public void Whoever_began_below_the_wallet_hears_of_errors()
    {
        using var server = new ServerStage();
        var wallet = ApiList.ListenAlone();
        ApiList.ForgetListeners();
        var heard = 0;
        ApiList.OnErrorEvent.Listen(_ => heard++);
        wallet.Dispose();
        server.Ask(() => ApiList.GetUserDungeon(default)); // nobody has signed in
        Assert.Equal(1, heard);
    }
}
