/*
 * A row that is built once and filled through `Show` as often as needed, while presses on its help
 * button leave through `OnHint`.
 */
namespace OSTREL.InGame;

/// <summary>A kind of shard that fits, and how many there are.</summary>
public sealed class SkillShardCellUI : Row
{
    /// <param name="IsOnly">There is nothing to choose.</param>
    public readonly record struct Look(
        uint ItemId, string Icon, string Name, string Count, bool IsChosen, bool IsOnly);

    public const float RowHeight = 132;

    readonly Icon icon = new("", 92);
    readonly Label name = new("", TextStyle.Body.Black) { Grow = 1, Shrink = 1, Least = 34 };
    readonly Label count = new("", TextStyle.Strong);
    readonly CheckBox tick = new() { IsInert = true };
    readonly RoundButton help = new("help", Skin.Azure, 64) { Name = "What is in it" };

    public SkillShardCellUI()
    {
        (Height, Gap, Padding) = (RowHeight, 20, (24, 8, 28, 14));
        Children = [icon, name, help, count, tick];
    }

    public Listenable<Unit> OnHint => help.ToListenable();

    /// <summary>
    /// Sets the ground in both cases, so a cell that was chosen before loses its card again when it
    /// is refilled.
    /// </summary>
    public void Show(Look look)
    {
        (icon.Image, name.Text, count.Text, tick.IsTicked) = (look.Icon, look.Name, $"×{look.Count}", look.IsChosen);
        // Hides the tick alone: a sole shard that is chosen still gets the card behind it.
        tick.IsVisible = !look.IsOnly;
        Ground = look.IsChosen ? Skin.Card : null;
    }
}
