using OSTREL.Common;
using OSTREL.Generator;

namespace OSTREL.Server;

/// <summary>
/// What the other guilds think things are worth, in the token in which they are traded. They ask at least that and pay
/// at most a little more, less than the fee of the market: nobody lives on buying and selling the same thing.
/// </summary>
static class UsualPrices
{
    /// <summary>What others ask and pay, as a share of the usual price.</summary>
    public const double LeastAsked = 1, MostAsked = 1.3, MostPaid = 1.05;

    /// <summary>Counts caravan coins as UT where both are added up. The house pays less for them.</summary>
    public const double UtOfBt = 10;

    /// <summary>
    /// The shares of an adventurer's price: the fighter, his strength, his introductions. The fighter alone costs more
    /// than what he leaves at a farewell, or people would be bought to be sent away.
    /// </summary>
    const double Person = 0.7, Strength = 0.2, Introductions = 0.1;

    /// <summary>What one point of experience adds. A trained adventurer brings back less than the training.</summary>
    const double BtOfExperience = 0.004;

    /// <summary>Luck and trap search of somebody with no special gift.</summary>
    const int UsualGifts = 10;

    const double LowestOfPerson = 0.05;

    /// <summary>How good the skills are that adventurers are born with, on average.</summary>
    public static double UsualSkill(string rarity) => rarity switch
    {
        "rare" => 0.3,
        "epic" => 0.5,
        _ => 0.75,
    };

    /// <summary>The usual price of a thing; null for what the market does not take.</summary>
    public static double? Of(MarketProductType type, uint id) => MarketGoods.Find(new(type, id))?.Price;

    public static double Of(UserAdventurerData adventurer)
    {
        var born = adventurer.Adventurer!;
        return Of(
            adventurer, Math.Min(adventurer.AlchemicalPower / Guild.AlchemicalPowerOf(born.GetRarity()), 1),
            born.UserPassiveSkills.Select(skill => PassiveSkillValues.QualityOf(skill.SkillId, skill.BaseEffectParam))
                .DefaultIfEmpty(UsualSkill(born.Rarity)).Average());
    }

    /// <param name="strength">The share of the alchemical power that is left.</param>
    /// <param name="skill">How good the skills are on average: 0 for the weakest of their kind, 1 for the best.</param>
    public static double Of(UserAdventurerData adventurer, double strength, double skill)
    {
        var born = adventurer.Adventurer!;
        var life = Person + Strength * strength
            + Introductions * adventurer.GetIntroductionNum() / AdventurerData.MatingCount;
        var gifts = 1 + 0.01 * (born.Luck + born.TrapSearch - UsualGifts);
        var price = OfNewcomer(born.GetRarity()) * life * gifts * (1 + 0.5 * (skill - UsualSkill(born.Rarity)))
            + BtOfExperience * adventurer.ProficiencyExperience;
        return Math.Round(Math.Max(price, LowestOfPerson), 2);
    }

    /// <summary>Somebody new with usual gifts and skills.</summary>
    public static double OfNewcomer(AdventurerType.Rarity rarity) =>
        MarketGoods.Find(new(MarketProductType.adventurers, 0, rarity))!.Price;
}
