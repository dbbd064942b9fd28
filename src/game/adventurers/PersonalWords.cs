namespace OSTREL.InGame;

/// <summary>
/// What is told of somebody, and what he says himself. It follows from how he was born, so he takes it along to another
/// guild. Companions of the first days have words of their own.
/// </summary>
public static class PersonalWords
{
    /// <summary>Job, race and character, each behind the sign that stands for it on cards.</summary>
    public static string TraitsOf(AdventurerData born) => Localizer.FactsOf(
        [TraitOf("JOB", born.Job), TraitOf("RACE", born.Race), TraitOf("ALIGNMENT", born.Alignment)]);

    static string TraitOf(string kind, string trait) =>
        $"<icon {trait}_Icon>{Localizer.GetString($"{kind}_{trait}")}";

    /// <summary>Somebody who came for a place in the party, and stays for good.</summary>
    public static bool IsCompanion(AdventurerData born) => CompanionOf(born) is not null;

    /// <summary>
    /// Two short sentences for his page: of his trade, and of where he comes from or what he is like.
    /// </summary>
    public static string StoryOf(AdventurerData born)
    {
        if (CompanionOf(born) is { } companion)
            return Localizer.GetString($"{companion}_STORY");
        var trades = LinesOf($"STORY_JOB_{born.Job}");
        string[] ways = [.. LinesOf($"STORY_RACE_{born.Race}"), .. LinesOf($"STORY_ALIGNMENT_{born.Alignment}")];
        return Localizer.GetStringFormat(
            "STORY_BOTH", trades[born.Temper % trades.Length], ways[born.Temper % ways.Length]);
    }

    /// <summary>What he says when he joins the party. Nothing for somebody who has long been in the guild.</summary>
    public static string? HelloOf(AdventurerData born) =>
        CompanionOf(born) is { } companion ? Localizer.GetString($"{companion}_HELLO") : null;

    /// <summary>What he says when somebody else takes his place.</summary>
    public static string FarewellOf(AdventurerData born)
    {
        if (CompanionOf(born) is { } companion)
            return Localizer.GetString($"{companion}_RESTS");
        return LineFor(born, "INGAME_PartyInfo_RESTS");
    }

    /// <summary>The beginning of his labels, for one of those who come with the places of the party.</summary>
    static string? CompanionOf(AdventurerData born) =>
        MasterData.CommonAdventurer.GetAll().FirstOrDefault(guest => guest.AdventurerData.Id == born.Id) is { } guest
            ? $"COMMON_ADVENTURER_{guest.Id:00}"
            : null;

    static string LineFor(AdventurerData born, string label)
    {
        var words = LinesOf(label);
        return words[born.Temper % words.Length];
    }

    static string[] LinesOf(string label) => Localizer.GetString(label).Split('\n');
}
