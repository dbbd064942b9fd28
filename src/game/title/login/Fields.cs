using System.Text.RegularExpressions;
using Engine;
using OSTREL.Common;
using OSTREL.Localization;

namespace OSTREL.Title;

/// <summary>The fields that several forms of the title share.</summary>
static partial class Fields
{
    /// <summary>Blanks come along when an address is pasted, and belong to none.</summary>
    public static TextField Email() => new()
    {
        Name = "Email", MaxLength = 254, Allows = letter => !char.IsWhiteSpace(letter),
    };

    /// <summary>Letters that no password may hold never arrive in it.</summary>
    public static TextField Password(string name = "Password") => new()
    {
        Name = name, IsSecret = true, MaxLength = GameStatus.PASSWORD_LIMIT_MAX,
        Allows = letter => !Forbidden().IsMatch(letter.ToString()),
    };

    public static TextField Code() => new() { Name = "Code", MaxLength = 64 };

    /// <param name="beside">What stands in the same line, such as a mark or a button.</param>
    public static Column Named(string label, TextField field, params Node[] beside)
    {
        field.Grow = 1;
        return new()
        {
            Gap = 10,
            Children =
            [
                new Label(LocalLocalizer.Localize(label), TextStyle.Small.Bold) { Colour = Skin.Text2 },
                new Row { Gap = 20, Children = [field, .. beside] },
            ],
        };
    }

    [GeneratedRegex(InGameContents.REGEX_PASSWORD_TAG)]
    private static partial Regex Forbidden();
}

/// <summary>Words that lead somewhere else.</summary>
sealed class LinkLabel : Overlay
{
    public LinkLabel(string text)
    {
        Padding = (8, 8, 8, 12);
        Ground = (painter, node) =>
            painter.Fill(new(8, node.Size.Height - 10, node.Size.Width - 8, node.Size.Height - 6), 2, Skin.Azure.Low);
        Children = [new Label(text, TextStyle.Body.Bold) { Colour = Skin.Azure.Low }];
    }
}

/// <summary>Whether the field will do at whose right end it lies.</summary>
sealed class CheckMark : Overlay
{
    readonly Icon icon = new("", 72);

    public CheckMark()
    {
        (Width, Height, Right, Top, Opacity, IsInert) = (72, 72, 24, 20, 0, true);
        Children = [icon];
    }

    public void Show(bool isOk) => (icon.Image, Opacity) = (isOk ? "check" : "warning", 1);
    public void Hide() => Opacity = 0;
}
