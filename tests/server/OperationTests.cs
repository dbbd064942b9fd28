using OSTREL.Api;
using OSTREL.Server;
using Xunit.Abstractions;

namespace Tests;

public class OperationTests(ITestOutputHelper output)
{
    /// <summary>The client and the server agree on every path, record and check.</summary>
    [Fact]
    public void Every_operation_gets_an_answer_that_the_client_reads()
    {
        using var stage = new ServerStage();
        stage.SignIn();
        stage.Ask(() => ApiList.DungeonEnter(1, default));

        var refused = new List<(string Name, ErrorResult Error)>();
        foreach (var (name, call) in Operations.All)
        {
            stage.Game.Get<WebRequest>().RemoveAPILockRequest();
            stage.Game.Get<WebRequest>().CancelRequestCancellation();
            if (stage.Ask(call) is { IsSuccessful: false, Response: ErrorResult error })
                refused.Add((name, error));
        }

        foreach (var (name, _) in refused.Where(row => row.Error.Message == Reasons.NotOpenYet.English))
            output.WriteLine($"Not there yet: {name}");
        Assert.Equal([], refused.Where(row =>
            !int.TryParse(row.Error.ErrorCode, out var code) || code <= 0
            || row.Error.ErrorCode == "9901" // the reply did not fit its check
            || row.Error.ErrorCode == Reasons.NoSuchPath.Code || row.Error.ErrorCode == Reasons.Fault.Code));
    }
}
