using OSTREL.Generator;

namespace OSTREL.Server;

/// <summary>New faces for the guild.</summary>
public sealed class Recruits(Random dice, Newcomers newcomers)
{
    /// <summary>A new adventurer must not look like one of so many latest, whether still there or gone.</summary>
    const int Remembered = 48;

    /// <returns>The new adventurer's id.</returns>
    public uint Join(Call call, AdventurerType.Rarity rarity)
    {
        var others = Latest(call);
        var born = newcomers.Dress(newcomers.CreateUnlike(others, rarity, dice), others, dice);
        return Guild.Add(call, newcomers.DrawName(born, call.Language, dice, TakenNames(call)), born);
    }

    /// <summary>The latest first.</summary>
    static AdventurerData[] Latest(Call call) =>
    [
        .. call.Db.Query<UserAdventurerData>(
            """
            SELECT id, name, adventurer FROM user_adventurer WHERE user_id = @player
            UNION ALL SELECT id, name, adventurer FROM former_adventurer WHERE user_id = @player
            ORDER BY id DESC LIMIT @Remembered
            """,
            new { player = call.Player, Remembered }).Select(person => person.Adventurer!),
    ];

    /// <summary>The names of everybody who has ever belonged to the guild, and of those who wait to join it.</summary>
    static HashSet<string> TakenNames(Call call) =>
    [
        .. call.Db.Query<string>(
            """
            SELECT name FROM user_adventurer WHERE user_id = @player
            UNION SELECT name FROM former_adventurer WHERE user_id = @player
            """,
            new { player = call.Player }),
        .. MasterData.CommonAdventurer.GetAll().Select(waiting => Party.NameOf(call, waiting)),
    ];
}
