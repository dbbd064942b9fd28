using Engine;
using OSTREL.Database.Master;
using OSTREL.Localization;

namespace OSTREL.InGame;

/// <summary>One kind of adventurer that a list may show or leave out.</summary>
public sealed class FilterChoiceUI : Row
{
    static readonly Ground on = Skin.Ringed(new(0xFFD5F3E4), 30), off = Skin.Ringed(new(0xFFF3E6C8), 30);

    public FilterChoiceUI(string icon, string text)
    {
        (Height, Gap, Padding, Ground) = (92, 12, (20, 0, 28, 0), off);
        OnClick = () => IsOn = !IsOn;
        Children = [new Icon(icon, 60), new Label(text, TextStyle.Small.Bold)];
    }

    /// <param name="explain">Tells more of the skill.</param>
    public FilterChoiceUI(AdventurerSkillsData skill, Action explain)
        : this(skill.IconName, "")
    {
        (Height, Grow) = (116, 1);
        Children =
        [
            Children[0],
            new Column
            {
                Grow = 1,
                Children =
                [
                    new Label(Localizer.GetString(skill.Name), TextStyle.Caption) { Least = 28 },
                    new Label(Localizer.GetString(skill.Effect), TextStyle.Note) { Colour = Skin.Text2 },
                ],
            },
            new RoundButton("help", Skin.Azure, 60) { OnClick = explain },
        ];
    }

    public bool IsOn
    {
        get;
        set
        {
            field = value;
            Ground = value ? on : off;
            foreach (var part in Children.Where(part => part is not RoundButton))
                part.Opacity = value ? 1 : 0.5f;
        }
    }
}
