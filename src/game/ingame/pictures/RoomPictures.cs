namespace OSTREL.InGame;

/// <summary>The painted rooms, and the party's way from one to the next.</summary>
public sealed class RoomPictures(FightPicture fight) : IStageTransition
{
    const float WalkSeconds = 0.6f;

    /// <summary>While it opens, the party comes in.</summary>
    const float CurtainSeconds = 1;

    /// <summary>Whoever stands so far from the middle is out of the picture.</summary>
    const float Outside = 9;

    /// <summary>How long the first fight waits for its room to be painted, rather than begin in the dark.</summary>
    static readonly TimeSpan PatienceAtGate = TimeSpan.FromSeconds(8);

    bool isAway, hasBegun;

    public async Task SetStages(RoomsData? now, RoomsData? next)
    {
        var isFirst = !hasBegun;
        hasBegun = true;
        if (now is not null)
            Enter(now);
        Expect(next);
        if (now is not null)
            MeetRareGuests(now.FloorId);
        await fight.Painted(() => fight.Battle.IsRoomReady, isFirst ? PatienceAtGate : null);
        if (!isFirst && !isAway)
            Walk(CurtainSeconds, from: -Outside, to: 0);
    }

    public async Task AnimPlay(RoomsData? now, RoomsData? next)
    {
        if (now is not null)
        {
            Enter(now);
            ForAll(hero => hero.Do(Act.Trot, fight.Now));
            fight.Play(WalkSeconds, clock =>
            {
                fight.Battle.Passage = Ease.OutSine(clock / WalkSeconds);
                if (clock >= WalkSeconds)
                    ForAll(hero => hero.Do(Act.Idle, fight.Now));
            });
        }
        Expect(next);
        await Frames.Current.Delay(TimeSpan.FromSeconds(WalkSeconds));
    }

    public void Foresee(RoomsData? room)
    {
        if (room is not null)
            fight.Battle.Expect(StageArt.RoomModel(room.DesignId), room.Pattern);
    }

    /// <summary>They leave to the right and come back from the left: nobody walks backwards.</summary>
    public async Task MoveToPosition(bool isReturnPos)
    {
        if (isAway == isReturnPos)
            return;
        isAway = isReturnPos;
        Walk(WalkSeconds, from: isReturnPos ? 0 : -Outside, to: isReturnPos ? Outside : 0);
        if (fight.Battle.Monster is { } monster)
            fight.Play(WalkSeconds, clock =>
            {
                var way = clock / WalkSeconds;
                monster.Shift = new(Outside * (isReturnPos ? way : 1 - way), 0, 0);
            });
        await Frames.Current.Delay(TimeSpan.FromSeconds(WalkSeconds));
    }

    void Walk(float seconds, float from, float to)
    {
        ForAll(hero => hero.Do(Act.Trot, fight.Now));
        fight.Play(seconds, clock =>
        {
            ForAll(hero => hero.Shift = new(float.Lerp(from, to, clock / seconds), 0, 0));
            if (clock >= seconds && to == 0)
                ForAll(hero => hero.Do(Act.Idle, fight.Now));
        });
    }

    void Enter(RoomsData room)
    {
        fight.Battle.Enter(StageArt.RoomModel(room.DesignId), room.Pattern);
        MeetMonsters(room);
    }

    void Expect(RoomsData? room)
    {
        if (room is null)
            return;
        Foresee(room);
        MeetMonsters(room);
    }

    /// <summary>Whoever lives there is painted before the party comes to him.</summary>
    void MeetMonsters(RoomsData room)
    {
        if (!MasterData.MonsterGroup.GetAll().Any(group => group.FloorId == room.FloorId))
            return;
        foreach (var monster in MasterData.MonsterGroup.GetByFloor(room.FloorId).LivingIn(room.RoomNum))
            Meet(monster.Id);
        Meet(MasterData.MonsterGroup.BossOf(room));
    }

    /// <summary>Paints rare monsters ahead: nobody knows when they come, and the second time is quick.</summary>
    void MeetRareGuests(uint floorId)
    {
        foreach (var group in MasterData.MonsterGroup.GetAll())
            foreach (var monster in group.FloorId == floorId ? group.Monsters : [])
                if (monster.IsRare)
                    Meet(monster.Id);
    }

    void Meet(uint id)
    {
        if (MasterData.Monster.TryGetData(id, out var monster))
            fight.Battle.Meet(StageArt.MonsterModel(monster.Design));
    }

    void ForAll(Action<Actor> act)
    {
        foreach (var hero in fight.Battle.Heroes)
            if (hero is not null)
                act(hero);
    }
}
