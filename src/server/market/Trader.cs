namespace OSTREL.Server;

/// <summary>Who buys or sells.</summary>
/// <param name="Id">Null for another guild.</param>
sealed record Trader(uint? Id, string Hash, string Name)
{
    public static Trader Of(OtherGuild guild) => new(null, guild.Hash, guild.Name);

    public static Trader Of(Call call, uint player)
    {
        var (hash, name) = call.Db.QuerySingle<(string, string)>(
            "SELECT user_hash, name FROM user WHERE id = @player", new { player });
        return new(player, hash, name);
    }
}
