namespace Engine;

/// <summary>A fact in a capsule.</summary>
public sealed class Chip : Row
{
    readonly Label label;

    public Chip(string text, SKColor? colour = null, string? icon = null, float height = 56, float iconSize = 40,
        bool isPrice = false)
    {
        var ground = colour ?? Skin.Base;
        label = new(text, TextStyle.Caption)
        {
            Colour = ground == Skin.Hollow ? Skin.Text : Skin.White, IsPrice = isPrice,
        };
        Height = height;
        Gap = 8;
        Padding = (icon is null ? 20 : 12, 0, 20, 0);
        Ground = Skin.Plain(ground, height / 2);
        Children = icon is null ? [label] : [new Icon(icon, iconSize), label];
    }

    public string Text { get => label.Text; set => label.Text = value; }
}
