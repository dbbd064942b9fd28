using System.Text.RegularExpressions;

namespace OSTREL.Title;

/// <summary>The fields that several forms of the title share.</summary>
static partial class Fields
{
    const float SecondsToRead = 4;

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
        var name = new Label(LocalLocalizer.Localize(label), TextStyle.Small.Bold)
        {
            Colour = Skin.Text2, Field = field,
        };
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

    /// <summary>Points at the line that says what may be typed, for as long as it takes to read it.</summary>
    /// <returns>Its end makes the line usual again; null where it has been pointed at already.</returns>
    public static Motion? Warn(Label rule)
    {
        _ = rule.Shake();
        if (rule.Colour == Skin.Bad)
            return null;
        var usual = rule.Colour;
        rule.Colour = Skin.Bad;
        return rule.Tween(SecondsToRead, Ease.Linear, part => rule.Colour = part < 1 ? Skin.Bad : usual);
    }

    [GeneratedRegex(InGameContents.REGEX_PASSWORD_TAG)]
    private static partial Regex Forbidden();
}
