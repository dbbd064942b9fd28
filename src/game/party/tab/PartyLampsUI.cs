using OSTREL.Title;

namespace OSTREL.InGame;

/// <summary>The lamps at the gate: one burns for everybody who has come, and six make a guild.</summary>
sealed class PartyLampsUI : Row
{
    const float Least = 700, LeastWithWords = 960;

    readonly Label count = new("", TextStyle.Strong) { Colour = Skin.White };
    readonly Column words;
    readonly GateLamp[] lamps =
    [
        .. Enumerable.Range(0, InGameContents.MAX_PARTY_ADVENTURER_NUM).Select(_ => new GateLamp { Scale = 0.74f }),
    ];

    public PartyLampsUI()
    {
        (Gap, Padding, Align, Ground) = (48, (36, 0, 28, 0), Align.Center, Skin.DeepWell);
        words = new()
        {
            Children =
            [
                new Label(Localizer.GetString("INGAME_SixLamps_TITLE"), TextStyle.Small.Bold) { Colour = Skin.Mist },
                count,
            ],
        };
        Children =
        [
            words,
            new Row { Grow = 1, Height = 132, Align = Align.Center, Justify = Justify.Between, Children = lamps },
        ];
        OnClick = () => Screen!.ShowTooltip(this, new Tooltip("", Localizer.GetString("INGAME_SixLamps_HELP")));
    }

    public int Lit
    {
        get;
        set
        {
            if (value == field)
                return;
            field = value;
            foreach (var (place, lamp) in lamps.Index())
                lamp.IsLit = place < value;
            count.Text = $"{Math.Min(value, lamps.Length)}/{lamps.Length}";
        }
    }

    /// <summary>They make do with what the tools leave them.</summary>
    public void FitInto(float width) => (IsVisible, words.IsVisible) = (width >= Least, width >= LeastWithWords);
}
