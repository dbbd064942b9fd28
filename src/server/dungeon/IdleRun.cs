using OSTREL.Common;
using OSTREL.Database;
using OSTREL.Database.Master;
using OSTREL.InGame;
using OSTREL.Shared;

namespace OSTREL.Server;

/// <summary>What the party gets done alone, by the numbers of the real fight.</summary>
public readonly record struct IdleRun(int Rooms, long Enemies, LargeNumber Gold)
{
    /// <summary>Until the next enemy stands there.</summary>
    const double Pause = 1;

    const float BossTime = 30;
    const int RoomsPerFloor = 49;

    /// <summary>
    /// Room after room, until a boss is too strong or the party has gone as far as it dares without the guild master.
    /// There it stays and collects gold. The rules must know the player.
    /// </summary>
    public static IdleRun Play(int startRoom, TimeSpan time)
    {
        var damage = (double)PartyDamage();
        var (monster, boss) = (
            damage * (double)LogicCalculations.CalculateMonsterDamage(1),
            damage * (double)LogicCalculations.CalculateNemesisDamage(1));
        if (monster <= 0)
            return default;

        var settings = MasterData.GameIntSetting;
        var most = (int)(double)LogicCalculations.CalculateInactiveProgressCount(
            settings.GetDataByLabel("INACTIVE_PROGRESS_COUNT_DEFAULT"));
        var lastRoom = Math.Min(startRoom + most, settings.GetDataByLabel("FLOOR_MAX") * RoomsPerFloor);
        var bossTime = LogicCalculations.CalculateNemesisTimerDuration(BossTime);
        var share = LogicCalculations.CalculateInactiveGold(1);
        var fewer = LogicCalculations.CalculateMonstersPerStage(0);

        var left = time.TotalSeconds;
        var (room, enemies, gold) = (startRoom, 0L, (LargeNumber)0);
        while (true)
        {
            var baseGold = LogicCalculations.CalculateBaseGold(EnemyData.EnemyHPCalculate(room, false), room);
            var each = Pause + (double)EnemyData.EnemyHPCalculate(room, false) / monster;
            var bossNeeds = (double)EnemyData.EnemyHPCalculate(room, true) / boss;
            var inRoom = LogicCalculations.CalculateMaxEnemyCount(room, fewer);
            var goesOn = room < lastRoom && bossNeeds <= bossTime && inRoom * each + bossNeeds + Pause <= left;

            var beaten = goesOn ? inRoom : (long)(left / each);
            enemies += beaten;
            gold += LogicCalculations.CalculateMonsterGoldDrop(baseGold) * beaten * share;
            if (!goesOn)
                return new(room - startRoom, enemies, LargeNumber.Floor(gold));

            enemies++;
            gold += LogicCalculations.CalculateNemesisGoldDrop(baseGold) * share;
            left -= inRoom * each + bossNeeds + Pause;
            room++;
        }
    }

    /// <summary>A second's damage of everybody who can fight.</summary>
    static LargeNumber PartyDamage()
    {
        LargeNumber sum = 0;
        foreach (var slot in PlayerData.UserDungeonPartySlots.GetAll())
        {
            if (!slot.Enable || slot.UserDungeonAdventurer is not { StatusId: null, UserAdventurerData: { } owned })
                continue;
            var born = owned.Adventurer!;
            var place = MasterData.PartySlots.GetData((uint)slot.SlotId);
            var order = MasterData.PartySlots.GetOrder(place);
            var fighter = LogicCalculations.CalculateAdvDamageWithMultiplier(
                AdventurerGrowth.CalcCharacterDps(born.Rarity, owned.ProficiencyNum, born.Dps), 1,
                born.ToDamageMultiplierParameter());
            var slotDps = LogicCalculations.CalculateSlotDPS(
                LargeNumber.Parse(place.GoldCost), LargeNumber.Parse(slot.Level), order, place.DPSMultiplier);
            sum += LogicCalculations.CalculateAutoAttackDamage(
                fighter,
                LogicCalculations.CalculateSlotDamage(
                    slotDps, order, MasterData.PartySlots.GetAll().Count(row => row.PartyNum <= place.PartyNum)),
                ceiling: false);
        }
        return sum;
    }
}
