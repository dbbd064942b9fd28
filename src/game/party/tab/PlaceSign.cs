using OSTREL.Title;

namespace OSTREL.InGame;

/// <summary>A place of the party, with the level that is its own whoever stands there.</summary>
sealed class PlaceSign : Column
{
    readonly Number level = new(TextStyle.Strong, Numbers.Whole) { Colour = Skin.White, TextAlign = Align.Center };

    /// <summary>
    /// The levels that it has just got. They rise to where the place is named, which steps back for them.
    /// </summary>
    readonly Label gain = new("", TextStyle.Strong.Black)
    {
        Left = -30, Right = -30, Top = 2, TextAlign = Align.Center, IsOutlined = true, Colour = Skin.Brass,
        IsInert = true, Opacity = 0,
    };

    readonly Label name;
    readonly Node[] known;
    Motion? gaining;
    readonly Overlay waiting = new()
    {
        Height = 150, Width = GateLamp.Wide, IsVisible = false,
        Children = [new GateLamp { Left = 0, Top = -22, Scale = 0.85f }],
    };

    /// <param name="number">In its party.</param>
    public PlaceSign(int number)
    {
        (Width, Height, Align, Justify, SinksIn) = (132, 172, Align.Center, Justify.Center, true);
        Ground = Skin.Ringed(Skin.Petrol.Mid, 30, 6);
        name = new(Localizer.GetStringFormat("INGAME_PartyListSlot_PLACE", number), TextStyle.Caption)
        {
            Colour = Skin.Mist, Least = 26, MaxWidth = 116,
        };
        known =
        [
            name,
            new Label(Localizer.GetString("INGAME_PartyListSlot_LV"), TextStyle.Caption)
            {
                Colour = Skin.Brass, Margin = (0, 4, 0, -6),
            },
            level,
        ];
        Children = [.. known, waiting, gain];
        OnClick = () => Screen!.ShowTooltip(this, new Tooltip("", Localizer.GetString(
            IsFree ? "INGAME_PartyListSlot_FREEPLACE" : "INGAME_PartyListSlot_PLACELEVEL")));
    }

    /// <summary>A dark lamp hangs there, and it is kept for one friend.</summary>
    public bool IsFree
    {
        get;
        set
        {
            field = waiting.IsVisible = value;
            foreach (var node in known)
                node.IsVisible = !value;
        }
    }

    public double Level
    {
        get;
        set
        {
            if (value > field && field > 0)
                ShowGain(value - field);
            level.Value = field = value;
        }
    }

    void ShowGain(double levels)
    {
        level.Hop(8);
        gain.Text = $"+{levels:#,0}";
        gaining?.Stop();
        gaining = gain.Tween(1.6f, Ease.Linear, part =>
        {
            (gain.Opacity, gain.Shift) = (
                Math.Min(1, 4 - 4 * part), new(0, 20 * (1 - Ease.Out(Math.Min(1, 4 * part)))));
            name.Opacity = part < 1 ? 0 : 1;
        });
    }
}
