using Loomwork;

namespace Tests;

/// <summary>Who stands where in a party, as the server has it.</summary>
public sealed class PlacesTests : IDisposable
{
    readonly ServerStage stage = new();
    readonly uint run;

    public PlacesTests()
    {
        stage.SignIn();
        run = stage.Enter().Id;
    }

    public void Dispose() => stage.Dispose();

    [Fact]
    public void A_new_party_has_one_fighter_and_grows_by_gold()
    {
        var first = Assert.Single(stage.Slots(run));
        Assert.True(first.Enable);
        Assert.NotNull(first.UserDungeonAdventurer?.UserAdventurerData?.Adventurer);
        Assert.Equal("0105", stage.Refused(() => ApiList.UnlockParty(run, Command.None, default)));

        stage.Write("UPDATE user_dungeon SET gold = '100'");
        var party = stage.LightLamp(run);
        Assert.Equal([1, 2], party.Select(slot => slot.SlotId));
        Assert.Equal(2, party.Select(slot => slot.UserDungeonAdventurer!.UserAdventurerId).Distinct().Count());
        Assert.Equal("50", stage.Enter().Gold);
    }

    [Fact]
    public void The_seventh_lamp_opens_the_hearth_and_brings_its_first_urn_with_the_key()
    {
        stage.Write("UPDATE user_dungeon SET gold = '1e30'");
        for (var lamp = 2; lamp <= 9; lamp++)
        {
            stage.LightLamp(run);
            Assert.Equal((lamp, lamp < 7 ? 0 : 2), (stage.Slots(run).Length, stage.Saved<int>(
                """
                SELECT (SELECT count(*) FROM user_item_box WHERE item_box_id = 401)
                    + (SELECT count(*) FROM user_item WHERE item_id = 3 AND num = 1)
                """)));
        }
    }

    [Fact]
    public void Nobody_stands_in_two_places_after_a_swap_or_a_saved_line_up()
    {
        stage.Write("UPDATE user_dungeon SET gold = '1e9'");
        for (var slot = 2; slot <= 3; slot++)
            stage.LightLamp(run);
        var ids = Ids();
        stage.Ask<PartyPresetSaveResponse>(() => ApiList.PartyPresetSave(1, run, default));

        Place(ids[2], slot: 1);
        Assert.Equal([ids[2], ids[1], ids[0]], Ids());

        stage.Ask<PartyPresetLoadResponse>(() => ApiList.PartyPresetLoad(1, run, default));
        Assert.Equal(ids, Ids());
        stage.Write(
            $"""
            UPDATE user_party_preset SET user_party_preset_slots =
                replace(user_party_preset_slots, 'adventurer_id":{ids[1]}', 'adventurer_id":{ids[0]}')
            """);
        Assert.Equal("9006", stage.Refused(() => ApiList.PartyPresetLoad(1, run, default)));
        Assert.Equal("9005", stage.Refused(() => Placing(999, slot: 1)));
    }

    /// <summary>The friend for the second slot has joined elsewhere, and stands in the first one here.</summary>
    [Fact]
    public void Nobody_joins_a_party_twice()
    {
        var elsewhere = stage.Enter(2).Id;
        stage.Write("UPDATE user_dungeon SET gold = '1e9'");
        var friend = stage.LightLamp(elsewhere)[1].UserDungeonAdventurer!.UserAdventurerId;
        Place(friend, slot: 1);

        stage.LightLamp(run);
        Assert.Equal(2, Ids().Distinct().Count());
    }

    /// <summary>Both strike as hard, but the first also helps everybody from level 10 of his slot on.</summary>
    [Fact]
    public void Auto_finds_the_places_in_which_skills_help()
    {
        stage.Write("UPDATE user_dungeon SET gold = '100'");
        stage.LightLamp(run);
        stage.Write("UPDATE user_adventurer SET joined_at = NULL"); // whoever has just come stays where he is
        stage.Write("UPDATE user_dungeon_party_slot SET level = CASE party_slot_id WHEN 1 THEN '10' ELSE '9' END");
        var best = Ids();
        Place(best[1], slot: 1);
        Assert.Equal([best[1], best[0]], Ids());

        Auto();
        Assert.Equal(best, Ids());

        // Two others, weaker and no help to anybody, take only one of his places.
        stage.Write(
            """
            INSERT INTO user_adventurer (id, user_id, name, adventurer)
            SELECT 50 + value, 1, 'Stranger', json_set(adventurer, '$.dps', 7)
            FROM user_adventurer, json_each('[1, 2]') WHERE user_adventurer.id = @id
            """, new { id = best[1] });
        Place(51, slot: 1);
        Place(52, slot: 2);
        Auto();
        Assert.Equal([51, 52], Ids()); // they live in the house, but have only just come here
        stage.Write("UPDATE user_adventurer SET joined_at = NULL");
        Auto();
        Assert.Equal(best[0], Ids()[0]);
    }

    [Fact]
    public void Auto_keeps_whoever_brings_ut()
    {
        var earner = Ids()[0];
        stage.Write(
            """
            UPDATE user_adventurer
            SET alchemical_power = 500, adventurer = json_set(adventurer, '$.rarity', 'rare', '$.dps', 100),
                joined_at = NULL
            WHERE id = @earner;
            INSERT INTO user_adventurer (id, user_id, name, adventurer)
            SELECT 51, 1, 'Stranger', json_set(adventurer, '$.rarity', 'common', '$.dps', 200)
            FROM user_adventurer WHERE id = @earner
            """, new { earner });
        Auto();
        Assert.Equal(earner, Ids()[0]);

        // He brings none any more.
        stage.Write("UPDATE user_adventurer SET alchemical_power = 0");
        Auto();
        Assert.Equal(51u, Ids()[0]);
    }

    [Fact]
    public void Auto_wakes_nobody_and_waits_for_whoever_brings_ut()
    {
        stage.Write("UPDATE user_dungeon SET gold = '100'");
        stage.LightLamp(run);
        var ids = Ids();
        stage.Write(
            """
            INSERT INTO user_adventurer (id, user_id, name, adventurer)
            SELECT 50 + value, 1, 'Stranger', json_set(adventurer, '$.dps', CASE value WHEN 1 THEN 1 ELSE 900 END)
            FROM user_adventurer, json_each('[1, 2]') WHERE user_adventurer.id = @earner;
            INSERT INTO user_dungeon_adventurer (user_dungeon_id, user_adventurer_id) VALUES (@run, 52);
            UPDATE user_adventurer SET alchemical_power = 500, adventurer = json_set(adventurer, '$.rarity', 'rare')
            WHERE id = @earner;
            UPDATE user_dungeon_adventurer SET current_adventurer_status_id = 1,
                current_adventurer_status_enable_at = '2027-12-24T10:00:00Z'
            WHERE user_adventurer_id IN (@earner, 52)
            """, new { earner = ids[1], run });
        Auto();
        Assert.Equal(ids.Order(), Ids().Order());
    }

    void Place(uint adventurer, int slot) => stage.Ask<UpdatePartyResponse>(() => Placing(adventurer, slot));

    Task<ApiResult> Placing(uint adventurer, int slot) => ApiList.UpdateParty(
        run, new() { UserDungeonPartySlots = [new() { PartySlotId = slot, UserAdventurerId = adventurer }] }, default);

    void Auto() => stage.Ask<GetPartySlotResponse>(() => ApiList.AutoPartySlot(run, default));

    uint[] Ids() => [.. stage.Slots(run).Select(slot => slot.UserDungeonAdventurer!.UserAdventurerId)];
}
