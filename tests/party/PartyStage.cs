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
        if (!SixLampsRunner.IsDue)
            return;
        var film = AwaitSixLamps();
        run.Screen.Tap("GoOn");
        run.PlayUntil(() => film.Parent is null);
    }

    public SixLampsFilm AwaitSixLamps()
    {
        SixLampsFilm? film = null;
        run.PlayUntil(() =>
        {
            film = run.Screen.Covers.Children.OfType<SixLampsFilm>().FirstOrDefault();
            return film is not null;
        });
        return film!;
    }

    /// <summary>Everybody has been in the guild for long.</summary>
    void Settle()
    {
        run.Write(db => db.Execute("UPDATE user_adventurer SET joined_at = NULL"));
        foreach (var one in PlayerData.UserAdventurer.GetAll().ToArray())
            PlayerData.UserAdventurer.Replace(one with { JoinedAt = null });
        run.Change((ref AutoPartyRunner.State auto) => auto.SettledAt = default);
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

    /// <summary>Who is seen to fight there.</summary>
    public uint Fighter(int slot) =>
        InGameCharacterRunner.FindAdventurer(Member(slot), out _, out var fighter) ? fighter.Id : 0;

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

    /// <summary>Somebody has come whom so far only the server knows.</summary>
    public void HearOf(uint adventurer)
    {
        run.Act(() => _ = PlayerData.UserAdventurer.RequestAllData(default));
        run.PlayUntil(() => PlayerData.UserAdventurer.TryGetData(adventurer, out _));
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

    /// <summary>Turns to another party.</summary>
    /// <returns>Whom the player sees then.</returns>
    public List<InGameBattleRenderRunner.CharacterRenderState> Watch(int party)
    {
        Run.Send(Run.Read(world => new InGameStageRunner.OnPartyChangeMessage(
            ChangeParty: true, world.Entities
                .FirstEntity<InGamePartyRunner.PartyState>((_, state) => state.Order == party)
                .Unwrap(entity => entity.Id, EntityId.None))));
        Run.Play(4);
        return Run.Read(world => world.Entities.ToList<
            InGameBattleRenderRunner.CharacterRenderState, InGameBattleRenderRunner.CharacterRenderState>(
            fighter => fighter));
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
}
