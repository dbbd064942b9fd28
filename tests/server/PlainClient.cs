using System.IO.Compression;
using System.Net.Http.Headers;
using System.Net.Sockets;
using System.Text;
using Newtonsoft.Json.Linq;

namespace Testing;

/// <summary>A player without a game: says to the server exactly what it is told to, in whatever form.</summary>
public sealed class PlainClient(HttpMessageInvoker http, Uri server)
{
    /// <summary>Sent with every request: who asks, and whatever a test adds.</summary>
    public Dictionary<string, string> Headers { get; } = [];

    public string ReportToken { get; set; } = "";

    /// <summary>As a new guest who enters the first dungeon.</summary>
    /// <returns>The id of the run.</returns>
    public async Task<uint> Start()
    {
        await Post("auth/guest/callback", "{}");
        var entered = await Post("users/me/dungeons/enter", """{"dungeon_id":1}""");
        return (uint)entered.Json["user_dungeon"]!["id"]!;
    }

    public Task<Reply> Get(string path) => Send(HttpMethod.Get, path, null, ApiHashHelper.GetRequestHash());
    public Task<Reply> Post(string path, string body) =>
        Send(HttpMethod.Post, path, body, ApiHashHelper.GetRequestHash());

    /// <summary>A call that proves to follow the last one.</summary>
    public Task<Reply> Report(uint run, string what, string body) => Send(
        HttpMethod.Post, $"users/me/dungeons/{run}/{what}", body,
        ApiHashHelper.GetRequestHash(body, ApiHashHelper.GetHashCount(run), ReportToken));

    public Task<Reply> Send(HttpMethod method, string path, string? body, string hash) =>
        SendBytes(method, path, body is null ? null : Pack(Encoding.UTF8.GetBytes(body)), hash);

    public async Task<Reply> SendBytes(HttpMethod method, string path, byte[]? packedBody, string hash)
    {
        using var request = new HttpRequestMessage(method, new Uri(server, $"api/v1/{path}"));
        foreach (var (name, value) in Headers)
            request.Headers.TryAddWithoutValidation(name, value);
        request.Headers.TryAddWithoutValidation(ApiHashHelper.RequestHeader, hash);
        if (packedBody is not null)
            request.Content = new ByteArrayContent(packedBody)
            {
                Headers = { ContentType = new MediaTypeHeaderValue("application/json"), ContentEncoding = { "gzip" } },
            };

        using var reply = await http.SendAsync(request, default);
        if (reply.Headers.TryGetValues("access-token", out _))
            foreach (var name in (string[])["access-token", "client", "uid"])
                Headers[name] = reply.Headers.GetValues(name).Single();
        if (reply.Headers.TryGetValues("client-session-token", out var token))
            ReportToken = token.Single();
        return new((int)reply.StatusCode, await reply.Content.ReadAsStringAsync());
    }

    /// <summary>Whether the server has gone before it could answer.</summary>
    public static bool IsCut(Exception fault) => fault is HttpRequestException or SocketException or IOException;

    static byte[] Pack(byte[] bytes)
    {
        using var packed = new MemoryStream();
        using (var gzip = new GZipStream(packed, CompressionLevel.Fastest))
            gzip.Write(bytes);
        return packed.ToArray();
    }

    public sealed record Reply(int Status, string Text)
    {
        public JObject Json => JObject.Parse(Text);

        /// <summary>Why the server said no; empty after a yes.</summary>
        public string Code => Status == 200 ? "" : (string)Json["error_code"]!;
    }
}
