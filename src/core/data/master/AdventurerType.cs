/*
 * Lists the kinds of adventurers and turns words from server and tables into them through
 * EnumStringMapper; the job then decides the attack type.
 */
using OSTREL.Common;

namespace OSTREL.Database.Master;

/// <summary>What kinds of adventurers there are. Members are spelt as server and tables spell them.</summary>
public static class AdventurerType
{
    public enum Rarity { None, common, rare, epic, legend, genesis }
    public enum Race { Common, human, elf, dwarf, quessil }
    public enum Sex { Common, male, female }
    /// <summary>
    /// As bis is 11, sam, lor and nin become 12, 13 and 14. A member put in between would shift
    /// those after it.
    /// </summary>
    public enum Job { Common, fig, pri, mag, thi, bis = 11, sam, lor, nin }
    public enum Aligment { None, good, neutral, evil }
    public enum AttackType { None, Melee, Mystic, Stealth }

    public static Race GetRaceType(string race) => EnumStringMapper.GetEnum<Race>(race);
    public static Job GetJobType(string job) => EnumStringMapper.GetEnum<Job>(job);
    public static Aligment GetAlignmentType(string alignment) => EnumStringMapper.GetEnum<Aligment>(alignment);

    /// <summary>
    /// Common, and a number without a member, give None.
    /// </summary>
    public static AttackType GetJobAttackType(Job job) => job switch
    {
        Job.fig or Job.sam or Job.lor => AttackType.Melee,
        Job.pri or Job.mag or Job.bis => AttackType.Mystic,
        Job.thi or Job.nin => AttackType.Stealth,
        _ => AttackType.None,
    };
}
