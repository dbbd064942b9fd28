namespace OSTREL.Server;

public sealed class PresentEndpoints(Presents presents) : IEndpoints
{
    public void Map(Routes routes)
    {
        routes.Map(ApiTable.GetPresentBoxes, call => new GetPresentBoxesResponse
        {
            UserPresentBoxesDatas = Presents.All(call),
        });
        routes.Map(ApiTable.OpenPresentBox, Open);
        routes.Map(ApiTable.OpenAllPresentBox, OpenAll);
    }

    OpenPresentBoxResponse Open(Call call)
    {
        var present = Presents.All(call).FirstOrDefault(present => present.Id == call.Id());
        Reasons.PresentNotFound.Unless(present is not null);
        Reasons.NothingToCollect.Unless(!present.Received);
        BeginnerMissionEndpoints.Count(call, BeginnerMissionData.CompletionEnum.OpenPresentBox);
        return new() { GivenResourceDatas = presents.Open(call, present) };
    }

    /// <summary>Opens the presents that the player can carry. The others wait until there is room.</summary>
    OpenPresentBoxResponse OpenAll(Call call)
    {
        var (given, full) = (new List<GivenResourceData>(), null as Refusal);
        foreach (var present in Presents.All(call).Where(present => !present.Received).Reverse())
        {
            call.Db.Execute("SAVEPOINT present");
            try
            {
                given.AddRange(presents.Open(call, present));
            }
            catch (Refusal refusal)
                when (refusal.Reason == Reasons.TooManyItems || refusal.Reason == Reasons.TooManyBoxes)
            {
                full = refusal;
                call.Db.Execute("ROLLBACK TO present");
            }
            call.Db.Execute("RELEASE present");
        }
        if (given.Count == 0)
            throw full ?? new Refusal(Reasons.NothingToCollect);
        BeginnerMissionEndpoints.Count(call, BeginnerMissionData.CompletionEnum.OpenPresentBox);
        return new() { GivenResourceDatas = [.. given] };
    }
}
