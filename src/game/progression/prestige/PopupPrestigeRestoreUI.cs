namespace OSTREL.InGame;

/// <summary>What one more return costs, and what would be left.</summary>
public sealed class PopupPrestigeRestoreUI : Column
{
    readonly Label message = new("", TextStyle.Strong.Medium) { TextAlign = Align.Center, Lines = 5 };
    readonly Label before = new("", TextStyle.Head), after = new("", TextStyle.Head);
    readonly Label alert = new(Localizer.GetString("INGAME_PopupMessage_UTMISSINGERROR"), TextStyle.Small.Bold)
    {
        Colour = Skin.Bad,
    };
    readonly Button restore = new(Localizer.GetString("INGAME_PlayerPrestigeUI_RESTORE"), Skin.Violet)
    {
        Name = "Restore",
    };
    readonly Button cancel = new(Localizer.GetString("COMMON_Common_CANCEL"), Skin.Cream) { Name = "Cancel" };

    public PopupPrestigeRestoreUI()
    {
        (Gap, Align) = (32, Align.Stretch);
        Children =
        [
            new Icon("portal_town", 220) { Self = Align.Center }, message,
            new Row
            {
                Gap = 20, Self = Align.Center, Padding = (32, 16), Ground = Skin.Well,
                Children = [new Icon("token_ut", 64), before, new Icon("arrow_next", 64), after],
            },
            alert.With(label => label.Self = Align.Center), new ButtonRow(cancel, restore),
        ];
    }

    public Listenable<Unit> OnClickRestore => restore.ToListenable();
    public Listenable<Unit> OnClickCancel => cancel.ToListenable();

    public void Setup(LargeNumber needTokenCount, LargeNumber ownerTokenCount)
    {
        var isEnough = needTokenCount <= ownerTokenCount;
        message.Text = Localizer.GetStringFormat("INGAME_PopupPrestigeRestoreConfirm_MESSAGE", $"{needTokenCount}");
        before.Text = LargeNumberExtra.FixCurrentGetTokenValue(ownerTokenCount, isPlayerData: true);
        after.Text = LargeNumberExtra.FixCurrentGetTokenValue(ownerTokenCount - needTokenCount, isPlayerData: true);
        after.Colour = isEnough ? Skin.Good : Skin.Bad;
        (alert.IsVisible, restore.IsEnabled) = (!isEnough, isEnough);
    }
}
