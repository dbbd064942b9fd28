/*
 * Offers up to two buttons, one that joins the party directly and one that lets the player choose
 * who makes way. Show fills both from the same ways and hides the row when neither exists.
 */
namespace OSTREL.InGame;

/// <summary>The ways into the party, for somebody who might fight in it.</summary>
public sealed class AdventurerWaysUI : Row
{
    readonly Button join = new(" ") { Name = "JoinParty", Grow = 1 };
    readonly Button chooseWho = new(" ") { Name = "ChooseWho", Grow = 1 };
    readonly Emitter<PartyEntry> onJoin = new();
    PartyEntry? entry;

    public AdventurerWaysUI()
    {
        (Gap, Self, Margin, Children) = (20, Align.Stretch, (0, 32, 0, 0), [join, chooseWho]);
        // Reads the entry at the press, so the last Show counts. The button is visible only if
        // that Show was given ways.
        join.OnClick = () => onJoin.Emit(entry!);
    }

    public Listenable<PartyEntry> OnJoin => onJoin;

    /// <summary>The player wants to say himself who makes way.</summary>
    public Listenable<Unit> OnChooseWho => chooseWho.ToListenable();

    public void Show(Companions.Ways? ways)
    {
        entry = ways?.Entry;
        Show(join, ways?.Join, ways?.Best);
        Show(chooseWho, ways?.Swap, ways?.Best);
        IsVisible = join.IsVisible || chooseWho.IsVisible;
    }

    static void Show(Button button, Companions.Way? way, Companions.Way? best)
    {
        // The early return leaves old words on a hidden button; the next way overwrites them.
        button.IsVisible = way is not null;
        if (way is null)
            return;
        (button.Text, button.Enamel) = (way.Words, way == best ? Skin.Jade : Skin.Petrol);
        button.ShowPrice(way.Icon, way.Worth);
    }
}
