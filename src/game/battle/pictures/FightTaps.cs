using System.Numerics;

namespace OSTREL.InGame;

/// <summary>The free part of the fight, on which the player strikes himself.</summary>
public sealed class FightTaps : ITaps
{
    const float SparkSeconds = 0.2f;

    static readonly Vector3 Light = new(1, .92f, .7f);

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

    /// <summary>Under the finger, wherever the blow lands.</summary>
    void Spark(SKPoint point)
    {
        var place = fight.Locate(point, distance: 8);
        fight.Play(SparkSeconds, clock => fight.Sparks.Add(new(
            place, .35f + 2 * clock, Light, 1 - clock / SparkSeconds, Glow.Star, clock * 200)));
    }

    sealed class Field : Node
    {
        readonly Action<SKPoint> tap;

        public Field(Action<SKPoint> tap) => (this.tap, Name) = (tap, "Fight");

        protected override bool TakesPress => true;

        // It counts when the finger comes, not when it goes.
        protected override bool TakesDrag => true;

        protected override void OnDrag(SKPoint point, bool isStart)
        {
            if (isStart)
                tap(ToCanvas(point));
        }
    }
}
