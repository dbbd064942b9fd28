using OSTREL.Generator;

namespace OSTREL.Server;

/// <summary>New faces for the guild.</summary>
public sealed class Recruits(Random dice, Newcomers newcomers)
{
    /// <returns>The new adventurer's id.</returns>
    public uint Join(Call call, AdventurerType.Rarity rarity)
    {
        var born = newcomers.Create(rarity, dice);
        return Guild.Add(call, newcomers.DrawName(born.Race, call.Language, dice), born);
    }
}
