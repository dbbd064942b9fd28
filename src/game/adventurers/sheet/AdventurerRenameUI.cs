/*
 * Edits a name and lets it be confirmed only when something besides blanks is left. Init and
 * typing both pass through OnChange, which cuts the text to what Names.Fit keeps, then updates the
 * count and the OK button.
 */
using System.Globalization;

namespace OSTREL.InGame;

/// <summary>Asks for an adventurer's new name.</summary>
public sealed class AdventurerRenameUI : Column
{
    readonly TextField input = new() { Name = "Name", IsEager = true, MaxLength = 200 };
    readonly Label count = new("", TextStyle.Small) { Colour = Skin.Text2, TextAlign = Align.End };
    readonly Button ok = new(Localizer.GetString("COMMON_Common_OK"))
    {
        Reason = Localizer.GetString("INGAME_Rename_EMPTY"),
    };

    public AdventurerRenameUI()
    {
        Gap = 24;
        input.OnChange = OnChange;
        input.OnSubmit = () =>
        {
            // Submitting from the field bypasses the button, so its state is asked here.
            if (ok.IsEnabled)
                ok.OnClick?.Invoke();
        };
        Children = [input, count, ok];
    }

    public string NameText => input.Text;
    public Listenable<Unit> OnOkClick => ok.ToListenable();

    public void Init(string name)
    {
        input.Write(name);
        OnChange(input.Text);
    }

    /// <summary>What the server would cut off never gets in.</summary>
    void OnChange(string text)
    {
        var kept = Names.Fit(text, Names.LongestOfAdventurer);
        if (kept != text)
        {
            input.Write(kept);
            return;
        }
        // Counts what a reader sees as letters: an e with a separate combining accent is one, not
        // two.
        count.Text = $"{new StringInfo(text).LengthInTextElements}/{Names.LongestOfAdventurer}";
        ok.IsEnabled = text.Trim().Length > 0;
    }
}
