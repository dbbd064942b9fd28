namespace OSTREL.Api;

/// <summary>
/// Web pages of one deployment. Without any the game hides the ways there; only its help page always exists, on the
/// game's own server.
/// </summary>
public sealed record Addresses
{
    /// <summary>Ends in a slash; language and page follow.</summary>
    public string Support { get; init; } = "";

    public string Store { get; init; } = "";
    public string TransactionLaw { get; init; } = "";
    public string SocialEn { get; init; } = "";
    public string SocialJp { get; init; } = "";
    public string FaqEn { get; init; } = "";
    public string FaqJp { get; init; } = "";
    public string Chat { get; init; } = "";
    public string OfficialEn { get; init; } = "";
    public string OfficialJp { get; init; } = "";
}
