/*
 * Shows one CommonCalculationTool as a card. The constructor builds the views once, and on the way
 * ViewOf and Mirror leave a closure in refreshments for whatever may change later. Typing goes
 * from a field into its row and on to onChange; the way back, from rows and results to the views,
 * is Refresh. Nothing here calls Refresh, and the labels start empty, so the owner has to call it
 * once after building and again after changes.
 */
namespace OSTREL.DEBUG;

/// <summary>A formula on a card: its fields in two columns, and below them what comes out.</summary>
public sealed class CommonCalculationToolUI : Column
{
    /// <summary>
    /// Two cells and the gap of 24 between them need a width of 1112; with less, the row wraps.
    /// </summary>
    const float Half = 544;

    readonly CommonCalculationTool tool;
    readonly List<Action> refreshments = [];
    readonly Label output = new("", TextStyle.Price) { Grow = 1, Least = 34, Lines = 2, ShrinksFirst = true };

    /// <param name="onChange">What stands here may stand in other formulas too.</param>
    public CommonCalculationToolUI(CommonCalculationTool tool, Action onChange)
    {
        this.tool = tool;
        (Gap, Padding, Ground) = (20, (32, 24, 32, 40), Skin.Card);
        void Calculate()
        {
            // Calculate keeps a failing formula's message in Error instead of throwing, so
            // onChange runs either way and the message can be shown.
            tool.Calculate();
            onChange();
        }
        Children =
        [
            new Label(tool.Title, TextStyle.Strong),
            new Row
            {
                Wraps = true, Gap = 24, LineGap = 16, Align = Align.End,
                Children = [.. tool.Rows.Select(row => ViewOf(row, Calculate, onChange))],
            },
            new Row
            {
                Gap = 24,
                Children =
                [
                    output,
                    new Button("OK", size: ButtonSize.Small)
                    {
                        Name = $"OK {tool.Title}", Width = 200, IsVisible = tool.HasButton, OnClick = Calculate,
                    },
                ],
            },
        ];
    }

    /// <summary>
    /// An error goes before the last result, which the tool still holds. The next success empties
    /// Error, and the result shows again.
    /// </summary>
    public void Refresh()
    {
        refreshments.ForEach(refresh => refresh());
        (output.Text, output.Colour, output.Style) = tool.Error.Length > 0 ? (tool.Error, Skin.Bad, TextStyle.Body)
            : tool.Output == CommonCalculationTool.NoOutput ? (tool.Output, Skin.Text2, TextStyle.Strong)
            : (tool.Output, Skin.Good, TextStyle.Price);
    }

    Column ViewOf(CalculationToolData row, Action onSubmit, Action onChange)
    {
        var label = new Label("", TextStyle.Note) { Colour = Skin.Text2, Least = 26 };
        refreshments.Add(() => label.Text = row.Label);
        var cell = new Column
        {
            Width = Half, Gap = 6, Children = [label, row.IsReference ? Mirror(row) : Field(row)],
        };
        // A closed row keeps its place and only fades, so the two columns do not shift.
        refreshments.Add(() => cell.Opacity = row.IsOpen ? 1 : 0.4f);
        return cell;

        TextField Field(CalculationToolData data)
        {
            var field = new TextField(data.Text)
            {
                Name = $"{tool.Title} {data.Label}", Hint = data.Hint, OnSubmit = onSubmit, OnChange = text =>
                {
                    // The row already holds this text when it was Refresh that wrote it, so a
                    // write from there does not set off another round.
                    if (data.Text == text)
                        return;
                    data.Text = text;
                    onChange();
                },
            };
            refreshments.Add(() =>
            {
                field.IsEnabled = data.IsOpen;
                // While someone types, the row already equals the field, and the field is left
                // alone. Only a text that came from elsewhere is written.
                if (field.Text != data.Text)
                    field.Write(data.Text);
            });
            return field;
        }
    }

    Row Mirror(CalculationToolData row)
    {
        var text = new Label("", TextStyle.Body) { Grow = 1, Least = 28 };
        refreshments.Add(() =>
        {
            text.Text = row.ReferenceText;
            text.Colour = text.Text == CommonCalculationTool.NoReference ? Skin.Text2 : Skin.Text;
        });
        return new() { Height = 112, Padding = (32, 0), Ground = Skin.Well, Children = [text] };
    }
}
