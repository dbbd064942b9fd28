/*
 * Lists the effects that SE plays; both spelling and order matter, since SE passes the member's
 * name to the player and picks the mixing group by ranges of values.
 */
namespace OSTREL.Common;

/// <summary>Every effect; its name is also the name of its recipe.</summary>
public enum SEType
{
    /// <summary>
    /// None is 0, the default value, and SE.Play skips it.
    /// </summary>
    None, OK, Cancel, Select, Reward, TapAttack01, TapAttack02, TapAttack03, MeleeAttack, MagicAttack, CriticalAttack,
    ThrowingAttack, ActiveSkill01, ActiveSkill02, ActiveSkill03, ActiveSkill04, ActiveSkill05, UseGold, PopNormalEnemy,
    PopBossEnemy, PartyBeaten,
    DeadEnemy, PopMimic, NextRoom, NextFloor, MaxFloor, LegacyGet, EnemyAttack, OpenBox, LevelUpSuccess, LevelUpFail,
    RetornToTown, GameStart, GetAdventurer, GetCandidateList, UseAdventurerAsh, UseCandidateList, UseAdventurerMonument,
    CoinDrop, TownHall, TownShop, TownCandidate, TownAshe, TownFarewell, TownMonument,
}
