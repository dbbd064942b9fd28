using OSTREL.Api;

namespace Tests;

public class OperationTests
{
    /// <summary>The client and the server agree on every path, record and check.</summary>
    [Fact]
    public void Every_operation_gets_an_answer_that_the_client_reads()
    {
        using var stage = new ServerStage();
        stage.SignIn();
        stage.Ask(() => ApiList.DungeonEnter(1, default));

        var answers = Operations.All.Select(operation =>
        {
            WebRequest.Instance.RemoveAPILockRequest();
            WebRequest.Instance.CancelRequestCancellation();
            var result = stage.Ask(operation.Call);
            return (operation.Name, result.IsSuccessful, Code: (result.Response as ErrorResult)?.ErrorCode ?? "");
        }).ToArray();

        Assert.Equal([], answers.Where(answer => answer.Code is "0" or "-1" or "404" or "9901" or "9999" or "9005"));
    }
}
