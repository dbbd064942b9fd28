using Dapper;
using OSTREL.Database;
using OSTREL.Database.Master;

namespace OSTREL.Server;

/// <summary>The adventurers of a player, wherever they are.</summary>
static class Guild
{
    public static UserAdventurerData[] All(Call call) =>
    [
        .. call.Db.Query<UserAdventurerData>(
            "SELECT * FROM user_adventurer WHERE user_id = @player ORDER BY id", new { player = call.Player }),
    ];

    /// <summary>Refuses an id that is not the player's.</summary>
    public static UserAdventurerData Find(Call call, uint adventurer) =>
        call.Db.QuerySingleOrDefault<UserAdventurerData>(
            "SELECT * FROM user_adventurer WHERE id = @adventurer AND user_id = @player",
            new { adventurer, player = call.Player })
        ?? throw new Refusal(Reasons.NotFound);

    public static uint Add(Call call, string name, AdventurerData adventurer) => call.Db.ExecuteScalar<uint>(
        """
        INSERT INTO user_adventurer (user_id, name, mining_power, last_updated_mining_power_at, adventurer)
        VALUES (@player, @name, @power, @now, @adventurer) RETURNING id
        """,
        new { player = call.Player, name, power = adventurer.GetMaxMiningPower(), now = call.Now, adventurer });

    /// <summary>Everything but who the adventurer belongs to.</summary>
    public static UserAdventurerData Save(Call call, UserAdventurerData adventurer)
    {
        call.Db.Execute(
            """
            UPDATE user_adventurer SET
                name = @Name, introduction_num = @introductionNum, proficiency_num = @ProficiencyNum,
                proficiency_experience = @ProficiencyExperience, alchemical_power = @AlchemicalPower,
                mining_power = @LastUpdatedMiningPower, last_updated_mining_power_at = @LastUpdatedMiningPowerAt,
                adventurer = @Adventurer
            WHERE id = @Id
            """,
            adventurer);
        return adventurer;
    }
}
