namespace OSTREL.InGame;

/// <summary>What helps the party for a while, and for how long still.</summary>
public sealed class BuffsUI : Row
{
    readonly List<(string Icon, DateTime End, Chip Chip)> running = [];
    int shown = -1;

    public BuffsUI() => Gap = 12;

    /// <param name="icon">Takes the place of the one that looks the same.</param>
    public void Add(string icon, DateTime end)
    {
        var place = running.FindIndex(other => other.Icon == icon);
        if (place >= 0)
            running[place] = running[place] with { End = end };
        else
        {
            var chip = new Chip("", Skin.Glass, icon, SpeechStrip.LineHeight, iconSize: 48);
            chip.OnClick = () => chip.Screen!.ShowTipBelow(
                chip, new("", Localizer.GetString($"BUFF_{icon}")), InGameLayout.EnemyInfoFoot);
            running.Add((icon, end, chip));
            Add(chip);
        }
        Refresh();
    }

    protected override void OnEnter() => Tween(float.PositiveInfinity, Ease.Linear, _ =>
    {
        if (running.Count > 0 && shown != (int)Screen!.Time)
            Refresh();
    });

    void Refresh()
    {
        shown = (int)(Screen?.Time ?? 0);
        foreach (var buff in running.ToList())
        {
            var left = buff.End - GameTimer.Now;
            buff.Chip.Text = $"{(int)left.TotalMinutes}:{left:ss}";
            if (left >= TimeSpan.Zero)
                continue;
            running.Remove(buff);
            Remove(buff.Chip);
        }
    }
}
