namespace Tests;

/// <summary>Who comes by a letter, and who leaves: both at the real server.</summary>
public sealed class GuildChangesTests : IDisposable
{
    const uint Letter = 201, FirstStranger = 100;

    readonly ServerStage server = new();

    public GuildChangesTests()
    {
        server.SignIn();
        server.Enter();
        server.Write($"""
            INSERT OR REPLACE INTO user_point VALUES (1, 'ut', '40');
            INSERT INTO user_item (user_id, item_id, num) VALUES (1, {Letter}, 2)
            """);
    }

    public void Dispose() => server.Dispose();

    [Theory]
    [InlineData("rare", "rare", 302)]
    [InlineData("legend", "rare", 302)]
    [InlineData("epic", "legend", 303)]
    [InlineData("common", "rare", 0)]
    [InlineData("epic", "genesis", 0)]
    public void A_letter_from_two_brings_a_list_as_good_as_they_are(string first, string second, uint list)
    {
        Add(first, second);
        if (list == 0)
            server.Refused(() => ApiList.AdventurerIntroduce(FirstStranger, FirstStranger + 1, default));
        else
            Assert.Equal(list, server.Ask<AdventurerIntroduceResponse>(
                () => ApiList.AdventurerIntroduce(FirstStranger, FirstStranger + 1, default)).ItemBoxId);

        var done = list == 0 ? 0 : 1;
        Assert.Equal(done, server.Saved<int>($"SELECT count(*) FROM user_item_box WHERE item_box_id = {list}"));
        Assert.Equal(2 * done, server.Saved<int>("SELECT sum(introduction_num) FROM user_adventurer"));
        Assert.Equal((40 - 15 * done, 2 - done), (
            server.Saved<int>("SELECT balance FROM user_point WHERE asset = 'ut'"),
            server.Saved<int>($"SELECT num FROM user_item WHERE item_id = {Letter}")));
    }

    [Fact]
    public void Nobody_writes_six_letters_or_one_to_himself()
    {
        Add("rare", "rare");
        server.Refused(() => ApiList.AdventurerIntroduce(FirstStranger, FirstStranger, default));
        server.Write($"UPDATE user_adventurer SET introduction_num = 5 WHERE id = {FirstStranger}");
        server.Refused(() => ApiList.AdventurerIntroduce(FirstStranger, FirstStranger + 1, default));
        Assert.Equal(2, server.Saved<int>($"SELECT num FROM user_item WHERE item_id = {Letter}"));
    }

    [Fact]
    public void Who_leaves_leaves_gifts_and_no_place_behind()
    {
        Add("rare", "epic", "legend");
        var slots = $$"""[{"slot_order":1,"user_adventurer_id":{{FirstStranger}}}]""";
        server.Write($"""
            INSERT INTO user_party_preset (user_id, preset_num, user_party_preset_slots) VALUES (1, 1, '{slots}')
            """);

        var gifts = server.Ask<AdventurerFarewellResponse>(
            () => ApiList.AdventurerFarewell(
                [FirstStranger, FirstStranger + 1, FirstStranger + 2, FirstStranger], default));
        Assert.Equal(7, gifts.GivenResourceData.DistinctBy(gift => gift.Id).Count()); // 1, 2 and 4 flowers
        Assert.Equal(7, server.Saved<int>("SELECT count(*) FROM user_item_box WHERE item_box_id IN (501, 502)"));
        Assert.Equal(0, server.Saved<int>($"SELECT count(*) FROM user_adventurer WHERE id >= {FirstStranger}"));
        Assert.DoesNotContain(
            $"{FirstStranger}", server.Saved<string>("SELECT user_party_preset_slots FROM user_party_preset"));
    }

    /// <summary>One who has to stay keeps the others too.</summary>
    [Theory]
    [InlineData(1)] // has been there from the first day
    [InlineData(999)]
    [InlineData(101)] // fights
    public void Either_all_leave_or_nobody(uint stays)
    {
        Add("rare", "rare");
        server.Write("""
            INSERT INTO user_dungeon_adventurer (id, user_dungeon_id, user_adventurer_id) VALUES (77, 1, 101);
            UPDATE user_dungeon_party_slot SET user_dungeon_adventurer_id = 77
            WHERE party_slot_id = (SELECT max(party_slot_id) FROM user_dungeon_party_slot)
            """);
        server.Refused(() => ApiList.AdventurerFarewell([FirstStranger, stays], default));
        Assert.Equal(2, server.Saved<int>($"SELECT count(*) FROM user_adventurer WHERE id >= {FirstStranger}"));
    }

    /// <summary>The long form is a measurement: ./measure killed-letters</summary>
    [Fact]
    public Task Nobody_pays_for_nothing_when_the_server_dies() => PeopleTrial.Run(kills: 5, seed: 1);

    void Add(params string[] rarities)
    {
        foreach (var (place, rarity) in rarities.Index())
            server.Write(
                "INSERT INTO user_adventurer (id, user_id, name, adventurer) VALUES (@id, 1, '', @adventurer)",
                new { id = FirstStranger + place, adventurer = new AdventurerData { Rarity = rarity } });
    }
}
