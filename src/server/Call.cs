using System.Net;
using System.Net.Sockets;
using Microsoft.AspNetCore.Http;
using Microsoft.Data.Sqlite;
using Newtonsoft.Json;
using OSTREL.Common;

namespace OSTREL.Server;

/// <summary>
/// One question of a player while it is answered. What it changes in <see cref="Db"/> is kept when the answer is a yes,
/// as a whole.
/// </summary>
public sealed class Call(
    HttpRequest request, string body, SqliteConnection db, DateTime now, Random dice, Session? session)
{
    Dictionary<string, string>? query;

    public SqliteConnection Db => db;

    /// <summary>The server's clock when the call arrived.</summary>
    public DateTime Now => now;

    /// <summary>When this day of the guild began.</summary>
    public DateTime Today => Periods.DayOf(now);

    /// <summary>All lotteries are drawn here, never by the client.</summary>
    public Random Dice => dice;

    /// <summary>Who asks. Comes from the session, never from the request.</summary>
    public uint Player => Session.UserId;

    public Session Session => session ?? throw new Refusal(Reasons.NotSignedIn);

    /// <summary>
    /// The network from which somebody asks. A shared server stands behind a gate, which adds the address of each
    /// guest.
    /// </summary>
    public string Origin
    {
        get
        {
            var address = request.Headers["X-Forwarded-For"].ToString().Split(',')[^1].Trim();
            // A household has one address of the old kind, and of the new kind as many as it likes.
            return IPAddress.TryParse(address, out var ip)
                && ip is { AddressFamily: AddressFamily.InterNetworkV6, IsIPv4MappedToIPv6: false }
                ? Convert.ToHexString(ip.GetAddressBytes()[..8])
                : address;
        }
    }

    /// <summary>"en" or "ja".</summary>
    public string Language => request.Headers.AcceptLanguage.ToString().StartsWith("ja") ? "ja" : "en";

    /// <summary>The address of a page of this server.</summary>
    public string AddressOf(string page) => $"{request.Scheme}://{request.Host}/{page}";

    /// <summary>Headers of the answer.</summary>
    public Dictionary<string, string> Headers { get; } = [];

    /// <summary>What only follows once the changes are in the file.</summary>
    public Action? AfterSaving { get; set; }

    /// <summary>The id in the path at this place, counted from 0.</summary>
    public uint Id(int place = 0) =>
        uint.TryParse((string?)request.RouteValues[place.ToString(Times.Plain)], Times.Plain, out var id)
            ? id
            : throw new Refusal(Reasons.NotFound);

    /// <summary>A value of the query, empty when it is not there.</summary>
    public string Query(string name) =>
        (query ??= QueryText.Read(request.QueryString.Value)).GetValueOrDefault(name, "");

    /// <summary>Which page of a list is wanted, counted from 1.</summary>
    public int Page => int.TryParse(Query("page"), Times.Plain, out var number) ? Math.Max(number, 1) : 1;

    /// <summary>What is wanted of a list. Null for what nobody can read: the list then comes as it is.</summary>
    /// <param name="read">For a text that is written in its own way.</param>
    public T? Query<T>(string name, Func<string, T>? read = null) where T : FilterData
    {
        try
        {
            return Query(name) is { Length: > 0 } text ? (read ?? FilterData.ToFilterObject<T>)(text) : null;
        }
        catch (Exception fault) when (fault is FormatException or JsonException)
        {
            return null;
        }
    }

    /// <summary>What the body says. Whoever sends something else is refused.</summary>
    public T Read<T>()
    {
        try
        {
            using var reader = new FullLists(body);
            return Json.ReadWire<T>(reader) ?? throw new Refusal(Reasons.UnreadableBody);
        }
        catch (JsonException)
        {
            throw new Refusal(Reasons.UnreadableBody);
        }
    }

    /// <summary>Refuses lists with a gap: nobody who goes through one expects it.</summary>
    sealed class FullLists(string text) : JsonTextReader(new StringReader(text))
    {
        public override bool Read() => !base.Read() ? false
            : TokenType == JsonToken.Null && Path.EndsWith(']') ? throw new JsonReaderException($"{Path} is null.")
            : true;
    }
}
