using OSTREL.Generator;

namespace OSTREL.Server;

/// <summary>Two adventurers write a letter, and a list of newcomers who know them comes back.</summary>
public sealed class IntroductionEndpoints : IEndpoints
{
    public void Map(Routes routes) => routes.Map(ApiTable.AdventurerIntroduce, Introduce);

    static AdventurerIntroduceResponse Introduce(Call call)
    {
        var request = call.Read<AdventurerIntroduceRequest>();
        UserAdventurerData[] sponsors =
            [Guild.Find(call, request.UserAdventurer1Id), Guild.Find(call, request.UserAdventurer2Id)];
        Reasons.NotAllowed.Unless(
            sponsors[0].Id != sponsors[1].Id && sponsors.All(sponsor => sponsor.GetCanMating()));

        Belongings.Pay(call, Belongings.Ut, (decimal)Introduction.Price);
        Belongings.TakeItem(call, Introduction.Letter, 1);
        foreach (var sponsor in sponsors)
            Guild.Save(call, sponsor with { introductionNum = sponsor.introductionNum + 1 });

        var kind = Introduction.ListFor(sponsors[0].Adventurer!, sponsors[1].Adventurer!);
        return new()
        {
            ItemBoxId = kind,
            GivenResource = new()
            {
                Type = "user_item_box", Resource_Num = "1", Id = Belongings.AddItemBox(call, kind),
            },
        };
    }
}
