using OSTREL.InGame;

namespace Tests;

public sealed class ArrangedTests
{
    [Theory]
    [InlineData(1.9, 1, 6, 60, false)] // the same people in another order
    [InlineData(2.4, 1, 6, 1, false)] // much better, but he has just pressed
    [InlineData(2.4, 1, 6, 6, true)]
    [InlineData(2.4, 1.4, 6, 1, false)] // somebody comes for whom nobody should go home
    [InlineData(1.6, 1.6, 6, 1, true)]
    [InlineData(1.1, 1, 7, 1, true)] // a place is new
    public void The_guild_offers_another_lineup_only_where_there_is_a_choice(
        double gain, double gainOfComing, int places, int minutesLater, bool isOffered)
    {
        var pressed = TimeSpan.FromHours(1);
        Assert.Equal(isOffered, new Arranged(pressed, Places: 6).LeavesAChoice(
            gain, gainOfComing, places, pressed + TimeSpan.FromMinutes(minutesLater)));
    }
}
