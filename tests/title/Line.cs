using System.Net;
using Loomwork;

namespace Tests;

/// <summary>The way to the real server, which a test can cut or answer in its place.</summary>
sealed class Line : DelegatingHandler
{
    public const int Silence = -1, Unheard = -2, Done = -3;

    const string Refusal = """{"error_code":"0102","message":"No.","error":"NotEnoughItem"}""";

    readonly Dictionary<string, (int Status, string Json)> replies = [];

    /// <summary>The paths that were asked for, in their order.</summary>
    public List<string> Asked { get; } = [];

    /// <param name="path">Which question; empty for all.</param>
    /// <param name="status">
    /// 0 loses the connection, <see cref="Unheard"/> only the way back, and <see cref="Silence"/> lets the game wait.
    /// So does <see cref="Done"/>, but the server has done what it was asked.
    /// </param>
    public void Answer(string path, int status, string json = Refusal) => replies[path] = (status, json);

    public void Mend() => replies.Clear();

    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancel)
    {
        var path = request.RequestUri!.AbsolutePath["/api/v1/".Length..];
        Asked.Add(path);
        try
        {
            return await Reply(path, request, cancel);
        }
        finally
        {
            // The question leaves at once, but the world has moved on when its answer comes.
            await Frames.Current.NextFrame(Phase.Update);
        }
    }

    async Task<HttpResponseMessage> Reply(string path, HttpRequestMessage request, CancellationToken cancel)
    {
        if (!replies.TryGetValue(path, out var reply) && !replies.TryGetValue("", out reply))
            return await base.SendAsync(request, cancel);
        var (status, json) = reply;
        if (status is Unheard or Done)
            await base.SendAsync(request, cancel);
        if (status is Silence or Done)
            return await new TaskCompletionSource<HttpResponseMessage>().Task;
        if (status <= 0)
            throw new HttpRequestException("The test has cut the line.");
        var answer = new HttpResponseMessage((HttpStatusCode)status) { Content = new StringContent(json) };
        var check = ApiHashHelper.GetResponseHash(json, request.Headers.GetValues(ApiHashHelper.RequestHeader).First());
        answer.Headers.TryAddWithoutValidation(ApiHashHelper.ReplyHeader, $"{check}");
        return answer;
    }
}
