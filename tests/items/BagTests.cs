using Dapper;
using OSTREL.Database;
using OSTREL.InGame;

namespace Tests;

/// <summary>Boxes and presents as a player opens them, with the real server behind the windows.</summary>
public sealed class BagTests
{
    const string Boxes = "INSERT INTO user_item_box (user_id, item_box_id) VALUES (1, 1), (1, 1), (1, 1), (1, 3);";

    [Theory]
    [InlineData("")]
    [InlineData("users/me/items")]
    [InlineData("users/me/item_boxes")]
    public void What_was_in_a_box_counts_whatever_the_way_back_loses(string lost)
    {
        var line = new Line();
        using var stage = Open(Boxes, line);
        var before = stage.Player.Coin.Value;
        stage.Run.Screen.Tap("Chests");
        Tap(stage, "Wooden Chest", "Open 1");
        if (lost != "")
            line.Answer(lost, 400, """{"error_code":"0106"}""");
        Tap(stage, "Yes, open");
        stage.Run.PlayUntil(() => stage.Run.Screen.Shows("Take it all"));
        line.Mend();
        Tap(stage, "Take it all");

        Assert.Equal(3, stage.Run.Saved<int>("count(*)", "user_item_box WHERE NOT opened"));
        stage.Run.Play(10); // a report goes out
        Assert.Equal(
            $"{LargeNumber.Floor(stage.Player.Coin.Value)}", stage.Run.Saved<string>("gold"));
        Assert.True(stage.Player.Coin.Value >= before);
        // The next one opens without a question.
        Tap(stage, "Wooden Chest", "Open 1");
        stage.Run.PlayUntil(() => stage.Run.Screen.Shows("Take it all"));
    }

    [Fact]
    public void A_trap_puts_somebody_out_of_action_here_and_in_the_saved_game()
    {
        using var stage = Open(
            Boxes + "UPDATE user_item_box SET real_trap = 'trap_fist', checked_trap = 'trap_fist';");
        stage.Run.Screen.Tap("Chests");
        Tap(stage, "Suspicious Chest", "Firecracker", "Dare");
        stage.Run.PlayUntil(() => stage.Run.Screen.Shows("Take it all"));
        Assert.Contains(stage.Run.Screen.Texts(), text => text.Contains(", back in 60 s"));
        Assert.True(stage.Run.Read(world => world.Entities.Any<StatusEffect.State>(status => status.Id == 1)));
        Assert.Equal(1, stage.Run.Saved<int>(
            "count(*)", "user_dungeon_adventurer WHERE current_adventurer_status_id = 1"));
    }

    [Fact]
    public void The_shelf_closes_when_its_last_chest_has_been_opened()
    {
        using var stage = Open(
            """
            INSERT INTO user_item_box (user_id, item_box_id) VALUES (1, 1), (1, 3);
            UPDATE user_item_box SET real_trap = 'trap_no', checked_trap = 'trap_no' WHERE item_box_id = 3;
            """);
        stage.Run.Screen.Tap("Chests");
        Tap(stage, "Wooden Chest", "Open 1", "Yes, open");
        stage.Run.PlayUntil(() => stage.Run.Screen.Shows("Take it all"));
        Tap(stage, "Take it all", "Suspicious Chest", "Dare");
        stage.Run.PlayUntil(() => stage.Run.Screen.Shows("Take it all"));
        Tap(stage, "Take it all");
        stage.Run.PlayUntil(() => stage.Run.Screen.Windows.Count == 0);
    }

    [Fact]
    public void The_bag_closes_when_its_last_thing_has_been_used()
    {
        using var stage = Open(
            """
            DELETE FROM user_item;
            INSERT INTO user_item (user_id, item_id, num) VALUES (1, 1, 1);
            INSERT INTO user_item_box (user_id, item_box_id) VALUES (1, 2);
            """);
        stage.Run.Send(new InGameInventoryItemRunner.OpenInventoryUIMessage(IsSellMode: false));
        Tap(stage, "Gold Key", "Use", "Yes, open");
        stage.Run.PlayUntil(() => stage.Run.Screen.Shows("Take it all"));
        Tap(stage, "Take it all");
        Assert.Empty(stage.Run.Screen.Windows);
    }

    [Fact]
    public void What_two_traps_have_in_common_is_said_to_fit_two()
    {
        using var stage = Open(Boxes + "UPDATE user_item_box SET real_trap = 'trap_fist', checked_trap = 'trap_fist';");
        stage.Run.Screen.Tap("Chests");
        Tap(stage, "Suspicious Chest");
        stage.Run.PlayUntil(() => stage.Run.Screen.Shows("Firecracker"));
        Assert.Contains(stage.Run.Screen.Texts(), text => text.Contains("That fits two of them."));
    }

    /// <summary>No trap looks like none.</summary>
    [Fact]
    public void Nobody_guesses_at_a_chest_that_looks_honest()
    {
        using var stage = Open(Boxes + "UPDATE user_item_box SET real_trap = 'trap_no', checked_trap = 'trap_no';");
        stage.Run.Screen.Tap("Chests");
        Tap(stage, "Suspicious Chest");
        Assert.False(stage.Run.Screen.Shows("Firecracker"));
        Tap(stage, "Dare");
        stage.Run.PlayUntil(() => stage.Run.Screen.Shows("Take it all"));
    }

    /// <summary>A box that was looked at is one of its own, so nothing may still offer it with the others.</summary>
    [Fact]
    public void After_a_look_at_a_trap_only_that_box_is_left()
    {
        using var stage = Open(Boxes + Boxes);
        stage.Run.Screen.Tap("Chests");
        Tap(stage, "Suspicious Chest", "Open 1", "Look for a trap");
        stage.Run.PlayUntil(() => !stage.Run.Screen.Shows("Look for a trap"));
        stage.Run.Play(0.5f);
        Assert.Equal(2, stage.Run.Screen.Windows.Count);
        Assert.False(stage.Run.Screen.Shows("Open 1"));
        // Nor can it be sold any more, unlike the one that nobody has touched.
        stage.Run.Act(() => Assert.Equal(1, BoxShelf
            .Sort(PlayerData.UserItemBoxes.GetAll(), kind => kind.Id == 3, seen: [], isSellMode: true)
            .Sum(box => box.Value)));
    }

    [Fact]
    public void A_clockwork_chest_that_was_wound_up_opens_for_the_last_UT()
    {
        using var stage = Open(
            """
            INSERT INTO user_item_box (user_id, item_box_id) VALUES (1, 4);
            INSERT OR REPLACE INTO user_point VALUES (1, 'ut', '9');
            """);
        stage.Run.Screen.Tap("Chests");
        Tap(stage, "Clockwork Chest", "Open 1", "Clockwork Chest", "Open 2", "Yes, open");
        stage.Run.PlayUntil(() => stage.Run.Screen.Shows("Take it all"));
    }

    [Fact]
    public void A_present_is_there_as_soon_as_it_has_come()
    {
        using var stage = Open("");
        stage.Run.Write(db => db.Execute(
            """
            INSERT INTO user_present_box (user_id, rewards, title, content, start_at, end_at) VALUES
                (1, '[]', '{"en":"Surprise"}', '{"en":""}', '2026-12-24T10:00:00Z', '2027-01-01T00:00:00Z')
            """));
        stage.Run.Screen.Tap("Menu");
        stage.Run.Screen.Tap("Presents");
        stage.Run.PlayUntil(() => stage.Run.Screen.Shows("Surprise"));

        // A new day begins, and nobody looks into the box.
        stage.Run.Screen.Tap("Close");
        var waiting = stage.Run.Read(InGameInboxRunner.CountWaiting);
        stage.Run.Frames.Step(86400);
        stage.Run.PlayUntil(() => stage.Run.Read(InGameInboxRunner.CountWaiting) > waiting);
    }

    [Fact]
    public void On_its_last_day_a_present_counts_the_hours()
    {
        using var stage = Open("UPDATE user_present_box SET end_at = '2026-12-24T20:30:00Z';");
        stage.Run.Screen.Tap("Menu");
        stage.Run.Screen.Tap("Presents");
        stage.Run.PlayUntil(() => stage.Run.Screen.Texts().Any(text => text.EndsWith("min left")));
    }

    [Fact]
    public void All_presents_are_taken_at_once_and_what_was_in_them_is_in_the_bag()
    {
        using var stage = Open(
            """
            UPDATE user_present_box SET rewards = json_insert(rewards, '$[#]', json(
                '{"reward_id":401,"reward_num":"1","reward_icon":"Item_401","reward_type":"item"}')) WHERE id = 1;
            """);
        var ut = stage.Run.Look<UserState>().Ut;
        stage.Run.Screen.Tap("Menu");
        stage.Run.Screen.Tap("Presents");
        Tap(stage, "Collect all");
        stage.Run.Play(1);
        Assert.Equal(0, stage.Run.Saved<int>("count(*)", "user_present_box WHERE received_at IS NULL"));
        Assert.Equal(ut + 20, stage.Run.Look<UserState>().Ut);
        Assert.Contains(stage.Run.Look<InGameInventoryItemRunner.ItemsState>().Items, item => item.ItemId == 401);
        Assert.True(PlayerData.UserItemBoxes.GetCount >= 3);
        Assert.Empty(stage.Run.Screen.Windows); // there is nothing left to look at

        // Those that need no key can be opened at once.
        var last = stage.Run.Saved<int>("max(id)", "user_item_box");
        // There may be another one in it.
        int Closed() => stage.Run.Saved<int>("count(*)", $"user_item_box WHERE NOT opened AND id <= {last}");
        var closed = Closed();
        stage.Run.Screen.Tap("Open");
        stage.Run.PlayUntil(() => stage.Run.Screen.Shows("Take it all"));
        Assert.Equal(closed - 1, Closed());
    }

    /// <summary>Nobody reads letters who takes all presents at once.</summary>
    [Fact]
    public void Whoever_comes_with_a_letter_says_at_the_gate_what_he_has_written()
    {
        using var stage = Open(
            """
            DELETE FROM user_present_box WHERE id > 1;
            UPDATE user_present_box SET rewards =
                '[{"reward_id":2,"reward_num":"1","reward_icon":"adventurer","reward_type":"adventurer"}]';
            """);
        stage.Run.Screen.Tap("Menu");
        stage.Run.Screen.Tap("Presents");
        Tap(stage, "Collect all");
        stage.Run.PlayUntil(() => stage.Run.Screen.Texts().Any(text => text.EndsWith("The kettle is on.")));
    }

    /// <summary>
    /// Presents belong to no dungeon, and the list of this one holds its own chests only. Whoever has none of these
    /// sees the others at once.
    /// </summary>
    [Theory]
    [InlineData("", "Wooden Chest")]
    [InlineData(
        "INSERT INTO user_item_box (user_id, item_box_id) VALUES (1, 6), (1, 6);", "All chests", "Wooden Chest")]
    public void In_the_dungeon_of_an_event_all_chests_can_be_reached(string own, params string[] way)
    {
        using var stage = Open(Boxes + own, dungeon: 2);
        stage.Run.Screen.Tap("Chests");
        Tap(stage, way);
        Assert.True(stage.Run.Screen.Shows("Open 1"));
    }

    /// <summary>Where there is one way only, the next question is the last.</summary>
    [Theory]
    [InlineData(2, 1, "Yes, open")]
    [InlineData(2, 0, "")]
    [InlineData(3, 0, "Dare")]
    [InlineData(4, 0, "Open 2")]
    public void Whoever_gets_a_chest_can_begin_with_it_at_once(int kind, int keys, string offered)
    {
        using var stage = Open(
            $"""
            DELETE FROM user_present_box WHERE id > 1;
            UPDATE user_present_box SET rewards = json_array(json_object(
                'reward_id', {kind}, 'reward_num', '1', 'reward_icon', '', 'reward_type', 'item_box'));
            INSERT INTO user_item (user_id, item_id, num) SELECT 1, 1, 1 WHERE {keys} > 0;
            """, dungeon: 2);
        stage.Run.Screen.Tap("Menu");
        stage.Run.Screen.Tap("Presents");
        Tap(stage, "Collect all");
        stage.Run.Play(1);
        Assert.Equal(offered != "", stage.Run.Screen.Shows("Open"));
        if (offered == "")
            return;
        Tap(stage, "Open");
        stage.Run.PlayUntil(() => stage.Run.Screen.Shows(offered));
    }

    static TownStage Open(string write, Line? line = null, int dungeon = 1)
    {
        var stage = new TownStage("ap = '5'", line, dungeon, write: db => db.Execute(write + "SELECT 1"));
        HarmlessQuestions.AreAsked = true;
        stage.Run.Screen.Content = stage.Run.Get<InGameLayout>();
        stage.Run.Play(0.5f);
        return stage;
    }

    static void Tap(TownStage stage, params string[] names)
    {
        stage.Run.Play(0.5f);
        foreach (var name in names)
        {
            stage.Run.Screen.Tap(name);
            stage.Run.Play(0.5f);
        }
    }
}
