using Loomwork;
using OSTREL.InGame;
using OSTREL.Localization;
using static OSTREL.InGame.PartyInfoUIRunner;

namespace Tests;

/// <summary>The party tab in its place on the screen, with values that nobody has worked out.</summary>
sealed class PartySample
{
    static readonly CommonAdventurerData[] People =
        Json.ReadContent<CommonAdventurerData[]>("master/common_adventurers.json");

    readonly PartyListSlot.Person[] people = new PartyListSlot.Person[People.Length];
    readonly PartyInfoUI tab = new(parties: 2);

    /// <summary>It needs <see cref="GameContext.Current"/> and <see cref="Frames.Current"/>.</summary>
    public PartySample()
    {
        foreach (var (place, slot) in tab.Slots.Index())
            slot.Show(LookOf(place, time: 0));
        tab.Heads[0].Show("Party 1", 5.12e6);
        tab.Heads[1].Show("Party 2", 3.52e6);
        tab.Show(new(
            new(8.64e6, "2 down"), HomeBonus: 0.35, PartyTools.All, People: 12, Struck: 2,
            GainOfAuto: 1.7, CanRefill: true, Waiting: (0, 0), Call: default,
            Raise: (4.2e5, 3, "", 1.3e6, Saved: 1), Next: null, IsUnlocking: false));
        _ = new FooterUI(Screen);
        Screen.PanelContent.Add(tab);
    }

    /// <summary>In place of the fight it has a wall.</summary>
    public InGameLayout Screen { get; } = new() { Ground = Skin.Plain(Skin.Base) };
    public IReadOnlyList<PartyListSlot> Slots => tab.Slots;
    public ScrollView List => tab.All().OfType<ScrollView>().First();

    /// <summary>All numbers of the rows change.</summary>
    public void Count(double time)
    {
        foreach (var (place, slot) in tab.Slots.Index())
            slot.Show(LookOf(place, time));
    }

    /// <summary>Every state of a slot, and a skill that has just been learned.</summary>
    [Picture("party-states")]
    static Screen States()
    {
        var frames = new Frames();
        SynchronizationContext.SetSynchronizationContext(frames);
        var sample = new PartySample();
        var screen = new Screen(new(TestContext.Content)) { Content = sample.Screen };
        Portraits.Finish();
        frames.Step();
        screen.Step(0.1f);
        sample.Slots[6].Show(sample.LookOf(6, time: 0) with { IsBusy = true });
        sample.List.Offset = 200;
        screen.Step(1);
        sample.Slots[2].PlaySkillUnlocks([("passive_gold", "Gold from bosses"), ("passive_luck", "Luck")]);
        sample.tab.ShowPartings(
        [
            (1, new(People[5].AdventurerData, Localizer.GetStringFormat(
                "INGAME_Lineup_MOVES", Localizer.GetString(People[5].Name), 2))),
            (3, new(People[2].AdventurerData, Localizer.GetStringFormat(
                "INGAME_PartyListSlot_LEAVES", Localizer.GetString(People[2].Name),
                Localizer.GetString("COMMON_ADVENTURER_03_RESTS")))),
        ]);
        Portraits.Finish();
        screen.Step(0.6f);
        screen.Step(0.1f);
        return screen;
    }

    PartyListSlot.Look LookOf(int place, double time)
    {
        people[place] ??= new(
            People[place].AdventurerData, userAdventurerId: 1, Localizer.GetString(People[place].Name), mastery: "12",
            [("passive_damage", true), ("passive_van", true), ("passive_mp", false)], skillWords: "",
            isAtHome: place == 1, canLearn: place == 1);
        var (buys, offer) = place switch
        {
            2 => (CoinConsumType.SlotLevelUp, Offer.TooDear),
            3 => (CoinConsumType.SlotLevelUp, Offer.Maximum),
            4 => (CoinConsumType.SlotEnable, Offer.Enable),
            5 => (CoinConsumType.SlotUnlock, Offer.Unlock),
            _ => (CoinConsumType.SlotLevelUp, Offer.Payable),
        };
        return new(
            people[place], Level: 48, Damage: 1.9e6 * (1 + time), buys, offer, Count: 10,
            new(50, 2.4, HasSkill: place == 0),
            Price: 482e3 * (1 + time), Gain: 96e3 * (1 + time), place == 2 ? "status_stun" : "",
            place == 2 ? "Petrified, back in 12 min" : "", IsPupil: place == 1,
            IsAdvised: place == 1, IsBusy: false);
    }
}
