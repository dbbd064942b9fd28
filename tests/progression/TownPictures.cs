using OSTREL.InGame;
using OSTREL.Localization;
using static OSTREL.InGame.PlayerPrestigeUI;

namespace Tests;

static class TownPictures
{
    [Picture("town-entry", 1100)]
    static Node Entry()
    {
        var board = new PlayerSkillBoardUI();
        board.SetSkillPointValue(3, 10);
        return new Column
        {
            Gap = 24, Padding = 32, Ground = Skin.Plain(Skin.Base),
            Children =
            [
                new Row
                {
                    Gap = 16,
                    Children =
                    [
                        board,
                        new Tile("box_wood", Localizer.GetString("INGAME_PlayerInfoUI_BOXES"))
                        {
                            Amount = "14", News = 5,
                        },
                    ],
                },
                Card(new(
                    PrestigeViewType.ReturnToTown, "+670", "+38.25", "+1", "+1", "",
                    Localizer.GetString("INGAME_Common_RETURNTOTOWN"), true, "", false)),
                Card(new(
                    PrestigeViewType.ReturnToTown, "+1.24M", "", "+0", "+0", Left(3),
                    Localizer.GetStringFormat("INGAME_NEXT_PRESTIGE_ROOM_CONDITION", 4, 17),
                    true, "", false)),
                Card(new(PrestigeViewType.ResetDungeon, "", "", "", "", Left(0), "", true, "", false)),
                Card(new(
                    PrestigeViewType.RestorePrestige, "", "", "", "",
                    Localizer.GetStringFormat("INGAME_PlayerPrestigeUI_RESTORE_LEFTCOUNT", 2, 3),
                    "", true, "20", true)),
            ],
        };
    }

    static string Left(int returns) => Localizer.GetStringFormat("INGAME_PlayerPrestigeUI_LEFTCOUNT", returns, 5);

    [Picture("town-rewards")]
    static Node Rewards() => Rewards(people: 6);

    [Picture("town-rewards-crowd")]
    static Node RewardsOfMany() => Rewards(people: 9);

    static PrestigeRewardUI Rewards(int people)
    {
        var view = new PrestigeRewardUI();
        view.MakeRoom(people);
        view.Initialize(
            new(Localizer.GetString("INGAME_Common_UT"), 38.25), [
                new(Localizer.GetString("INGAME_Common_AP"), 670),
                new(Localizer.GetString("INGAME_Common_SKILLPOINT"), 1),
                new(Localizer.GetString("INGAME_PopupPrestige_EV"), 0),
            ], new("2", "8", "39.3K"));
        foreach (var person in People(people, turn: 12))
            view.Join(person[0]);
        return view;
    }

    static IEnumerable<Painting[]> People(int count, float turn)
    {
        var people = Json.ReadContent<CommonAdventurerData[]>("master/common_adventurers.json").Take(count)
            .Select(person => Portraits.PaintWalkLater(
                CharacterModelData.GetLook(new(person.AdventurerData)), 180, 240, PrestigeReturningUI.PicturesInStep,
                turn))
            .ToArray();
        Portraits.Finish();
        return people.Select(person => person.Result);
    }

    [Picture("town-walk")]
    static Node Walk() => Walk(people: 6);

    [Picture("town-walk-crowd")]
    static Node WalkOfMany() => Walk(people: 18);

    static PrestigeReturningUI Walk(int people)
    {
        var view = new PrestigeReturningUI();
        view.MakeRoom(people);
        foreach (var person in People(people, turn: 180))
            view.Join(person);
        view.Say(OSTREL.Town.TownHost.GreetingOf("PRESTIGE_WALK"));
        view.Show(0.55f);
        return view;
    }

    [Picture("town-banner", 430, 1264)]
    static Node Banner() => new TownPicture(isBanner: true);

    static PlayerPrestigeUI Card(PlayerPrestigeUI.Look look)
    {
        var card = new PlayerPrestigeUI();
        card.Show(look);
        return card;
    }
}
