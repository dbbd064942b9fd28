using System.IO.Compression;
using System.Net.Http.Headers;
using System.Net.Sockets;
using System.Text;

namespace OSTREL.Api;

/// <param name="Hash">Of the request, which the answer must fit.</param>
/// <param name="Client">The sign-in by which it was asked.</param>
sealed record Answer(int Status, string Text, IReadOnlyDictionary<string, string> Headers, string Hash, string Client);

/// <summary>Carries one request to the server and its answer back.</summary>
/// <param name="http">Finishes an answer's body before it hands it over, as an HttpClient does.</param>
sealed class Exchange(HttpMessageInvoker http, AuthHeaders auth)
{
    /// <summary>How long an answer may take. Afterwards the connection counts as lost.</summary>
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(30);

    /// <summary>The same for the few short questions that open the game: nobody sees anything else yet.</summary>
    static readonly TimeSpan PatienceAtStart = TimeSpan.FromSeconds(8);

    static readonly TimeSpan PauseBeforeRepeat = TimeSpan.FromSeconds(1);

    /// <summary>How often a question is asked: long enough for a server that has to start again.</summary>
    const int MostTries = 5, MostTriesAtStart = 2;

    /// <summary>Stands for a question that has had no effect, so that it may be asked again.</summary>
    static readonly Answer Unheard = new(0, "", new Dictionary<string, string>(), "", "");

    /// <summary>The server's answer; null when it could not be reached.</summary>
    public async Task<Answer?> Ask(ApiCall call, object? body)
    {
        var json = body is null ? "" : Json.Write(body);
        var hash = call.Operation.IsSecure
            ? ApiHashHelper.GetRequestHash(json, ApiHashHelper.GetHashCount((uint)call.Ids[0]), auth.SessionToken)
            : ApiHashHelper.GetRequestHash();

        var most = IsAtStart(call) ? MostTriesAtStart : MostTries;
        for (var tries = 1; ; tries++)
        {
            var answer = await Try(call, json, hash);
            if (answer is not null && answer != Unheard)
                return answer;
            // What changes something may have been done all the same. The server knows the hash and then only repeats
            // its answer.
            var canRepeat = answer == Unheard || (tries == 1 && !call.Operation.IsRead && !call.Operation.IsOpen);
            if (!canRepeat || tries == most)
                return null;
            await Frames.Current.RealDelay(PauseBeforeRepeat);
        }
    }

    static bool IsAtStart(ApiCall call) => call.Operation is { IsRead: true, IsOpen: true };

    async Task<Answer?> Try(ApiCall call, string json, string hash)
    {
        using var request = Write(call, json, hash);
        var client = auth.Client;
        using var end = new CancellationTokenSource();
        var patience = IsAtStart(call) ? PatienceAtStart : Patience;
        try
        {
            var asking = http.SendAsync(request, end.Token);
            if (await Task.WhenAny(asking, Frames.Current.RealDelay(patience, end.Token)) != asking)
                return null;
            using var reply = await asking;
            return new(
                (int)reply.StatusCode, await reply.Content.ReadAsStringAsync(),
                reply.Headers.ToDictionary(
                    header => header.Key, header => string.Join(",", header.Value), StringComparer.OrdinalIgnoreCase),
                hash, client);
        }
        // The socket's own fault comes from a server that ends while it takes the connection.
        catch (Exception fault)
            when (fault is HttpRequestException or SocketException or IOException or OperationCanceledException)
        {
            Log.APIWarning($"{call.Operation.Name}: {fault.Message}");
            return fault is SocketException
                or HttpRequestException { HttpRequestError: HttpRequestError.ConnectionError }
                || call.Operation is { IsRead: true, IsOnce: false } ? Unheard : null;
        }
        finally
        {
            end.Cancel();
        }
    }

    HttpRequestMessage Write(ApiCall call, string json, string hash)
    {
        var request = new HttpRequestMessage(new(call.Operation.Method), ApiHelper.CreateUri(call.Path));
        if (!call.Operation.IsOpen)
            foreach (var (name, value) in auth.All)
                request.Headers.TryAddWithoutValidation(name, value);
        foreach (var (name, value) in ((string, string)[])
        [
            (ApiHashHelper.RequestHeader, hash),
            ("Cache-Control", "no-cache, no-store, must-revalidate"),
            ("Pragma", "no-cache"),
            ("App-Version", GameStatus.GameVersion),
            ("Platform", "android"),
            ("Accept-Language", Localizer.GetLocale() == Locale.Japanese ? "ja" : "en"),
        ])
            request.Headers.TryAddWithoutValidation(name, value);

        if (json != "")
            request.Content = new ByteArrayContent(Pack(json))
            {
                Headers =
                {
                    ContentType = new MediaTypeHeaderValue("application/json", "UTF-8"), ContentEncoding = { "gzip" },
                },
            };
        return request;
    }

    static byte[] Pack(string json)
    {
        using var packed = new MemoryStream();
        using (var gzip = new GZipStream(packed, CompressionLevel.Fastest))
            gzip.Write(Encoding.UTF8.GetBytes(json));
        return packed.ToArray();
    }
}
