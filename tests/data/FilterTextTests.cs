using System.Text;
using OSTREL.Database;

namespace Tests;

public class FilterTextTests
{
    public FilterTextTests() => GameContext.Current = new(new DataBank<AdventurerSkillsData>
    {
        new AdventurerSkillsData { Id = 1 }, new AdventurerSkillsData { Id = 2 },
    });

    [Theory]
    [InlineData("""{"luck":"desc"}""", SortType.luck, OrderBy.desc)]
    [InlineData("""{"id":"none"}""", SortType.id, OrderBy.none)]
    [InlineData("""{"charm":"desc"}""", SortType.id, OrderBy.desc)] // each half falls back on its own
    [InlineData("""{"luck":"sideways"}""", SortType.luck, OrderBy.asc)]
    [InlineData("""{"luck":"desc","dps":"desc"}""", SortType.id, OrderBy.asc)]
    public void A_kept_order_is_read_or_falls_back(string json, SortType type, OrderBy order)
    {
        var sort = SortFilterData.ToFilterObject(Convert.ToBase64String(Encoding.UTF8.GetBytes(json)));
        Assert.Equal((type, order), (sort.Type, sort.OrderBy));

        var again = SortFilterData.ToFilterObject(sort.ToBase64String());
        Assert.Equal((type, order), (again.Type, again.OrderBy));
    }

    [Fact]
    public void A_filter_survives_its_text_and_an_empty_category_means_all_of_it()
    {
        var chosen = new AdventurerFilterData { SkillIds = [2], Job = [Job.nin, Job.fig] };
        var kept = AdventurerFilterData.AddCurrentVersionString(chosen.ToBase64String());

        Assert.True(AdventurerFilterData.TryGetVersion(kept, out var version));
        Assert.Equal(AdventurerFilterData.FILTER_ADV_VERSION, version);
        Assert.False(AdventurerFilterData.TryGetVersion(chosen.ToBase64String(), out _));

        var read = FilterData.ToFilterObject<AdventurerFilterData>(AdventurerFilterData.RemoveVersionString(kept));
        Assert.Equal([2], read.SkillIds);
        Assert.Equal([Job.nin, Job.fig], read.Job);
        Assert.Empty(read.Race);

        read.CheckCategoryFill();
        Assert.Equal([Race.human, Race.elf, Race.dwarf, Race.quessil], read.Race);
        Assert.Equal([Job.nin, Job.fig], read.Job);
        Assert.False(read.IsDefaultSettings());
        Assert.True(AdventurerFilterData.GetDefaultData().IsDefaultSettings());
    }

    // The server reads these texts too, so their form is fixed.
    [Fact]
    public void The_texts_have_the_form_that_the_server_reads()
    {
        Assert.Equal("""{"id":"asc"}""", Decode(SortFilterData.GetDefaultData()));
        Assert.Equal(
            """{"adventurer_skill":[1,2],"rarity":[0],"race":[],"job":[7],"alignment":[],"sex":[1]}""",
            Decode(new AdventurerFilterData
            {
                SkillIds = [1, 2], Rarity = [Rarity.genesis], Job = [Job.nin], Sex = [Sex.female],
            }));

        static string Decode(FilterData data) =>
            Encoding.UTF8.GetString(Convert.FromBase64String(data.ToBase64String()));
    }
}
