using OSTREL.Title;

namespace OSTREL.InGame;

/// <summary>The lamps at the gate are lit one after the other, each over the adventurer for whom it burns.</summary>
public sealed class SixLampsUI : Column
{
    const float FirstLamp = 0.5f, BetweenLamps = 0.35f;

    readonly GateLamp[] lamps;
    readonly ThumbnailUI[] heads;
    readonly Overlay gate;

    public Button GoOn { get; } = new(Localizer.GetString("INGAME_SixLamps_OK"), size: ButtonSize.Large);

    /// <param name="party">By slot.</param>
    public SixLampsUI(IReadOnlyList<AdventurerData?> party)
    {
        (Gap, Align) = (40, Align.Stretch);
        lamps = [.. party.Select(_ => new GateLamp())];
        heads = [.. party.Select(_ => new ThumbnailUI(164))];
        foreach (var (head, born) in heads.Zip(party))
            if (born is not null)
                head.Init(born);
        gate = new()
        {
            Height = 440, Ground = Skin.Faded(new(0xFF1D4F5E), new(0xFF0E2A35), 32),
            Children =
            [
                new Row
                {
                    Left = 0, Right = 0, Top = 0, Justify = Justify.Center, Gap = 18,
                    Children =
                    [
                        .. lamps.Zip(heads).Select(place => new Column
                        {
                            Gap = 24, Align = Align.Center, Children = [place.First, place.Second],
                        }),
                    ],
                },
            ],
        };
        Children =
        [
            gate,
            new Label(Localizer.GetString("INGAME_SixLamps_TEXT"), TextStyle.Strong.Medium)
            {
                TextAlign = Align.Center, Lines = 6,
            },
            GoOn,
        ];
    }

    protected override void OnEnter()
    {
        var show = new Timeline();
        for (var place = 0; place < lamps.Length; place++)
        {
            var (lamp, head) = (lamps[place], heads[place]);
            show.Call(FirstLamp + place * BetweenLamps, () =>
            {
                lamp.IsLit = true;
                _ = head.Hop(20);
                SE.Play(SEType.UseGold);
            });
        }
        Play(show.Call(FirstLamp + lamps.Length * BetweenLamps, () =>
        {
            SE.Play(SEType.MaxFloor);
            foreach (var head in heads)
                _ = head.Hop(40);
            Screen?.Scatter(gate, new Burst(count: 40) { Distance = 560, Seconds = 1.1f, SparkSize = 34 });
        }));
    }
}
