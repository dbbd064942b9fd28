using OSTREL.Common;
using OSTREL.Database;
using OSTREL.Database.Master;
using OSTREL.Shared;

namespace Balance;

/// <summary>What a player owns, and how hard it hits. All numbers come from the real rules.</summary>
sealed class Guild
{
    const int MainDungeon = 1;
    const string Rarity = "common";

    readonly PartySlotData[] slots = [.. MasterData.PartySlots.GetAll()];
    readonly AdventurerData[] adventurers;
    readonly LargeNumber[] damageOfLevel;
    readonly LargeNumber[] costs;
    readonly DungeonDetailData dungeon = MasterData.Dungeon.GetData(MainDungeon).DungeonDetailData;
    readonly Random random = new(6);
    LargeNumber partyHits;

    public Guild()
    {
        adventurers = [.. slots.Select((_, i) =>
            MasterData.CommonAdventurer.GetAll().First(row => row.PartySlotId == i + 1).AdventurerData)];
        damageOfLevel = new LargeNumber[slots.Length];
        costs = [.. slots.Select(slot => LargeNumber.Parse(slot.GoldCost))];
        SlotLevels = new int[slots.Length];
        StartRun();
    }

    public LargeNumber Gold;
    public LargeNumber RelicPoints;
    public int SkillPoints;
    public int Level { get; private set; }
    public int[] SlotLevels { get; }
    public int[] SkillLevels { get; } = new int[MasterData.ActiveSkill.GetCount];

    /// <summary>The relics to be found next. Then chance decides.</summary>
    public Queue<uint> Finds { get; init; } = [];

    public int Relics => PlayerData.UserLegacyItems.GetCount;
    public int Lamps => SlotLevels.Count(level => level > 0);
    public int Skills => SkillLevels.Count(level => level > 0);

    public LargeNumber MonsterDamage { get; private set; }
    public LargeNumber BossDamage { get; private set; }

    /// <summary>One tap, on average.</summary>
    public LargeNumber TapDamage(bool isBoss) =>
        LogicCalculations.CalculateTotalTapDamage(Level, partyHits, false) * Pace.AverageFactor(isBoss);

    /// <summary>Gold and levels stay in the dungeon. One slot keeps its lamp.</summary>
    public void StartRun()
    {
        Gold = 0;
        Level = 1;
        Array.Clear(SlotLevels);
        Array.Clear(SkillLevels);
        SlotLevels[0] = 1;
        Refresh();
    }

    /// <summary>Works everything out anew, after relics, skills or levels that teach a skill.</summary>
    public void Refresh()
    {
        var trained = MasterData.AdventurerProficiency.FindByRarityAndProficiency(Rarity, 1)!;
        for (var i = 0; i < slots.Length; i++)
            AdventurerSkillEffects.UpdateSlotSkillEffect(
                i + 1, SlotLevels[i], adventurers[i], trained, MainDungeon, isStatusEffectOn: SlotLevels[i] == 0);
        AdventurerSkillEffects.UpdateTotalSlotSkillEffect();
        MonsterDamage = BossDamage = partyHits = 0;
        for (var i = 0; i < slots.Length; i++)
        {
            var damage = Pace.DamageOfSlot(slots[i], Math.Max(SlotLevels[i], 1), adventurers[i], 1, 1, isBoss: false);
            damageOfLevel[i] = damage / Worth(i, Math.Max(SlotLevels[i], 1));
            if (SlotLevels[i] > 0)
                MonsterDamage += damage;
        }
        BossDamage = MonsterDamage * Pace.AverageFactor(isBoss: true) / Pace.AverageFactor(isBoss: false);
        partyHits = MonsterDamage / Pace.AverageFactor(isBoss: false) * 1.2;
    }

    /// <summary>
    /// Buys what brings most damage for its gold, as long as the gold lasts. Returns the price of what is wanted next.
    /// </summary>
    public LargeNumber Shop(LargeNumber incomeASecond, double taps, double patience)
    {
        while (true)
        {
            var (slot, level, price, _) = Best(Gold + incomeASecond * patience, taps);
            if (price > Gold || price <= 0)
                return price;
            Gold -= price;
            if (slot < 0)
                Level = level;
            else
                SlotLevels[slot] = level;
            Refresh();
        }
    }

    /// <summary>Learns what the level allows, when it costs little beside the gold at hand.</summary>
    public void LearnSkills()
    {
        foreach (var skill in MasterData.ActiveSkill.GetAll())
        {
            var known = SkillLevels[skill.Id - 1];
            if (Level < skill.SkillUnlockPlayerLevel || known >= skill.MaxLevel)
                continue;
            var (price, _) = LogicCalculations.CalculateActiveSkillLevelUpCost(
                Gold, 1, (uint)known, skill.MaxLevel, skill.Id);
            if (price > Gold / 4)
                continue;
            Gold -= price;
            SkillLevels[skill.Id - 1]++;
        }
    }

    public ActiveSkillLevelData? Skill(ActiveSkillType skill) =>
        SkillLevels[(int)skill - 1] is > 0 and var level
            ? MasterData.ActiveSkillLevel.GetAll().First(row => row.SkillId == (int)skill && row.SkillLevel == level)
            : null;

    /// <summary>
    /// In town: finds and raises relics, the cheap ones first, and the skill board grows from its top.
    /// </summary>
    public void SpendPoints(int floor)
    {
        while (BuyRelic())
        {
        }
        while (BuyCell(floor))
        {
        }
        LegacyItemEffects.UpdateLegacyItemEffect(dungeon.LegacyItemGroupId);
        Refresh();
    }

    bool BuyRelic()
    {
        if (!ChooseRelic(out var raised, out var price))
            return false;
        RelicPoints -= price;
        var owned = PlayerData.UserLegacyItems;
        if (raised is not null)
        {
            owned.UpdateLevel(raised with { Level = raised.Level + 1 });
            return true;
        }
        var hidden = Hidden();
        if (!Finds.TryDequeue(out var found))
            found = hidden[random.Next(hidden.Length)].Id;
        owned.AddItemData(new() { Id = found, LegacyItemId = found, Level = 1 });
        return true;
    }

    /// <summary>The relic that is cheapest to raise, or none when a new one is worth its price.</summary>
    public bool ChooseRelic(out UserLegacyItemData? raised, out LargeNumber price)
    {
        var owned = PlayerData.UserLegacyItems;
        (raised, price) = (
            from item in owned.GetAll()
            let relic = MasterData.Legacy.GetData(item.LegacyItemId)
            where relic.MaxLevel == 0 || item.Level < relic.MaxLevel
            let cost = CalculateAP.GetAPUpgradeCost(relic.CostCoef, relic.CostExpo, item.Level)
            orderby cost
            select (item, cost)).FirstOrDefault();

        var discovery = Hidden().Length > 0 ? CalculateAP.GetDiscoverNextApCost(owned.GetCount) : LargeNumber.NaN;
        if (discovery <= RelicPoints && (raised is null || discovery <= price * 4))
            (raised, price) = (null, discovery);
        else if (raised is null)
            return false;
        return price <= RelicPoints;
    }

    /// <summary>Relics come group by group.</summary>
    LegacyData[] Hidden() => MasterData.Legacy.GetLegacyGroup(dungeon.LegacyItemGroupId)
        .Where(relic => PlayerData.UserLegacyItems.GetUserLegacyItemData(relic.Id) is null)
        .GroupBy(relic => relic.LegacyGroup).MinBy(group => group.Key)?.ToArray() ?? [];

    bool BuyCell(int floor)
    {
        if (ChooseCell(floor) is not { } next)
            return false;
        SkillPoints -= next.CostSkillPoint;
        PlayerData.UserDungeonSkillBoards.AddOrUpdateData(new UserDungeonSkillBoardData
        {
            Id = next.SkillBoardId, SkillboardId = next.SkillBoardId, Level = next.SkillLevel,
        });
        SkillBoardEffect.UpdateSkill(next.SkillBoardId, next.SkillLevel);
        return true;
    }

    /// <summary>The cheapest level that the points pay for.</summary>
    public SkillBoardLevelsData? ChooseCell(int floor)
    {
        int LevelOf(SkillBoardData? cell) => PlayerData.UserDungeonSkillBoards.GetAll()
            .FirstOrDefault(owned => owned.SkillboardId == cell?.Id)?.Level ?? 0;

        var next = MasterData.SkillBoard.GetSkillBoardDataList(dungeon.SkillBoardGroupId)
            .Where(cell => cell.ConditionFloor <= floor && (cell.ConditionPrevColumnLevel <= 0
                || LevelOf(MasterData.SkillBoard.GetPrevSkillDataList(cell).FirstOrDefault())
                    >= cell.ConditionPrevColumnLevel))
            .Select(cell => MasterData.SkillBoardLevels.GetAll()
                .FirstOrDefault(row => row.SkillBoardId == cell.Id && row.SkillLevel == LevelOf(cell) + 1))
            .OfType<SkillBoardLevelsData>()
            .MinBy(row => row.CostSkillPoint);
        return next?.CostSkillPoint <= SkillPoints ? next : null;
    }

    // A slot's damage grows with its level and with the boosts that it reaches on the way.
    static LargeNumber Worth(int slot, int level) =>
        level * MasterData.PartySlotBoostData.GetBoost(slot + 1, level);

    readonly record struct Offer(int Slot, int Level, LargeNumber Price, LargeNumber Gain);

    // The player's own level has the slot -1.
    Offer Best(LargeNumber budget, double taps)
    {
        var newcomer = Array.IndexOf(SlotLevels, 0);
        if (newcomer >= 0 && LogicCalculations.CalculateSlotActivationCost(costs[newcomer]) is var start
            && start <= budget)
        {
            // Nobody leaves a newcomer waiting at the gate, whatever else the gold could buy.
            return new(newcomer, 1, start, 0);
        }
        return OwnLevels(taps).Concat(SlotOffers())
            .Where(offer => offer.Price <= budget && offer.Gain > 0)
            .DefaultIfEmpty()
            .MaxBy(offer => offer.Gain / LargeNumber.Max(offer.Price, 1));
    }

    IEnumerable<Offer> OwnLevels(double taps)
    {
        if (taps <= 0)
            return [];
        var hit = LogicCalculations.CalculateTotalTapDamage(Level, 0, false) * Pace.AverageFactor(isBoss: false);
        var own = Level * LogicCalculations.CalculateTapBonus(Level);
        return Targets(Level)
            .Where(target => target <= MasterData.GameIntSetting.GetDataByLabel("PLAYER_LEVEL_MAX"))
            .Select(target => new Offer(
                -1, target, LogicCalculations.CalculationCoinsConsumesForPlayer(Level, target),
                taps * hit * (target * LogicCalculations.CalculateTapBonus(target) / own - 1)));
    }

    IEnumerable<Offer> SlotOffers()
    {
        var cheaper = LogicCalculations.CalculateAdvUpgradeCost(0);
        var allCheaper = LogicCalculations.CalculateAllUpgradeCost(0);
        var most = MasterData.GameIntSetting.GetDataByLabel("PARTY_SLOTS_MAX_LEVEL");
        return
            from slot in Enumerable.Range(0, slots.Length).TakeWhile(slot => SlotLevels[slot] > 0)
            let level = SlotLevels[slot]
            from target in Targets(level)
            where target <= most
            select new Offer(
                slot, target,
                LogicCalculations.CalculateSlotLevelUpCost(costs[slot], level, target - level, cheaper, allCheaper),
                damageOfLevel[slot] * (Worth(slot, target) - Worth(slot, level)));
    }

    // One level, or up to one of the next two boosts.
    static IEnumerable<int> Targets(int level)
    {
        int[] first = [10, 25];
        var steps = first.Where(step => step > level).Concat([(level / 25 + 1) * 25, (level / 25 + 2) * 25]).Distinct();
        return steps.Take(2).Prepend(level + 1);
    }
}
