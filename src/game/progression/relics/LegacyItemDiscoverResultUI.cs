namespace OSTREL.InGame;

/// <summary>What a relic that was just found does, below its picture.</summary>
public sealed class LegacyItemDiscoverResultUI : Column
{
    public LegacyItemDiscoverResultUI(string story, string effect)
    {
        (Width, Gap, Align) = (1120, 24, Align.Center);
        Children =
        [
            new Row
            {
                Padding = (40, 16), Ground = Skin.Well,
                Children = [new Label(effect, TextStyle.Head) { IsMarkup = true }],
            },
            new Label(story, TextStyle.Body) { TextAlign = Align.Center, Lines = 4 },
        ];
    }
}
