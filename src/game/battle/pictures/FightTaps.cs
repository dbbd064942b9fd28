using System.Numerics;

namespace OSTREL.InGame;

/// <summary>The free part of the fight, on which the player strikes himself.</summary>
public sealed class FightTaps : ITaps
{
    public const string FieldName = "Fight";

    /// <summary>How long a blow takes from the finger to the enemy.</summary>
    public const float FlightSeconds = 0.1f;

    const float SparkSeconds = 0.2f;

    /// <summary>
    /// After so many single presses a finger is sore. Then the player hears that he may hold it down.
    /// </summary>
    internal const int SoreFinger = 400;

    const string KnowsHolding = "InGame/KnowsHolding";

    static readonly Vector3 Light = new(1, .92f, .7f), Warm = new(1, .6f, .2f);

    readonly FightPicture fight;
    readonly SpeechStrip speech;
    readonly Emitter<SKPoint> onPoint = new();
    readonly Emitter<Unit> onTap = new();
    int presses;

    public FightTaps(FightPicture fight, InGameLayout layout)
    {
        (this.fight, speech) = (fight, layout.Speech);
        layout.Strike = point =>
        {
            Spark(point);
            onPoint.Emit(point);
            onTap.Emit();
        };
        layout.Fight.Insert(0, new Field(layout.Strike) { OnPressed = CountPress });
    }

    public Listenable<Unit> OnTap => onTap;

    /// <summary>The same presses, with their point of the canvas.</summary>
    public Listenable<SKPoint> OnPoint => onPoint;

    void CountPress(bool isHeld)
    {
        if (Preferences.GetInt(KnowsHolding) != 0 || (!isHeld && ++presses < SoreFinger))
            return;
        Preferences.SetInt(KnowsHolding, 1);
        if (!isHeld)
            speech.Say(new("finger", Localizer.GetString("INGAME_HOLD")) { IsImportant = true });
    }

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

        /// <summary>A slow click lasts for less.</summary>
        const int BlowsOfHolding = 3;

        readonly Action<SKPoint> tap;
        Motion? striking;
        SKPoint place;

        public Field(Action<SKPoint> tap) => (this.tap, Name) = (tap, FieldName);

        /// <summary>Whether it is a press that stays; else one that has just come.</summary>
        public required Action<bool> OnPressed { get; init; }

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
            OnPressed(false);
            striking?.Stop();
            var (next, blows) = (Screen!.Time + SecondsBetweenBlows, 0);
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
                    if (++blows == BlowsOfHolding)
                        OnPressed(true);
                }
            });
        }
    }
}
