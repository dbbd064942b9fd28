namespace OSTREL.InGame;

/// <summary>The foot of the list while somebody is chosen for a purpose: who it is, and what he would change.</summary>
public sealed class SwapFunctionUI : Row
{
    /// <param name="Born">Who was chosen, or until then whose place is to be taken.</param>
    /// <param name="IsWaiting">The server is placing him.</param>
    public sealed record Look(AdventurerData Born, string Name, bool IsChosen, bool CanSwap, bool IsWaiting)
    {
        /// <summary>What the party has of it.</summary>
        public PartyChange? Change { get; init; }
    }

    readonly ThumbnailUI portrait = new(128);
    readonly Label name = new("", TextStyle.Strong) { Lines = 2, Least = 36 };
    readonly Label change = new("", TextStyle.Small.Bold) { IsMarkup = true, Lines = 3, Least = 28 };
    readonly Button details = new(Localizer.GetString("ADVENTURER_LIST_DETAILS"), Skin.Cream);
    readonly Button swap = new(Localizer.GetString("ADVENTURER_LIST_SWAP"), icon: "swap");

    public SwapFunctionUI()
    {
        (Gap, Margin, IsVisible) = (20, (0, 32, 0, 0), false);
        Children = [portrait, new Column { Grow = 1, Children = [name, change] }, details, swap];
    }

    public Listenable<Unit> OnDetailEvent => details.ToListenable();
    public Listenable<Unit> OnSwapEvent => swap.ToListenable();

    public void Show(Look? look)
    {
        IsVisible = look is not null;
        if (look is null)
            return;
        portrait.Init(look.Born);
        name.Text = look.Name;
        change.IsVisible = look.Change is not null;
        change.Text = look.Change?.InFull ?? "";
        (details.IsVisible, details.IsEnabled) = (look.IsChosen, !look.IsWaiting);
        (swap.IsVisible, swap.IsWaiting) = (look.IsChosen && look.CanSwap, look.IsWaiting);
    }
}
