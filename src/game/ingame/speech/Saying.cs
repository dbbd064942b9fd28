namespace OSTREL.InGame;

/// <summary>What somebody in the run wants to say once. The <see cref="SpeechStrip"/> gives it its turn.</summary>
/// <param name="Icon">Who speaks, or about what.</param>
/// <param name="Words">May be empty where name and icon say it all.</param>
/// <param name="Name">Stands before the words, in brass.</param>
public sealed record Saying(string Icon, string Words, string Name = "")
{
    public enum Rank
    {
        /// <summary>
        /// The player has just called for it, or wonders what has happened. Whoever has only begun lets it pass, and
        /// begins anew.
        /// </summary>
        Answer,

        /// <summary>Soon nobody needs it any more: it goes before all who wait.</summary>
        Urgent,

        /// <summary>
        /// What the player has just caught, or whom he has just beaten. No other news keep him waiting, but what the
        /// fight asks for is said first.
        /// </summary>
        Find,

        News,

        /// <summary>Only while nobody else wants to speak.</summary>
        Remark,
    }

    public Rank Turn { get; init; } = Rank.News;

    /// <summary>Stands after the words, in brass.</summary>
    public string Amount { get; init; } = "";

    /// <summary>The face of an adventurer who speaks himself. It takes the place of the icon.</summary>
    public SKImage? Face { get; init; }

    /// <summary>The colour of the line, for great moments and bad ones.</summary>
    public SKColor? Colour { get; init; }

    /// <summary>Whether it has become pointless, waiting or half read.</summary>
    public Func<bool> IsOver { get; init; } = static () => false;

    /// <summary>
    /// So long it may wait for its turn, in seconds. After that nobody knows any more what it is about.
    /// </summary>
    public float Patience { get; init; } = float.PositiveInfinity;

    /// <summary>It is about something that is still there, and stays until that is over.</summary>
    public bool IsLasting { get; init; }

    /// <summary>Nobody should miss it, so it takes its time.</summary>
    public bool IsImportant { get; init; }

    /// <summary>It tells of somebody, or he speaks himself.</summary>
    public bool IsStory => Name.Length > 0;

    /// <summary>Called each time when its turn comes.</summary>
    public Action OnBegun { get; init; } = static () => { };

    /// <summary>Called once it has stood long enough to be read.</summary>
    public Action OnRead { get; init; } = static () => { };

    /// <summary>
    /// So long it can be read, without haste. A Japanese letter says as much as two others, and a face is looked at
    /// first.
    /// </summary>
    public float Seconds =>
        (IsImportant ? 6 : Face is not null ? 3.5f : 2)
        + 0.07f * (Name + Words).Sum(letter => letter > 0x2E80 ? 2 : 1);
}
