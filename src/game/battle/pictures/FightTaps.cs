using System.Numerics;

namespace OSTREL.InGame;

/// <summary>The free part of the fight, on which the player strikes himself.</summary>
public sealed class FightTaps : ITaps
{
    public const string FieldName = "Fight";

    /// <summary>How long a blow takes from the finger to the enemy.</summary>
    public const float FlightSeconds = 0.1f;

    const float SparkSeconds = 0.2f;

    static readonly Vector3 Light = new(1, .92f, .7f), Warm = new(1, .6f, .2f);

    readonly FightPicture fight;
    readonly Emitter<SKPoint> onPoint = new();
    readonly Emitter<Unit> onTap = new();

    public FightTaps(FightPicture fight, InGameLayout layout)
    {
        this.fight = fight;
        layout.Strike = point =>
        {
            Spark(point);
            onPoint.Emit(point);
            onTap.Emit();
        };
        layout.Fight.Insert(0, new Field(layout.Strike));
    }

    public Listenable<Unit> OnTap => onTap;

    /// <summary>The same presses, with their point of the canvas.</summary>
    public Listenable<SKPoint> OnPoint => onPoint;

    /// <summary>Under the finger, and from there to the enemy: whose blow it is shall be seen.</summary>
    void Spark(SKPoint point)
    {
        var (place, isAimed) = (fight.Locate(point, distance: 8), fight.Battle.Monster is { Burnt: 0 });
        fight.Finger = place;
        fight.Play(SparkSeconds, clock =>
        {
            var fade = 1 - clock / SparkSeconds;
            fight.Sparks.Add(new(place, .4f + 2 * clock, Light, fade, Glow.Star, clock * 200));
            fight.Sparks.Add(new(place, .6f + 7 * clock, Warm, fade, Glow.Ring));
            for (var tail = 0; isAimed && tail < 8; tail++)
                if (clock / FlightSeconds - tail * 0.07f is >= 0 and <= 1 and var way)
                    fight.Sparks.Add(new(
                        Vector3.Lerp(place, EnemyPicture.Breast, way), .3f + .5f * way, Warm, 1 - tail / 8f));
        });
    }

    /// <summary>A finger that stays strikes on, steadily, but slower than a hand that taps.</summary>
    sealed class Field : Node
    {
        const double SecondsBetweenBlows = 0.2;

        readonly Action<SKPoint> tap;
        Motion? striking;
        SKPoint place;

        public Field(Action<SKPoint> tap) => (this.tap, Name) = (tap, FieldName);

        protected override bool TakesPress => true;

        protected override bool TakesBlows => true;

        // It counts when the finger comes, not when it goes.
        protected override bool TakesDrag => true;

        protected override void OnDrag(SKPoint point, bool isStart)
        {
            place = ToCanvas(point);
            if (!isStart)
                return;
            tap(place);
            striking?.Stop();
            var next = Screen!.Time + SecondsBetweenBlows;
            striking = Tween(float.PositiveInfinity, Ease.Linear, _ =>
            {
                if (Press != Press.Down || Screen is not { } screen || AttentionRunner.IsCovered(screen))
                {
                    striking?.Stop();
                }
                else if (screen.Time >= next)
                {
                    next = Math.Max(next + SecondsBetweenBlows, screen.Time); // a slow picture costs a blow
                    tap(place);
                }
            });
        }
    }
}
