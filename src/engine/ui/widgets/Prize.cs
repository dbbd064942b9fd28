namespace Engine;

/// <summary>Something that was won: its picture and its name.</summary>
public sealed class Prize : Column
{
    public Prize(string icon, string count, string name, int rarity = 0)
    {
        (Width, Gap, Align) = (330, 16, Align.Center);
        Children =
        [
            new ItemPicture(icon, rarity, count),
            new Label(name, TextStyle.Small.Bold)
            {
                Lines = 2, TextAlign = Align.Center, MaxWidth = 330, MinHeight = 44,
            },
        ];
    }
}
