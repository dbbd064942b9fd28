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
        var name = new Label(LocalLocalizer.Localize(label), TextStyle.Small.Bold) { Colour = Skin.Text2 };
        // Among dots nobody sees that a letter is missing.
        if (field.IsSecret)
            field.OnRejected = () => Warn(name);
        field.Grow = 1;
        return new() { Gap = 10, Children = [name, new Row { Gap = 20, Children = [field, .. beside] }] };
    }

    /// <summary>The Enter key in a form's last field. The button may still be off.</summary>
    public static void Press(Button button)
    {
        if (!button.IsOff)
            button.OnClick?.Invoke();
    }

    /// <summary>Points at the line that says what may be typed.</summary>
    public static void Warn(Label rule)
    {
        rule.Colour = Skin.Bad;
        _ = rule.Shake();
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

/// <summary>A tick on a green seal.</summary>
sealed class Seal : Overlay
{
    public Seal(float size)
    {
        (Width, Height, IsInert) = (size, size, true);
        Ground = Skin.Plain(Skin.Jade.Mid, size / 2);
        Children = [new Icon("check", MathF.Round(size * 0.7f))];
    }
}

/// <summary>Whether the field will do at whose right end it lies.</summary>
sealed class CheckMark : Overlay
{
    readonly Seal ok = new(64);
    readonly Icon notYet = new("warning", 64);

    public CheckMark()
    {
        (Width, Height, Right, Top, IsInert) = (64, 64, 28, 24, true);
        Children = [ok, notYet];
        Hide();
    }

    public void Show(bool isOk) => (ok.IsVisible, notYet.IsVisible) = (isOk, !isOk);
    public void Hide() => ok.IsVisible = notYet.IsVisible = false;
}
