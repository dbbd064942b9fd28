namespace OSTREL.Common;

/// <summary>The guild's lamps in the dark until the title comes. They say so if that takes longer.</summary>
public sealed class BootUI : Overlay
{
    const float SecondsUntilText = 3;

    readonly Label text = new("", TextStyle.Strong)
    {
        Self = Align.Center, Margin = (0, 340, 0, 0), Colour = Skin.Mist,
    };

    public BootUI()
    {
        Ground = Skin.Plain(Skin.Deep, 0);
        Children = [new LoadingMark(180) { Self = Align.Center }, text];
    }

    protected override void OnEnter() => Tween(SecondsUntilText, Ease.Linear, part =>
        text.Text = part < 1 ? "" : LocalLocalizer.Localize("COMMON_Common_LIGHTINGLAMPS"));
}
