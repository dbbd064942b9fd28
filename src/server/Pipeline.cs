using System.IO.Compression;
using System.Text;
using Dapper;
using Microsoft.AspNetCore.Http;
using Microsoft.Data.Sqlite;
using Microsoft.Extensions.Logging;
using OSTREL.Api;
using OSTREL.Shared;

namespace OSTREL.Server;

/// <summary>
/// The way of every call: read it, see who asks, let the endpoint answer inside one transaction, send the answer with
/// what the client checks. Whatever goes wrong ends in an error body that the client can read.
/// </summary>
public sealed class Pipeline(
    Database database, TimeProvider clock, Random dice, MasterTables tables, ILogger<Pipeline> log)
{
    const int LargestBody = 1 << 20;
    const int LargestUnpackedBody = 4 << 20;

    public async Task Answer(HttpContext http, Route route)
    {
        GameContext.Current = tables.CreateGame(clock, withRows: !(route.IsOpen && route.Operation.IsRead));
        var now = Now();
        var language = http.Request.Headers.AcceptLanguage.ToString();
        try
        {
            var body = await ReadBody(http.Request);
            CheckVersions(http.Request, route);
            using var work = await database.Begin(isWriting: !route.Operation.IsRead);
            var session = route.IsOpen ? null : FindSession(http.Request, work.Db, now);

            string reply;
            try
            {
                reply = Run(http, route, body, work.Db, now, session);
            }
            catch (Refusal refusal) when (refusal.KeepsChanges)
            {
                work.Commit();
                throw;
            }
            work.Commit();
            await Send(http, StatusCodes.Status200OK, reply, now);
        }
        catch (Refusal refusal)
        {
            await Refuse(http, refusal.Reason, language, now);
        }
        catch (Exception fault) when (!http.RequestAborted.IsCancellationRequested)
        {
            // The operation, not its address: ids and queries are nobody's business.
            log.LogError(fault, "{Operation} failed.", route.Operation.Name);
            await Refuse(http, Reasons.Fault, language, now);
        }
    }

    /// <summary>For what is no operation of the game.</summary>
    public Task Refuse(HttpContext http, Reason reason)
    {
        GameContext.Current = tables.CreateGame(clock, withRows: false);
        return Refuse(http, reason, http.Request.Headers.AcceptLanguage.ToString(), Now());
    }

    string Run(HttpContext http, Route route, string body, SqliteConnection db, DateTime now, Session? session)
    {
        var hash = http.Request.Headers[ApiHashHelper.RequestHeader].ToString();
        var call = new Call(http.Request, body, db, now, dice, session);
        string reply;
        if (session is null)
            reply = Json.Write(route.Answer(call));
        else
        {
            var reportToken = session.ReportToken;

            // The client asks again when an answer got lost. What it asked for has happened, so it only hears it again.
            if (!route.Operation.IsRead && hash != "" && hash == session.LastHash)
                reply = session.LastReply;
            else
            {
                if (route.Operation.IsSecure)
                    Reasons.WrongHash.Unless(
                        hash == ApiHashHelper.GetRequestHash(body, ApiHashHelper.GetHashCount(call.Id()), reportToken));
                if (route.Operation.RenewsToken)
                    reportToken = Session.Secret();
                reply = Json.Write(route.Answer(call));
                if (!route.Operation.IsRead)
                    session.Remember(db, reportToken, hash, reply);
            }
            if (route.Operation.RenewsToken)
                call.Headers["client-session-token"] = reportToken;
            AddPlayerHeaders(call);
        }
        foreach (var (name, value) in call.Headers)
            http.Response.Headers[name] = value;
        return reply;
    }

    static void AddPlayerHeaders(Call call)
    {
        var (newestBox, openDraw) = call.Db.QuerySingle<(long, long)>(
            """
            SELECT (SELECT ifnull(max(id), 0) FROM user_item_box WHERE user_id = @player),
                   (SELECT ifnull(max(id), 0) FROM passive_skill_draw WHERE user_id = @player AND is_open)
            """,
            new { player = call.Player });
        call.Headers["maximum_user_item_box_id"] = newestBox.ToString(Times.Plain);
        call.Headers["retryable_transaction_status"] = openDraw > 0 ? "started" : "empty";
        call.Headers["retryable_transaction_type"] =
            openDraw > 0 ? "update_user_adventurer_passive_skill_transaction" : "";
        call.Headers["retryable_transaction_id"] = openDraw > 0 ? openDraw.ToString(Times.Plain) : "";
    }

    static Session FindSession(HttpRequest request, SqliteConnection db, DateTime now) =>
        Session.Find(db, request.Headers["access-token"].ToString(), request.Headers["client"].ToString(),
            request.Headers["uid"].ToString(), now)
        ?? throw new Refusal(Reasons.NotSignedIn);

    void CheckVersions(HttpRequest request, Route route)
    {
        var master = request.Headers["Master-Version"].ToString();
        if (!route.IsOpen && master != "")
            Reasons.OldMasterVersion.Unless(master == tables.Version.ToString(Times.Plain));
        if (Version.TryParse(request.Headers["App-Version"].ToString(), out var app))
            Reasons.OldApp.Unless(app >= StatusEndpoints.LowestAppVersion);
    }

    static async Task<string> ReadBody(HttpRequest request)
    {
        var hasBody = request.ContentLength is > 0 || request.Headers.TransferEncoding.Count > 0;
        if (!hasBody)
            return "";
        Reasons.TooLarge.Unless(request.ContentLength is null or <= LargestBody);

        var isPacked = request.Headers.ContentEncoding.ToString().Contains("gzip", StringComparison.OrdinalIgnoreCase);
        using var unpacked = new MemoryStream();
        try
        {
            await using var source = isPacked ? new GZipStream(request.Body, CompressionMode.Decompress) : request.Body;
            var buffer = new byte[16 * 1024];
            for (int count; (count = await source.ReadAsync(buffer)) > 0;)
            {
                // A small parcel may unpack to more than this machine has room for.
                Reasons.TooLarge.Unless(unpacked.Length + count <= LargestUnpackedBody);
                unpacked.Write(buffer, 0, count);
            }
            return new UTF8Encoding(false, throwOnInvalidBytes: true)
                .GetString(unpacked.GetBuffer(), 0, (int)unpacked.Length);
        }
        catch (BadHttpRequestException fault) when (fault.StatusCode == StatusCodes.Status413PayloadTooLarge)
        {
            throw new Refusal(Reasons.TooLarge);
        }
        catch (Exception fault) when (fault is InvalidDataException or DecoderFallbackException)
        {
            throw new Refusal(Reasons.UnreadableBody);
        }
    }

    DateTime Now()
    {
        var now = clock.GetUtcNow().UtcDateTime;
        return now.AddTicks(-(now.Ticks % TimeSpan.TicksPerSecond)); // as on the wire and in the file
    }

    static Task Refuse(HttpContext http, Reason reason, string language, DateTime now)
    {
        http.Response.Headers.Clear();
        return Send(http, reason.Status, Json.Write(reason.ToError(language)), now);
    }

    static async Task Send(HttpContext http, int status, string reply, DateTime now)
    {
        var headers = http.Response.Headers;
        headers["datetime"] = Times.Write(now);
        headers[ApiHashHelper.ReplyHeader] = ApiHashHelper
            .GetResponseHash(reply, http.Request.Headers[ApiHashHelper.RequestHeader].ToString()).ToString(Times.Plain);

        var bytes = Encoding.UTF8.GetBytes(reply);
        http.Response.StatusCode = status;
        http.Response.ContentType = "application/json; charset=utf-8";
        http.Response.ContentLength = bytes.Length;
        await http.Response.Body.WriteAsync(bytes);
    }
}
