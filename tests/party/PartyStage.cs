using Dapper;
using Loomwork;
using Microsoft.Extensions.DependencyInjection;
using OSTREL.Database;
using OSTREL.InGame;
using OSTREL.Localization;

namespace Tests;

/// <summary>A run with the party tab open: real runners, the real server, and hands that press its buttons.</summary>
sealed class PartyStage : IDisposable
{
    readonly RunStage run;

    /// <param name="gold">What the guild master owns at first.</param>
    /// <param name="slots">How many slots are his.</param>
    /// <param name="isNewcomer">He is still being taught.</param>
    public PartyStage(
        double gold = 0, int slots = 1, DelegatingHandler? line = null, bool isNewcomer = false,
        Action<IServiceCollection>? change = null)
    {
        run = new(line: line, isNewcomer: isNewcomer, change: change);
        run.Save($"gold = '{gold}'");
        if (!isNewcomer)
            Preferences.SetInt(PartyToolbox.Key, (int)PartyTools.All);
        run.Start();
        run.Screen.Content = run.Get<InGameLayout>();
        Open();
        for (var slot = 2; slot <= slots; slot++)
        {
            Gold = 1e30;
            View.Slots[slot - 1].OnConsume!();
            run.PlayUntil(() => Slot(slot).IsEnbale);
        }
        Gold = gold;
        run.Play(0.2f);
        SeeSixLamps();
        // The seventh has a window.
        while (run.Screen.Windows.Count > 0)
        {
            run.Screen.Tap(Localizer.GetString("INGAME_SixLamps_OK"));
            run.Play(0.5f);
        }
        Open(); // for the newcomers it has given way
        if (!isNewcomer)
            Settle();
    }

    /// <summary>Where the sixth has just come. One press, and the fight goes on.</summary>
    public void SeeSixLamps()
    {
        run.Play(0.3f);
        if (run.Screen.Covers.Children.OfType<SixLampsFilm>().FirstOrDefault() is not { } film)
            return;
        run.Screen.Tap("GoOn");
        run.PlayUntil(() => film.Parent is null);
    }

    /// <summary>Everybody has been in the guild for long.</summary>
    void Settle()
    {
        run.Write(db => db.Execute("UPDATE user_adventurer SET joined_at = NULL"));
        foreach (var one in PlayerData.UserAdventurer.GetAll().ToArray())
            PlayerData.UserAdventurer.Replace(one with { JoinedAt = null });
    }

    public RunStage Run => run;
    public PartyInfoUI View => run.Get<InGameLayout>().PanelContent.Children.OfType<PartyInfoUI>().Single();

    public LargeNumber Gold
    {
        get => run.Look<PlayerState>().Coin.Value;
        set => run.Change<PlayerState>((ref player) => player.Coin = new(value));
    }

    public void Open()
    {
        run.Send(new InGameFooterRunner.CheckSliderWindowLoadMessage(
            ShouldGetState: false, IsUseButton: false, IsLockScaling: false, HalfSize: false,
            (int)FooterType.PartyInfo));
        run.PlayUntil(() => run.Get<InGameLayout>().PanelContent.Children is [PartyInfoUI], seconds: 1);
        run.Step(2);
    }

    /// <summary>Gold is for the party alone.</summary>
    public void LearnAllSkills() => run.Do(world =>
        world.Entities.ForEach<PlayerActiveSkillState>((ref skill) => skill.Level = 1));

    public void Buy(int slot) => run.Screen.Tap($"Buy {slot}");

    /// <summary>What the gold button of a slot costs now.</summary>
    public LargeNumber Cost(int slot) => OfferFor(Slot(slot), Gold).Cost;

    GoldPurchase OfferFor(InGamePartyRunner.SlotState slot, LargeNumber gold) => SlotOffer.Of(
        run.Rules, slot, LargeNumberExtra.Parse(MasterData.PartySlots.GetAll()[slot.Order - 1].GoldCost),
        run.Read(world => InGamePartyRunner.NextSlot(world.Entities)), InGameContents.GetPartyBuyCount(), gold).Next;

    public InGamePartyRunner.SlotState Slot(int slot) => run.Read(world =>
        world.Entities.First<InGamePartyRunner.SlotState>((_, state) => state.Order == slot).WithDefault(default));

    /// <summary>Who stands there.</summary>
    public uint Adventurer(int slot) =>
        PlayerData.UserDungeonPartySlots.GetAll()[slot - 1].UserDungeonAdventurer!.UserAdventurerId;

    /// <summary>The same for this dungeon.</summary>
    public uint Member(int slot) => Slot(slot).UserDungeonAdventurerId;

    /// <summary>What the player reads on a gold button.</summary>
    public (string Levels, double Price) Label(int slot)
    {
        var button = View.Slots[slot - 1].ConsumeButton.All().ToList();
        return (
            button.OfType<Label>().First().Text.Split(' ').Single(word => word.StartsWith('×')),
            button.OfType<Number>().First().Value.Figures);
    }

    /// <summary>What should stand there for somebody who owns this much.</summary>
    public (string Levels, double Price) LabelFor(InGamePartyRunner.SlotState slot, LargeNumber gold)
    {
        var next = OfferFor(slot, gold);
        return ($"×{next.Levels:#,0}", (double)next.Cost);
    }

    /// <summary>The lamp of a slot goes out, as after a return to town.</summary>
    public void PutOut(int slot)
    {
        run.Send(new InGameCharacterRunner.DestroyMessage(IsPrestigeKill: false, [Member(slot)], Command.None));
        run.Do(world =>
        {
            world.Entities.ForEach<InGamePartyRunner.SlotState>((ref state) => state.IsEnbale &= state.Order != slot);
        });
    }

    /// <summary>Whoever stands there cannot fight for a while.</summary>
    public void Strike(int slot, uint status = 1)
    {
        var member = Member(slot);
        run.Do(world => InGameBattleRunner.CreateStatusEffect(
            world, StatusEffect.Kind.Incapacitate, status, [member]));
    }

    /// <summary>No more gold comes in by itself.</summary>
    public void StopFight() => run.Change<InGameBattleRunner.State>((ref battle) => battle.IsInProgress = false);

    /// <summary>Presses OK in every message that is open.</summary>
    public void CloseMessages()
    {
        while (run.Screen.Windows.Count > 0)
        {
            run.Screen.Tap("OK");
            run.Play(0.5f);
        }
    }

    /// <summary>With all portraits painted.</summary>
    public Screen Picture()
    {
        run.Step(2);
        Portraits.Finish();
        run.Step(3);
        return run.Screen;
    }

    public void Dispose() => run.Dispose();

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
        stage.run.Play(1);
        return stage.run.Screen;
    }

    [Picture("party-struck")]
    static Screen Struck()
    {
        var stage = new PartyStage(gold: 40, slots: 3, isNewcomer: true);
        stage.Strike(2);
        stage.run.Play(2); // nothing moves under a hand
        return stage.Picture();
    }

    /// <summary>Somebody waits at the gate, the others want levels, and one of them is out.</summary>
    [Picture("party-buttons")]
    static Screen Buttons()
    {
        var stage = new PartyStage(gold: 4e6, slots: 5);
        stage.run.Change<FloorInfoState>((ref floor) => floor.PrestigeNum = 1);
        stage.Strike(2);
        stage.run.Play(3);
        return stage.Picture();
    }

    [Picture("party-new")]
    static Screen New() => new PartyStage(gold: 3e5, slots: 4).Picture();

    /// <summary>After a return to town all but the first have to be called back.</summary>
    [Picture("party-returned")]
    static Screen Returned()
    {
        var stage = new PartyStage(gold: 4e4, slots: 6);
        for (var slot = 2; slot <= 6; slot++)
            stage.PutOut(slot);
        stage.run.Play(2); // the adviser looks again
        return stage.Picture();
    }

    /// <summary>Then one press raises all of them.</summary>
    [Picture("party-back")]
    static Screen Back()
    {
        var stage = new PartyStage(gold: 4e6, slots: 6);
        stage.run.Change<FloorInfoState>((ref floor) => floor.PrestigeNum = 1);
        stage.run.Play(6); // the adviser looks every few seconds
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
    static Screen Six() => SixLamps().Stage.run.Screen;

    /// <summary>A picture every 0.4 s.</summary>
    [Picture("film-six", 1280)]
    static Node SixAsFilm()
    {
        var (stage, film) = SixLamps();
        return FilmPictures.Strip(stage.run.Screen, film, step: 0.4f, columns: 6);
    }

    static (PartyStage Stage, SixLampsFilm Film) SixLamps()
    {
        var stage = Joined(slot: 6, seconds: 1);
        var film = stage.run.Screen.Covers.Children.OfType<SixLampsFilm>().Single();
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
        stage.run.Play(seconds);
        return stage;
    }

    /// <summary>Two strong ones have come, and one of the party fights better elsewhere.</summary>
    [Picture("party-lineup")]
    static Screen LineUp() => Proposal().Picture();

    /// <summary>The first who should go is kept, and now it is another one's turn.</summary>
    [Picture("party-lineup-kept")]
    static Screen Kept()
    {
        var stage = Proposal();
        stage.Tap(Localizer.GetStringFormat(
            "INGAME_Lineup_KEEP", PlayerData.UserAdventurer.GetData(stage.Adventurer(3)).Name));
        stage.run.PlayUntil(() => stage.run.Screen.Shows("LetGo"));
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

    /// <summary>Under the first number.</summary>
    public void Save() => Tap(
        "INGAME_PartyInfo_PRESETS", "SavePreset", "OK");

    /// <summary>One after the other, as soon as each is there.</summary>
    public void Tap(params string[] buttons)
    {
        foreach (var button in buttons)
        {
            run.PlayUntil(() => run.Screen.Shows(button));
            run.Step(5);
            run.Screen.Tap(button);
            run.Step(5);
        }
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
