/*
 * Builds a scrolling list of headings with folded entries below each. Set makes one cell for each
 * category and replaces what stood there, so a new call starts with everything folded. Tapping a
 * heading runs Unfold, which flips the entries of its own cell; the cells do not know of one
 * another, so several can be open at once.
 */
namespace OSTREL.Common;

/// <summary>A list of headings; a tap unfolds what belongs to one.</summary>
public sealed class AccordionUI : Column
{
    /// <summary>
    /// The strings are labels, not finished text; the cell looks them up with Localizer.GetString.
    /// </summary>
    public readonly record struct Args(string CategroyTitle, SubArgs[] SubArgs);
    public readonly record struct SubArgs(string Title, string Content);

    public AccordionUI() => Shrink = 1;

    public void Set(Args[] categories) => Children =
    [
        new ScrollView([.. categories.Select(category => new AccordionCategroyCell(category))])
        {
            Gap = 20, Inset = (0, 8), Grow = 0, Shrink = 1,
        },
    ];

    sealed class AccordionCategroyCell : Column
    {
        readonly Icon arrow = new("arrow_down", 56);
        readonly Node[] entries;

        public AccordionCategroyCell(Args category)
        {
            Gap = 12;
            entries = [.. category.SubArgs.Select(Entry)];
            Children =
            [
                new Row
                {
                    Height = 120, Padding = (32, 8, 32, 20), Gap = 20, Ground = Skin.Slab(Skin.Petrol, hasGlint: false),
                    SinksIn = true,
                    OnClick = Unfold,
                    Children =
                    [
                        new Label(Localizer.GetString(category.CategroyTitle), TextStyle.Strong)
                        {
                            IsOutlined = true, Grow = 1, Least = 34,
                        },
                        arrow,
                    ],
                },
                .. entries,
            ];
            // Entries are made visible, so this first flip folds them; it needs the array filled
            // above.
            Toggle();
        }

        void Unfold()
        {
            var self = Maybe.Just<IEngineObject>(this);
            if (self.GetComponentInParent<Window>().TryGet(out var window))
                window.HoldTop();
            // HoldTop comes before this flip, which changes the height of the content.
            Toggle();
            // The last ones would unfold out of sight.
            if (entries is [{ IsVisible: true }, ..] && self.GetComponentInParent<ScrollView>().TryGet(out var scroll))
                scroll.Reveal(this);
        }

        void Toggle()
        {
            foreach (var entry in entries)
                entry.IsVisible = !entry.IsVisible;
            // The first entry speaks for all, since they flip together. A category without entries
            // keeps its arrow at 0.
            arrow.Turn = entries is [{ IsVisible: true }, ..] ? 180 : 0;
        }

        static Column Entry(SubArgs entry) => new()
        {
            Padding = (32, 24, 32, 32), Gap = 8, Ground = Skin.Card,
            Children =
            [
                new Label(Localizer.GetString(entry.Title), TextStyle.Strong) { Lines = 2 },
                new Label(Localizer.GetString(entry.Content), TextStyle.Small) { Lines = 40, IsMarkup = true },
            ],
        };
    }
}
