using OSTREL.Database;
using OSTREL.InGame;
using static OSTREL.InGame.PlayerPrestigeUI;

namespace Tests;

/// <summary>The way home and down again, with everything that may happen on it.</summary>
public sealed class ReturnTests
{
    [Fact]
    public void Every_journey_pays_what_was_promised_and_begins_deeper()
    {
        using var stage = new TownStage();
        var start = 0;
        for (var floor = 2; floor <= 11; floor++)
        {
            stage.Reach(floor, 30);
            stage.GoHomeAndDown();
            Assert.Equal((1u, $"{stage.Player.Coin.Value}"), (stage.Player.Level, stage.Run.Saved<string>("gold")));
            Assert.True(stage.Journey.Room > start);
            start = (int)stage.Journey.Room;
        }
    }

    [Fact]
    public void Who_opens_another_tab_on_the_way_down_stays_there()
    {
        using var stage = new TownStage();
        stage.GoHome();
        stage.Run.PlayUntil(() => stage.Run.Screen.Shows("Down again"));
        stage.Run.Screen.Tap("Down again");
        stage.Run.PlayUntil(() => Tab() == FooterType.PartyInfo);
        stage.OpenTab(FooterType.Artifact);
        stage.Run.PlayUntil(() => stage.Run.Look<InGameBattleRunner.State>().IsInProgress);
        stage.Run.Play(1);
        Assert.Equal(FooterType.Artifact, Tab());

        FooterType Tab() =>
            (FooterType)stage.Run.Look<InGameFooterRunner.SliderWindowAnimState>().CurrentTypeIndex;
    }

    [Fact]
    public void A_swap_promises_the_UT_that_the_way_home_then_pays()
    {
        using var stage = new TownStage("prestige_num = 1");
        var friend = PlayerData.UserDungeonPartySlots.GetAll()[0].UserDungeonAdventurer!.UserAdventurerData!;
        var rare = friend with
        {
            Id = 99, AlchemicalPower = 500, LastUpdatedMiningPower = 100,
            Adventurer = friend.Adventurer! with { Rarity = "rare" },
        };
        var promise = stage.Run.Read(world => Companions.Of(world)!.ChangeBy(rare, place: 1));
        Assert.Equal(0, Ut());
        PlayerData.UserAdventurer.Replace(rare with { Id = friend.Id });
        Assert.Equal(Ut(), promise.Ut, precision: 3);
        Assert.Contains($"+{Ut():0.#}", promise.InFull);

        double Ut() => (double)stage.Journey.UtAt("RETURN_UT_RAND_MIN");
    }

    [Theory]
    [InlineData(0)]
    [InlineData(400)]
    public void Who_does_not_hear_how_the_slots_are_now_goes_on_in_the_new_run(int status)
    {
        var line = new Line();
        using var stage = new TownStage(line: line);
        stage.Reach(2, 30);
        line.Answer("/users/me/dungeons/1/party_slots", status);
        stage.GoHome();
        stage.Run.PlayUntil(() => stage.Run.Screen.Shows("OK"), seconds: 60);
        line.Mend();
        stage.Run.Screen.Tap("OK");
        stage.Run.PlayUntil(() => stage.Run.Next is not null);

        Assert.Equal((1, "1"), (stage.Run.Saved<int>("prestige_num"), stage.Run.Saved<string>("player_level")));
    }

    [Theory]
    [InlineData(-1, 0, 0, 0, 0, PrestigeViewType.ReturnToTown)]
    [InlineData(5, 1, 1, 3, 0, PrestigeViewType.ReturnToTown)]
    [InlineData(5, 0, 1, 3, 0, PrestigeViewType.ResetDungeon)]
    [InlineData(5, 0, 1, 3, 1, PrestigeViewType.ReturnToTown)]
    [InlineData(5, 0, 0, 3, 0, PrestigeViewType.RestorePrestige)]
    [InlineData(5, 0, 0, 0, 0, PrestigeViewType.ReturnToTown)]
    public void The_way_home_is_begun_anew_or_sold_where_it_is_used_up(
        int returns, int left, int resets, int restores, int used, PrestigeViewType offer) =>
        Assert.Equal(offer, PrestigeEntryRunner.VariantOf(
            new()
            {
                PrestigeNumMax = returns, ResetNumMax = resets, PrestigeRestoreMax = restores,
                PrestigeRestoreTokenCost = 20,
            },
            left, used));

    [Fact]
    public void Who_brings_no_key_home_learns_from_which_room_on_he_does()
    {
        GameContext.Current = new();
        MasterContent.Load();
        for (var keys = 0u; keys < 36000; keys++)
        {
            var room = PrestigeInfoData.CalculateNextKeyReward(keys)!.Value;
            Assert.Equal((0u, 1u), (
                PrestigeInfoData.CalculateKeyReward(keys, room - 1), PrestigeInfoData.CalculateKeyReward(keys, room)));
        }
        Assert.Null(PrestigeInfoData.CalculateNextKeyReward(36000));
    }

    /// <summary>Days change at midnight in Japan, and it is 15:00 then where the server's clock hangs.</summary>
    [Theory]
    [InlineData("14:59", "14:59:59", false)]
    [InlineData("14:59", "15:00", true)]
    [InlineData("15:01", "23:59", false)]
    public void Who_wants_no_warning_today_hears_it_tomorrow(string chosen, string now, bool isShown)
    {
        using var thread = new ViewThread();
        GameContext.Current.Set<TimeProvider>(new Clock(DateTimeOffset.Parse($"2026-05-04T{now}Z")));
        CryptoPrefs.SetInt(InGameContents.PRESTIGE_DONT_DISPLAY_KEY, 1);
        CryptoPrefs.SetString(InGameContents.PRESTIGE_DONT_DISPLAY_UPDATED_AT_KEY, $"2026-05-04T{chosen}:00Z");
        Assert.Equal(isShown, PrestigeEntryRunner.CheckAndResetPrestigeWarningSetting());
    }

    [Fact]
    public void Everybody_who_comes_home_shows_a_face_however_many_they_are()
    {
        using var thread = new ViewThread();
        using var image = SKImage.Create(new(1, 1));

        Assert.DoesNotContain(Enumerable.Range(1, 18), count =>
        {
            var photo = new GroupPhoto();
            photo.MakeRoom(count);
            for (var i = 0; i < count; i++)
                photo.Join(image);
            // Whoever stands further in front is drawn later, and may wear a tall hat.
            return photo.Children.Index().Any(person => photo.Children.Skip(person.Index + 1).Any(other =>
                Part(person.Item, from: 0.36f, to: 0.62f).IntersectsWith(Part(other, from: 0.04f, to: 1))));
        });

        static SKRect Part(Node spot, float from, float to) => new(
            spot.Left + 0.3f * spot.Width, spot.Top + from * spot.Height,
            spot.Left + 0.7f * spot.Width, spot.Top + to * spot.Height);
    }

    [Fact]
    public void A_dungeon_without_returns_is_begun_anew_and_nothing_of_the_old_run_is_told()
    {
        var line = new Line();
        using var stage = new TownStage("gold = '1e9', recovered_prestige_num = 0", line, dungeon: 2);
        line.Asked.Clear();

        stage.Run.Send(new PlayerInfoUIRunner.OnRetornToTownClickMessage()); // a mission asks for a return
        stage.Run.PlayUntil(() => stage.Run.Screen.FindFree("Start over") is not null);
        stage.Run.Play(1);
        stage.Run.Screen.Tap("Start over");
        stage.Run.PlayUntil(() => stage.Run.Screen.Shows("Start over now"));
        stage.Run.Play(0.5f);
        stage.Run.Screen.Tap("Start over now");
        stage.Run.PlayUntil(() => stage.Run.Next is not null);

        Assert.DoesNotContain(line.Asked, path => path.EndsWith("update_dungeon"));
        Assert.Equal(("0", 1, 5), (
            stage.Run.Saved<string>("gold"), stage.Run.Saved<int>("current_floor"),
            stage.Run.Saved<int>("recovered_prestige_num")));
    }
}
