namespace OSTREL.InGame;

public sealed partial class InGameStageRunner
{
    /// <summary>The run as the world holds it now.</summary>
    public static UpdateDungeonRequest GetUpdateDungeonRequest(ReadOnlyWorld world)
    {
        var entities = world.Entities;
        var request = new UpdateDungeonRequest
        {
            PlayerLevel = "",
            CurrentEnemyNum = Run.Of(entities).Room.AllNowEnemyCount,
            UserDungeonPartySlots =
            [
                .. entities.ToList<InGamePartyRunner.SlotState, InGamePartyRunner.SlotState>(slot => slot)
                    .Where(slot => slot is { IsUnlock: true, IsEnbale: true })
                    .Select(slot => new UpdateDungeonRequest.PartySlot
                    {
                        Id = slot.UserTableId, Level = $"{slot.Level}",
                    }),
            ],
            UserDungeonActiveSkills =
            [
                .. entities.ToList<PlayerActiveSkillState, PlayerActiveSkillState>(skill => skill)
                    .Where(skill => skill.Level > 0)
                    .Select(skill => new UpdateDungeonRequest.ActiveSkill
                    {
                        Id = skill.SkillId, Level = $"{skill.Level}",
                    }),
            ],
            Adventurers = entities.First<InGameEnemyRunner.UpdateDungeonStatusAdventurerState>()
                .Unwrap(state => state.Adventurers.ToArray(), []),
            Tasks = entities.First<UpdateDungeonTaskState>().Unwrap(
                state => state.TaskSet.TaskList.Distinct().Select(task => task.ToTaskString()).ToArray(), []),
            TutorialId = entities.First<TutorialRunner.TutorialProgressState>().Unwrap(progress => progress.NextId, 0u),
        };
        entities.FirstEntity<PlayerState>().Inspect<PlayerState, MpState>((player, mp) =>
        {
            request.PlayerLevel = $"{player.Level}";
            request.Gold = $"{LargeNumber.Floor(player.Coin.Value)}";
            request.Mp = (int)mp.Mp;
        });
        return request;
    }

    /// <summary>
    /// Fails when the scene is over. By then the next one may have entered the dungeon, and would answer for this one.
    /// </summary>
    internal static Task<ApiResult> Report(string callerName, ReadOnlyWorld world, CancellationToken cancel) =>
        world.HasEnded
            ? Task.FromResult<ApiResult>(default)
            : ApiList.UpdateDungeon(callerName, Run.Of(world).Id, GetUpdateDungeonRequest(world), cancel);
}
