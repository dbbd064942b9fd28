using OSTREL.Api;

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
        return new() { GivenResourceDatas = presents.Open(call, present) };
    }

    OpenPresentBoxResponse OpenAll(Call call)
    {
        var waiting = Presents.All(call).Where(present => !present.Received).ToArray();
        Reasons.NothingToCollect.Unless(waiting.Length > 0);
        return new() { GivenResourceDatas = [.. waiting.SelectMany(present => presents.Open(call, present))] };
    }
}
