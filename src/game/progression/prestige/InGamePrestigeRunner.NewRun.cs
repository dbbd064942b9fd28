namespace OSTREL.InGame;

public sealed partial class InGamePrestigeRunner
{
    /// <summary>
    /// What gold has bought stays below. The effects of adventurers come back when the next party is worked out; those
    /// of relics and the skill board have never gone.
    /// </summary>
    static void StartOver(World world, PlayerPrestigeResponse reply)
    {
        var run = reply.UserDungeon;
        var entities = world.Entities;
        Preferences.SetInt(InGameContents.GetPrestigeHasShownNewRecordOutKey(run.DungeonId), 0);
        entities.InspectFirst<PlayerState>((ref player) =>
        {
            (player.Level, player.Atk) = (1, 1);
            player.Coin = player.Coin.WithNewValue(LargeNumberExtra.Parse(run.Gold), CoinChangeReason.Prestige);
            (player.Ap, player.ElevatorKey, player.SkillPoint) = (
                LargeNumberExtra.Parse(run.Ap), run.ElevatorKey, run.SkillPoint);
        });
        entities.InspectFirst<UserState>((ref user) => user.Ut += LargeNumberExtra.Parse(reply.AddUtToken));
        entities.ForEach<FloorInfoState, RoomInfoState>((ref floor, ref room) =>
        {
            floor.UpdatePreStigeFloor(run);
            room.UpdatePreStigeRoom(run);
        });
        entities.InspectFirst<PlayerBuffState>((ref buff) =>
            buff.Teleport = buff.Teleport with { AppearTeleporter = run.AppearTeleporterInCurrentRoom });
        ForgetSkills(world);
        ForgetFight(entities);
    }

    static void ForgetSkills(World world)
    {
        var (entities, rules) = (world.Entities, Rules.Of(world).WithParty([], dungeon: 0));
        world.Set(rules);
        entities.ForEach<PlayerActiveSkillState>((ref skill) => skill.Level = 0);
        entities.ForEach<PlayerInfoUIRunner.ActiveSkillState>((ref skill) => skill.ActiveDuration = 0);
        entities.InspectFirst<MpState>((ref mp) =>
        {
            mp.ResetMPState();
            mp.UpdateMaxMP(rules, 0);
        });
        if (InGameBattleRunner.IsAnyHaveStatusEffect(world))
            InGameBattleRunner.ClearStatusEffect(world, null);
    }

    static void ForgetFight(EntityCollection entities)
    {
        entities.InspectFirst<InGameBattleRunner.State>((ref battle) => battle.BossBattlePossible = false);
        entities.InspectFirst<InGameStageRunner.AdvanceState>((ref evidence) => evidence.AllReset());
        entities.InspectFirst<InGameStageRunner.BossFailedCountState>((ref record) => record.Reset());
        entities.InspectFirst<SplashAttackState>((ref splash) => splash.EndSplashAttack());
    }

    /// <summary>Takes over the slots as the server has set them back. Returns who has to leave the fight.</summary>
    static List<uint> PrestigeCharacter(World world)
    {
        var leaving = new List<uint>();
        var rows = PlayerData.UserDungeonPartySlots.GetAll().ToDictionary(row => row.SlotId);
        world.Entities.ForEach<InGamePartyRunner.SlotState>((ref slot) =>
        {
            if (!rows.TryGetValue(slot.Order, out var row))
                return;
            (slot.Level, slot.IsEnbale) = (LargeNumberExtra.Parse(row.Level), row.Enable);
            if (!row.Enable && slot.UserDungeonAdventurerId is not 0 and var id && !leaving.Contains(id))
                leaving.Add(id);
        });
        return leaving;
    }
}
