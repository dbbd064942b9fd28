namespace OSTREL.Common;

/// <summary>Stands beside a word that a newcomer cannot know, and says in a few words what it means.</summary>
public sealed class InfoSign : Overlay
{
    /// <param name="label">Of the explanation.</param>
    public InfoSign(string label) => Children =
    [
        new RoundButton("info", Skin.Azure, 60).With(button => button.OnClick = () =>
            button.Screen!.ShowTooltip(button, new Tooltip("", Localizer.GetString(label)))),
    ];
}
