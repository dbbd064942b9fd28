/*
 * Draws one on/off switch of a list filter, and gives a filter window the parts around such
 * switches. A window makes an array with Of, lays it out with Wrap and Head, fills it with Choose
 * and reads it with Chosen. The switches themselves hold the state. Each stands for an enum value
 * by its place alone, so an array must keep the order that Of gave it.
 */
namespace OSTREL.InGame;

/// <summary>One kind of adventurer that a list may show or leave out.</summary>
public sealed class FilterChoiceUI : Row
{
    static readonly Ground On = Skin.Ringed(new(0xFFD5F3E4), 30), Off = Skin.Ringed(new(0xFFF3E6C8), 30);

    public FilterChoiceUI(string icon, string text)
    {
        (Height, Gap, Padding, Ground) = (92, 12, (20, 0, 28, 0), Off);
        OnClick = () => IsOn = !IsOn;
        Children = [new Icon(icon, 60), new Label(text, TextStyle.Small.Bold)];
    }

    /// <param name="explain">Tells more of the skill.</param>
    public FilterChoiceUI(AdventurerSkillsData skill, Action explain)
        : this(skill.IconName, "")
    {
        (Height, Grow) = (116, 1);
        // The right side is built before Children is replaced, so Children[0] is still the icon
        // from the other constructor, while its empty label is dropped.
        Children =
        [
            Children[0],
            new Column
            {
                Grow = 1,
                Children =
                [
                    new Label(Localizer.GetString(skill.Name), TextStyle.Caption) { Least = 28 },
                    new Label(Localizer.GetString(skill.Effect), TextStyle.Note) { Colour = Skin.Text2, Least = 28 },
                ],
            },
            new RoundButton("help", Skin.Azure, 60) { OnClick = explain },
        ];
    }

    /// <summary>
    /// Setting it also redraws: the parts of a switch that is off go to half opacity, except the
    /// help button, which works either way.
    /// </summary>
    public bool IsOn
    {
        get;
        set
        {
            field = value;
            Ground = value ? On : Off;
            foreach (var part in Children.Where(part => part is not RoundButton))
                part.Opacity = value ? 1 : 0.5f;
        }
    }

    /// <summary>One for each value, in their order.</summary>
    public static FilterChoiceUI[] Of<T>(string kind) where T : struct, Enum =>
    [
        .. Enum.GetValues<T>().Select(value => new FilterChoiceUI(
            $"{value}_Icon", Localizer.GetString($"{kind}_{value}"))),
    ];

    /// <summary>
    /// With the first and third of three switched on, it gives the first and third value. Fewer
    /// choices than values would run past the end of the array.
    /// </summary>
    public static T[] Chosen<T>(FilterChoiceUI[] choices) where T : struct, Enum =>
        [.. Enum.GetValues<T>().Where((_, place) => choices[place].IsOn)];

    /// <summary>
    /// Sets the switch of every value, not just of the chosen ones, so an empty array turns them
    /// all off.
    /// </summary>
    public static void Choose<T>(FilterChoiceUI[] choices, T[] chosen) where T : struct, Enum
    {
        foreach (var (place, value) in Enum.GetValues<T>().Index())
            choices[place].IsOn = chosen.Contains(value);
    }

    public static Row Wrap(FilterChoiceUI[] choices) =>
        new() { Wraps = true, Gap = 12, LineGap = 12, Children = choices };

    public static Button Apply() => new(Localizer.GetString("ADVENTURER_LIST_APPLY")) { Grow = 2 };

    /// <summary>The last line of a filter.</summary>
    public static Row Foot(Button apply, Action reset) => new()
    {
        Gap = 24,
        Children =
        [
            new Button(Localizer.GetString("ADVENTURER_LIST_RESET"), Skin.Cream) { Grow = 1, OnClick = reset }, apply,
        ],
    };

    /// <summary>A line above them, with a way to choose all or none.</summary>
    public static Row Head(string label, FilterChoiceUI[] choices)
    {
        Button All(string words, bool isOn) => new(Localizer.GetString(words), Skin.Cream, size: ButtonSize.Small)
        {
            MinWidth = 170,
            OnClick = () =>
            {
                // Reaches all the choices that Head was given, even if they lie in several rows.
                foreach (var choice in choices)
                    choice.IsOn = isOn;
            },
        };
        return new()
        {
            Gap = 16, Margin = (0, 12, 0, 0),
            Children =
            [
                new Label(Localizer.GetString(label), TextStyle.Head) { Grow = 1 },
                All("ADVENTURER_LIST_ALL", true), All("ADVENTURER_LIST_NONE", false),
            ],
        };
    }
}
