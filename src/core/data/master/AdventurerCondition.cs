/*
 * Tests an adventurer against one condition given as two texts: Kind reads the type, and IsMatch
 * compares the value with the column of that kind.
 */
using System.Globalization;
using OSTREL.Database.Master;

namespace OSTREL.Common;

/// <summary>Which adventurers a dungeon favours.</summary>
public sealed record AdventurerCondition(string Type, string Value)
{
    public enum ConditionType { Label, Race, Job, Alignment, Rarity, Unknown }

    public ConditionType Kind => Type switch
    {
        "adventurer_label" => ConditionType.Label,
        "race" => ConditionType.Race,
        "job" => ConditionType.Job,
        "alignment" => ConditionType.Alignment,
        "rarity" => ConditionType.Rarity,
        _ => ConditionType.Unknown,
    };

    /// <summary>
    /// Texts must be equal to the letter, case included. Label ids are compared as written numbers,
    /// so "7" fits label 7 but "07" does not. An unknown type fits nobody.
    /// </summary>
    public bool IsMatch(AdventurerData adventurer) => Kind switch
    {
        ConditionType.Label => adventurer.LabelIds.Any(label => label.ToString(CultureInfo.InvariantCulture) == Value),
        ConditionType.Race => adventurer.Race == Value,
        ConditionType.Job => adventurer.Job == Value,
        ConditionType.Alignment => adventurer.Alignment == Value,
        ConditionType.Rarity => adventurer.Rarity == Value,
        _ => false,
    };
}
