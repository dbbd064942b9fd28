using OSTREL.Title;

namespace OSTREL.InGame;

/// <summary>A place of the party, with the level that is its own whoever stands there.</summary>
sealed class PlaceSign : Column
{
    readonly Number level = new(TextStyle.Strong, Numbers.Whole) { Colour = Skin.White, TextAlign = Align.Center };

    readonly Node[] known;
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
        known =
        [
            new Label(Localizer.GetStringFormat("INGAME_PartyListSlot_PLACE", number), TextStyle.Caption)
            {
                Colour = Skin.Mist, Least = 26, MaxWidth = 116,
            },
            new Label(Localizer.GetString("INGAME_PartyListSlot_LV"), TextStyle.Caption)
            {
                Colour = Skin.Brass, Margin = (0, 4, 0, -6),
            },
            level,
        ];
        Children = [.. known, waiting];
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
                level.Hop(8);
            level.Value = field = value;
        }
    }
}
