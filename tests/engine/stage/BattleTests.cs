namespace Tests;

public sealed class BattleTests : IDisposable
{
    readonly PaperCanvas canvas = new();
    readonly Battle battle;

    public BattleTests()
    {
        GameContext.Current = new();
        battle = new(canvas);
        battle.Resize(90, 60);
        battle.Enter("ice", "A1");
    }

    public void Dispose()
    {
        battle.Dispose();
        canvas.Dispose();
    }

    /// <summary>The game waits for the first enemy, so a forgotten file must not keep it away.</summary>
    [Fact]
    public void Whoever_has_no_art_gets_a_stand_in()
    {
        var stranger = new CharacterModelData.ModelData(
            "gnome", "male", "cook", 99, 99, 99, 99, 99, 99, 99, 99, "", "");
        var hero = battle.Hire(0, CharacterModelData.GetLook(stranger));
        battle.Monster = battle.Meet(StageArt.MonsterModel(4711));
        battle.Enter("design-99", "Z");

        battle.Finish();

        Assert.True(hero.IsReady && battle.Monster.IsReady);
    }

    [Fact]
    public void Old_pictures_stay_until_the_new_ones_are_painted()
    {
        var monster = battle.Monster = battle.Meet("jelly");
        battle.Finish();

        battle.Resize(120, 80);

        Assert.True(monster.IsReady);
        Assert.False(battle.IsComplete);
        battle.Draw(0);
        battle.Finish();
        Assert.True(monster.IsReady);
    }

    [Fact]
    public void A_hero_stays_until_whoever_relieves_them_is_painted()
    {
        byte[] Look()
        {
            battle.Draw(0);
            using var picture = canvas.Snapshot();
            return SKBitmap.FromImage(picture).Bytes;
        }

        var (first, second) = (Dressed("fig"), Dressed("mag"));
        battle.Finish();
        var empty = Look();
        battle.Hire(0, first);
        battle.Finish();
        var before = Look();
        Assert.NotEqual(empty, before);

        Workshop.IsResting = true; // or the second is painted before we look
        battle.Hire(0, second);
        var meanwhile = Look();
        Workshop.IsResting = false;
        Assert.Equal(before, meanwhile);
        battle.Finish();
        Assert.NotEqual(before, Look());

        battle.Dismiss(0);
        Assert.Equal(empty, Look());
    }

    static HeroLook Dressed(string job) => CharacterModelData.GetLook(
        new("human", "male", job, 1, 1, 1, 1, 1, 1, 1, 1, "common", ""));

    [Fact]
    public void Old_monsters_are_forgotten_but_not_those_who_are_still_needed()
    {
        using var small = new Battle(canvas, monsterMemory: 1);
        small.Resize(90, 60);
        small.Enter("ice", "A1");
        var (seen, early) = (small.Meet("jelly"), small.Meet("owl"));
        small.Monster = seen;
        small.Finish();
        Assert.True(early.IsReady);

        small.Meet("toad");
        Assert.True(seen.IsReady);
        Assert.False(early.IsReady);

        small.Finish();
        Assert.True(early.IsReady);
    }

    [Fact]
    public void A_packed_picture_comes_out_as_it_was()
    {
        var dice = new Random(5);
        uint Noise(int step) => (uint)dice.NextInt64(1L << 32) & (0x01010101u * (uint)step);
        Painting[] pictures =
        [
            Portraits.Paint(Dressed("mag"), 64), new(3, -4, 1, 1, [0xffffffff]), new(0, 0, 70, 3, new uint[210]),
            .. new[] { 1, 3, 15, 255 }.Select(step => new Painting(
                0, 0, 40, 40, [.. Enumerable.Range(0, 1600).Select(_ => 0x80808080 ^ Noise(step))])),
        ];

        foreach (var picture in pictures)
        {
            var pixels = new uint[picture.Pixels.Length];
            new PackedPainting(picture).Unpack(pixels);
            Assert.Equal(picture.Pixels, pixels);
        }
    }
}
