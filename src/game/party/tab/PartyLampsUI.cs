using OSTREL.Title;

namespace OSTREL.InGame;

/// <summary>The lamps at the gate: one burns for everybody who has come, and six make a guild.</summary>
sealed class PartyLampsUI : Row
{
    /// <summary>They hang from the upper edge, closer together than at the gate.</summary>
    const float Shrunk = 0.52f, Between = 51;

    const float CelebrationSeconds = 1.4f;

    readonly Label title = new("", TextStyle.Caption) { Colour = Skin.Mist, Least = 26, Lines = 2 };
    readonly Label count = new("", TextStyle.Strong) { Colour = Skin.White };
    readonly Label price = new("", TextStyle.Small.Bold) { Colour = Skin.Brass, Least = 26 };
    readonly Row next;
    PartyInfoUI.Newcomer? coming;
    readonly GateLamp[] lamps =
    [
        .. Enumerable.Range(0, InGameContents.MAX_PARTY_ADVENTURER_NUM).Select(_ => new GateLamp
        {
            Scale = Shrunk, Margin = ((Between - GateLamp.Wide) / 2, -40, (Between - GateLamp.Wide) / 2, 0),
        }),
    ];

    public PartyLampsUI()
    {
        next = new()
        {
            Gap = 4, Shrink = 1, Align = Align.Center, IsVisible = false, Children = [new Icon("gold", 32), price],
        };
        (Width, Padding, Ground) = (580, (20, 0, 10, 0), Skin.DeepWell);
        Children =
        [
            new Column
            {
                Grow = 1, Shrink = 1, Self = Align.Center,
                Children =
                [
                    title, new Row { Gap = 10, Align = Align.Center, Children = [count, next] },
                ],
            },
            new Row { Height = 132, Align = Align.Start, Children = lamps },
        ];
        OnClick = () => Screen!.ShowTooltip(this, new Tooltip("", Help));
        ShowPromise();
    }

    public PartyInfoUI.Newcomer? Next
    {
        set
        {
            if (coming == value)
                return;
            coming = value;
            next.IsVisible = value is { Saved: < 1 }; // else a button says it
            price.Text = value is { } one ? Numbers.Short(one.Price) : "";
            ShowPromise();
        }
    }

    public int Lit
    {
        get;
        set
        {
            if (value == field)
                return;
            // All other lamps burn already when the player comes to the tab.
            if (value == field + 1 && field > 0 && value <= lamps.Length)
                Celebrate(lamps[field]);
            field = value;
            foreach (var (place, lamp) in lamps.Index())
                lamp.IsLit = place < value;
            count.Text = $"{Math.Min(value, lamps.Length)}/{lamps.Length}";
            ShowPromise();
        }
    }

    /// <summary>Each lamp is what the player has saved for: for a moment it is as large as those at the gate.</summary>
    void Celebrate(GateLamp lamp)
    {
        if (Screen is not { } screen)
            return;
        screen.Scatter(lamp, new Burst(count: 26) { Seconds = 1.2f, Distance = 300, SparkSize = 34 });
        if (!IsCalm)
            lamp.Tween(CelebrationSeconds, Ease.Linear, part => lamp.Scale = Shrunk * (1 + 1.4f * Ease.Arch(part)));
    }

    string Help => coming is { } one
        ? Localizer.GetStringFormat(
            Lit < lamps.Length ? "INGAME_SixLamps_NEXT" : "INGAME_SixLamps_MORE", one.Name, Numbers.Short(one.Price))
        : Localizer.GetString("INGAME_SixLamps_HELP");

    void ShowPromise()
    {
        // All six are plain to see, and the prices of those who come later are long.
        count.IsVisible = Lit < lamps.Length || coming is null;
        title.Text = coming is { } friend && Lit >= lamps.Length
            ? Localizer.GetStringFormat("INGAME_SixLamps_AFTER", friend.Name)
            : Localizer.GetString("INGAME_SixLamps_TITLE");
        foreach (var (place, lamp) in lamps.Index())
            lamp.Promise = place == Lit ? coming?.Saved ?? 0 : 0;
    }
}
