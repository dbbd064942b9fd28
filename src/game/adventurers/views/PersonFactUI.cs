namespace OSTREL.InGame;

/// <summary>One number of somebody beside its sign. A tap says what it means, or a mouse that rests on it.</summary>
public sealed class PersonFactUI : Row
{
    /// <param name="IsLow">Worth a red number.</param>
    public readonly record struct Look(
        string Icon, string Text, string Name = "", string Help = "", bool IsLow = false);

    readonly Icon icon;
    readonly Label text;

    public PersonFactUI(float size = 36, TextStyle? style = null)
    {
        (icon, text) = (new("", size), new("", style ?? TextStyle.Caption));
        (Gap, Children) = (4, [icon, text]);
    }

    /// <param name="look">Without an icon there is nothing to tell.</param>
    /// <param name="choose">Happens as well: where people are chosen, no press may be lost.</param>
    /// <param name="isNamed">Its name stands there instead of its sign.</param>
    public void Show(Look look, Action? choose = null, bool isNamed = false)
    {
        IsVisible = look.Icon is { Length: > 0 };
        if (!IsVisible)
            return;
        (icon.Image, icon.IsVisible) = (look.Icon, !isNamed);
        (text.Text, text.Colour) = (
            isNamed ? $"{look.Name} {look.Text}" : look.Text, look.IsLow ? Skin.Bad : Skin.Slate);
        (OnClick, Meaning) = (null, null);
        if (look.Name.Length > 0)
            Tell(this, look.Name, look.Help, choose);
        // Whoever cannot be chosen can still be asked.
        Reason = $"{look.Name}\n{look.Help}".Trim();
    }

    /// <summary>Lets signs of job, race and character say what they are.</summary>
    public static void Explain(Node signs, AdventurerData born, bool isToken, Action? choose = null)
    {
        var title = PersonalWords.TraitsOf(born);
        signs.Reason = title;
        Tell(signs, title, Localizer.GetString(isToken ? "BAG_TOKEN_WHERE" : "INGAME_PartyListSlot_TRAITS"), choose);
    }

    /// <summary>Lets any small sign on a card say what it is.</summary>
    public static void Explain(Node sign, string name, string help, Action? choose = null)
    {
        sign.Reason = $"{name}\n{help}".Trim();
        Tell(sign, name, help, choose);
    }

    static void Tell(Node sign, string name, string help, Action? choose)
    {
        sign.Meaning = () => new(name, help);
        sign.OnClick = () =>
        {
            choose?.Invoke();
            sign.Screen?.ShowTooltip(sign, sign.Meaning());
        };
    }
}
