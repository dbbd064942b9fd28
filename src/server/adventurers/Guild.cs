namespace OSTREL.Server;

/// <summary>The adventurers of a player, wherever they are.</summary>
static class Guild
{
    /// <summary>The collection of all adventurers who are tokens.</summary>
    const uint Collection = 2;

    /// <param name="player">Whose adventurers, if not those of the player who asks.</param>
    public static UserAdventurerData[] All(Call call, uint? player = null) =>
    [
        .. call.Db.Query<UserAdventurerData>(
            "SELECT * FROM user_adventurer WHERE user_id = @player ORDER BY id",
            new { player = player ?? call.Player }),
    ];

    /// <summary>Some adventurers in the order in which they joined, and how many there are in all.</summary>
    public static (UserAdventurerData[] Rows, int Count) Part(Call call, long first, int length, bool isNewestFirst) =>
    (
        [
            .. call.Db.Query<UserAdventurerData>(
                $"""
                SELECT * FROM user_adventurer WHERE user_id = @player ORDER BY id {(isNewestFirst ? "DESC" : "ASC")}
                LIMIT @length OFFSET @first
                """,
                new { player = call.Player, first, length }),
        ],
        call.Db.ExecuteScalar<int>(
            "SELECT count(*) FROM user_adventurer WHERE user_id = @player", new { player = call.Player }));

    /// <summary>Refuses an id that is not the player's.</summary>
    public static UserAdventurerData Find(Call call, uint adventurer) =>
        call.Db.QuerySingleOrDefault<UserAdventurerData>(
            "SELECT * FROM user_adventurer WHERE id = @adventurer AND user_id = @player",
            new { adventurer, player = call.Player })
        ?? throw new Refusal(Reasons.NotFound);

    /// <summary>
    /// Whether the adventurer stands in some party. Then nobody can take him away. Where an event is over nobody is
    /// held: the player could not go there to let him out.
    /// </summary>
    public static bool IsBusy(Call call, uint adventurer) => Party.RunsOf(call, adventurer).Any(Season.IsOn);

    /// <summary>Whether the adventurer may go to somebody else, or into the wallet.</summary>
    public static bool IsTradable(Call call, UserAdventurerData adventurer) =>
        IsForSale(adventurer) && !IsBusy(call, adventurer.Id);

    /// <summary>Some never leave the guild, whether they stand in a party or not.</summary>
    public static bool IsForSale(UserAdventurerData adventurer) =>
        adventurer.Adventurer!.isNormalNft() && adventurer.Adventurer.GrantType == "sale";

    /// <param name="player">Somebody else than the one who asks.</param>
    public static uint Add(Call call, string name, AdventurerData adventurer, uint? player = null) =>
        call.Db.ExecuteScalar<uint>(
            """
            INSERT INTO user_adventurer
                (id, user_id, name, alchemical_power, mining_power, last_updated_mining_power_at, joined_at,
                adventurer)
            SELECT 1 + max(last_adventurer, (SELECT ifnull(max(id), 0) FROM user_adventurer)),
                @player, @name, @alchemical, @mining, @now, @now, @adventurer FROM installation RETURNING id
            """,
            new
            {
                player = player ?? call.Player, name, alchemical = AlchemicalPowerOf(adventurer.GetRarity()),
                mining = adventurer.GetMaxMiningPower(), now = call.Now, adventurer = AsToken(call, adventurer),
            });

    /// <summary>Somebody who has been away comes back with all that he was.</summary>
    /// <inheritdoc cref="Add"/>
    public static void Return(Call call, UserAdventurerData adventurer, uint? player = null)
    {
        var born = AsToken(call, adventurer.Adventurer!);
        Save(call, adventurer with { Id = Add(call, adventurer.Name, born, player), Adventurer = born });
    }

    /// <summary>Somebody goes who is not busy.</summary>
    public static void Remove(Call call, uint adventurer)
    {
        Party.StandInFor(call, adventurer);
        PresetEndpoints.Forget(call, adventurer);
        call.Db.Execute("DELETE FROM user_adventurer WHERE id = @adventurer", new { adventurer });
    }

    static AdventurerData AsToken(Call call, AdventurerData adventurer) =>
        adventurer.GetRarity() == AdventurerType.Rarity.common || adventurer.IsNft ? adventurer : adventurer with
        {
            IsNft = true,
            NftCollectionId = Collection,
            TokenId = call.Db.ExecuteScalar<uint>(
                "UPDATE installation SET last_token = last_token + 1 RETURNING last_token"),
        };

    /// <summary>For how many rooms an adventurer earns UT in his life. Nobody gets it back.</summary>
    public static float AlchemicalPowerOf(AdventurerType.Rarity rarity) => rarity switch
    {
        AdventurerType.Rarity.rare => 500,
        AdventurerType.Rarity.epic => 1000,
        AdventurerType.Rarity.legend => 2000,
        AdventurerType.Rarity.genesis => 4000,
        _ => 0,
    };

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
