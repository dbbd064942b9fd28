using OSTREL.Shared;
using static OSTREL.Common.SkillEffectType;

namespace OSTREL.Common;

// What enemies and finds are worth.
public sealed partial record Rules
{
    // Up to here gold follows the enemies' hit points; deeper down it falls behind them.
    const int LastRichRoom = 56;

    // On the first floors an enemy is worth so little that a chest of gold would be a disappointment.
    const int LeastInChest = 100;

    // A mimic holds this share of the player's gold for each enemy that it is worth, and at most so many times as much
    // as those enemies: nobody shall live on mimics.
    const double ShareInMimic = 0.0125, MostInMimic = 10;

    public LargeNumber AllGold() => RoundMultiplier(ExactGold());

    /// <summary>Not rounded, for comparisons: rounding would make the same skill worth now more, now less.</summary>
    public LargeNumber ExactGold() =>
        Relics(all_gold, 1) * Board(all_gold, 1) * Skills(all_gold, 1) * OrOne(Moment.AllGoldSkillEffect)
        * OrOne(Moment.MimicGoldBonus);

    public LargeNumber NemesisGold(LargeNumber def) =>
        RoundMultiplier(def * Relics(nemesis_gold, 1) * Board(nemesis_gold, 1) * Skills(nemesis_gold, 1));

    public LargeNumber JackpotGold() =>
        RoundMultiplier(Board(jackpot_gold, 1) * Skills(jackpot_gold, 1));

    public LargeNumber MimicGold() =>
        RoundMultiplier(Relics(mimic_gold, 1) * Board(mimic_gold, 1) * Skills(mimic_gold, 1));

    public LargeNumber InactiveGold(LargeNumber def) => OfRelicsAndSkills(inactive_gold, def);

    /// <summary>The effect of a relic of gold, with what other relics add to it.</summary>
    public LargeNumber AllLegacyGoldEffect(LargeNumber def) =>
        def * RoundMultiplier(Relics(all_legacy_gold_effect, 1));

    public LargeNumber BaseGold(LargeNumber enemyHp, LargeNumber currentRoom)
    {
        var room = (double)LargeNumber.Max(currentRoom, LastRichRoom);
        var decline = Math.Pow(Exact("BASE_GOLD_A"), (room - (LastRichRoom - 1)) * Exact("BASE_GOLD_B"));
        var divisor = (room - LastRichRoom) * Exact("BASE_GOLD_C") + 1;
        return LargeNumber.Max(enemyHp * Exact("BASE_GOLD_D") * decline / divisor, 1) * AllGold();
    }

    public LargeNumber MonsterGoldDrop(LargeNumber baseGold) =>
        LargeNumber.Round(baseGold * Exact("MONSTER_GOLD_DROP_A"));

    public LargeNumber NemesisGoldDrop(LargeNumber baseGold) =>
        LargeNumber.Round(baseGold * Exact("NEMESIS_GOLD_DROP_A") * NemesisGold(1));

    public LargeNumber MimicGoldDrop(LargeNumber baseGold) =>
        LargeNumber.Round(baseGold * MimicGold());

    /// <summary>What a mimic holds. Whoever has saved up would not hunt it for what a few enemies are worth.</summary>
    /// <param name="owned">The player's gold.</param>
    public LargeNumber GoldInMimic(LargeNumber enemies, LargeNumber room, LargeNumber owned)
    {
        var least = LargeNumber.Max(enemies * MimicGoldDrop(BaseGoldOf(room)), LeastInChest);
        var share = LargeNumber.Round(owned * enemies * ShareInMimic);
        return LargeNumber.Min(LargeNumber.Max(share, least), least * MostInMimic);
    }

    /// <summary>For each room that a teleporter skips, as much as the one where its way ends is worth.</summary>
    public LargeNumber TeleportGoldDrop(LargeNumber currentRoom, LargeNumber rooms)
    {
        var baseGold = BaseGoldOf(currentRoom + rooms);
        return LargeNumber.Round((MimicGoldDrop(baseGold) + LargeNumber.Max(NemesisGoldDrop(baseGold), 1)) * rooms);
    }

    /// <summary>A reward that is worth something at any depth.</summary>
    public LargeNumber MaxFloorGold(LargeNumber room) => LargeNumber.Round(
        Decimal("MAX_PROGRESS_GOLD_MULTIPLIER") * NemesisGoldDrop(BaseGoldOf(room)));

    /// <summary>What chests and presents count gold in.</summary>
    public LargeNumber ChestGold(LargeNumber room) => LargeNumber.Max(MaxFloorGold(room), LeastInChest);

    /// <summary>What a run starts with that begins in this room. Without it nothing could be killed there.</summary>
    public LargeNumber StartGold(LargeNumber room)
    {
        var gold = BaseGoldOf(room);
        return PrestigeGoldDrop(MimicGoldDrop(gold), NemesisGoldDrop(gold));
    }

    /// <summary>
    /// The same in the dungeon of an event. It also decides how deep the party begins there, and brings it no deeper
    /// when the way down from town is made easier.
    /// </summary>
    public LargeNumber OutsetGold(LargeNumber room)
    {
        var gold = BaseGoldOf(room);
        return LargeNumber.Round(MimicGoldDrop(gold) + NemesisGoldDrop(gold)) * Decimal("OUTSET_GOLD");
    }

    public LargeNumber PrestigeGoldDrop(LargeNumber mimicGoldDrop, LargeNumber nemesisGoldDrop) =>
        LargeNumber.Round(mimicGoldDrop + nemesisGoldDrop) * Decimal("PRESTIGE_GOLD");

    /// <summary>What an enemy of this room is worth.</summary>
    public LargeNumber BaseGoldOf(LargeNumber room) => BaseGold(EnemyHp(room, isBoss: false), room);
}
