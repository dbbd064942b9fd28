using OSTREL.InGame;

namespace OSTREL.Common;

/// <summary>The points that enemies drop during a treasure mission. What the player sees flying counts.</summary>
public static class EventPoints
{
    public const int Enemy = 1, Boss = 3, GreatBoss = 5;

    static readonly string[] Gems = ["small", "small", "medium", "large"];

    /// <summary>The points of all enemies in a room.</summary>
    public static int In(int room) =>
        Rules.Enemies * Enemy + (FloorInfoData.HasGreatBoss(room) ? GreatBoss : Boss);

    /// <summary>What a mimic of this kind has swallowed.</summary>
    public static string GemOf(uint mimic) => Gems[mimic % Gems.Length];

    public static int Of(string gem) => gem switch { "small" => 5, "medium" => 10, "large" => 24, _ => 0 };
}
