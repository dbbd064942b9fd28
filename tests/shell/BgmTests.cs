namespace Tests;

public sealed class BgmTests
{
    [Fact]
    public void Whatever_ends_first_leaves_the_music_of_the_place_at_last()
    {
        GameContext.Current = TestContext.Create();
        Bgm.Play("DungeonDay");
        Bgm.Interrupt("Boss");
        Bgm.Interrupt("Wallet");
        Assert.Equal("Wallet", Bgm.CurrentName);
        Bgm.Resume("Boss"); // beaten while the player counts his coins
        Assert.Equal("Wallet", Bgm.CurrentName);
        Bgm.Resume("Wallet");
        Assert.Equal("DungeonDay", Bgm.CurrentName);

        Bgm.Interrupt("Boss");
        var player = GameContext.Current.Set(SoundPlayer.Silent);
        player.MusicFade = 0; // whoever has left has faded it out
        Bgm.Play("Town");
        Bgm.Resume("Boss");
        Assert.Equal(("Town", 1), (Bgm.CurrentName, player.MusicFade));
    }
}
