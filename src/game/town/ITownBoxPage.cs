namespace OSTREL.Town;

/// <summary>The view of a place where boxes of one kind at a time are opened.</summary>
public interface ITownBoxPage
{
    TownPageUI Page { get; }
    TownBoxUI Kind { get; }

    /// <summary>Who or what may come out of them.</summary>
    IReadOnlyList<SKImage> Pickups { set; }
}
