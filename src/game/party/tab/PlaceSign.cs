namespace OSTREL.InGame;

/// <summary>A place of the party, with the level that is its own whoever stands there.</summary>
sealed class PlaceSign : Column
{
    readonly Number level = new(TextStyle.Strong, Numbers.Whole) { Colour = Skin.White, TextAlign = Align.Center };

    /// <param name="number">In its party.</param>
    public PlaceSign(int number)
    {
        (Width, Height, Align, Justify, SinksIn) = (132, 172, Align.Center, Justify.Center, true);
        Ground = Skin.Ringed(Skin.Petrol.Mid, 30, 6);
        Children =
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
        OnClick = () =>
            Screen!.ShowTooltip(this, new Tooltip("", Localizer.GetString("INGAME_PartyListSlot_PLACELEVEL")));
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
