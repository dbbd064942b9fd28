using System.Numerics;

namespace OSTREL.InGame;

/// <summary>
/// The six fighters: they walk in, breathe, strike in their own way, and suffer what enemies do to them.
/// </summary>
public sealed class CharacterPictures : ICharacterViews
{
    /// <summary>
    /// A finger wakes a fighter from so far away on the canvas, which is about as far as to his neighbour.
    /// </summary>
    const float Reach = 260;

    /// <summary>
    /// A finger wakes all fighters who lie so near to it, and not only the nearest. On the small stage they lie so
    /// close together that the player would have to aim.
    /// </summary>
    const float Touch = 70;

    /// <summary>A finger that comes so near to somebody whom no tap wakes asks how he is.</summary>
    const float Body = 110;

    const float EntranceSeconds = 0.5f;

    /// <summary>
    /// A fighter who is sent away leaves the picture so much later: whoever relieves him is named only then.
    /// </summary>
    const float FarewellSeconds = 0.3f;

    /// <summary>For so long light rises around whoever has gained levels. More levels meanwhile add no more.</summary>
    const float SecondsOfGrowth = 0.8f;

    static readonly Vector3 Curse = new(.8f, .3f, 1), Welcome = new(1, .92f, .7f), Strength = new(1, .85f, .35f);

    sealed record Fighter(int Place, Actor Actor, SEType Sound)
    {
        public StatusMark? Mark { get; set; }

        /// <summary>What the blow on its way will do to him; 0 for none.</summary>
        public uint Coming { get; set; }

        /// <summary>Out for so short a time that a few taps bring him round.</summary>
        public bool IsDazed { get; set; }

        /// <summary>The player has woken him.</summary>
        public bool IsShaken { get; set; }

        public float HasGrownAt { get; set; } = float.NegativeInfinity;
    }

    readonly FightPicture fight;
    readonly EnemyPicture enemy;
    readonly Dictionary<EntityId, Fighter> fighters = [];
    readonly Emitter<Unit> onCure = new();
    readonly Emitter<EntityId> onWake = new();
    readonly Emitter<EntityId> onAsk = new();

    public CharacterPictures(FightPicture fight, EnemyPicture enemy, FightTaps taps)
    {
        (this.fight, this.enemy) = (fight, enemy);
        taps.OnPoint.Listen(Shake);
    }

    public Listenable<Unit> OnCure => onCure;
    public Listenable<EntityId> OnWake => onWake;
    public Listenable<EntityId> OnAsk => onAsk;

    public async Task Enter(EntityId id, int place, CharacterModelData.ModelData model, bool isNew)
    {
        var isRelief = fight.Battle.Heroes[place - 1] is { IsReady: true };
        var actor = fight.Battle.Hire(
            place - 1, CharacterModelData.GetLook(model), CharacterModelData.IsShiny(model));
        fighters[id] = new(place - 1, actor, AdventurerType.GetAttackSoundType(AdventurerType.GetJobType(model.Job)));
        if (!isRelief)
            actor.Shift = new(-7, 0, 0);
        await fight.Painted(() => actor.IsReady);
        if (isRelief)
        {
            Greet(actor);
            return;
        }
        if (isNew && !fight.IsCalm)
        {
            await NewcomerLeap.Play(fight, actor);
            return;
        }
        if (!ScreenManager.IsLoaded())
        {
            // Behind the curtain nobody would see him come in, only wait for it.
            actor.Shift = default;
            return;
        }
        actor.Do(Act.Trot, fight.Now);
        fight.Play(EntranceSeconds, clock =>
        {
            actor.Shift = new(-7 * (1 - clock / EntranceSeconds), 0, 0);
            if (clock >= EntranceSeconds)
                actor.Do(Act.Idle, fight.Now);
        });
        await Frames.Current.Delay(TimeSpan.FromSeconds(EntranceSeconds));
    }

    public void Leave(EntityId id)
    {
        if (!fighters.Remove(id, out var fighter))
            return;
        ShowStatus(fighter, 0);
        fight.After(FarewellSeconds, () =>
        {
            // Somebody else may have the place by now.
            if (fight.Battle.Heroes[fighter.Place] == fighter.Actor)
                fight.Battle.Dismiss(fighter.Place);
        });
    }

    public void Attack(EntityId id)
    {
        if (!fighters.TryGetValue(id, out var fighter))
            return;
        var untilHit = fighter.Actor.Attack == Act.Swing ? Blows.UntilHit : Blows.UntilDistantHit;
        // The blow lands when it counts.
        fighter.Actor.Do(fighter.Actor.Attack, fight.Now + InGameContents.ADVENTURER_ATTACK_ANIM_TIME - untilHit);
        SE.Play(fighter.Sound, InGameContents.ADVENTURER_ATTACK_ANIM_TIME);
        fight.After(InGameContents.ADVENTURER_ATTACK_ANIM_TIME, () => enemy.Flinch(push: 0.15f));
    }

    public void ShowStatus(EntityId id, uint statusId, bool isNews)
    {
        if (!fighters.TryGetValue(id, out var fighter))
            return;
        // The enemy may fall while his blow is still on its way.
        fighter.Coming = isNews ? statusId : 0;
        if (isNews)
            StrikeDown(fighter, statusId);
        else
            ShowStatus(fighter, statusId);
    }

    public void ShowRest(EntityId id, float seconds)
    {
        if (fighters.TryGetValue(id, out var fighter) && fighter.IsDazed)
            fighter.Mark!.ShowRest(seconds);
    }

    public void Grow(EntityId id)
    {
        if (!fighters.TryGetValue(id, out var fighter) || fighter.Actor is not { OutSince: null } actor
            || fight.Now - fighter.HasGrownAt < SecondsOfGrowth)
            return;
        fighter.HasGrownAt = fight.Now;
        PartyLeaps.Leap(fight, actor, 0.4f, 0.3f);
        fight.Play(SecondsOfGrowth, clock =>
        {
            var part = MathF.Min(1, clock / SecondsOfGrowth);
            actor.Flash = 0.4f * (1 - part);
            Motes.Gush(fight, actor.Home, part, Strength);
        });
    }

    public void Cheer() => PartyLeaps.Cheer(fight);

    /// <summary>Whoever lies under the finger or the sign that asks for it, or else next to it.</summary>
    void Shake(SKPoint point)
    {
        float WayToBody(Fighter fighter) =>
            SKPoint.Distance(point, fight.Find(fighter.Actor.Home + new Vector3(0, .6f, 0)));
        float WayTo(Fighter fighter) =>
            MathF.Min(WayToBody(fighter), SKPoint.Distance(point, fighter.Mark!.Middle));

        var near = fighters.Where(pair => pair.Value.IsDazed)
            .Select(pair => (Id: pair.Key, Fighter: pair.Value, Way: WayTo(pair.Value)))
            .Where(one => one.Way <= Reach).OrderBy(one => one.Way).ToArray();
        foreach (var (id, dazed, _) in near.TakeWhile((one, place) => place == 0 || one.Way <= Touch))
        {
            dazed.IsShaken = true;
            PartyLeaps.Leap(fight, dazed.Actor, 0.45f, 0.25f);
            Greet(dazed.Actor);
            dazed.Mark!.Swell();
            onWake.Emit(id);
        }
        if (near.Length > 0)
        {
            SE.Play(SEType.Select);
            return;
        }
        var asked = fighters.Where(pair => pair.Value.Mark is not null)
            .Select(pair => (Id: pair.Key, pair.Value.Mark, Way: WayToBody(pair.Value)))
            .Where(one => one.Way <= Body).OrderBy(one => one.Way).Take(1);
        foreach (var (id, mark, _) in asked)
        {
            mark!.Swell();
            onAsk.Emit(id);
        }
    }

    /// <summary>The blow flies over, throws them off their feet, and they stay on the floor.</summary>
    void StrikeDown(Fighter fighter, uint statusId)
    {
        var (actor, untilHit) = (fighter.Actor, enemy.Deliver());
        fight.After(untilHit, () =>
        {
            if (!fighters.ContainsValue(fighter) || fighter.Coming != statusId)
                return;
            ShowStatus(fighter, statusId);
            PartyLeaps.Leap(fight, actor, 0.5f, 0.3f);
        });
        fight.Play(untilHit + 1, clock =>
        {
            var since = clock - untilHit;
            Blows.AddBolt(fight.Sparks, EnemyPicture.Breast, actor.Home + new Vector3(.2f, 1, .5f), since, Curse);
            // Three flashes.
            actor.Flash = since < 0 ? 0 : 0.5f * MathF.Pow(MathF.Sin(since * 3 * MathF.PI), 2);
        });
    }

    /// <summary>
    /// Whom the player has woken jumps up, or nobody would know that the taps were enough. He shines while he is safe.
    /// </summary>
    void Thank(Actor actor)
    {
        SE.Play(SEType.LevelUpSuccess);
        PartyLeaps.Leap(fight, actor, 0.7f, 0.35f);
        Greet(actor);
        fight.Play((float)InGameBattleRunner.Breath.TotalSeconds, _ =>
        {
            if (actor.OutSince is null)
                Motes.Rise(fight, actor.Home, count: 5, Welcome, strength: 0.9f);
        });
    }

    /// <summary>A flash of light on whoever comes, or comes round.</summary>
    void Greet(Actor actor) => fight.Play(0.3f, clock => Blows.AddHit(
        fight.Sparks, actor.Home + new Vector3(.2f, 1, .5f), clock, Welcome, 1.6f));

    void ShowStatus(Fighter fighter, uint statusId)
    {
        if (fighter.Mark is { } before)
            fight.Unpin(before);
        var isWoken = fighter.IsShaken && statusId == 0;
        (fighter.Mark, fighter.IsDazed, fighter.IsShaken) = (null, false, false);
        fighter.Actor.OutSince = statusId == 0 ? null : fight.Now;
        if (isWoken)
            Thank(fighter.Actor);
        if (statusId == 0)
            return;
        // Who was just about to strike falls, too, or he would stand there under the sign of the fallen.
        if (fighter.Actor.Act == fighter.Actor.Attack)
            fighter.Actor.Do(Act.Idle, fight.Now);
        var status = MasterData.AdventurerStatuses.GetData(statusId);
        fighter.IsDazed = !Recovery.IsNeeded(status.Duration);
        var mark = fighter.Mark = new StatusMark(status.IconName, fighter.IsDazed ? null : onCure.Emit);
        fight.Pin(mark, () => fight.Battle.CrownOf(fighter.Actor, fight.Now), isLasting: true);
        _ = mark.Pop();
        if (fighter.IsDazed)
            mark.ShowRest(status.Duration);
    }
}
