using Microsoft.AspNetCore.Http;

namespace OSTREL.Server;

/// <summary>
/// Takes requests straight to the server, without a network. The answer is there when the call returns, so a simulated
/// game stays in step with its simulated clock.
/// </summary>
sealed class InProcessHandler(RequestDelegate answer) : HttpMessageHandler
{
    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancel)
    {
        var http = new DefaultHttpContext();
        http.Request.Method = request.Method.Method;
        http.Request.Scheme = "http";
        http.Request.Host = new HostString("localhost");
        http.Request.Path = PathString.FromUriComponent(request.RequestUri!);
        http.Request.QueryString = QueryString.FromUriComponent(request.RequestUri!);
        foreach (var (name, values) in request.Headers)
            http.Request.Headers[name] = values.ToArray();
        if (request.Content is not null)
        {
            var body = await request.Content.ReadAsByteArrayAsync(cancel);
            foreach (var (name, values) in request.Content.Headers)
                http.Request.Headers[name] = values.ToArray();
            http.Request.ContentLength = body.Length;
            http.Request.Body = new MemoryStream(body);
        }

        var reply = new MemoryStream();
        http.Response.Body = reply;
        await answer(http);

        var response = new HttpResponseMessage((System.Net.HttpStatusCode)http.Response.StatusCode)
        {
            RequestMessage = request, Content = new ByteArrayContent(reply.ToArray()),
        };
        foreach (var (name, values) in http.Response.Headers)
            if (!response.Headers.TryAddWithoutValidation(name, (IEnumerable<string?>)values))
                response.Content.Headers.TryAddWithoutValidation(name, (IEnumerable<string?>)values);
        return response;
    }
}
