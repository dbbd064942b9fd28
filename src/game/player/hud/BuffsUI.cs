namespace OSTREL.InGame;

/// <summary>What helps the party for a while, and for how long still.</summary>
public sealed class BuffsUI : Column
{
    readonly List<(string Key, string Text, DateTime End, Chip Chip)> lines = [];
    int shown = -1;

    public BuffsUI() => (Gap, Align, IsInert) = (8, Align.Center, true);

    /// <param name="key">Takes the place of the line that had the same one.</param>
    public void Add(string key, string text, DateTime end)
    {
        var place = lines.FindIndex(line => line.Key == key);
        if (place >= 0)
            lines[place] = lines[place] with { Text = text, End = end };
        else
        {
            var chip = new Chip("", Skin.Glass, "hourglass");
            lines.Add((key, text, end, chip));
            Add(chip);
        }
        Refresh();
    }

    protected override void OnEnter() => Tween(float.PositiveInfinity, Ease.Linear, _ =>
    {
        if (lines.Count > 0 && shown != (int)Screen!.Time)
            Refresh();
    });

    void Refresh()
    {
        shown = (int)(Screen?.Time ?? 0);
        foreach (var line in lines.ToList())
        {
            var left = line.End - GameTimer.Now;
            line.Chip.Text = $"{line.Text}  {(left.Hours > 0 ? $"{left.Hours}:" : "")}{left:mm\\:ss}";
            if (left >= TimeSpan.Zero)
                continue;
            lines.Remove(line);
            Remove(line.Chip);
        }
    }
}
