namespace Tests;

public sealed class MonsterTests
{
    [Fact]
    public void Whoever_moves_in_takes_the_place_of_the_one_who_has_been_there_longest()
    {
        var group = new MonsterGroupData
        {
            Monsters =
            [
                new() { Id = 1 }, new() { Id = 2 }, new() { Id = 3 }, new() { Id = 4 }, new() { Id = 5, FromRoom = 9 },
                new() { Id = 6, Type = "rare" }, new() { Id = 7, Type = "boss" },
            ],
        };
        Assert.Equal([1u, 2, 3, 4], group.LivingIn(8).Select(monster => monster.Id));
        Assert.Equal([2u, 3, 4, 5], group.LivingIn(9).Select(monster => monster.Id));

        GameContext.Current = TestContext.Create();
        GameContext.Current.Set(new Random(1));
        Assert.Equal(
            [2u, 3, 4, 5, 6], Enumerable.Range(0, 500).Select(_ => group.GetMonsterID(9)).Distinct().Order().ToArray());
        Assert.DoesNotContain(4u, Enumerable.Range(0, 99).Select(_ => group.GetMonsterID(9, last: 4)));
    }
}
