using Dapper;
using OSTREL.Cache;
using OSTREL.Database;
using OSTREL.InGame;
using OSTREL.Localization;
using OSTREL.Town;

namespace Tests;

/// <summary>From a thing in the bag to whoever needs it, without a detour over his sheet.</summary>
public sealed class ItemUseTests
{
    [Theory]
    [InlineData(101, "INGAME_AllStatusRecoveryUI_TITLE")]
    [InlineData(301, "INGAME_AdventurerMiningPowerRecoveryUI_TITLE")]
    [InlineData(505, "CARE_NEW_SKILL")]
    public void One_press_leads_to_the_one_who_needs_it(uint item, string window)
    {
        using var stage = new CareStage().Strike();
        stage.Run.Send(new InGameInventoryItemRunner.OnClickSlotItemMessage(new() { ItemId = item, Count = "1" }));
        stage.Tap(item == 505 ? Pupil(stage.Person) : "Use");
        stage.Run.PlayUntil(() => stage.Run.Screen.Shows(Localizer.GetString(window)));
        Assert.Single(stage.Run.Screen.Windows);
    }

    [Fact]
    public void What_is_of_use_only_below_is_at_hand_after_the_way_down()
    {
        var stage = new CareStage();
        UserAdventurerData[] people = [.. PlayerData.UserAdventurer.GetAll()];
        var hall = new HallStage(killed: stage.Run).Start();
        PlayerData.UserAdventurer.Update(people);
        hall.PlayUntil(() => hall.Read(world => InGameInventoryItemRunner.CountOf(world, 505)) > 0);
        hall.Send(new InGameInventoryItemRunner.OnClickSlotItemMessage(new() { ItemId = 505, Count = "3" }));
        hall.PlayUntil(() => hall.Screen.Shows("Use it in the dungeon"));
        hall.Step(3);
        hall.Screen.Tap("Use");
        hall.PlayUntil(() => hall.Next == "InGame");
        var thing = CacheManager.Get<UserItemData>(CacheKey.Item)!;

        using var run = new RunStage(killed: hall);
        CacheManager.Set(CacheKey.Item, thing);
        run.Start();
        run.PlayUntil(() => run.Screen.Shows(Localizer.GetString("ITEM_505_NAME")));
        Assert.True(run.Screen.Shows(Pupil(Array.Find(people, one => one.Id == CareStage.Fighter)!)));
    }

    [Fact]
    public void The_guide_to_all_shards_leads_on_to_the_players_own()
    {
        using var stage = new CareStage();
        stage.Run.Send(new InGameInventoryItemRunner.OpenShardGuideMessage());
        stage.Run.PlayUntil(() => stage.Run.Screen.Shows(Localizer.GetString("SHARDS_HOW")));
        stage.Tap(Localizer.GetString("ITEM_505_NAME"), Pupil(stage.Person));
        stage.Run.PlayUntil(() => stage.Run.Screen.Shows(Localizer.GetString("CARE_NEW_SKILL")));
    }

    /// <summary>
    /// A strongbox opens anywhere. A trap wants a party that it can strike, and lemonade a master who uses skills.
    /// </summary>
    [Theory]
    [InlineData(1, 2, false)]
    [InlineData(2, 3, true)]
    [InlineData(401, 1, true)]
    public void Whoever_gets_in_town_what_he_needs_has_a_button_for_it(uint item, uint box, bool isBelow)
    {
        using var hall = OpenHall(box, item);
        Follow(hall, GivenResourceData.RewardType.Item, item);
        SeeOpened(hall, isBelow);
    }

    [Fact]
    public void Whoever_gets_an_urn_and_has_its_key_calls_somebody_at_once()
    {
        using var hall = OpenHall(box: 401, key: 3);
        TownDoors.Enter(MintContentsRunner.ContentsType.Ashe);
        Follow(hall, GivenResourceData.RewardType.ItemBox, 401);
        SeeOpened(hall, isBelow: false);
    }

    [Fact]
    public void Whoever_gets_an_urn_without_its_key_finds_it_in_the_shop()
    {
        using var hall = OpenHall(box: 401, key: 1);
        TownDoors.Enter(MintContentsRunner.ContentsType.Shop);
        Follow(hall, GivenResourceData.RewardType.ItemBox, 401);
        hall.PlayUntil(() => hall.Screen.Shows(Localizer.GetString("ITEM_003_NAME")));
    }

    [Theory]
    [InlineData(1, false)]
    [InlineData(5, true)]
    public void Chests_can_be_reached_from_the_bag_in_town(uint box, bool isBelow)
    {
        using var hall = OpenHall(box, key: 1);
        foreach (var button in new[] { "Items", "All chests", "Open 1" })
        {
            hall.PlayUntil(() => hall.Screen.FindFree(button) is not null);
            hall.Step(3);
            hall.Screen.Tap(button);
        }
        SeeOpened(hall, isBelow);
    }

    /// <summary>Perhaps out of a chest that he has opened from there.</summary>
    [Fact]
    public void What_comes_in_while_the_bag_in_town_is_open_lies_in_it()
    {
        using var hall = OpenHall(box: 1, key: 1);
        hall.Screen.Tap("Items");
        hall.PlayUntil(() => hall.Screen.Shows(Localizer.GetString("ITEM_001_NAME")));
        hall.Write(db => db.Execute("INSERT INTO user_item (user_id, item_id, num) VALUES (1, 505, 1)"));
        hall.Send(new InGameInventoryItemRunner.RefreshItemStateMessage());
        hall.PlayUntil(() => hall.Screen.Shows(Localizer.GetString("ITEM_505_NAME")));
    }

    /// <summary>The player has got something, and presses the button that leads to it.</summary>
    static void Follow(HallStage hall, GivenResourceData.RewardType type, uint id)
    {
        hall.Send(new InGameInventoryItemRunner.GainedMessage([new(type, id, 1)], []));
        hall.PlayUntil(() => hall.Screen.FindFree("Open") is not null);
        hall.Screen.Tap("Open");
    }

    static HallStage OpenHall(uint box, uint key)
    {
        var hall = new HallStage(killed: new RunStage().Start());
        hall.Write(db => db.Execute(
            """
            INSERT INTO user_item_box (user_id, item_box_id) VALUES (1, @box);
            INSERT INTO user_item (user_id, item_id, num) VALUES (1, @key, 1) ON CONFLICT DO UPDATE SET num = 1;
            """,
            new { box, key }));
        CacheManager.Set(CacheKey.Mp, new MpState { MaxMp = 35 });
        hall.Start().Play(1);
        return hall;
    }

    static void SeeOpened(HallStage hall, bool isBelow) => hall.PlayUntil(() => isBelow
        ? hall.Next == "InGame"
        : hall.Saved<int>("count(*)", "user_item_box WHERE NOT opened") == 0);

    [Fact]
    public void A_clover_chest_names_the_luckiest_who_waits()
    {
        using var stage = new CareStage(people: 9);
        stage.Run.Send(new InGameInventoryItemRunner.OnItemBoxDetailsOpenMessage(
            new(ItemBoxMode.Normal, MasterData.ItemBoxData.GetData(5), 1, Value: 1)));
        stage.Run.Play(0.5f);
        var luckiest = PlayerData.UserAdventurer.GetAll().Where(person => person.Id != CareStage.Fighter)
            .MaxBy(person => person.Adventurer!.Luck)!;
        Assert.Contains(stage.Run.Screen.Texts(), text =>
            text.EndsWith($"{luckiest.Name} would bring luck {luckiest.Adventurer!.Luck}."));
    }

    [Fact]
    public void Nobody_is_sent_to_use_what_does_nothing_now()
    {
        using var stage = new CareStage();
        stage.Run.Send(new InGameInventoryItemRunner.OnClickSlotItemMessage(new() { ItemId = 101, Count = "1" }));
        stage.Run.PlayUntil(() => stage.Run.Screen.Shows(Localizer.GetString("USE_CURE_LATER")));
        Assert.Null(stage.Run.Screen.Find("Use"));
    }

    static string Pupil(UserAdventurerData person) => $"{person.Name} · Party 1";
}
