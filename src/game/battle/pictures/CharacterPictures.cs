using System.Numerics;

namespace OSTREL.InGame;

/// <summary>
/// The six fighters: they walk in, breathe, strike in their own way, and suffer what enemies do to them.
/// </summary>
public sealed class CharacterPictures(FightPicture fight, EnemyPicture enemy) : ICharacterViews
{
    const float EntranceSeconds = 0.5f;

    /// <summary>Whoever relieves a fighter is named a moment after that one has been sent away.</summary>
    const float FarewellSeconds = 0.3f;

    static readonly Vector3 Curse = new(.8f, .3f, 1), Welcome = new(1, .92f, .7f);

    sealed record Fighter(int Place, Actor Actor, SEType Sound)
    {
        public Icon? Status { get; set; }
    }

    readonly Dictionary<EntityId, Fighter> fighters = [];

    public async Task Enter(EntityId id, int place, CharacterModelData.ModelData model)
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
        ShowStatus(fighter, statusId);
        if (!isNews)
            return;
        var actor = fighter.Actor;
        actor.Do(Act.Hurt, fight.Now);
        var place = actor.Home + new Vector3(.2f, 1, .5f);
        fight.Play(1, clock =>
        {
            // Three flashes.
            actor.Flash = 0.5f * MathF.Pow(MathF.Sin(clock * 3 * MathF.PI), 2);
            Blows.AddHit(fight.Sparks, place, clock, Curse, 1.3f);
        });
    }

    /// <summary>A flash of light where one has taken the other's place.</summary>
    void Greet(Actor actor) => fight.Play(0.3f, clock => Blows.AddHit(
        fight.Sparks, actor.Home + new Vector3(.2f, 1, .5f), clock, Welcome, 1.6f));

    void ShowStatus(Fighter fighter, uint statusId)
    {
        if (fighter.Status is { } before)
            fight.Unpin(before);
        fighter.Status = null;
        if (statusId == 0)
            return;
        var key = MasterData.AdventurerStatuses.TryGetData(statusId, out var status)
            ? status.IconName
            : $"Icon_State_0{statusId}";
        var icon = fighter.Status = new(key, 84) { IsInert = true };
        fight.Pin(icon, () => fighter.Actor.Home + new Vector3(.1f, 2.35f, 0), isLasting: true);
        _ = icon.Pop();
    }
}
