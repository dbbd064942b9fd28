using System.Net;
using OSTREL.Api;

namespace Tests;

/// <summary>The way to the real server, which a test can cut or answer in its place.</summary>
sealed class Line : DelegatingHandler
{
    public const int Silence = -1;

    readonly Dictionary<string, (int Status, string Json)> replies = [];

    /// <summary>The paths that were asked for, in their order.</summary>
    public List<string> Asked { get; } = [];

    /// <param name="path">Which question; empty for all.</param>
    /// <param name="status">0 loses the connection, <see cref="Silence"/> lets the game wait.</param>
    public void Answer(string path, int status, string json = "") => replies[path] = (status, json);

    public void Mend() => replies.Clear();

    protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancel)
    {
        var path = request.RequestUri!.AbsolutePath["/api/v1/".Length..];
        Asked.Add(path);
        if (!replies.TryGetValue(path, out var reply) && !replies.TryGetValue("", out reply))
            return base.SendAsync(request, cancel);
        var (status, json) = reply;
        if (status == 0)
            return Task.FromException<HttpResponseMessage>(new HttpRequestException("The test has cut the line."));
        if (status == Silence)
            return new TaskCompletionSource<HttpResponseMessage>().Task;
        var answer = new HttpResponseMessage((HttpStatusCode)status) { Content = new StringContent(json) };
        var check = ApiHashHelper.GetResponseHash(json, request.Headers.GetValues(ApiHashHelper.RequestHeader).First());
        answer.Headers.TryAddWithoutValidation(ApiHashHelper.ReplyHeader, $"{check}");
        return Task.FromResult(answer);
    }
}
