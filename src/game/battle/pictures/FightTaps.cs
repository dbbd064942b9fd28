using Engine;
using Loomwork;

namespace OSTREL.InGame;

/// <summary>The free part of the fight, on which the player strikes himself.</summary>
public sealed class FightTaps : ITaps
{
    readonly Emitter<SKPoint> onPoint = new();
    readonly Emitter<Unit> onTap = new();

    public FightTaps(InGameLayout layout) => layout.Fight.Insert(0, new Field(point =>
    {
        onPoint.Emit(point);
        onTap.Emit();
    }));

    public Listenable<Unit> OnTap => onTap;

    /// <summary>The same presses, with their point of the canvas.</summary>
    public Listenable<SKPoint> OnPoint => onPoint;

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
