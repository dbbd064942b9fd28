namespace OSTREL.Common;

/// <summary>Says that the game waits for the server, and keeps the player from pressing anything.</summary>
sealed class ConnectingUI : Overlay
{
    readonly Label text = new("", TextStyle.Strong) { Colour = Skin.White, IsOutlined = true };

    public ConnectingUI()
    {
        Ground = (painter, node) => painter.Fill(node.Box, 0, Skin.Ink.WithAlpha(128));
        IsLayer = true;
        Children =
        [
            new Column { Self = Align.Center, Gap = 32, Align = Align.Center, Children = [new LoadingMark(), text] },
        ];
    }

    protected override void OnEnter() => text.Text = LocalLocalizer.Localize("COMMON_Common_CONNECTING");
}
