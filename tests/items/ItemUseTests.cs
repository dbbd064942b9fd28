using OSTREL.Cache;
using OSTREL.Database;
using OSTREL.InGame;
using OSTREL.Localization;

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
        stage.Tap(item == 505 ? stage.Person.Name : "Use");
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
    }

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
}
