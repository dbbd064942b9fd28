using System.Numerics;

namespace OSTREL.InGame;

/// <summary>
/// Chests on legs: they come in before the fighters, wait to be tapped, and open or run off. The next one comes when
/// the last has had its turn.
/// </summary>
public sealed class MimicManager : IMimicViews
{
    const float ArrivalSeconds = 5, WaitSeconds = 15, EscapeSeconds = 5, OpenSeconds = 2.6f;
    const float StaySeconds = ArrivalSeconds + WaitSeconds + EscapeSeconds;

    /// <summary>By then it can be seen.</summary>
    const float UntilSeen = 3;

    /// <summary>Whoever has let the game play alone for longer has not missed the chest.</summary>
    const float Watching = 30;

    const float Outside = 7;

    /// <summary>Where one waits: before everybody, or before the monster's feet above the high panel.</summary>
    static readonly Vector3 LowPlace = new(2.2f, 0, 4.7f), HighPlace = new(4.45f, 0, .6f);

    /// <summary>On its way it comes so much nearer, below all faces.</summary>
    const float Detour = .7f;

    /// <summary>A quick finger need not aim.</summary>
    const float Reach = 250;

    static readonly Vector3 Gleam = new(1, .9f, .55f), Dust = new(.8f, .75f, .9f);

    /// <summary>So many chests have to be opened until everybody knows how.</summary>
    const int Lessons = 3;

    const string OpenedKey = "Mimic_Opened";

    sealed record Mimic(Actor Actor, string Image)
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
    readonly OrderedDictionary<EntityId, Mimic> mimics = [];
    readonly Emitter<EntityId> onOpenStart = new();
    readonly Emitter<EntityId> onDisappearComplete = new();
    Mimic? walking;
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
        var mimic = mimics[id] = new(fight.Battle.MeetChest(StageArt.MimicModel), image);
        fight.Battle.Guests.Add(mimic.Actor);
        Move(mimic);
        CallNext();
    }

    public void Wait(bool isHidden)
    {
        if (this.isHidden == isHidden)
            return;
        this.isHidden = isHidden;
        if (isHidden && walking is { } mimic)
        {
            mimic.Walk++;
            // Whoever comes back finds it waiting, with all its patience.
            mimic.Clock = MathF.Min(mimic.Clock, ArrivalSeconds);
            mimic.Actor.Do(Act.Idle, fight.Now);
            walking = null;
        }
        CallNext();
    }

    public void Remove(EntityId id)
    {
        if (!mimics.Remove(id, out var mimic))
            return;
        fight.Battle.Guests.Remove(mimic.Actor);
        Leave(mimic);
    }

    public void DropEventPoint(EntityId id, string amount)
    {
        var count = EventPoints.Of(amount);
        if (mimics.TryGetValue(id, out var mimic))
            Drops.EventPoints(fight, layout.Fight, mimic.Actor.Shift + Vector3.UnitY, count);
    }

    public void Tell(string name, string text, string amount) =>
        layout.Speech.Say(new("mimic", text, Localizer.GetStringFormat("INGAME_Mimic_CAUGHT", name))
        {
            Amount = amount, Turn = Saying.Rank.Urgent, Colour = Skin.Jade.Low,
            IsImportant = amount.Length == 0, // nothing else says what it was
        });

    void OnTap(SKPoint point)
    {
        foreach (var (id, mimic) in mimics)
        {
            var body = fight.Find(mimic.Actor.Shift + new Vector3(0, .8f, 0));
            // Whoever presses where it has just slipped out meant it. Before it comes in, nobody can.
            if (mimic.IsTapped || (body.X is < 0 or > 1440 && !mimic.RunsOff) || SKPoint.Distance(point, body) > Reach)
                continue;
            Open(id, mimic);
            return;
        }
    }

    void CallNext()
    {
        if (isHidden || walking is not null)
            return;
        foreach (var (id, mimic) in mimics)
            if (!mimic.IsTapped)
            {
                walking = mimic;
                SetOut(id, mimic);
                return;
            }
    }

    void Leave(Mimic mimic)
    {
        if (walking != mimic)
            return;
        walking = null;
        CallNext();
    }

    /// <summary>It springs open where it is, and shows what it brings.</summary>
    void Open(EntityId id, Mimic mimic)
    {
        mimic.IsTapped = true;
        Preferences.SetInt(OpenedKey, Preferences.GetInt(OpenedKey) + 1);
        mimic.Actor.Do(Act.Open, fight.Now);
        SE.Play(SEType.OpenBox);
        var place = StopInSight(mimic.Actor) + new Vector3(0, 1.1f, .3f);
        fight.Play(OpenSeconds, clock => Blows.AddHit(fight.Sparks, place, clock * 0.4f, Gleam, 1.6f));
        fight.Hold(0.1f);
        LightFan.Open(fight, place, Gleam, 9, OpenSeconds);
        Waves.Send(fight, place, 6, Gleam);
        PartyLeaps.Cheer(fight);
        if (mimic.Image is "mimic_icon_gold" or "mimic_icon_bonus_gold")
            Drops.Gold(fight, place, 40);
        const int size = 168;
        var prize = new Overlay
        {
            Width = size, Height = size, IsInert = true, Ground = Skin.Ringed(Skin.Paper, size / 2, 7),
            Children = [new Icon(mimic.Image, size * 0.7f) { Self = Align.Center }],
        };
        fight.Pin(prize, () => place + new Vector3(-.3f, 1.4f, 0));
        _ = prize.Pop();
        fight.After(OpenSeconds, () =>
        {
            var from = prize.ToCanvas(default);
            fight.Unpin(prize);
            if (TabOf(mimic.Image) is { } tab
                && layout.Footer.All().FirstOrDefault(node => node.Name == FooterUI.NameOf(tab)) is { } goal)
                _ = Drops.Prize(layout, prize, from, goal);
            Disappear(id);
        });
        onOpenStart.Emit(id);
        Leave(mimic);
    }

    /// <summary>Caught at the side of the picture, it leaps back into it.</summary>
    Vector3 StopInSight(Actor chest)
    {
        const float seconds = 0.15f;
        var (from, side) = (chest.Shift, (layout.IsPanelLow ? LowPlace : HighPlace).X);
        var to = new Vector3(Math.Clamp(from.X, -side, side), 0, from.Z);
        fight.Play(seconds, clock => chest.Shift = Vector3.Lerp(from, to, clock / seconds));
        return to;
    }

    /// <summary>Where the player finds again what he may keep.</summary>
    static FooterType? TabOf(string image) => image switch
    {
        "mimic_icon_user_dungeon_ap" => FooterType.Artifact,
        "mimic_icon_skill_point" or "mimic_icon_item" or "mimic_icon_item_box" => FooterType.PlayerInfo,
        _ => null,
    };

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
                Escape(id);
        });
    }

    void Move(Mimic mimic)
    {
        var (clock, isLow) = (mimic.Clock, layout.IsPanelLow);
        // Above the high panel there is no way before the party: it hops in from the monster's side.
        var (place, from, setsOut) = isLow ? (LowPlace, -Outside, 0) : (HighPlace, Outside, UntilSeen - 0.5f);
        var arrival = Math.Clamp((clock - setsOut) / (ArrivalSeconds - setsOut), 0, 1);
        var escape = Math.Max(clock - ArrivalSeconds - WaitSeconds, 0) / EscapeSeconds;
        mimic.RunsOff = escape > 0;
        escape *= escape; // slow at first: a last chance
        var act = (arrival < 1 && isLow) || mimic.RunsOff ? Act.Trot : Act.Idle;
        if (mimic.Actor.Act != act)
            mimic.Actor.Do(act, fight.Now);
        // Somebody hops up and down who wants to be tapped.
        var hop = act == Act.Idle ? 0.35f * Math.Max(0, MathF.Sin(clock * 5.5f)) : 0;
        mimic.Actor.Shift = new(
            float.Lerp(from, place.X, arrival) + (Outside - place.X) * escape, hop,
            place.Z + (isLow ? Detour * (1 - MathF.Pow(arrival, 4) + MathF.Sqrt(escape)) : 0));
        if (!mimic.Actor.IsReady)
            return;
        if (act == Act.Idle)
            Motes.Rise(fight, mimic.Actor.Shift, count: 5, Gleam, strength: 0.9f);
        else
            RaiseDust(mimic.Actor.Shift);
    }

    /// <summary>Behind its heels, so that everybody sees it run.</summary>
    void RaiseDust(Vector3 heels)
    {
        for (var puff = 0; puff < 4; puff++)
        {
            var (_, part) = Motes.Beat(fight, puff, 4, seconds: 0.6f);
            fight.Sparks.Add(new(
                heels + new Vector3(-.4f - 1.2f * part, .15f + .4f * part, 0), .5f + .7f * part, Dust,
                .4f * (1 - part)));
        }
    }

    void ShowHow(EntityId id, Mimic mimic) => layout.Speech.Say(new("finger", Localizer.GetString("INGAME_Mimic_HINT"))
    {
        Turn = Saying.Rank.Urgent, Colour = Skin.Jade.Low, IsLasting = true,
        IsOver = () => mimic.IsTapped || mimic.RunsOff || mimics.GetValueOrDefault(id) != mimic,
    });

    /// <summary>
    /// Whoever has looked away for a moment shall not look for it. Once the next is on its way, the words would seem to
    /// mean that one.
    /// </summary>
    void Escape(EntityId id)
    {
        Disappear(id);
        if (layout.Screen is { } screen && screen.Time - screen.LastInput > Watching)
            return;
        SE.Play(SEType.Cancel);
        layout.Speech.Say(new("mimic", Localizer.GetString("INGAME_Mimic_GONE"))
        {
            Turn = Saying.Rank.Urgent, Colour = Skin.Wine.Low, Patience = 3, IsOver = () => walking is not null,
        });
    }

    void Disappear(EntityId id)
    {
        Remove(id);
        onDisappearComplete.Emit(id);
    }
}
