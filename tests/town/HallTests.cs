using Microsoft.Extensions.DependencyInjection;
using OSTREL.Cache;
using OSTREL.Database;
using OSTREL.InGame;
using OSTREL.Town;

namespace Tests;

/// <summary>The town as a player walks through it, with the real server behind it.</summary>
public sealed class HallTests
{
    const string Report = "users/me/dungeons/1/update_dungeon";

    [Theory]
    [InlineData("")]
    [InlineData("the game dies on the way out")]
    [InlineData("the game dies in the hall")]
    [InlineData("the line is cut in the hall")]
    public void Who_goes_to_town_and_back_finds_his_run_as_he_left_it(string trouble)
    {
        var line = new Line();
        var run = new RunStage(line: line); // the next game takes its server over
        run.Save("gold = '12345', player_level = '7', current_room = 3");
        run.Start().Play(20);
        var reports = line.Asked.Count(path => path == Report);
        if (trouble == "the game dies on the way out")
            line.Answer(Report, Line.Unheard);
        run.Send(new InGameFooterRunner.MintContentsButtonMessage());
        run.PlayUntil(() => line.Asked.Count(path => path == Report) > reports);
        var left = Run(run);

        SceneStage last = run;
        if (trouble != "the game dies on the way out")
        {
            run.PlayUntil(() => run.Next == InGameNextSceneType.MintContents);
            last = Visit(run, trouble);
        }
        using var back = new RunStage(killed: last).Start();
        Assert.Equal(left, Run(back));
    }

    [Fact]
    public void Who_looks_around_for_a_minute_is_told_how_far_his_party_has_come()
    {
        var run = new RunStage();
        run.Save("current_room = 3");
        run.Write(db => Dapper.SqlMapper.Execute(db, "UPDATE user_dungeon_party_slot SET level = '200'"));
        run.Start().Send(new InGameFooterRunner.MintContentsButtonMessage());
        run.PlayUntil(() => run.Next == InGameNextSceneType.MintContents);
        var hall = new HallStage(killed: run);
        hall.Start().Play(60);
        using var back = new RunStage(killed: hall);
        (back.Screen.HasMotion, back.Screen.Content) = (true, back.Get<InGameLayout>()); // words take time
        back.Start();
        Assert.True(back.Look<RoomInfoState>().RoomIndexInFloor > 5);
        back.PlayUntil(
            () => back.Screen.Texts().Any(text => text.StartsWith("Rooms explored")), seconds: 5);
    }

    [Fact]
    public void No_lesson_hides_the_keepers_who_greet_a_newcomer()
    {
        using var hall = new HallStage();
        SubTutorial.Clear();
        hall.Begin();
        hall.Play(5);
        Assert.Empty(hall.Screen.Windows);
        hall.Go("Farewell");
        hall.Play(5);
        Assert.Empty(hall.Screen.Windows);
    }

    static HallStage Visit(RunStage run, string trouble)
    {
        var line = new Line();
        var hall = new HallStage(line, killed: run);
        if (trouble == "the line is cut in the hall")
        {
            line.Answer("users/me/items", 0);
            hall.Begin();
            hall.PlayUntil(() => hall.Screen.Shows("OK"), seconds: 60);
            line.Mend();
            hall.Screen.Tap("OK");
            hall.Play(3);
            if (hall.Next == SceneLoader.FirstScene)
                return hall;
        }
        else
            hall.Start().Play(12); // not long enough for the party to get on without him
        if (trouble == "")
        {
            hall.Screen.Tap("Gate");
            hall.PlayUntil(() => hall.Next == "InGame");
            Assert.Equal(0, PlayerData.UserAdventurer.GetCount); // the next run may be another player's
        }
        return hall;
    }

    [Fact]
    public void Each_door_leads_to_its_place_and_back()
    {
        using var hall = new HallStage();
        hall.Write(db => Dapper.SqlMapper.Execute(db, """
            INSERT INTO user_item_box (user_id, item_box_id) VALUES (1, 302), (1, 401), (1, 501);
            INSERT INTO user_item (user_id, item_id, num) VALUES (1, 3, 1)
            """));
        hall.Start().Play(1);
        var layout = hall.Get<MintContentsLayout>();
        foreach (var (contents, door) in layout.Hall.Doors.Where(door => door.Contents
            is MintContentsRunner.ContentsType.Candidate or MintContentsRunner.ContentsType.Ashe
            or MintContentsRunner.ContentsType.Monument))
        {
            Assert.True(door.News > 0, $"{contents}");
            hall.Go(door.Name);
            Assert.Single(layout.Pages.Children);
            Assert.False(layout.Hall.IsVisible);
            hall.Play(0.5f); // or the key falls on the curtain
            hall.Screen.PressKey(Key.Escape); // presses the button beside the title
            hall.Play(0.2f);
            hall.PlayUntil(ScreenManager.IsLoaded);
            Assert.Empty(layout.Pages.Children);
            // An urn and its key still wait. All else has been seen.
            Assert.Equal(contents == MintContentsRunner.ContentsType.Ashe ? 1 : 0, door.News);
        }
    }

    /// <summary>The same player, who has just learned the last lesson, with more and more friends.</summary>
    [Theory]
    [InlineData(3, "", "Recruits")]
    [InlineData(4, "", "Guild shop, Recruits")]
    [InlineData(6, "", "Guild shop, Recruits, Farewell, Old friends")]
    [InlineData(7, "", "Guild shop, Recruits, Lost and found, Farewell, Old friends")]
    [InlineData(3, "INSERT INTO user_item_box (user_id, item_box_id) VALUES (1, 401)", "Recruits, Lost and found")]
    [InlineData(
        3, "INSERT INTO user_shop_allow_list_element VALUES (1, 1, 1, 2, 2, '2027-01-10', '2026-12-01')",
        "Guild shop, Recruits")]
    [InlineData(3, "UPDATE user_dungeon SET prestige_num = 1", "Guild shop, Recruits, Farewell, Old friends")]
    public void A_newcomer_finds_another_door_open_with_each_lamp_and_what_is_his_at_once(
        int lamps, string owns, string open)
    {
        using var hall = new HallStage(killed: new PartyStage(slots: lamps).Run);
        Preferences.SetInt("EVENTS_MET", 1);
        GuestContents.SetCryptoPrefs(new() { Data = new() { UserId = 1, UserHash = hall.GuestKey } });
        GuestContents.SetGuestLoggedIn(true);
        hall.Frames.Forget(() => PlayerData.UserDungeonPartySlots.SyncFromServer(1, default));
        if (owns.Length > 0)
            hall.Write(db => Dapper.SqlMapper.Execute(db, owns));
        hall.Start().Play(1);
        var doors = hall.Get<MintContentsLayout>().Hall.Doors.Select(door => door.Door).ToArray();
        Assert.Equal(open, string.Join(", ", doors.Where(door => door.Place.IsVisible).Select(door => door.Name)));

        // A thing of his may lead there before its time, and then he finds the way back.
        hall.Send(new TownWays.LeadToMessage(TownPlace.Stall));
        hall.PlayUntil(() => hall.Screen.Shows("Market"));
        hall.Screen.Tap("Back");
        hall.Play(1);
        Assert.True(hall.Get<MintContentsLayout>().Hall.Shop.Place.IsVisible);
    }

    [Fact]
    public void Two_doors_pressed_at_once_open_one_place()
    {
        using var hall = new HallStage();
        hall.Start().Play(1);
        hall.Screen.Tap("Recruits");
        hall.Screen.Tap("Lost and found");
        hall.Play(3);
        Assert.Single(hall.Get<MintContentsLayout>().Pages.Children);
    }

    [Fact]
    public void Whoever_comes_along_from_the_gate_stands_in_the_hall_at_once()
    {
        var painter = new Witness();
        using var hall = new HallStage(
            killed: new RunStage().Start(), change: services => services.AddSingleton<ITownPainter>(painter));
        hall.Write(db => Dapper.SqlMapper.Execute(db, """
            INSERT INTO user_adventurer (id, user_id, name, adventurer, alchemical_power, mining_power)
            SELECT 99, 1, 'Olga', json_set(adventurer, '$.race', 'elf'), 500, 100 FROM user_adventurer LIMIT 1
            """));
        hall.Start().Play(1);
        hall.Send(new InGameInventoryItemRunner.ItemBoxResultCloseMessage(
            new(Wanted: 99, new PartyEntry.Swap(1), Waiting: [], OSTREL.Films.Entrance.Gate)));
        hall.PlayUntil(() => PlayerData.UserAdventurer.TryGetData(99, out var olga)
            && painter.InHall.Contains(TownGuest.Of(olga)));
    }

    /// <summary>Sees who stands in the hall.</summary>
    sealed class Witness : ITownPainter
    {
        public IReadOnlyList<TownGuest> InHall { get; private set; } = [];

        public void Show(Vista view, string place, params IReadOnlyList<TownGuest> guests) =>
            InHall = place == "hall" ? guests : InHall;

        public void ShowGlimpse(Vista view, string place) { }
        public void Foresee(string place, SKSize format) { }
        public void Expect(Task picture) { }
        public Task Finish(CancellationToken cancel) => Task.CompletedTask;
    }

    /// <summary>A newcomer finds the same party, places and prices at the gate and down there.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void In_town_counts_the_main_dungeon_wherever_the_party_has_been(int dungeon)
    {
        var run = new RunStage();
        run.Save("active_at = active_at", dungeon: 2);
        run.Save("active_at = active_at", dungeon: 1);
        run.Write(db => Dapper.SqlMapper.Execute(db, """
            INSERT INTO user_adventurer (id, user_id, name, adventurer)
                SELECT 99, user_id, 'Olga', adventurer FROM user_adventurer LIMIT 1;
            INSERT INTO user_dungeon_adventurer (id, user_dungeon_id, user_adventurer_id)
                SELECT 99, id, 99 FROM user_dungeon WHERE dungeon_id = 1;
            INSERT INTO user_dungeon_party_slot (user_dungeon_id, party_slot_id, enable, user_dungeon_adventurer_id)
                SELECT id, 2, 1, 99 FROM user_dungeon WHERE dungeon_id = 1;
            INSERT INTO user_dungeon_legacy_item (user_dungeon_id, legacy_item_id, level)
                SELECT id, 32, 20 FROM user_dungeon WHERE dungeon_id = 1;
            UPDATE user SET entered_dungeon_id = @dungeon
            """, new { dungeon }));
        var played = run.Start().Read(OSTREL.InGame.Run.IdOf);
        run.Send(new InGameRunner.SceneChangeMessage(InGameNextSceneType.MintContents));
        run.PlayUntil(() => run.Next is not null);
        var left = CacheManager.Get<Rules>(CacheKey.Rules);

        // In the real game the town finds what the dungeon has read and left.
        var hall = new HallStage(killed: run);
        hall.Frames.Forget(() => PlayerDataCalls.ReadRun(played, default));
        hall.Play(1);
        CacheManager.Set(CacheKey.Rules, left!); // or nothing
        hall.Start().Play(1);
        var inTown = Tell(hall);

        hall.Write(db => Dapper.SqlMapper.Execute(db, "UPDATE user SET entered_dungeon_id = 1"));
        using var down = new RunStage(killed: hall).Start();
        Assert.Equal(Tell(down), inTown);

        static string Tell(SceneStage stage)
        {
            var party = stage.Read(Companions.Of)!;
            var people = party.Party.Select(slot => slot.UserDungeonAdventurer!.UserAdventurerData!.Name);
            return $"{string.Join(", ", people)}, and for {party.PriceOf(party.Party.Length + 1)} the next";
        }
    }

    /// <summary>Where he has lists, they are what he sees first, and whatever he has seen is no news.</summary>
    [Fact]
    public void Who_comes_from_an_event_opens_his_lists_in_town()
    {
        var run = new RunStage();
        run.Save("gold = '1'", dungeon: 1);
        run.Save("gold = '1'", dungeon: 2);
        run.Write(db => Dapper.SqlMapper.Execute(db, "UPDATE user SET entered_dungeon_id = 2"));
        using var hall = new HallStage(killed: run.Start());
        hall.Write(db => Dapper.SqlMapper.Execute(
            db, "INSERT INTO user_item_box (user_id, item_box_id) VALUES (1, 302)"));
        Preferences.SetString(InGameContents.ITEMBOX_NOTIFICATION_READED, "[99999]");
        hall.Start().Play(1);
        var door = hall.Get<MintContentsLayout>().Hall.Recruits;
        Assert.Equal(1, door.News);
        hall.Go("Recruits");
        hall.Screen.Tap("Invite somebody");
        hall.PlayUntil(() => hall.Saved<int>("count(*)", "user_item_box WHERE NOT opened") == 0);
        hall.PlayUntil(() => hall.Screen.Covers.Children.OfType<OSTREL.Films.Film>().Any());
    }

    [Fact]
    public void A_list_among_the_presents_leads_to_where_it_is_opened()
    {
        var run = new RunStage();
        run.Write(db => Dapper.SqlMapper.Execute(
            db, "INSERT INTO user_item_box (user_id, item_box_id) VALUES (1, 301), (1, 302)"));
        Open(run.Start());
        run.PlayUntil(() => run.Next == InGameNextSceneType.MintContents);
        var place = CacheManager.Get<TownPlace>(CacheKey.TownPlace)!;
        Assert.Equal(MintContentsRunner.ContentsType.Candidate, place.Contents);

        using var hall = new HallStage(killed: run);
        hall.Start().Play(1);
        hall.Send(new TownWays.LeadToMessage(place));
        hall.PlayUntil(() => hall.Screen.Shows("Veterans’ List")); // and not the one that is as new
        Open(hall);
        hall.PlayUntil(() => hall.Saved<int>("count(*)", "user_item_box WHERE NOT opened") == 1);

        static void Open(SceneStage stage)
        {
            stage.Send(new InGameInventoryItemRunner.GainedMessage(
                [new(GivenResourceData.RewardType.ItemBox, 302, 1)], []));
            stage.PlayUntil(() => stage.Screen.FindFree("Open") is not null);
            stage.Screen.Tap("Open");
        }
    }

    /// <summary>Whoever has nothing but chests finds them at once, and nobody is left before an empty bag.</summary>
    [Theory]
    [InlineData(1, "Open")]
    [InlineData(2, "Gold Key, Use")]
    public void A_bag_whose_last_chest_has_been_opened_closes_by_itself(uint box, string way)
    {
        using var hall = new HallStage(killed: new RunStage().Start());
        hall.Write(db => Dapper.SqlMapper.Execute(
            db,
            """
            INSERT INTO user_item_box (user_id, item_box_id) VALUES (1, @box);
            INSERT INTO user_item (user_id, item_id, num) SELECT 1, 1, 1 WHERE @box = 2
            """,
            new { box }));
        hall.Start().Play(1);
        foreach (var name in $"Items, {way}".Split(", "))
        {
            hall.Screen.Tap(name);
            hall.Play(0.5f);
        }
        hall.PlayUntil(() => hall.Screen.Shows("Take it all"));
        hall.Screen.Tap("Take it all");
        hall.PlayUntil(() => hall.Screen.Windows.Count == 0);
    }

    static string Run(SceneStage stage)
    {
        var (player, room) = (stage.Look<PlayerState>(), stage.Look<RoomInfoState>());
        return $"{player.Coin.Value} {player.Level} {stage.Look<MpState>().Mp} {room.RoomIndexInFloor}";
    }
}
