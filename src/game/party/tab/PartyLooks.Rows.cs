using static OSTREL.InGame.InGamePartyRunner;
using static OSTREL.InGame.PartyInfoUIRunner;

namespace OSTREL.InGame;

/// <summary>The rows: who stands in each slot, what he deals there, and what gold would add to it.</summary>
sealed partial class PartyLooks
{
    /// <summary>How somebody strikes, before the slot adds to it.</summary>
    /// <param name="Whole">With everybody on his feet.</param>
    readonly record struct Strength(
        LargeNumber Dps, LargeNumber Whole, float Interval, AdventurerDamageMultiplierParameter Kind,
        StatusEffect.State Status)
    {
        /// <summary>The strength of somebody who does not fight yet.</summary>
        public static Strength Of(AdventurerData born) =>
            new(born.Dps, born.Dps, born.AttackInterval, born.ToDamageMultiplierParameter(), default);
    }

    /// <summary>Somebody in a slot.</summary>
    /// <param name="Last">The last slot of his party.</param>
    readonly record struct Post(SlotState Slot, SlotParameterState Parameters, Strength Fighter, int Last)
    {
        /// <param name="dps">His own, by the same rules.</param>
        public LargeNumber DamageAt(LargeNumber level, Rules rules, LargeNumber dps) =>
            LargeNumber.Ceiling(Pace.StrengthOf(
                rules,
                rules.StrikeInSlot(
                    dps, Fighter.Interval, Fighter.Kind, Parameters.DpsAt(rules, level, Slot.Order), Slot.Order, Last),
                Fighter.Interval));
    }

    /// <returns>The damage that the slot adds to the party's, and what it adds with everybody on his feet.</returns>
    (LargeNumber Now, LargeNumber Whole) Show(in Moment now, in SlotState slot, in SlotParameterState parameters)
    {
        var place = slot.Order - 1;
        var (row, offer) = (view.Slots[place], prices.Offers[place]);
        row.IsVisible = offer.Buys != CoinConsumType.None && PersonIn(slot, now) is not null;
        worth[place] = 0;
        if (!row.IsVisible)
            return default;

        var person = people[place].Person;
        var strength = fighters[place] ?? Strength.Of(person.Born);
        var post = new Post(slot, parameters, strength, MaxCurrentPartySlotOrder(now.World, slot.PartyEntityId));
        var damage = post.DamageAt(slot.Level, now.Rules, strength.Dps);
        var whole = post.DamageAt(slot.Level, now.Whole, strength.Whole);
        var isRising = offer.Buys == CoinConsumType.SlotLevelUp;
        var level = slot.Level + (isRising ? offer.Next.Levels : 0);
        var gain = isRising && !now.Rules.TeachesSkill(person.Born, slot.Level, level)
            ? post.DamageAt(level, now.Whole, strength.Whole) - whole
            : GainOfAll(now, slot, level);
        if (offer.Buys == CoinConsumType.SlotUnlock)
            newcomer = new(
                person.Name, offer.Next.Cost.Shown, gain.Shown, PartSaved(offer.Next.Cost, now.Gold), slot.Order,
                // Six make a guild, so each of them counts. But two calls at once would be a question.
                IsFelt: !AdviceRunner.AdvisesLevels(now.World.Entities)
                    && (slot.Order <= InGameContents.MAX_PARTY_ADVENTURER_NUM || prices.FeelsFriend));
        else if (prices.Calls.Payable.Contains(slot.Order))
            gainOfWaiting += gain;
        worth[place] = isRising && offer.Next.Cost <= now.Gold ? gain / offer.Next.Cost : 0;
        var (icon, trouble) = strength.Status.IsOn
            ? (MasterData.AdventurerStatuses.GetData(strength.Status.Id).IconName, strength.Status.Sentence)
            : ("", "");
        row.Show(new(
            person, (double)slot.Level, damage.Shown, offer.Buys, OfferOf(offer, now.Gold), offer.Next.Levels,
            isRising ? NextJump(now.Rules, slot, parameters, person.Born, level) : default,
            offer.Next.Cost.Shown, gain.Shown, icon, trouble, IsPupil(place),
            AdviceRunner.LevelsForSlot(now.World.Entities, slot.Order, usual: 0) != 0, IsBusy: isUnlocking));
        return slot is { IsUnlock: true, IsEnbale: true } && fighters[place] is not null ? (damage, whole) : default;
    }

    /// <summary>Whom the adviser would teach: one shard is no reason to mark everybody who could use it.</summary>
    bool IsPupil(int place) =>
        place == Array.FindIndex(people, static one => one.Person is { CanLearn: true });

    /// <summary>
    /// What the next press teaches, or else the level for which it pays to go on: the one that the press reaches, or
    /// the first after it, so that card and button never speak of different ones.
    /// </summary>
    /// <param name="bought">The level after the next press.</param>
    static Jump NextJump(
        Rules rules, in SlotState slot, in SlotParameterState parameters, AdventurerData born, LargeNumber bought)
    {
        var (from, order) = (slot.Level, slot.Order);
        var next = rules.NextSkill(born, from, bought) is > 0 and var opens
            ? opens
            : MasterData.PartySlotBoostData.GetNextLevel(order, LargeNumber.Max(from, bought - 1));
        return next is not { } level
            ? default
            : new(
                (double)level,
                (double)(parameters.DpsAt(rules, level, order) / parameters.DpsAt(rules, from, order)),
                rules.TeachesSkill(born, from, level));
    }

    static Offer OfferOf(SlotOffer offer, LargeNumber gold) => offer.Buys switch
    {
        CoinConsumType.SlotLevelUp when offer.Next.Levels == 0 => Offer.Maximum,
        _ when gold < offer.Next.Cost => Offer.TooDear,
        CoinConsumType.SlotUnlock => Offer.Unlock,
        CoinConsumType.SlotEnable => Offer.Enable,
        _ => Offer.Payable,
    };

    /// <summary>Who stands there, or who would come. Skills that have just begun to work are announced.</summary>
    PartyListSlot.Person? PersonIn(SlotState slot, in Moment now)
    {
        var place = slot.Order - 1;
        var user = slot.IsUnlock
            && PlayerData.UserDungeonAdventurer.TryGetData(slot.UserDungeonAdventurerId, out var record)
            && PlayerData.UserAdventurer.TryGetData(record.UserAdventurerId, out var owned) ? owned : null;
        var guest = user is null && !slot.IsUnlock
            ? NextGuest.For(slot.Order)
            : null;
        if ((user?.Adventurer ?? guest?.Born) is not { } born)
            return null;
        object source = user is null ? born : user;

        var open = SlotSkills.CountAt(slot.Level);
        var known = people[place];
        if (known.Row == source && known.Skills == open && known.Items == now.Items)
            return known.Person;
        if (user is not null && known.Row == source && open > known.Skills)
            view.Slots[place].PlaySkillUnlocks(SlotSkills.EffectsOf(
                now.Rules, user, now.Dungeon, known.Skills..open).Select(skill => (skill.Icon, skill.Words)));
        var person = new PartyListSlot.Person(
            born, user?.Id ?? 0, user?.Name ?? guest!.Name, user?.GetUIProficiencyNum() ?? "1",
            SlotSkills.IconsOf(born, open), SlotSkills.WordsOf(born, open),
            AdventurerUtility.HasDungeonEffect(now.Dungeon, born)
                || AdventurerUtility.OverridePassiveEffectNum(now.Dungeon, born) > 0,
            user is not null && Pupils.PlaceOf(user, open, now.Items) > 0);
        if (known.Person is { UserAdventurerId: > 0 } former && former.UserAdventurerId != person.UserAdventurerId
            && !NextGuest.HasComeFor(person.UserAdventurerId))
            exchanged.Add((place, former));
        people[place] = (source, open, now.Items, person);
        return person;
    }
}
