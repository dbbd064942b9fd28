using Loomwork;
using OSTREL.InGame;
using OSTREL.Localization;
using OSTREL.Town;
using static OSTREL.Database.GivenResourceData;

namespace Tests;

static class PeoplePictures
{
    static FarewellGiftLook[] Gifts =>
    [
        FarewellGiftLook.Of(RewardType.ItemBox, 501, 2), FarewellGiftLook.Of(RewardType.ItemBox, 502, 4),
        FarewellGiftLook.Of(RewardType.Item, 301, 3),
    ];

    [Picture("farewell-confirm")]
    static Node Confirm() => Confirm(10);

    [Picture("farewell-confirm-one")]
    static Node ConfirmOne() => Confirm(1);

    static Node Confirm(int count)
    {
        // Heads are loaded on the game's thread. The next picture makes its own.
        _ = new ViewThread();
        var people = SampleGuild.Create(count).ToArray();
        foreach (var person in people)
            CharacterModelData.GetIcon(new(person.Adventurer!), default);
        Portraits.Finish();
        Frames.Current.Step(); // takes the heads in
        var view = new FarewellConfirmUI();
        view.Show(new(
            [.. people.Select(person => (person.Adventurer!, person.Name))],
            count > 1 ? Gifts : [FarewellGiftLook.Of(RewardType.Item, 506, 1)], IsRare: count > 1,
            IsPlanned: count > 1, KnowsTrade: true));
        return new Window(Localizer.GetString("FAREWELL_CONFIRM")) { Body = [view] };
    }

    [Picture("farewell-result")]
    static Node Result()
    {
        _ = new ViewThread(); // knows the tables
        var view = new FarewellResultUI();
        view.Show(
            "Bartholemias teaches children how to sneak. Nobody has seen a lesson yet.\n"
            + "Ida opens a hat shop. Helmets half price.", Gifts,
            [new("box_monument", Localizer.GetString(TownPlaces.TitleOf(MintContentsRunner.ContentsType.Monument)))],
            new("box_monument", Localizer.GetString("BOX_OPEN_POT")));
        return new Window(Localizer.GetString("MINTCONTENTS_FarewellResultUI_TITLE")) { Body = [view] };
    }

    [Picture("farewell-provided")]
    static Node Provided()
    {
        _ = new ViewThread();
        var view = new FarewellProvidedUI();
        view.Show([.. Enum.GetValues<AdventurerType.Rarity>().Where(rarity => rarity > 0)
            .Select(rarity => (rarity, Gifts[..Math.Min(2, (int)rarity)]))]);
        return new Window(Localizer.GetString("MINTCONTENTS_FarewellProvidedUI_TITLE")) { Body = [view] };
    }

    [Picture("introduction-list")]
    static Node List()
    {
        _ = new ViewThread();
        var people = SampleGuild.Create(12).ToArray();
        var view = new AdventurerListGroupUI { Find = SampleGuild.Cards() };
        view.Show(new(AdventurerListGroupUI.OpenType.Introduce, default, default, 0, 12, HasFailed: false));
        view.Introduction.Show(new(
            new(people[4].Adventurer!, people[4].Name, 3, 5), null, 9998, 15, CanPay: true));
        return new Window(Localizer.GetString("INGAME_AdventurerListGroupUI_TITLE")) { Body = [view] };
    }
}
