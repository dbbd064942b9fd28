using System.Text;
using Microsoft.AspNetCore.Http;
using Microsoft.Data.Sqlite;
using Microsoft.Extensions.Logging;

namespace OSTREL.Server;

/// <summary>
/// The way of every call: read it, see who asks, let the endpoint answer inside one transaction, send the answer with
/// what the client checks. Whatever goes wrong ends in an error body that the client can read.
/// </summary>
public sealed class Pipeline(
    Database database, TimeProvider clock, Random dice, MasterTables tables, ILogger<Pipeline> log)
{
    public async Task Answer(HttpContext http, Route route)
    {
        var now = Now();
        GameContext.Current =
            tables.At(now).CreateGame(clock, withRows: !(route.IsOpen && route.Operation.IsRead));
        var language = http.Request.Headers.AcceptLanguage.ToString();
        try
        {
            CheckApp(http.Request, route);
            var body = await RequestBody.Read(http.Request);
            var (reply, headers) = await Work(http.Request, route, body, now);
            foreach (var (name, value) in headers)
                http.Response.Headers[name] = value;
            await Send(http, StatusCodes.Status200OK, reply, now);
        }
        catch (Refusal refusal)
        {
            await Refuse(http, refusal.Reason, language, now);
        }
        catch (SqliteException fault) when (SavedFile.IsUnwritable(fault))
        {
            log.LogError("{Operation} cannot be saved. {Problem}", route.Operation.Name, fault.Message);
            await Refuse(http, Reasons.NotSaved, language, now);
        }
        catch (Exception fault) when (!http.RequestAborted.IsCancellationRequested)
        {
            // The operation, not its address: ids and queries are nobody's business.
            log.LogError(fault, "{Operation} failed.", route.Operation.Name);
            await Refuse(http, Reasons.Fault, language, now);
        }
    }

    /// <summary>Refuses what is no operation of the game.</summary>
    public Task Refuse(HttpContext http, Reason reason)
    {
        var now = Now();
        GameContext.Current = tables.At(now).CreateGame(clock, withRows: false);
        return Refuse(http, reason, http.Request.Headers.AcceptLanguage.ToString(), now);
    }

    /// <summary>The whole transaction. Over before the answer goes out, so a slow client delays nobody.</summary>
    async Task<(string Reply, Dictionary<string, string> Headers)> Work(
        HttpRequest request, Route route, string body, DateTime now)
    {
        if (route.Prepare is { } prepare)
            using (var look = await database.Begin(isWriting: false))
                route = route with { Answer = prepare(new(request, body, look.Db, now, dice, session: null)) };

        using var work = await database.Begin(
            isWriting: !route.Operation.IsRead || route.Operation.IsOnce || route.Operation.IsRemembered);
        Maintenance.Check(route.Operation, work.Db, now);
        var session = route.IsOpen ? null : FindSession(request, work.Db, now);
        var call = new Call(request, body, work.Db, now, dice, session);
        try
        {
            var reply = session is null
                ? Json.Write(route.Answer(call))
                : AnswerPlayer(call, route, body, request);
            work.Commit();
            call.AfterSaving?.Invoke();
            return (reply, call.Headers);
        }
        catch (Refusal refusal) when (refusal.KeepsChanges)
        {
            work.Commit();
            throw;
        }
    }

    string AnswerPlayer(Call call, Route route, string body, HttpRequest request)
    {
        var hash = request.Headers[ApiHashHelper.RequestHeader].ToString();
        // The client asks again when an answer got lost. What it asked for has happened, so it only hears it again.
        var isRepeated = !route.Operation.IsRead && hash != "" && hash == call.Session.LastHash;
        // Also when the tables have changed since: with the new ones it would ask for the same once more.
        if (!isRepeated)
            CheckTables(request, route.Operation, call.Now);
        var session = isRepeated ? call.Session : AnswerOnce(call, route.Operation, route.Answer, body, hash);
        if (route.Operation.RenewsToken)
            call.Headers["client-session-token"] = session.ReportToken;
        AddPlayerHeaders(call);
        return session.LastReply;
    }

    /// <returns>The session as it is afterwards.</returns>
    static Session AnswerOnce(Call call, ApiOperation operation, Answer answer, string body, string hash)
    {
        var token = operation.IsSecure ? FindToken(call, body, hash) : "";
        var session = call.Session with { LastHash = hash, LastReply = Json.Write(answer(call)) };
        if (operation.RenewsToken)
            session = session with
            {
                ReportToken = Session.Secret(),
                HeardToken = operation == ApiTable.UpdateDungeon ? token : "",
            };
        if (!operation.IsRead)
            session.Save(call);
        return session;
    }

    /// <summary>The token with which the client has hashed this report.</summary>
    static string FindToken(Call call, string body, string hash)
    {
        var count = ApiHashHelper.GetHashCount(call.Id());
        return ((string[])[call.Session.ReportToken, call.Session.HeardToken]).FirstOrDefault(
            token => token != "" && hash == ApiHashHelper.GetRequestHash(body, count, token))
            ?? throw new Refusal(Reasons.WrongHash);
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

    static Session FindSession(HttpRequest request, SqliteConnection db, DateTime now)
    {
        var session = Session.Find(
            db, request.Headers["access-token"].ToString(), request.Headers["client"].ToString(),
            request.Headers["uid"].ToString(), now);
        Reasons.NotSignedIn.Unless(session is not null);
        Reasons.PlaysElsewhere.Unless(!session.IsReplaced);
        return session;
    }

    void CheckTables(HttpRequest request, ApiOperation operation, DateTime now)
    {
        var master = request.Headers["Master-Version"].ToString();
        // What was won before the tables changed is still reported, and kept.
        if (master != "" && operation != ApiTable.UpdateDungeon)
            Reasons.OldMasterVersion.Unless(master == tables.At(now).Version.ToString(Times.Plain));
    }

    static void CheckApp(HttpRequest request, Route route)
    {
        // An old game still has to learn how old it is.
        var isFirstQuestion = route.IsOpen && route.Operation.IsRead;
        if (!isFirstQuestion && Version.TryParse(request.Headers["App-Version"].ToString(), out var app))
            Reasons.OldApp.Unless(app >= StatusEndpoints.LowestAppVersion);
    }

    DateTime Now() => Times.ToSecond(clock.GetUtcNow().UtcDateTime);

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
