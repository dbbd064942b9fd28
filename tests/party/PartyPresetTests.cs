using OSTREL.Database;
using OSTREL.InGame;

namespace Tests;

public sealed class PartyPresetTests
{
    [Fact]
    public void A_saved_party_gets_a_name_and_takes_its_old_places()
    {
        using var stage = new PartyStage(gold: 1000, slots: 2);
        var before = new[] { stage.Slot(1).UserDungeonAdventurerId, stage.Slot(2).UserDungeonAdventurerId };
        stage.Save();

        stage.Tap("INGAME_PartyInfo_PRESETS", "Rename");
        stage.Run.Screen.PressKey(Key.SelectAll);
        stage.Run.Screen.Type("<b>Owls</b>");
        stage.Tap("OK");
        stage.Run.PlayUntil(() => stage.Run.Screen.Shows("Owls"));
        stage.Tap("Close");

        var (first, second) = (UserOf(before[0]), UserOf(before[1]));
        stage.Run.Send(new InGamePartyRunner.SwapPartySlotMessage(first, 1, second, default));
        stage.Run.PlayUntil(() => stage.Slot(1).UserDungeonAdventurerId == before[1]);
        stage.Run.Play(1);

        stage.Tap("INGAME_PartyInfo_PRESETS", "LoadPreset");
        stage.Run.PlayUntil(() => stage.Slot(1).UserDungeonAdventurerId == before[0]);
        Assert.Equal((before[1], first), (stage.Slot(2).UserDungeonAdventurerId, stage.Adventurer(1)));

        // The way to the server is free again.
        stage.Run.Play(1);
        stage.Buy(3);
        stage.Run.PlayUntil(() => stage.Slot(3).IsUnlock);
    }

    static uint UserOf(uint id) => PlayerData.UserDungeonAdventurer.GetData(id).UserAdventurerId;
}
