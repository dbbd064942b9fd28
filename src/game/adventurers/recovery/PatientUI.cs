namespace OSTREL.InGame;

/// <summary>Somebody who needs help, and how much.</summary>
public sealed class PatientUI : Row
{
    /// <param name="Icon">What ails him.</param>
    /// <param name="Value">With markup. Without it, the words on the left have its room.</param>
    public readonly record struct Look(AdventurerData Born, string Name, string Icon, string Value)
    {
        /// <summary>Below the name: what it is in words, or what it is about. Empty for the tired.</summary>
        public string Ailment { get; init; } = "";
    }

    public const float RowHeight = 132;

    readonly ThumbnailUI thumbnail = new(112);
    readonly Label name = new("", TextStyle.Body.Black);
    readonly Label ailment = new("", TextStyle.Small) { Colour = Skin.Text2, Least = 30 };
    readonly Icon icon = new("", 64);
    readonly Label value = new("", TextStyle.Strong) { IsMarkup = true };

    public PatientUI()
    {
        (Height, Gap, Padding) = (RowHeight, 20, (8, 0));
        Children = [thumbnail, new Column { Grow = 1, Shrink = 1, Children = [name, ailment] }, icon, value];
    }

    public void Show(Look look)
    {
        thumbnail.Init(look.Born);
        (name.Text, icon.Image, value.Text) = (look.Name, look.Icon, look.Value);
        (ailment.Text, ailment.IsVisible) = (look.Ailment, look.Ailment.Length > 0);
        value.IsVisible = look.Value.Length > 0;
    }
}
