using static OSTREL.InGame.PartyInfoUIRunner;

namespace OSTREL.InGame;

/// <summary>
/// Shows the world in the party tab. Everything is worked out anew in each frame, so that no damage is ever an old one;
/// the rows draw only what has changed.
/// </summary>
sealed partial class PartyLooks(PartyInfoUI view, PartyToolbox toolbox, PartyPrices prices)
{
    /// <summary>If at least this part of the full damage is dealt, the tab says nothing of those who are out.</summary>
    const double NearlyAll = 0.99;

    /// <summary>
    /// With each coin levels do more, and calling somebody back does not. The button that calls gives way only to levels
    /// that do so many times as much: it must not change under the finger.
    /// </summary>
    const double Constancy = 1.5;

    /// <summary>What shows the saved gold fills in steps: it is not painted anew for each coin.</summary>
    const int FillingSteps = 20;

    /// <summary>What everything in a frame is worked out from.</summary>
    /// <param name="Whole">The rules with everybody on his feet.</param>
    readonly record struct Moment(
        ReadOnlyWorld World, Rules Rules, Rules Whole, LargeNumber Gold, uint Dungeon, UserItemData[] Items);

    readonly Strength?[] fighters = new Strength?[view.Slots.Count];
    readonly (object Row, int Skills, UserItemData[] Items, PartyListSlot.Person Person)[] people =
        new (object, int, UserItemData[], PartyListSlot.Person)[view.Slots.Count];
    readonly LargeNumber[] partyDamage = new LargeNumber[view.Heads.Count], worth = new LargeNumber[view.Slots.Count];

    double nextLook;
    LargeNumber gainOfWaiting;
    bool isCalling;
    PartyInfoUI.Newcomer? newcomer;
    bool canRefill, isUnlocking;
    uint shownDungeon;

    public void Show(ReadOnlyWorld world)
    {
        var now = Read(world);
        prices.Look(world);
        if (prices.AreNew)
            Array.Clear(lessons);
        LookAtFighters(now);
        if (shownDungeon != now.Dungeon)
            view.HomeHelp = HomeHelpOf(shownDungeon = now.Dungeon);
        var whole = ShowRows(now);
        ShowExchanges();
        ShowHeads(now);
        prices.LookTogether(world, whole);
        ShowAll(now, whole);
        view.ShowBargain(worth, place => people[place].Person.Name);
    }

    static Moment Read(ReadOnlyWorld world)
    {
        var (rules, run) = (Rules.Of(world), Run.Of(world.Entities));
        // Gains count with everybody on his feet, for whoever is out is back within seconds.
        var whole = world.Entities.Any<StatusEffect.State>(static status => status.IsOn)
            ? InGamePartyRunner.WithFighters(rules, world, areAllWell: true)
            : rules;
        return new(world, rules, whole, run.Gold, run.Battle.DungeonId, Purse.Of(world).Items);
    }

    /// <returns>The damage with everybody on his feet, and without what skills lend.</returns>
    LargeNumber ShowRows(Moment now)
    {
        LargeNumber sum = gainOfWaiting = 0;
        newcomer = null;
        now.World.Entities.ForEach<InGamePartyRunner.SlotState, InGamePartyRunner.SlotParameterState>(
            (slot, parameters) =>
            {
                var (damage, whole) = Show(now, slot, parameters);
                sum += whole;
                if (fighters[slot.Order - 1] is { Status.IsOn: false })
                    partyDamage[new PartyPlace(slot.Order).Party - 1] += damage;
            });
        return sum;
    }

    void ShowHeads(Moment now)
    {
        now.World.Entities.ForEach<InGamePartyRunner.PartyState>(party =>
        {
            var head = view.Heads[party.Order - 1];
            head.IsVisible = prices.Offers[PartyPlace.FirstOf(party.Order).Order - 1].Buys != 0;
            head.Show(party.Name, partyDamage[party.Order - 1].Shown);
        });
    }

    /// <summary>What stands above the rows, about all parties together.</summary>
    void ShowAll(in Moment now, LargeNumber whole)
    {
        var (entities, calls) = (now.World.Entities, prices.Calls);
        var damage = partyDamage.Aggregate((LargeNumber)0, (sum, party) => sum + party);
        var isWeak = damage < whole * NearlyAll;
        var struck = fighters.Count(
            fighter => fighter is { } one && Recovery.IsNeeded(one.Status.GetCurrentDuration()));
        // An adventurer who is still on his way counts, too.
        var places = people.Count(place => place.Person is { UserAdventurerId: > 0 }) + (isUnlocking ? 1 : 0);
        var auto = entities.First<AutoPartyRunner.State>().WithDefault(default);
        var lent = now.Rules.LentStrength();
        view.Show(new(
            // Skills lend nothing to a party that lies on the ground.
            new(
                (damage * lent).Shown, isWeak ? RestingOf(entities) : "",
                damage > 0 ? PlayerInfoUIRunner.Lent(lent) : ""),
            HomeBonusOf(now.Rules, now.Dungeon),
            toolbox.Look(entities, places), places, struck, auto.GainToCallFor(Frames.Current.RealTime), CanRefill(),
            (calls.Waiting, CallsFirst(calls.Price <= now.Gold * Adviser.Small) ? calls.Payable.Count : 0),
            (calls.Price.Shown, gainOfWaiting.Shown),
            prices.Together is { } all
                ? (all.Price.Shown, all.Leaping, prices.Leaper, all.Gain.Shown, PartSaved(all.Price, now.Gold))
                : null,
            newcomer, isUnlocking));
    }

    /// <summary>
    /// Who cannot fight. Those of another party lie where the player does not see them, so he reads where that is, if
    /// there is room for it.
    /// </summary>
    string RestingOf(ReadOnlyEntityCollection entities)
    {
        var places = Enumerable.Range(1, fighters.Length)
            .Where(order => fighters[order - 1] is { Status.IsOn: true }).ToArray();
        if (view.IsHeadFull)
            return Localizer.GetStringFormat("INGAME_Damage_RESTING", places.Length);
        var parties = places.Select(order => new PartyPlace(order).Party).Distinct().ToArray();
        return parties is not [var party] || party == InGameStageRunner.NumberOfWatchedParty(entities)
            ? Localizer.GetStringFormat("INGAME_Damage_RESTING", places.Length)
            : places is [var only]
            ? Localizer.GetStringFormat("INGAME_Damage_ONEAWAY", people[only - 1].Person.Name, party)
            : Localizer.GetStringFormat("INGAME_Damage_MANYAWAY", places.Length, party);
    }

    /// <summary>
    /// A full party may have better things to do with its gold. The row of whoever waits still calls him.
    /// </summary>
    /// <param name="isSmall">The party hardly feels the price.</param>
    bool CallsFirst(bool isSmall)
    {
        isCalling = isSmall || !prices.CanPayTogether
            || fighters.Count(fighter => fighter is not null) < InGameContents.MAX_PARTY_ADVENTURER_NUM
            || gainOfWaiting * (isCalling ? Constancy : 1) >= prices.Together?.Gain;
        return isCalling;
    }

    static float PartSaved(LargeNumber price, LargeNumber gold) =>
        (float)Math.Floor((price > gold ? (double)(gold / price) : 1) * FillingSteps) / FillingSteps;

    /// <summary>Who strikes, by slot.</summary>
    void LookAtFighters(Moment now)
    {
        var entities = now.World.Entities;
        Array.Clear(fighters);
        Array.Clear(partyDamage);
        isUnlocking = entities.First<InGamePartyRunner.UnlockState>().WithDefault(default).IsOnItsWay;
        entities.ForEach<InGameCharacterRunner.CharacterState, InGameCharacterRunner.AttackState, StatusEffect.State>(
            (fighter, attack, status) =>
            {
                if (entities.Get<InGamePartyRunner.SlotState>(fighter.SlotEntityId).TryGet(out var slot))
                    fighters[slot.Order - 1] = new(
                        attack.DpsIn(now.Rules), attack.DpsIn(now.Whole), attack.BaseInterval,
                        fighter.ToDamageMultiplierParameter(), status);
            });
    }

    static double? HomeBonusOf(Rules rules, uint dungeon) =>
        rules.DungeonDps > 0 && MasterData.Dungeon.TryGetData(dungeon, out var row)
        && MasterData.AdventurerDungeonEffectData.ExistsByDungeon(
            row.DungeonDetailData.AdventurerDungeonEffectGroupId)
            ? (double)rules.DungeonDps
            : null;

    static string HomeHelpOf(uint dungeon) =>
        MasterData.Dungeon.TryGetData(dungeon, out var row)
        && MasterData.AdventurerDungeonEffectData.GetByDungeon(
            row.DungeonDetailData.AdventurerDungeonEffectGroupId).ToArray() is { Length: > 0 } effects
            ? Localizer.GetStringFormat("INGAME_PartyInfo_HOME", Localizer.ListOf(effects.Select(effect =>
                $"{Localizer.GetString($"{effect.ConditionType.ToUpperInvariant()}_{effect.ConditionValue}")} "
                + Localizer.GetStringFormat(
                    "INGAME_AdventurerDungeonEffectBadge_VALUE", (double)effect.DpsMultiplierIncrement))))
            : "";

    /// <summary>Strength comes back slowly, so a look a second will do. In the beta phase nobody gets tired.</summary>
    bool CanRefill()
    {
        var time = Frames.Current.RealTime.TotalSeconds;
        if (time < nextLook)
            return canRefill;
        nextLook = time + 1;
        return canRefill = GameStatus.GetGameFase != GamePhase.Beta && people.Any(
            place => place.Row is UserAdventurerData user && Recovery.NeedsRest(user));
    }
}
