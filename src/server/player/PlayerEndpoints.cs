using System.Text.RegularExpressions;
using Dapper;
using OSTREL.Api;
using OSTREL.Database;

namespace OSTREL.Server;

/// <summary>The guild master: his name and what he has learned.</summary>
public sealed partial class PlayerEndpoints : IEndpoints
{
    public void Map(Routes routes)
    {
        routes.Map(ApiTable.GetUser, call => new GetUserResponse { UserTokenData = Read(call) });
        routes.Map(ApiTable.UpdateUserName, UpdateUserName);
        routes.Map(ApiTable.UserAdvenceTutorial, UserAdvenceTutorial);
        routes.Map(ApiTable.UserFinishTutorial, UserFinishTutorial);
        routes.Map(ApiTable.DailyLogin, _ => new EmptyResponse());
    }

    static UserTokenData Read(Call call) =>
        call.Db.QuerySingle<UserTokenData>("SELECT * FROM user WHERE id = @player", new { player = call.Player }) with
        {
            UtToken = Times.Write(Belongings.Balance(call, Belongings.Ut)),
            GtToken = Times.Write(Belongings.Balance(call, Belongings.Gt)),
        };

    static UpdateUserResponse UpdateUserName(Call call)
    {
        var name = call.Read<UpdateUserReauest>().UserNameData.Name?.Trim() ?? "";
        Reasons.BadName.Unless(Names().IsMatch(name));
        call.Db.Execute(
            "UPDATE user SET name = @name, updated_at = @now WHERE id = @player",
            new { name, now = call.Now, player = call.Player });
        return new() { UserTokenData = Read(call) };
    }

    static EmptyResponse UserAdvenceTutorial(Call call)
    {
        var tutorial = call.Read<UserAdvanceTutorialRequest>().TutorialId;
        call.Db.Execute(
            "UPDATE user SET current_tutorial_id = @tutorial WHERE id = @player", new { tutorial, player = call.Player });
        return new();
    }

    static GetUserResponse UserFinishTutorial(Call call)
    {
        call.Db.Execute("UPDATE user SET tutorial_end = 1 WHERE id = @player", new { player = call.Player });
        return new() { UserTokenData = Read(call) };
    }

    /// <summary>What the field for it lets through.</summary>
    [GeneratedRegex(@"^[A-Za-z0-9 ]{1,16}\z")]
    private static partial Regex Names();
}
