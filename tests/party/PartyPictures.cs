using OSTREL.Database;
using OSTREL.InGame;
using OSTREL.Localization;

namespace Tests;

/// <summary>The party tab and its windows.</summary>
static class PartyPictures
{
    [Picture("party")]
    static Screen Full() => new PartyStage(gold: 4e4, slots: 8).Picture();

    /// <summary>With nothing yet that would help two people.</summary>
    [Picture("party-two")]
    static Screen Two() => new PartyStage(gold: 40, slots: 2, isNewcomer: true).Picture();

    /// <summary>What a newcomer sees in the next tab.</summary>
    [Picture("relics-locked")]
    static Screen LockedRelics()
    {
        var stage = new PartyStage(slots: 1, isNewcomer: true);
        stage.Tap(Localizer.GetString("INGAME_FooterUI_RELICS"));
        stage.Run.Play(1);
        return stage.Run.Screen;
    }

    [Picture("party-struck")]
    static Screen Struck()
    {
        var stage = new PartyStage(gold: 40, slots: 3, isNewcomer: true);
        stage.Strike(2);
        stage.Run.Play(2); // nothing moves under a hand
        return stage.Picture();
    }

    /// <summary>Somebody waits at the gate, the others want levels, and one of them is out.</summary>
    [Picture("party-buttons")]
    static Screen Buttons()
    {
        var stage = new PartyStage(gold: 4e6, slots: 5);
        stage.Run.Change<FloorInfoState>((ref floor) => floor.PrestigeNum = 1);
        stage.Strike(2);
        stage.Run.Play(3);
        return stage.Picture();
    }

    [Picture("party-new")]
    static Screen New() => new PartyStage(gold: 3e5, slots: 4).Picture();

    /// <summary>The last ones have no levels yet, and nobody sees them.</summary>
    [Picture("party-bargain")]
    static Screen Bargain()
    {
        var stage = new PartyStage(gold: 4e6, slots: 6);
        stage.Run.Do(world => world.Entities.ForEach<InGamePartyRunner.SlotState>(
            (ref slot) => slot.Level = slot.Order < 5 ? 60 : 1));
        stage.Run.Play(2);
        return stage.Picture();
    }

    /// <summary>After a return to town all but the first have to be called back.</summary>
    [Picture("party-returned")]
    static Screen Returned()
    {
        var stage = new PartyStage(gold: 4e4, slots: 6);
        for (var slot = 2; slot <= 6; slot++)
            stage.PutOut(slot);
        stage.Run.Play(2); // the adviser looks again
        return stage.Picture();
    }

    /// <summary>Then one press raises all of them.</summary>
    [Picture("party-back")]
    static Screen Back()
    {
        var stage = new PartyStage(gold: 4e6, slots: 6);
        stage.Run.Change<FloorInfoState>((ref floor) => floor.PrestigeNum = 1);
        stage.Run.Play(6); // the adviser looks every few seconds
        return stage.Picture();
    }

    /// <summary>"All" for the master's own levels, while friends wait.</summary>
    [Picture("party-returned-master")]
    static Screen ReturnedMaster()
    {
        var stage = new PartyStage(gold: 4e4, slots: 6);
        for (var slot = 2; slot <= 6; slot++)
            stage.PutOut(slot);
        Preferences.SetInt(InGameContents.BUYCOUNT_PLAYERINFO_KEY, BuyCountUI.Max);
        stage.Tap(Localizer.GetString("INGAME_FooterUI_PLAYER"));
        return stage.Picture();
    }

    [Picture("party-six")]
    static Screen Six() => SixLamps().Stage.Run.Screen;

    /// <summary>A picture every 0.4 s.</summary>
    [Picture("film-six", 1280)]
    static Node SixAsFilm()
    {
        var (stage, film) = SixLamps();
        return FilmPictures.Strip(stage.Run.Screen, film, step: 0.4f, columns: 6);
    }

    static (PartyStage Stage, SixLampsFilm Film) SixLamps()
    {
        var stage = Joined(slot: 6, seconds: 1);
        var film = stage.AwaitSixLamps();
        while (!film.IsPainted)
            stage.Picture();
        return (stage, film);
    }

    [Picture("party-second")]
    static Screen Second() => Joined(slot: 7, seconds: 3).Picture();

    static PartyStage Joined(int slot, float seconds)
    {
        var stage = new PartyStage(gold: 1e30, slots: slot - 1);
        stage.View.Slots[slot - 1].OnConsume!();
        stage.Run.Play(seconds);
        return stage;
    }

    /// <summary>Two strong ones have come, and one of the party fights better elsewhere.</summary>
    [Picture("party-lineup")]
    static Screen LineUp() => Proposal().Picture();

    [Picture("party-lineup-why")]
    static Screen Reasons()
    {
        var stage = Proposal();
        stage.Tap("Why");
        return stage.Picture();
    }

    /// <summary>The first who should go is kept, and now it is another one's turn.</summary>
    [Picture("party-lineup-kept")]
    static Screen Kept()
    {
        var stage = Proposal();
        stage.Tap(Localizer.GetStringFormat(
            "INGAME_Lineup_KEEP", PlayerData.UserAdventurer.GetData(stage.Adventurer(3)).Name));
        stage.Run.PlayUntil(() => stage.Run.Screen.Shows("LetGo"));
        return stage.Picture();
    }

    static PartyStage Proposal()
    {
        var stage = new PartyStage(gold: 4e4, slots: 6);
        stage.StopFight();
        foreach (var (slot, dps) in new[] { (2, 90), (3, 60) })
        {
            var one = PlayerData.UserAdventurer.GetData(stage.Adventurer(slot));
            PlayerData.UserAdventurer.AddOrUpdateData(one with
            {
                Id = 90u + (uint)slot, Name = slot == 2 ? "Sorvia" : "Willamy",
                Adventurer = one.Adventurer! with { Rarity = "epic", Dps = dps, HeadId = 5 },
            });
        }
        stage.Run.Do(world => world.Entities.ForEach<InGamePartyRunner.SlotState>(
            (ref slot) => slot.Level = slot.Order is 2 or 3 ? 200 : slot.Level));
        stage.Run.Send(new LineupRunner.AskMessage());
        stage.Run.PlayUntil(() => stage.Run.Screen.Shows("TakePlaces"));
        return stage;
    }

    /// <summary>Somebody great has come, and the player decides who makes way.</summary>
    [Picture("party-place-choice")]
    static Screen PlaceChoice()
    {
        var stage = new PartyStage(gold: 4e4, slots: 6);
        stage.StopFight();
        var dice = new Random(3);
        var born = new OSTREL.Generator.Newcomers().Create(AdventurerType.Rarity.legend, dice);
        PlayerData.UserAdventurer.AddOrUpdateData(PlayerData.UserAdventurer.GetData(stage.Adventurer(1)) with
        {
            Id = 90, Name = "Sorvia", Adventurer = born,
        });
        stage.Run.Do(world => world.Entities.ForEach<InGamePartyRunner.SlotState>(
            (ref slot) => slot.Level = slot.IsUnlock ? 200 - 30 * slot.Order : slot.Level));
        stage.Run.Send(new PlaceChoiceRunner.OpenMessage(90));
        stage.Run.PlayUntil(() => stage.Run.Screen.Shows("TakePlace 1"));
        return stage.Picture();
    }

    [Picture("party-presets")]
    static Screen Presets()
    {
        var stage = new PartyStage(gold: 4e4, slots: 8);
        stage.Save();
        stage.Tap("INGAME_PartyInfo_PRESETS");
        return stage.Picture();
    }

    [Picture("party-overview")]
    static Screen Overview()
    {
        var stage = new PartyStage(gold: 4e4, slots: 14);
        stage.Tap("INGAME_PartyInfo_COMPACT");
        return stage.Picture();
    }

    [Picture("party-preset-none")]
    static Screen NoPreset()
    {
        var stage = new PartyStage(gold: 4e4, slots: 2);
        stage.Tap("INGAME_PartyInfo_PRESETS");
        return stage.Picture();
    }

    [Picture("party-preset-save")]
    static Screen Unsaved()
    {
        var stage = new PartyStage(gold: 4e4, slots: 2);
        stage.Save();
        stage.Tap("INGAME_PartyInfo_PRESETS", "INGAME_PartyInfo_SAVE");
        return stage.Picture();
    }

    [Picture("party-preset-name")]
    static Screen Rename()
    {
        var stage = new PartyStage(gold: 4e4, slots: 2);
        stage.Save();
        stage.Tap("INGAME_PartyInfo_PRESETS", "Rename");
        return stage.Picture();
    }
}
