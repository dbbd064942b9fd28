/*
 * Shows the icon, name and remaining time of one condition in a row, and explains it when pressed.
 * Show keeps the state and ShowTime reads it anew, so the owner must go on calling ShowTime for
 * the time to run down and the row to vanish.
 */
namespace OSTREL.InGame;

/// <summary>What somebody suffers from, and for how long.</summary>
public sealed class AdventurerConditionUI : Row
{
    readonly Icon icon = new("", 56);
    readonly Label name = new("", TextStyle.Small.Bold) { Grow = 1 };
    readonly Label time = new("", TextStyle.Body.Black) { Colour = Skin.Bad };
    StatusEffect.State suffers;

    public AdventurerConditionUI()
    {
        (Gap, Height, Padding, Ground) = (12, 76, (16, 8), Skin.Plain(new(0xFFFBD9D3), 20));
        Children = [icon, name, time];
        OnClick = () => Screen!.ShowTooltip(
            this, new Tooltip(name.Text, Localizer.GetString("ADVENTURER_STATE_DETAIL")));
    }

    public void Show(StatusEffect.State status)
    {
        suffers = status;
        ShowTime();
    }

    /// <summary>Counts down: the condition may pass while one looks at it.</summary>
    public void ShowTime()
    {
        IsVisible = suffers is { Id: > 0, IsOn: true };
        if (!IsVisible || !MasterData.AdventurerStatuses.TryGetData(suffers.Id, out var row))
            return;
        var left = suffers.GetCurrentDurationTimeSpan();
        (icon.Image, name.Text) = (row.IconName, Localizer.GetString(row.Name));
        // Hours are the whole total: one day, two hours and five minutes read 26:05:00, not
        // 02:05:00.
        time.Text = $"{(int)left.TotalHours:00}:{left.Minutes:00}:{left.Seconds:00}";
    }
}
