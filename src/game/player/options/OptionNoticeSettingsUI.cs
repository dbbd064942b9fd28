namespace OSTREL.InGame;

/// <summary>Which reminders the player wants. Each stands there in the words in which it comes.</summary>
public sealed class OptionNoticeSettingsUI : Column
{
    /// <summary>The order in which the switches are kept. Nothing reminds of the return to town.</summary>
    public enum Type { Prestige, Mp, ItemBox, Adventurer }

    readonly Emitter<bool[]> onChange = new();
    readonly bool[] isOn;

    /// <param name="needsGame">Nobody else here can remind.</param>
    public OptionNoticeSettingsUI(bool[] isOn, bool needsGame)
    {
        (this.isOn, Gap) = (isOn, 40);
        Add(Line(Type.Mp, "mp", "INGAME_LocalPushNotification_MP"));
        if (InGameLifetimeScope.Has<InGameInventoryItemRunner>())
            Add(Line(Type.ItemBox, "box_timed", "INGAME_LocalPushNotification_ITEMBOX"));
        Add(Line(Type.Adventurer, "heart", "INGAME_LocalPushNotification_ADVENTURERSTATUS"));
        if (needsGame)
            Add(new Label(Localizer.GetString("INGAME_OptionNoticeSettingsUI_NEEDSGAME"), TextStyle.Small)
            {
                Colour = Skin.Text2, Lines = 2,
            });
    }

    public Listenable<bool[]> OnChange => onChange;

    SwitchLine Line(Type type, string icon, string text) => new(
        isOn[(int)type],
        new Icon(icon, 84),
        new Column
        {
            Grow = 1, Shrink = 1, Gap = 4,
            Children =
            [
                new Label(Localizer.GetString(text + "TITLE"), TextStyle.Strong),
                new Label(Localizer.GetString(text), TextStyle.Small) { Colour = Skin.Text2, Lines = 2 },
            ],
        })
    {
        Name = $"Remind of {type}",
        OnChange = isWanted =>
        {
            isOn[(int)type] = isWanted;
            onChange.Emit(isOn);
        },
    };
}
