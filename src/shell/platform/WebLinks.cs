/*
 * Builds a centred row of round icon buttons, one for each configured address that is an http or
 * https page; a press hands the address to JavaScriptLib.
 */
namespace OSTREL.Common;

/// <summary>Where else the game can be met. Only what this deployment has, perhaps nothing.</summary>
public sealed class WebLinks : Row
{
    public WebLinks()
    {
        (Gap, Justify) = (32, Justify.Center);
        Children =
        [
            .. new[]
            {
                ("globe", GameStatus.OfficialUrl), ("bell", GameStatus.TwitterUrl),
                ("menu_news", GameStatus.DiscordUrl),
            }.Where(link => JavaScriptLib.IsWebAddress(link.Item2)).Select(link => Link(link.Item1, link.Item2)),
        ];
        // The filter may have left nothing, say when all three addresses are empty.
        IsVisible = Children.Count > 0;
    }

    static RoundButton Link(string icon, string address)
    {
        var button = new RoundButton(icon, Skin.Azure) { Name = address };
        JavaScriptLib.OpenURL(address, button);
        return button;
    }
}
