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
