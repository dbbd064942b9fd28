/*
 * Draws a list of rows and keeps the controls up to date. Show throws away the old views and
 * builds new ones; the ViewOf methods add to refreshments what has to be read again later.
 * Buttons, switches, numbers and choices act through Do, which then calls onChange, and from there
 * the owner can refresh all rows.
 */
using System.Globalization;

namespace OSTREL.DEBUG;

/// <summary>One view for each row; buttons stand in pairs.</summary>
/// <param name="onChange">A value has changed, or a button has done its work.</param>
sealed class DebugRowsUI(Action onChange) : Column
{
    /// <summary>
    /// Two buttons and the gap of 12 take 1176. Controls beside a label have the same width.
    /// </summary>
    const float Side = 582;

    readonly List<Action> refreshments = [];

    public void Show(IEnumerable<DebugRow> rows)
    {
        // The old closures point to views that are about to go; left in, they would be run on each
        // Refresh and pile up.
        refreshments.Clear();
        Gap = 16;
        Clear();
        // The row that takes the next button. Any other kind of row ends it, so action, action,
        // switch, action gives a pair, the switch, and a new row with one button.
        var buttons = default(Row);
        foreach (var row in rows)
            if (row is DebugAction action)
            {
                if (buttons is null)
                    Add(buttons = new() { Wraps = true, Gap = 12, LineGap = 16 });
                buttons.Add(ViewOf(action));
            }
            else
            {
                buttons = null;
                Add(ViewOf(row));
            }
        // Number labels are made empty and get their text only here.
        Refresh();
    }

    public void Refresh() => refreshments.ForEach(refresh => refresh());

    Button ViewOf(DebugAction row) => new(row.Name, Skin.Petrol, size: ButtonSize.Small)
    {
        Width = Side, OnClick = () => Do(row.Do),
    };

    /// <summary>
    /// Show sends actions to the overload above, so they do not arrive here.
    /// </summary>
    Row ViewOf(DebugRow row) => new()
    {
        Height = 112, Gap = 24, Padding = (20, 0, 0, 0),
        Children =
        [
            new Label(row.Name, TextStyle.Body) { Grow = 1, Least = 30 },
            row switch
            {
                DebugSwitch it => ViewOf(it),
                DebugText it => ViewOf(it),
                DebugNumber it => ViewOf(it),
                DebugChoice it => ViewOf(it),
                _ => throw new ArgumentException($"Nothing shows a {row.GetType().Name}."),
            },
        ],
    };

    Switch ViewOf(DebugSwitch row)
    {
        var view = new Switch(row.Read())
        {
            Name = $"{row.Name} switch", OnChange = isOn => Do(() => row.Write(isOn)),
        };
        refreshments.Add(() => view.IsOn = row.Read());
        return view;
    }

    /// <summary>
    /// Text is written on each change without Do, so typing does not refresh the other rows.
    /// </summary>
    static TextField ViewOf(DebugText row) => new(row.Read())
    {
        Name = $"{row.Name} text", Width = Side, MaxLength = 200, Hint = row.Hint, OnChange = row.Write,
    };

    Row ViewOf(DebugNumber row)
    {
        var value = new Label("", TextStyle.Strong) { Grow = 1, TextAlign = Align.Center };
        refreshments.Add(() => value.Text = row.Read().ToString(CultureInfo.InvariantCulture));
        return new() { Width = Side, Gap = 12, Children = [Step("minus", -1), value, Step("plus", 1)] };

        Button Step(string icon, int by) => new("", Skin.Azure, icon, ButtonSize.Small)
        {
            Name = $"{row.Name} {icon}", RepeatsWhileHeld = true, OnClick = () => Do(() => row.Step(by)),
        };
    }

    Dropdown ViewOf(DebugChoice row)
    {
        var view = new Dropdown(row.Names, row.Read())
        {
            Width = Side, OnChoose = choice => Do(() => row.Write(choice)),
        };
        refreshments.Add(() => view.Chosen = row.Read());
        return view;
    }

    /// <summary>
    /// The change comes first, because onChange leads to a refresh that must read the new value. If
    /// the change throws, no refresh follows.
    /// </summary>
    void Do(Action change)
    {
        change();
        onChange();
    }
}
