using OSTREL.Database;
using OSTREL.InGame;

namespace Tests;

public sealed class SaleTests
{
    [Theory]
    [InlineData(99.5f, true, 0, "Stamina below 100")]
    [InlineData(200f, true, 0, "Stamina above 100")]
    [InlineData(100f, true, 0, "In a party")]
    [InlineData(100f, false, 0, "Not well")]
    [InlineData(100f, false, 2, "")] // well again, which nobody has written down yet
    public void A_card_names_the_first_reason_against_a_sale(float stamina, bool isBusy, int days, string reason)
    {
        using var thread = new ViewThread();
        var person = SampleGuild.Create(1).Single() with { LastUpdatedMiningPower = stamina };
        PlayerData.UserAdventurer.Add(person);
        PlayerData.UserDungeonAdventurer.Add(new()
        {
            Id = 1, UserAdventurerId = person.Id, StatusId = 1, StatusAt = $"{GameTimer.Now.AddDays(-days):O}",
        });
        var list = new AdventurerListStruct
        {
            OpenType = AdventurerListGroupUI.OpenType.Sell, Busy = isBusy ? [person.Id] : [],
        };
        list.Take(1, [person], totalPages: 1);
        var cards = new AdventurerCards(new(), list, default, dungeon: 0, occupant: 0, chosen: new HashSet<uint>(),
            hasTrade: false);
        Assert.Equal(reason, cards.Find(0)!.Barred);
    }
}
