using Dapper;
using OSTREL.Database;
using OSTREL.InGame;
using static OSTREL.InGame.AdventurerListGroupUI;

namespace Tests;

/// <summary>A guild of 100 between the party's tab and the real server.</summary>
public sealed class GuildPeopleTests : IDisposable
{
    readonly Line line = new();
    readonly PartyStage party;

    public GuildPeopleTests()
    {
        party = new(slots: 2, line: line);
        Run.Write(db => SampleGuild.Join(db, SampleGuild.Create(98)));
    }

    RunStage Run => party.Run;
    AdventurerListRunner.State List => Run.Look<AdventurerListRunner.State>();
    AdventurerListGroupUI View => Run.Screen.Top.All().OfType<AdventurerListGroupUI>().Single();

    public void Dispose() => party.Dispose();

    [Theory]
    [InlineData("party")]
    [InlineData("members")]
    public void A_few_taps_put_somebody_into_the_party(string from)
    {
        if (from == "party")
            Tap("Slot 1");
        else
        {
            Run.Send(new AdventurerListRunner.OpenMsg(OpenType.Normal, 0, 0));
            Run.Play(1);
            Tap(NameIn(slot: 1));
        }
        Tap("Swap");
        Tap(SampleGuild.First);
        Tap("Swap in");
        Assert.Empty(Run.Screen.Windows);
        Assert.Equal(SampleGuild.First, NameIn(slot: 1));
        Assert.True(Run.Screen.Shows(SampleGuild.First)); // in the party's tab
    }

    /// <summary>Another window, another device or the guild itself may have moved them.</summary>
    [Fact]
    public void Nobody_gets_lost_when_the_party_has_changed_meanwhile()
    {
        var (first, second) = (NameIn(slot: 1), NameIn(slot: 2));
        Tap("Slot 1");
        Tap("Swap");
        Run.Send(new InGamePartyRunner.SwapPartySlotMessage(IdIn(slot: 1), 1, IdIn(slot: 2), default));
        Run.Play(1);
        Assert.Equal((second, first), (NameIn(slot: 1), NameIn(slot: 2)));

        Tap(first);
        Tap("Swap in");
        Assert.Equal((first, second), (NameIn(slot: 1), NameIn(slot: 2)));
        Assert.Equal((IdIn(1), IdIn(2)), (party.View.Slots[0].UserAdventurerId, party.View.Slots[1].UserAdventurerId));
    }

    [Fact]
    public void An_order_chosen_while_pages_load_holds_for_all_of_them()
    {
        Run.Send(new AdventurerListRunner.OpenMsg(OpenType.Normal, 0, 0));
        Run.Play(0.3f);
        ScrollTo(90);
        Run.Send(new AdventurerListRunner.CheckFilterResultMessage(
            new SortFilterData { Type = SortType.luck, OrderBy = OrderBy.desc }.ToBase64String(),
            List.AdventurerListStruct.FilterStr, default));
        Run.Play(0.5f);
        foreach (var place in new[] { 0, 30, 60, 90 })
            ScrollTo(place);

        var list = List.AdventurerListStruct;
        var found = Enumerable.Range(0, list.Count).Select(list.Find).ToArray();
        Assert.Equal(100, found.Distinct().Count());
        var luck = found.Select(id => PlayerData.UserAdventurer.GetData(id).Adventurer!.Luck).ToArray();
        Assert.Equal(luck.OrderDescending(), luck);
    }

    [Fact]
    public void A_filter_for_nobody_leaves_the_list_as_it_is()
    {
        Run.Send(new AdventurerListRunner.OpenMsg(OpenType.Normal, 0, 0));
        Run.Play(0.3f);
        Tap("Filter");
        var panel = Run.Screen.Top.All().OfType<AdventurerListFilterUI>().Single();
        panel.Initialize(new(), new() { Rarity = [Rarity.common], Race = [Race.quessil], Job = [Job.nin] });
        Tap("Show them");
        Assert.True(Run.Screen.Shows("Nobody fits all of this. Try fewer filters."));
        Tap("OK");
        Assert.Equal(4, List.AdventurerListStruct.UserAdventurerTotalPage);

        Tap("Reset");
        panel.Initialize(new(), new() { Rarity = [Rarity.genesis] });
        Tap("Show them");
        Assert.Single(Run.Screen.Windows);
        Assert.Equal(5, List.AdventurerListStruct.Count);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void A_page_that_fails_can_be_had_again(int page)
    {
        if (page > 1)
            Run.Send(new AdventurerListRunner.OpenMsg(OpenType.Normal, 0, 0));
        Run.Play(0.3f);
        line.Answer("users/me/adventurers", 400, """{"error_code":"9999","error":"?","message":"Nobody is in."}""");
        if (page > 1)
            ScrollTo(60);
        else
            Run.Send(new AdventurerListRunner.OpenMsg(OpenType.Normal, 0, 0));
        Run.Play(0.5f);
        Tap("OK");
        line.Mend();
        if (page > 1)
            Tap("Try again");
        else
            Run.Send(new AdventurerListRunner.OpenMsg(OpenType.Normal, 0, 0));
        Run.Play(0.5f);
        Assert.NotEqual(0u, List.AdventurerListStruct.Find(page > 1 ? 60 : 0));
        Assert.Single(Run.Screen.Windows);
    }

    [Fact]
    public void Whoever_sells_one_after_the_other_keeps_his_place_in_the_list()
    {
        Run.Send(new AdventurerListRunner.OpenMsg(OpenType.Sell, 0, 0));
        Run.Play(0.3f);
        ScrollTo(60);
        var (scroll, leaving) = (View.All().OfType<ScrollView>().First(), List.AdventurerListStruct.Find(61));
        var before = scroll.Offset;
        Run.Write(db => db.Execute("DELETE FROM user_adventurer WHERE id = @leaving", new { leaving }));
        Run.Send(new AdventurerListRunner.ReloadPageMessage(
            AdventurerListRunner.ReloadPageMessage.UseType.UserAdventurerID, (int)leaving));
        Run.PlayUntil(() => List.AdventurerListStruct.Find(61) != leaving);
        Run.Play(0.5f);
        Assert.True(before > 5000);
        Assert.Equal(before, scroll.Offset);
    }

    /// <summary>Nobody could go there to let them out.</summary>
    [Theory]
    [InlineData(2, true)]
    [InlineData(3, false)]
    public void Only_an_event_that_is_on_holds_the_people_of_its_party(int dungeon, bool isHeld)
    {
        var guest = 0u;
        Run.Write(db => guest = db.ExecuteScalar<uint>(
            """
            INSERT INTO user_dungeon
                (id, user_id, dungeon_id, reach_deepest_progress_at, created_at, updated_at, active_at)
                SELECT 77, id, @dungeon, now, now, now, now FROM user, (SELECT '2026-12-20T10:00:00Z' AS now);
            INSERT INTO user_dungeon_adventurer (id, user_dungeon_id, user_adventurer_id)
                SELECT 777, 77, max(id) FROM user_adventurer;
            INSERT INTO user_dungeon_party_slot (user_dungeon_id, party_slot_id, user_dungeon_adventurer_id)
                VALUES (77, 1, 777);
            SELECT max(id) FROM user_adventurer
            """, new { dungeon }));
        Run.Send(new AdventurerListRunner.OpenMsg(OpenType.Farewell, 0, 0));
        Run.PlayUntil(() => List.AdventurerListStruct.Busy.Count > 0);
        Assert.Equal(isHeld, List.AdventurerListStruct.Busy.Contains(guest));
    }

    [Fact]
    public void A_name_of_a_hundred_emoji_becomes_one_that_everybody_can_read()
    {
        Run.Send(new AdventurerListRunner.OpenMsg(OpenType.Normal, 0, 0));
        Run.Play(0.3f);
        Tap(SampleGuild.First);
        Tap("Rename");
        Run.Screen.PressKey(Key.SelectAll);
        Run.Screen.Type(string.Concat(Enumerable.Repeat("🐉", 100)));
        Tap("OK");
        var name = string.Concat(Enumerable.Repeat("🐉", 16));
        Assert.Equal(1, Run.Saved<int>("count(*)", $"user_adventurer WHERE name = '{name}'"));
        Assert.Contains(name, Run.Screen.Texts());
        Tap("Close");
        Assert.Contains(name, Run.Screen.Texts()); // in the list below the sheet too
    }

    void Tap(string name)
    {
        Run.Act(() => Run.Screen.Tap(name));
        Run.Play(0.5f);
    }

    void ScrollTo(int place)
    {
        Run.Act(() => View.All().OfType<ScrollView>().First().Offset = place / 3 * 506);
        Run.Play(0.3f);
    }

    uint IdIn(int slot) => Run.Saved<uint>(
        $"""
        (SELECT user_adventurer_id FROM user_dungeon_adventurer WHERE id = user_dungeon_adventurer_id)
        """,
        $"user_dungeon_party_slot WHERE party_slot_id = {slot}");

    string NameIn(int slot) => Run.Saved<string>("name", $"user_adventurer WHERE id = {IdIn(slot)}");
}
