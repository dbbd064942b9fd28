namespace OSTREL.InGame;

/// <summary>
/// Darkness over the fight while the party climbs down to another floor, with the floor's name on a pennant.
/// </summary>
public sealed class FloorCurtain : Overlay
{
    const float Seconds = 1;

    readonly Label name = new("", TextStyle.Hero) { IsOutlined = true };
    readonly Row pennant;

    public FloorCurtain()
    {
        (Left, Right, Top, Bottom, IsVisible, IsLayer, Opacity) = (0, 0, 0, 0, false, true, 0);
        Ground = Skin.Plain(SKColors.Black);
        pennant = new()
        {
            Self = Align.Center, Height = 210, MinWidth = 620, Padding = (90, 10, 90, 50), Justify = Justify.Center,
            Overhang = 64, Ground = Skin.Pennant(Skin.Petrol, 26, hasRod: true), Children = [name],
        };
        Children = [pennant];
    }

    public bool IsOpen => !IsVisible;

    public async Task Close(string floor)
    {
        (name.Text, IsVisible) = (floor, true);
        _ = pennant.SlideFrom(-160, 0.5f, Ease.OutBack);
        await FadeTo(1, Seconds);
    }

    public async Task Open()
    {
        await FadeTo(0, Seconds);
        IsVisible = false;
    }
}
