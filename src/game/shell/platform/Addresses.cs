namespace OSTREL.Common;

/// <summary>
/// Web addresses of one deployment. The local game has no pages of its own yet, so they point to the server that the game
/// brings along.
/// </summary>
public sealed record Addresses
{
    public string Support { get; set; } = "";
    public string Store { get; set; } = "";
    public string TransactionLaw { get; set; } = "";
    public string SocialEn { get; set; } = "";
    public string SocialJp { get; set; } = "";
    public string FaqEn { get; set; } = "";
    public string FaqJp { get; set; } = "";
    public string Chat { get; set; } = "";
    public string OfficialEn { get; set; } = "";
    public string OfficialJp { get; set; } = "";
}
