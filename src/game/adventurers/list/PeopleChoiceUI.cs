/*
 * Puts five groups of filter switches into one column and lets a filter window read or set each
 * group as an array of enum values. The properties keep no copy: they go to the switches through
 * Chosen and Choose, so a click shows at the next read.
 */
namespace OSTREL.InGame;

/// <summary>What kinds of adventurers a list shows.</summary>
public sealed class PeopleChoiceUI : Column
{
    readonly FilterChoiceUI[] rarity = FilterChoiceUI.Of<Rarity>("RARITY");
    readonly FilterChoiceUI[] job = FilterChoiceUI.Of<Job>("JOB");
    readonly FilterChoiceUI[] race = FilterChoiceUI.Of<Race>("RACE");
    readonly FilterChoiceUI[] alignment = FilterChoiceUI.Of<Alignment>("ALIGNMENT");
    readonly FilterChoiceUI[] sex = FilterChoiceUI.Of<Sex>("SEX");

    public PeopleChoiceUI()
    {
        Gap = 18;
        // The rows hold the same switch objects as the five arrays. So the two buttons of Head
        // reach all groups at once, and sex can share a row with alignment and still be read on
        // its own.
        Children =
        [
            FilterChoiceUI.Head("ADVENTURER_LIST_PEOPLE", [.. rarity, .. job, .. race, .. alignment, .. sex]),
            FilterChoiceUI.Wrap(rarity), FilterChoiceUI.Wrap(job), FilterChoiceUI.Wrap(race),
            FilterChoiceUI.Wrap([.. alignment, .. sex]),
        ];
    }

    public Rarity[] Rarity
    {
        get => FilterChoiceUI.Chosen<Rarity>(rarity);
        set => FilterChoiceUI.Choose(rarity, value);
    }

    public Job[] Job
    {
        get => FilterChoiceUI.Chosen<Job>(job);
        set => FilterChoiceUI.Choose(job, value);
    }

    public Race[] Race
    {
        get => FilterChoiceUI.Chosen<Race>(race);
        set => FilterChoiceUI.Choose(race, value);
    }

    public Alignment[] Alignment
    {
        get => FilterChoiceUI.Chosen<Alignment>(alignment);
        set => FilterChoiceUI.Choose(alignment, value);
    }

    public Sex[] Sex
    {
        get => FilterChoiceUI.Chosen<Sex>(sex);
        set => FilterChoiceUI.Choose(sex, value);
    }
}
