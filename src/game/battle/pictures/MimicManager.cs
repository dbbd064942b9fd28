using System.Numerics;

namespace OSTREL.InGame;

/// <summary>
/// Chests on legs: they come in before the fighters, wait to be tapped, and open or run off. The next one comes when
/// the last has had its turn, and its prize is out of the way.
/// </summary>
public sealed class MimicManager : IMimicViews
{
    const float OpenSeconds = 2.6f;

    /// <summary>So long what was in it can be read, before it flies to where the player finds it again.</summary>
    const float SignSeconds = 2.4f;

    /// <summary>
    /// Whoever has seen the sign needs no words for it after so many seconds. There is always a next mouthful of gold.
    /// </summary>
    const float SecondsOfSurprise = 12, SecondsOfGold = 5;

    /// <summary>So long a great boss who has fallen or won has the player for himself.</summary>
    const float SecondsOfBoss = 6;

    /// <summary>
    /// A player who has touched nothing for so many seconds is not told that a mimic has run off: he does not look.
    /// </summary>
    const float Watching = 30;

    /// <summary>A mimic that is nearer to the side of the picture cannot be recognised, and is not announced.</summary>
    const float Edge = 90;

    /// <summary>A finger opens a mimic from so far away on the canvas.</summary>
    const float Reach = 250;

    /// <summary>Where the prize stands, seen from the feet: over the open lid.</summary>
    static readonly Vector3 Lid = new(0, 2.1f, .3f);

    readonly FightPicture fight;
    readonly InGameLayout layout;
    readonly OrderedDictionary<EntityId, Mimic> mimics = [];
    readonly Emitter<EntityId> onOpenStart = new();
    readonly Emitter<EntityId> onDisappearComplete = new();
    Mimic? walking, opened;
    MimicPause pause;
    TimeSpan callsFrom; // not by the fight's own clock, which begins anew

    public MimicManager(FightPicture fight, InGameLayout layout, FightTaps taps)
    {
        (this.fight, this.layout) = (fight, layout);
        taps.OnPoint.Listen(OnTap);
    }

    public Listenable<EntityId> OnOpenStart => onOpenStart;
    public Listenable<EntityId> OnDisappearComplete => onDisappearComplete;

    /// <summary>Nobody moves on.</summary>
    bool IsHeld => pause is MimicPause.Hidden or MimicPause.GreatBoss;

    public void Enter(EntityId id, string model, string image)
    {
        var mimic = mimics[id] = new(fight.Battle.MeetChest(StageArt.MimicModel), image);
        fight.Battle.Guests.Add(mimic.Actor);
        mimic.MoveOn(0, fight, layout.IsPanelLow);
        CallNext();
    }

    public void Wait(MimicPause pause)
    {
        if (this.pause == pause)
            return;
        if (this.pause == MimicPause.GreatBoss)
            CallLater();
        this.pause = pause;
        if (IsHeld && walking is { IsTapped: false } mimic)
        {
            mimic.Walk++;
            mimic.Rest(fight);
            walking = null;
        }
        if (pause == MimicPause.GreatBoss)
            MakeWay();
        CallNext();
    }

    /// <summary>
    /// Whoever has just aimed at one hears that it is not lost, as soon as he knows what the boss does.
    /// </summary>
    void MakeWay()
    {
        var present = mimics.Values.Where(static chest => chest is { IsTapped: false, Clock: > 0 }).ToArray();
        if (Array.Exists(present, static chest => chest.IsCalled))
            layout.Speech.Say(new("mimic", Localizer.GetString("INGAME_Mimic_HIDES"))
            {
                Colour = Skin.Jade.Low, IsOver = () => pause != MimicPause.GreatBoss,
            });
        foreach (var chest in present)
            chest.StepAside(fight);
    }

    void CallLater()
    {
        callsFrom = Frames.Current.Time + TimeSpan.FromSeconds(SecondsOfBoss);
        fight.After(SecondsOfBoss + 0.1f, CallNext); // surely not too early by a rounded digit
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

    /// <summary>
    /// Whoever looks at the chest sees there what it is, and how much. Behind a window nobody does, and the words wait.
    /// </summary>
    public void Tell(MimicFind find)
    {
        var isSeen = layout.Screen is { } screen && !AttentionRunner.IsCovered(screen);
        if (opened is { } mimic)
            ShowPrize(mimic, find);
        if (isSeen && find.IsStorm)
        {
            _ = layout.Screen!.ShowToast(find.Words, "skill_all");
            return;
        }
        layout.Speech.Say(new("mimic", find.Words, Localizer.GetStringFormat("INGAME_Mimic_CAUGHT", find.Name))
        {
            Amount = isSeen ? "" : find.Amount, Turn = Saying.Rank.Find, Colour = Skin.Jade.Low,
            IsImportant = !find.IsGold,
            Patience = !isSeen ? float.PositiveInfinity
                : find.IsGold ? SecondsOfGold : SecondsOfSurprise,
        });
    }

    /// <summary>It leaps out of the chest, and then flies to the tab in which the player may keep it.</summary>
    void ShowPrize(Mimic mimic, MimicFind find)
    {
        var sign = new PrizeSign(find.Icon ?? mimic.Image, find, hasRoom: layout.IsPanelLow);
        opened = null;
        fight.Pin(sign, () => mimic.Actor.Shift + Lid);
        _ = sign.Pop();
        fight.After(SignSeconds, () =>
        {
            var from = sign.Prize.ToCanvas(default);
            fight.Unpin(sign);
            if (TabOf(mimic.Image) is { } tab
                && layout.Footer.All().FirstOrDefault(node => node.Name == FooterUI.NameOf(tab)) is { } goal)
                _ = Drops.Prize(layout, new Icon(find.Icon ?? mimic.Image, sign.Prize.Width), from, goal);
        });
    }

    void OnTap(SKPoint point)
    {
        foreach (var (id, mimic) in mimics)
        {
            var body = fight.Find(mimic.Actor.Shift + new Vector3(0, .8f, 0));
            // Whoever presses where it has just slipped out meant it. Before it comes in, nobody can.
            if (mimic.IsTapped || !mimic.IsCalled || SKPoint.Distance(point, body) > Reach)
                continue;
            Open(id, mimic);
            return;
        }
    }

    void CallNext()
    {
        if (IsHeld || walking is not null || Frames.Current.Time < callsFrom)
            return;
        foreach (var (id, mimic) in mimics)
            if (!mimic.IsTapped && (pause == MimicPause.None || mimic.Clock > 0))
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
        mimic.Actor.Do(Act.Open, fight.Now);
        SE.Play(SEType.OpenBox);
        var place = mimic.StopInSight(fight, layout.IsPanelLow) + new Vector3(0, 1.1f, .3f);
        fight.Play(OpenSeconds, clock => Blows.AddHit(fight.Sparks, place, clock * 0.4f, Mimic.Gleam, 1.6f));
        fight.Hold(0.1f);
        LightFan.Open(fight, place, Mimic.Gleam, 9, OpenSeconds);
        Waves.Send(fight, place, 6, Mimic.Gleam);
        PartyLeaps.Cheer(fight);
        if (mimic.Image is "mimic_icon_gold" or "mimic_icon_bonus_gold")
            Drops.Gold(fight, place, 40);
        fight.After(OpenSeconds, () => Disappear(id));
        opened = mimic;
        onOpenStart.Emit(id);
    }

    /// <summary>The tab in which the player finds again what he may keep.</summary>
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
        fight.Play(Mimic.StaySeconds - past, clock =>
        {
            if (mimic.IsTapped || mimic.Walk != walk || mimics.GetValueOrDefault(id) != mimic)
                return;
            mimic.MoveOn(past + clock, fight, layout.IsPanelLow);
            if (!mimic.IsCalled && IsInSight(mimic))
                Call(id, mimic);
            if (clock >= Mimic.StaySeconds - past)
                Escape(id);
        });
    }

    bool IsInSight(Mimic mimic) => fight.Find(mimic.Actor.Shift).X is > Edge and < 1440 - Edge;

    /// <summary>Asks for a tap on the mimic. As long as it is there, nothing else is worth as much.</summary>
    void Call(EntityId id, Mimic mimic)
    {
        mimic.IsCalled = true;
        SE.Play(SEType.PopMimic);
        layout.Speech.Say(new("finger", Turns.Next("INGAME_Mimic_HINT", "InGame/MimicHint"))
        {
            Turn = Saying.Rank.Answer, Colour = Skin.Jade.Low, IsLasting = true,
            // On its way in it may be out of sight for a moment, when the panel moves.
            IsOver = () => mimic is { IsTapped: true } or { IsCalled: false }
                || (mimic.IsLeaving && !IsInSight(mimic)) || mimics.GetValueOrDefault(id) != mimic,
        });
    }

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
