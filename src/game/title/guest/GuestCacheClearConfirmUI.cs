namespace OSTREL.Title;

/// <summary>Without its key nobody gets back into a guest's guild.</summary>
public sealed class GuestCacheClearConfirmUI() : UnlockedButtonUI(
    LocalLocalizer.Localize("TITLE_Guest_DELETETEXT"), LocalLocalizer.Localize("TITLE_Guest_DELETECHECK"),
    LocalLocalizer.Localize("TITLE_Guest_DELETE"));
