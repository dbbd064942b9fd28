using OSTREL.Generator;
using OSTREL.Localization;

namespace Tests;

public sealed class PortraitTests
{
    [Fact]
    public async Task A_portrait_that_nobody_looked_at_for_long_comes_back_as_it_was()
    {
        GameContext.Current = new(new Texts());
        var generator = new AdventurerGenerator(new Random(5));
        var people = Enumerable.Range(1, 60).Select(
            number => generator.Create((uint)number, 0, AdventurerGenerator.AnyOne).CreateModelData()).ToArray();
        var icons = new AdventurerIcons();

        var before = await PixelsOf(people[0]);
        foreach (var person in people[1..])
            await icons.Find(person);
        GC.Collect();

        Assert.True(icons.Has(people[0]));
        Assert.Equal(before, await PixelsOf(people[0]));

        async Task<byte[]> PixelsOf(CharacterModelData.ModelData person)
        {
            using var pixels = (await icons.Find(person)).PeekPixels();
            return pixels.GetPixelSpan().ToArray();
        }
    }
}
