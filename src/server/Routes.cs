using System.Diagnostics.CodeAnalysis;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;

namespace OSTREL.Server;

/// <summary>One feature's part of the server. Whatever implements this is found and mapped at the start.</summary>
public interface IEndpoints
{
    void Map(Routes routes);
}

/// <summary>Answers a call with the record to send. It says no by throwing a <see cref="Refusal"/>.</summary>
public delegate object Answer(Call call);

/// <param name="IsOpen">Whether somebody who has not signed in may ask.</param>
public sealed record Route(ApiOperation Operation, Answer Answer, bool IsOpen)
{
    /// <summary>What takes long comes first and changes nothing, so nobody waits. It returns the answer.</summary>
    public Func<Call, Answer>? Prepare { get; init; }
}

/// <summary>Says which method answers which of the operations that game and server share.</summary>
public sealed class Routes(IEndpointRouteBuilder server, Pipeline pipeline)
{
    const string Root = "api/v1/", ForDevelopers = "debug/";
    readonly HashSet<string> mapped = [];

    public void Map(ApiOperation operation, Answer answer) => Map(new Route(operation, answer, operation.IsOpen));

    public void MapOpen(ApiOperation operation, Answer answer) => Map(new Route(operation, answer, IsOpen: true));

    /// <inheritdoc cref="Route.Prepare"/>
    public void MapPrepared(ApiOperation operation, Func<Call, Answer> prepare) => Map(
        new Route(operation, call => prepare(call)(call), IsOpen: true) { Prepare = prepare });

    /// <summary>A page for a browser, outside the game's own paths.</summary>
    public void MapPage([StringSyntax("Route")] string path, RequestDelegate answer) =>
        server.MapMethods(path, [HttpMethods.Get], answer);

    /// <summary>
    /// What nobody answers yet: lists are empty, and everything else leaves the player where he is. What only
    /// developers may ask is not even there, unless their own program has mapped it.
    /// </summary>
    public void MapRest()
    {
        foreach (var operation in ApiTable.All.DistinctBy(Address).Where(one =>
            !mapped.Contains(Address(one)) && !one.Route.StartsWith(ForDevelopers)))
            Map(operation, _ => operation.IsRead
                ? Activator.CreateInstance(operation.Reply)!
                : throw new Refusal(Reasons.NotOpenYet));
        server.MapFallback(http => pipeline.Refuse(http, Reasons.NoSuchPath));
    }

    void Map(Route route)
    {
        if (!mapped.Add(Address(route.Operation)))
            throw new InvalidOperationException($"Two methods answer {Address(route.Operation)}.");
        server.MapMethods(Root + route.Operation.Route, [route.Operation.Method], http => pipeline.Answer(http, route));
    }

    static string Address(ApiOperation operation) => $"{operation.Method} {operation.Route}";
}
