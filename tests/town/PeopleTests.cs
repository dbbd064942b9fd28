using Dapper;
using OSTREL.Database;
using OSTREL.Films;
using OSTREL.Localization;
using OSTREL.SpendingWallet;
using OSTREL.Town;

namespace Tests;

/// <summary>Who comes to the guild and who leaves it, as the player does it in town.</summary>
public sealed class PeopleTests : IDisposable
{
    readonly Line line = new();
    readonly HallStage hall;
    readonly UserAdventurerData[] people;

    public PeopleTests()
    {
        // Whoever comes to town has been in the dungeon.
        hall = new(line, killed: new RunStage().Start());
        people = [.. SampleGuild.Create(40)];
        hall.Write(db =>
        {
            SampleGuild.Join(db, people);
            db.Execute("""
                INSERT INTO user_item (user_id, item_id, num) VALUES (1, 201, 1);
                INSERT OR REPLACE INTO user_point VALUES (1, 'ut', '15')
                """);
        });
        hall.Start().Play(1);
        PlayerData.UserDungeonPartySlots.ClearData(); // or some newcomers would ask who makes way
    }

    public void Dispose() => hall.Dispose();

    [Fact]
    public void Two_write_a_letter_and_somebody_new_reads_it()
    {
        UserAdventurerData[] writers = [.. people.Where(person => person.GetCanMating()).Take(3)];
        var lost = people.Where(person => person.GetCanMating()).ElementAt(3); // leaves before he has written
        hall.Write(db => db.Execute("INSERT INTO user_item_box (user_id, item_box_id) VALUES (1, 303), (1, 303)"));
        Ask(() => PlayerData.UserItemBoxes.SyncFromServer(default));
        hall.Go("Recruits");
        Tap("Who writes?");
        Assert.False(hall.Screen.Shows(people.First(person => !person.GetCanMating()).Name));
        Tap(lost.Name);
        hall.Write(db => db.Execute("DELETE FROM user_adventurer WHERE id = @Id", lost));
        Ask(() => PlayerData.UserAdventurer.RequestAllData(default));
        foreach (var writer in writers) // the third takes the place of the second
            Tap(writer.Name);
        Tap("Send the letter");
        Tap("OK");
        Assert.Equal(0, hall.Saved<int>("num", "user_item WHERE item_id = 201"));
        Assert.Equal(
            writers[0].introductionNum + writers[2].introductionNum + 2,
            hall.Saved<int>(
                "sum(introduction_num)", $"user_adventurer WHERE id IN ({writers[0].Id}, {writers[2].Id})"));
        SeeFilm();
        var last = hall.Saved<int>("max(id)", "user_adventurer");
        hall.Write(db => db.Execute("DELETE FROM user_adventurer WHERE id = @last", new { last }));
        Tap("Close");
        Tap("Close"); // who writes has been chosen in a window, too
        Assert.True(hall.Screen.Shows("Other lists ×2")); // the office shows the list that has come
        Tap("Invite somebody");
        SeeFilm("Details");
        Assert.True(hall.Screen.Shows(hall.Saved<string>("name", "user_adventurer ORDER BY id DESC LIMIT 1")));
        Assert.Equal(last + 1, hall.Saved<int>("max(id)", "user_adventurer")); // nobody is taken for who has left
    }

    [Fact]
    public void Whoever_came_with_the_first_is_not_announced_again()
    {
        hall.Write(db => db.Execute(
            "INSERT INTO user_item_box (user_id, item_box_id) VALUES (1, 301), (1, 301), (1, 301), (1, 301)"));
        Ask(() => PlayerData.UserItemBoxes.SyncFromServer(default));
        hall.Go("Recruits");
        Tap("Invite 4");
        SeeFilm("Details");
        Assert.Null(Film);
        hall.Screen.Tap("Close");
        hall.Play(1);
        Assert.Null(Film);
    }

    /// <summary>The window comes a moment after the tap. A second one would offer what the server refuses.</summary>
    [Theory]
    [InlineData("Recruits", "Who writes?", "Send the letter")]
    [InlineData("Farewell", "", "Say farewell")]
    public void Who_taps_twice_is_asked_once(string door, string first, string button)
    {
        hall.Go(door);
        if (first != "")
            Tap(first);
        foreach (var person in people.Where(person => person.GetCanMating()).Take(2))
            Tap(person.Name);
        var open = hall.Screen.Windows.Count;
        hall.Screen.Tap(button);
        hall.Step();
        hall.Screen.Tap(button);
        hall.Play(1);
        Assert.Equal(open + 1, hall.Screen.Windows.Count);
    }

    [Fact]
    public void Whoever_leaves_is_seen_off_and_leaves_what_was_promised()
    {
        hall.Write(db => db.Execute($$"""
            INSERT INTO user_party_preset (user_id, preset_num, user_party_preset_slots)
            VALUES (1, 1, '[{"party_slot_id":1,"user_adventurer_id":{{people[9].Id}}}]')
            """));
        hall.Go("Farewell");
        foreach (var person in people[..9])
            Tap(person.Name);
        hall.Act(() => hall.Get<MintContentsLayout>().Pages.All().OfType<ScrollView>().First().Offset = 1000);
        Tap(people[9].Name);
        Tap(people[10].Name); // one too many
        Assert.True(hall.Screen.Shows("Chosen: 10/10"));
        Tap(Localizer.GetString("TOWN_CHOOSEAGAIN"));
        Tap(people[9].Name);
        Tap("Say farewell");
        Assert.True(hall.Screen.Shows(Localizer.GetString("FAREWELL_WARNPRESET")));
        Tap("Yes");
        SeeFilm();
        Assert.True(hall.Screen.Shows("Keepsake Flower"));
        Assert.True(hall.Screen.Shows(Localizer.GetString("GAIN_PLACES")));
        var pots = hall.Saved<int>("count(*)", "user_item_box WHERE item_box_id IN (501, 502)");
        Tap("Open");
        Tap("Take it all");
        Assert.True(hall.Saved<int>("count(*)", "user_item_box WHERE item_box_id IN (501, 502)") < pots);
        Assert.False(hall.Screen.Shows(people[9].Name));
        Assert.Equal(0, hall.Saved<int>("count(*)", $"user_adventurer WHERE id = {people[9].Id}"));

        Assert.Equal([people[9].Name], FriendsFlowers.Names.Where(name => name.Length > 0));
        FriendsFlowers.Plant(Enumerable.Range(2, 8).Select(friend => $"{friend}"));
        Assert.Equal("9", FriendsFlowers.Names[0]); // the oldest flower makes room
    }

    /// <summary>In older guilds the number of somebody on the market may be another one's by now.</summary>
    [Fact]
    public void Who_stands_on_the_market_is_shown_and_cannot_leave()
    {
        var seller = people.Last(person => person.Adventurer!.isNormalNft());
        hall.Write(db => db.Execute(
            "UPDATE user_adventurer SET adventurer = json_set(adventurer, '$.nft_collection_id', 2)"));
        Ask(() => ApiList.CreateMarketAdvProduct(default, seller.Id, LargeNumber.Parse("20"), 1, 7));
        hall.Write(db => SampleGuild.Join(db, [people[0] with { Id = seller.Id, Name = "Somebody else" }]));

        hall.Go("Farewell");
        Tap("Filter");
        Tap("Descending");
        Tap("Show them");
        Assert.True(hall.Screen.Shows("Somebody else"));
        Assert.True(hall.Screen.Shows("On the market"));
        Tap(seller.Name);
        Assert.True(hall.Screen.Shows("Chosen: 0/10"));
    }

    [Fact]
    public void Who_stands_on_the_market_writes_no_letter_until_he_is_back()
    {
        var seller = people.Last(person => person.GetCanMating() && person.Adventurer!.isNormalNft());
        hall.Write(db => db.Execute(
            "UPDATE user_adventurer SET adventurer = json_set(adventurer, '$.nft_collection_id', 2)"));
        Ask(() => ApiList.CreateMarketAdvProduct(default, seller.Id, LargeNumber.Parse("20"), 1, 7));
        hall.Write(db => db.Execute("UPDATE user_adventurer SET introduction_num = 5")); // he is not far down

        hall.Go("Recruits");
        Tap("Who writes?");
        Assert.True(hall.Screen.Shows("On the market"));
        Tap(seller.Name);
        Assert.True(hall.Screen.Shows(
            $"{seller.Name} is looking for a new guild, and writes again when that is over or called off."));
    }

    [Fact]
    public void Who_has_moved_into_the_wallet_is_neither_listed_nor_seen_off()
    {
        hall.Go("Farewell");
        Tap(people[0].Name);
        Tap(people[1].Name);
        hall.Write(db => db.Execute("DELETE FROM user_adventurer WHERE id = @Id", people[0]));
        Ask(() => PlayerData.UserAdventurer.RequestAllData(default));
        hall.Act(SpendingWalletPresenter.TellClosed);
        hall.Play(1);
        Assert.False(hall.Screen.Shows(people[0].Name));
        Tap("Say farewell");
        Tap("Yes");
        SeeFilm();
        Assert.Equal(0, hall.Saved<int>("count(*)", $"user_adventurer WHERE id = {people[1].Id}"));
    }

    [Fact]
    public void Who_is_leaving_already_is_not_asked_about_again()
    {
        hall.Go("Farewell");
        Tap(people[0].Name);
        Tap("Say farewell");
        hall.Screen.Tap("Yes");
        hall.PlayUntil(() =>
        {
            if (hall.Screen.FindFree("Say farewell") is not null)
                hall.Screen.Tap("Say farewell");
            return Film is not null;
        });
        SeeFilm();
        Tap("OK");
        Assert.Empty(hall.Screen.Windows);
    }

    /// <summary>Without all parties the player would send off who fights for him elsewhere.</summary>
    [Theory]
    [InlineData("users/me/adventurers/farewellable", "Try again")]
    [InlineData("/users/me/dungeons/1/party_slots", "Try again")]
    [InlineData("/users/me/dungeons/1/party_slots", "Filter", "Show them")]
    public void A_list_that_was_refused_comes_with_the_next_try(string refused, params string[] next)
    {
        hall.Write(db => db.Execute($"""
            INSERT INTO user_dungeon_adventurer (id, user_dungeon_id, user_adventurer_id)
                VALUES (77, 1, {people[0].Id});
            UPDATE user_dungeon_party_slot SET user_dungeon_adventurer_id = 77 WHERE party_slot_id = 1
            """));
        line.Answer(refused, 400);
        hall.Go("Farewell");
        Tap("OK");
        Assert.False(hall.Screen.Shows(people[0].Name));
        line.Mend();
        foreach (var tap in next)
            Tap(tap);
        Assert.True(hall.Screen.Shows(people[0].Name));
        Assert.True(hall.Screen.Shows("In a party"));
    }

    /// <summary>The long form is a measurement: ./measure killed-farewells</summary>
    [Fact]
    public void Whoever_kills_the_game_loses_neither_newcomers_nor_gifts() =>
        Assert.True(PeopleGameTrial.Run(kills: 4, seed: 1) > 0);

    void Ask(Func<Task> question)
    {
        var isAnswered = false;
        hall.Act(() => hall.Frames.Forget(async () =>
        {
            await question();
            isAnswered = true;
        }));
        hall.PlayUntil(() => isAnswered);
    }

    void SeeFilm(string button = "")
    {
        hall.PlayUntil(() => Film is not null);
        hall.Play(0.5f);
        if (button != "")
            hall.Screen.Tap(button);
        else
            Film!.OnClick!();
        hall.PlayUntil(() => Film is null);
        hall.Play(1);
    }

    Film? Film => hall.Screen.Covers.Children.OfType<Film>().FirstOrDefault();

    void Tap(string what)
    {
        hall.PlayUntil(() => hall.Screen.Shows(what));
        hall.Screen.Tap(what);
        hall.Play(1);
    }
}
