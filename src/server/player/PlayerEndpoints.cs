using System.Text.RegularExpressions;
using OSTREL.Common;

namespace OSTREL.Server;

/// <summary>The guild master: his name and what he has learned.</summary>
public sealed partial class PlayerEndpoints(Presents presents, Visits visits) : IEndpoints
{
    public void Map(Routes routes)
    {
        routes.Map(ApiTable.GetUser, call => new GetUserResponse { UserTokenData = Read(call) });
        routes.Map(ApiTable.UpdateUserName, UpdateUserName);
        routes.Map(ApiTable.UserAdvenceTutorial, UserAdvenceTutorial);
        routes.Map(ApiTable.UserFinishTutorial, UserFinishTutorial);
        routes.Map(ApiTable.DailyLogin, DailyLogin);
        routes.Map(ApiTable.MpRecover, RecoverMp);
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
        Reasons.NotFound.Unless(MasterData.TutorialDatas.TryGetData(tutorial, out _));
        Lessons.Advance(call, tutorial);
        return new();
    }

    GetUserResponse UserFinishTutorial(Call call)
    {
        if (1 == call.Db.Execute(
            "UPDATE user SET tutorial_end = 1 WHERE id = @player AND NOT tutorial_end", new { player = call.Player }))
            presents.Send(call, call.Player, Presents.TutorialEnd);
        return new() { UserTokenData = Read(call) };
    }

    EmptyResponse DailyLogin(Call call)
    {
        visits.Begin(call, call.Player);
        return new();
    }

    /// <summary>The client has just reported how much MP is left.</summary>
    static MpRecoverResponseData RecoverMp(Call call)
    {
        var run = Runs.Find(call);
        var most = PlayerRules.MostMp(call, run, Rules.Of(call, run));
        var item = Belongings.ItemOf(call, call.Read<MpRecoverRequestData>().UserItemId);
        Reasons.NotAllowed.Unless(
            run.Mp < most && item == MasterData.GameIntSetting.GetDataByLabel("MP_MAX_RECOVERY_ITEM_ID"));
        Belongings.TakeItem(call, item, 1);
        return new() { UserDungeon = Runs.Save(call, run with { Mp = most }) };
    }

    /// <summary>Names that the game's own field lets through.</summary>
    [GeneratedRegex(@"^[A-Za-z0-9 ]{3,16}\z")]
    private static partial Regex Names();
}
