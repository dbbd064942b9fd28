using Loomwork;
using OSTREL.InGame;
using OSTREL.Localization;
using static OSTREL.InGame.PartyPresetAdventurerSlot;

namespace Tests;

/// <summary>The saved party whose places say all that a place can say.</summary>
static class PresetPictures
{
    [Picture("party-preset-states")]
    static Screen States()
    {
        var frames = new Frames();
        SynchronizationContext.SetSynchronizationContext(frames);
        var people = Json.ReadContent<CommonAdventurerData[]>("master/common_adventurers.json");
        Look Of(int person, string name, string status = "", string time = "") => new(
            people[person].AdventurerData, 1, name, Mastery: $"{person}", Damage: Math.Pow(30, person + 1),
            [.. new[] { "passive_gold", "passive_luck", "passive_boss" }.Take(person)], status, time,
            IsAtHome: person % 2 == 1);
        var view = new PopupPartyPresetUI();
        view.Show(new(
            PopupPartyPresetUI.ViewType.Load, ["Frogs"],
            [
                ("Party 1",
                [
                    Of(0, "トールガルド", "status_petrify", "10分"), Of(1, "シヴァヴィオル"), Of(2, "シヴァヴィオル", "status_sleep", "59分"),
                    Of(3, "フリードリヒスハーフェン"), Of(4, "Bartholomew"), Of(5, "Wwwwwwwwwwww", "status_burn", "12h"),
                ]),
                ("Party 2", [Of(1, "Jo"), Look.Random, Look.Blank, Look.Blank, Look.Blank, Look.Blank]),
            ]));
        var screen = new Screen(new(TestContext.Content))
        {
            Content = new Window(Localizer.GetString("INGAME_PartyPreset_TITLE")) { Body = [view] },
        };
        Portraits.Finish();
        frames.Step();
        screen.Step(1);
        return screen;
    }
}
