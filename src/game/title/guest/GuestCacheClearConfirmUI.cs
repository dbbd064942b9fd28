using Engine;
using Loomwork;
using OSTREL.Localization;

namespace OSTREL.Title;

/// <summary>Without its key nobody gets back into a guest's guild, so the button has to be unlocked first.</summary>
public sealed class GuestCacheClearConfirmUI : Column
{
    readonly Button executeButton = new(LocalLocalizer.Localize("TITLE_Guest_DELETE"), Skin.Wine, "trash")
    {
        IsEnabled = false, Name = "Delete",
    };

    public GuestCacheClearConfirmUI()
    {
        Gap = 40;
        Children =
        [
            new Label(LocalLocalizer.Localize("TITLE_Guest_DELETETEXT"), TextStyle.Body) { Lines = 5 },
            new Row
            {
                Gap = 28,
                Children =
                [
                    new CheckBox { Name = "Understood", OnChange = isOn => executeButton.IsEnabled = isOn },
                    new Label(LocalLocalizer.Localize("TITLE_Guest_DELETECHECK"), TextStyle.Strong)
                    {
                        Grow = 1, Lines = 2,
                    },
                ],
            },
            executeButton,
        ];
    }

    public Listenable<Unit> ExecuteEvent => executeButton.ToListenable();
}
