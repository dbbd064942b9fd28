namespace OSTREL.InGame;

/// <summary>There are more slots than can be seen at once, and the first are soon worth least.</summary>
public sealed partial class PartyInfoUI
{
    /// <summary>Leads to a place that is worth the gold and cannot be seen.</summary>
    readonly Button lead = new(" ", icon: "arrow_down", size: ButtonSize.Small)
    {
        Name = "Lead", Self = Align.Center, IsVisible = false,
    };
    readonly float start;

    /// <summary>
    /// The slot from 0; below 0 for another tab. What pays may have changed since the button has said so.
    /// </summary>
    int leadsTo;
    bool hasArrived;

    /// <summary>How far down the list stands.</summary>
    public float Place => hasArrived ? scroll.Offset : start;

    /// <summary>
    /// The player finds the list as he has left it, unless what is worth his gold lies elsewhere. After a return to
    /// town that is the button at its head.
    /// </summary>
    void Arrive()
    {
        if (hasArrived || shown is not { } look || scroll.Size.Height == 0)
            return;
        hasArrived = true;
        scroll.Offset = look.Waiting.Payable > 0 || look.Raise is not null ? 0
            : look.BestPlace < 0 ? start
            : scroll.OffsetFor(slots[look.BestPlace], start);
    }

    /// <summary>At least one of them can be seen.</summary>
    internal void ShowPartings(IReadOnlyList<(int Place, PartingWords Words)> partings)
    {
        foreach (var (place, words) in partings)
            slots[place].Part(words);
        if (!partings.Any(parting => scroll.Reveals(slots[parting.Place])))
            scroll.Reveal(slots[partings[0].Place]);
    }

    /// <summary>Whether it can be seen changes with every scroll, and with every row above it.</summary>
    void ShowLead(Look look)
    {
        var place = look.BestPlace;
        lead.IsVisible = hasArrived && !look.IsLow
            && (place < 0 ? look.IsMasterBest : !scroll.Reveals(slots[place]));
        if (!lead.IsVisible)
            return;
        leadsTo = place;
        if (place < 0)
        {
            (lead.Icon, lead.Text) = ("arrow_next", Localizer.GetString("INGAME_PartyInfo_BESTMASTER"));
            return;
        }
        lead.Icon = slots[place].Bounds.Top < scroll.Offset ? "arrow_up" : "arrow_down";
        lead.Text = Localizer.GetString(
            look.IsNewcomer ? "INGAME_PartyInfo_NEWPLACE" : "INGAME_PartyInfo_BESTPLACE");
    }
}
