using Dapper;
using OSTREL.Database;

namespace Tests;

/// <summary>Lists of adventurers, as the server cuts and sorts them.</summary>
public sealed class GuildTests : IDisposable
{
    readonly ServerStage stage = new();

    public GuildTests()
    {
        stage.SignIn();
        using var work = stage.Database.Begin(isWriting: true).Result;
        for (var place = 0; place < 65; place++)
            work.Db.Execute(
                "INSERT INTO user_adventurer (user_id, name, adventurer) VALUES (1, @name, @adventurer)",
                new
                {
                    name = $"{place}",
                    adventurer = new AdventurerData
                    {
                        Rarity = place % 2 == 0 ? "rare" : "epic", Race = "elf", Job = "mag", Sex = "male",
                        Alignment = "evil", Luck = place % 7,
                    },
                });
        work.Commit();
    }

    [Theory]
    [InlineData(1, 30, 3)]
    [InlineData(3, 5, 3)]
    [InlineData(4, 0, 3)] // whoever asks for more and more comes to an end
    [InlineData(null, 65, 1)] // the client sorts them itself
    public void A_list_comes_in_pages(int? page, int rows, int pages)
    {
        var reply = List(AdventurerFilterData.GetDefaultData, new(), page);
        Assert.Equal((rows, pages), (reply.UserAdventurers.Length, reply.TotalPages));
    }

    [Fact]
    public void Only_what_was_hung_up_after_the_founding_is_news()
    {
        Assert.DoesNotContain(Notices(), notice => !notice.IsRead);
        stage.Write("UPDATE user SET created_at = '2026-12-10T00:00:00Z'");
        Assert.Equal(6u, Assert.Single(Notices(), notice => !notice.IsRead).Id);

        NotificationData[] Notices() =>
            stage.Ask<GetNotificationsResponse>(() => ApiList.GetNotifications(default)).Notifications;
    }

    [Fact]
    public void Pages_in_any_order_hold_everybody_once()
    {
        var order = new SortFilterData { Type = SortType.luck, OrderBy = OrderBy.desc };
        var all = Enumerable.Range(1, 3)
            .SelectMany(page => List(AdventurerFilterData.GetDefaultData, order, page).UserAdventurers).ToArray();
        Assert.Equal(65, all.Select(adventurer => adventurer.Id).Distinct().Count());
        Assert.Equal(
            all.OrderByDescending(adventurer => adventurer.Adventurer!.Luck).Select(row => row.Adventurer!.Luck),
            all.Select(adventurer => adventurer.Adventurer!.Luck));
    }

    [Fact]
    public void A_filter_keeps_those_who_fit_in_every_category()
    {
        AdventurerFilterData Of(Job job) => new() { Rarity = [Rarity.epic], Job = [job, Job.nin] };
        Assert.Equal(32, List(() => Of(Job.mag), new(), null).UserAdventurers.Length);
        Assert.Equal(0, List(() => Of(Job.fig), new(), null).TotalPages);
    }

    [Theory]
    [InlineData(" O<b>l\u0007ga\u202e ", "Oblga")]
    [InlineData("👩‍👩‍👧‍👦 with a very long name", "👩👩👧👦 with a very")]
    public void A_name_is_nothing_but_letters(string given, string kept) => Assert.Equal(
        kept, stage.Ask<UpdateUserAdventurerResponse>(
            () => ApiList.UserAdventurerUpdateName(1, given, default)).UserAdventurer.Name);

    public void Dispose() => stage.Dispose();

    UserAdventurerResponse List(Func<AdventurerFilterData> filter, SortFilterData order, int? page) =>
        stage.Ask<UserAdventurerResponse>(() => ApiList.GetUserAdventurers(
            default, order.ToBase64String(), filter().ToBase64String(), page ?? 0, isPageableSort: page is not null));
}
