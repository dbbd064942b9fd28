using System.Numerics;
using Engine;
using Loomwork;
using OSTREL.Common;

namespace OSTREL.InGame;

/// <summary>Chests on legs: they trot in before the fighters, wait to be tapped, and open or run off.</summary>
public sealed class MimicPictures : IMimicViews
{
    const float ArrivalSeconds = 3, WaitSeconds = 5, EscapeSeconds = 2, OpenSeconds = 1.6f;
    const float Reach = 170;

    static readonly Vector3 Entrance = new(-7, 0, 3.9f), WaitingPlace = new(.9f, 0, 3.9f), Exit = new(7, 0, 3.9f);
    static readonly Vector3 Gleam = new(1, .9f, .55f);

    sealed record Mimic(Actor Actor, Vector3 Aside, string Image)
    {
        public bool IsTapped { get; set; }
    }

    readonly FightPicture fight;
    readonly InGameLayout layout;
    readonly Dictionary<EntityId, Mimic> mimics = [];
    readonly Emitter<EntityId> onOpenStart = new();
    readonly Emitter<EntityId> onDisappearComplete = new();

    public MimicPictures(FightPicture fight, InGameLayout layout, FightTaps taps)
    {
        (this.fight, this.layout) = (fight, layout);
        taps.OnPoint.Listen(OnTap);
    }

    public Listenable<EntityId> OnOpenStart => onOpenStart;
    public Listenable<EntityId> OnDisappearComplete => onDisappearComplete;

    public void Enter(EntityId id, string model, string image)
    {
        // Several stand beside each other.
        var aside = new Vector3(-1.7f * (mimics.Count % 3), 0, .2f * (mimics.Count / 3));
        var mimic = new Mimic(fight.Battle.MeetChest(StageArt.MimicModel), aside, image);
        mimics[id] = mimic;
        fight.Battle.Guests.Add(mimic.Actor);
        SE.Play(SEType.PopMimic, ArrivalSeconds / 2);
        Walk(id, mimic, Entrance, WaitingPlace, ArrivalSeconds, () =>
        {
            mimic.Actor.Do(Act.Idle, fight.Now);
            fight.After(WaitSeconds, () =>
            {
                if (IsFree(id, mimic))
                    Walk(id, mimic, WaitingPlace, Exit, EscapeSeconds, () => Disappear(id));
            });
        });
    }

    public void Remove(EntityId id)
    {
        if (mimics.Remove(id, out var mimic))
            fight.Battle.Guests.Remove(mimic.Actor);
    }

    public void DropEventPoints(EntityId id, string amount)
    {
        var count = amount switch { "small" => 5, "medium" => 10, "large" => 24, _ => 0 };
        if (mimics.TryGetValue(id, out var mimic))
            Drops.EventPoints(fight, layout.Fight, mimic.Actor.Shift + Vector3.UnitY, count);
    }

    void OnTap(SKPoint point)
    {
        foreach (var (id, mimic) in mimics)
        {
            if (mimic.IsTapped || SKPoint.Distance(point, fight.Find(mimic.Actor.Shift + new Vector3(0, .8f, 0))) > Reach)
                continue;
            Open(id, mimic);
            return;
        }
    }

    /// <summary>It springs open where it is, and shows what it brings.</summary>
    void Open(EntityId id, Mimic mimic)
    {
        mimic.IsTapped = true;
        mimic.Actor.Do(Act.Open, fight.Now);
        SE.Play(SEType.OpenBox);
        var place = mimic.Actor.Shift + new Vector3(0, 1.1f, .3f);
        fight.Play(OpenSeconds, clock =>
        {
            Blows.AddHit(fight.Sparks, place, clock * 0.4f, Gleam, 1.6f);
            fight.Coins.AddRange(Coins.Burst(place, clock, 24, .8f));
        });
        var prize = new Icon(mimic.Image, 150) { IsInert = true };
        fight.Pin(prize, place + new Vector3(0, 1.4f, 0));
        _ = prize.Pop();
        fight.After(OpenSeconds, () =>
        {
            fight.Unpin(prize);
            Disappear(id);
        });
        onOpenStart.Emit(id);
    }

    void Walk(EntityId id, Mimic mimic, Vector3 from, Vector3 to, float seconds, Action arrive)
    {
        mimic.Actor.Do(Act.Trot, fight.Now);
        fight.Play(seconds, clock =>
        {
            if (!IsFree(id, mimic))
                return;
            mimic.Actor.Shift = Vector3.Lerp(from, to, clock / seconds) + mimic.Aside;
            if (clock >= seconds)
                arrive();
        });
    }

    bool IsFree(EntityId id, Mimic mimic) => !mimic.IsTapped && mimics.GetValueOrDefault(id) == mimic;

    void Disappear(EntityId id)
    {
        Remove(id);
        onDisappearComplete.Emit(id);
    }
}
