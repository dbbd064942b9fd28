using System.Numerics;

namespace OSTREL.InGame;

/// <summary>Chests on legs: they trot in before the fighters, wait to be tapped, and open or run off.</summary>
public sealed class MimicManager : IMimicViews
{
    const float ArrivalSeconds = 5, WaitSeconds = 5, EscapeSeconds = 5, OpenSeconds = 1.6f;
    const float StaySeconds = ArrivalSeconds + WaitSeconds + EscapeSeconds;

    /// <summary>By then it can be seen.</summary>
    const float UntilSeen = 3;

    const float Outside = 7;

    /// <summary>
    /// Several stand beside each other, and more of them behind. The high panel's picture is wider, with room at the
    /// right.
    /// </summary>
    static readonly float[] LowPlaces = [2.2f, 1, -.2f], HighPlaces = [4.5f, .6f, -1.8f];

    /// <summary>Before the fighters, and close to them where the high panel hides the floor.</summary>
    const float Front = 4.7f, Near = .7f;

    /// <summary>From one row to the one behind it: so far aside and so far back.</summary>
    const float Aside = 0.85f, Back = 1.1f;

    const float Reach = 170;

    static readonly Vector3 Gleam = new(1, .9f, .55f);

    /// <summary>So many chests have to be opened until everybody knows how.</summary>
    const int Lessons = 3;

    const string OpenedKey = "Mimic_Opened";

    sealed record Mimic(Actor Actor, int Place, string Image)
    {
        public bool IsTapped { get; set; }
        public bool RunsOff { get; set; }

        /// <summary>How far it is on its way through the room, in seconds.</summary>
        public float Clock { get; set; }

        /// <summary>Counts how often it has set out. What began before the last time is void.</summary>
        public int Walk { get; set; }
    }

    readonly FightPicture fight;
    readonly InGameLayout layout;
    readonly Dictionary<EntityId, Mimic> mimics = [];
    readonly Emitter<EntityId> onOpenStart = new();
    readonly Emitter<EntityId> onDisappearComplete = new();
    bool isHidden;

    public MimicManager(FightPicture fight, InGameLayout layout, FightTaps taps)
    {
        (this.fight, this.layout) = (fight, layout);
        taps.OnPoint.Listen(OnTap);
    }

    public Listenable<EntityId> OnOpenStart => onOpenStart;
    public Listenable<EntityId> OnDisappearComplete => onDisappearComplete;

    public void Enter(EntityId id, string model, string image)
    {
        var place = Enumerable.Range(0, mimics.Count + 1).Except(mimics.Values.Select(other => other.Place)).First();
        var mimic = mimics[id] = new(fight.Battle.MeetChest(StageArt.MimicModel), place, image);
        fight.Battle.Guests.Add(mimic.Actor);
        Move(mimic);
        if (!isHidden)
            SetOut(id, mimic);
    }

    public void Wait(bool isHidden)
    {
        if (this.isHidden == isHidden)
            return;
        this.isHidden = isHidden;
        foreach (var (id, mimic) in mimics.Where(other => !other.Value.IsTapped))
            if (isHidden)
                Halt(mimic);
            else
                SetOut(id, mimic);
    }

    public void Remove(EntityId id)
    {
        if (mimics.Remove(id, out var mimic))
            fight.Battle.Guests.Remove(mimic.Actor);
    }

    public void DropEventPoint(EntityId id, string amount)
    {
        var count = amount switch { "small" => 5, "medium" => 10, "large" => 24, _ => 0 };
        if (mimics.TryGetValue(id, out var mimic))
            Drops.EventPoints(fight, layout.Fight, mimic.Actor.Shift + Vector3.UnitY, count);
    }

    public void Tell(string name, string text) => layout.Speech.Say(new("mimic", text, name));

    void OnTap(SKPoint point)
    {
        foreach (var (id, mimic) in mimics)
        {
            if (mimic.IsTapped
                || SKPoint.Distance(point, fight.Find(mimic.Actor.Shift + new Vector3(0, .8f, 0))) > Reach)
                continue;
            Open(id, mimic);
            return;
        }
    }

    /// <summary>It springs open where it is, and shows what it brings.</summary>
    void Open(EntityId id, Mimic mimic)
    {
        mimic.IsTapped = true;
        Preferences.SetInt(OpenedKey, Preferences.GetInt(OpenedKey) + 1);
        mimic.Actor.Do(Act.Open, fight.Now);
        SE.Play(SEType.OpenBox);
        var place = mimic.Actor.Shift + new Vector3(0, 1.1f, .3f);
        fight.Play(OpenSeconds, clock =>
        {
            Blows.AddHit(fight.Sparks, place, clock * 0.4f, Gleam, 1.6f);
            fight.Coins.AddRange(Coins.Burst(place, clock, 24, .8f));
        });
        var size = layout.IsPanelLow ? 176 : 120; // above the high panel the monster stands right behind it
        var prize = new Overlay
        {
            Width = size, Height = size, IsInert = true, Ground = Skin.Ringed(Skin.Paper, size / 2, 7),
            Children = [new Icon(mimic.Image, size * 0.7f) { Self = Align.Center }],
        };
        fight.Pin(prize, () => place + new Vector3(0, 1.4f, 0));
        _ = prize.Pop();
        fight.After(OpenSeconds, () =>
        {
            fight.Unpin(prize);
            Disappear(id);
        });
        onOpenStart.Emit(id);
    }

    /// <summary>Begins its way through the room, or goes on with it.</summary>
    void SetOut(EntityId id, Mimic mimic)
    {
        var (walk, past) = (++mimic.Walk, mimic.Clock);
        if (past == 0)
        {
            SE.Play(SEType.PopMimic, UntilSeen);
            if (Preferences.GetInt(OpenedKey) < Lessons)
                fight.After(UntilSeen, () => ShowHow(id, mimic));
        }
        fight.Play(StaySeconds - past, clock =>
        {
            if (mimic.IsTapped || mimic.Walk != walk || mimics.GetValueOrDefault(id) != mimic)
                return;
            mimic.Clock = past + clock;
            Move(mimic);
            if (clock >= StaySeconds - past)
                Disappear(id);
        });
    }

    void Halt(Mimic mimic)
    {
        mimic.Walk++;
        mimic.Actor.Do(Act.Idle, fight.Now);
    }

    void Move(Mimic mimic)
    {
        var clock = mimic.Clock;
        var arrival = Math.Min(clock / ArrivalSeconds, 1);
        var escape = Math.Max(clock - ArrivalSeconds - WaitSeconds, 0) / EscapeSeconds;
        mimic.RunsOff = escape > 0;
        escape *= escape; // slow at first, for at the edge there are buttons in the way
        var act = arrival < 1 || mimic.RunsOff ? Act.Trot : Act.Idle;
        if (mimic.Actor.Act != act)
            mimic.Actor.Do(act, fight.Now);
        var places = layout.IsPanelLow ? LowPlaces : HighPlaces;
        var row = mimic.Place / places.Length;
        var waiting = places[mimic.Place % places.Length] + row * Aside;
        // Somebody hops up and down who wants to be tapped.
        var hop = act == Act.Idle ? 0.35f * Math.Max(0, MathF.Sin(clock * 5.5f)) : 0;
        mimic.Actor.Shift = new(
            waiting - (Outside + waiting) * (1 - arrival) + (Outside - waiting) * escape, hop,
            (layout.IsPanelLow ? Front : Near) - row * Back);
        if (act == Act.Idle && mimic.Actor.IsReady)
            Motes.Rise(fight, mimic.Actor.Shift, count: 5, Gleam, strength: 0.9f);
    }

    void ShowHow(EntityId id, Mimic mimic) => layout.Speech.Say(new("finger", Localizer.GetString("INGAME_Mimic_HINT"))
    {
        Turn = Saying.Rank.Urgent, Colour = Skin.Jade.Low,
        IsOver = () => mimic.IsTapped || mimic.RunsOff || mimics.GetValueOrDefault(id) != mimic,
    });

    void Disappear(EntityId id)
    {
        Remove(id);
        onDisappearComplete.Emit(id);
    }
}
