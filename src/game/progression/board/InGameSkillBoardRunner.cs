using Loomwork;
using OSTREL.Database;
using OSTREL.Database.Master;

namespace OSTREL.InGame;

/// <summary>The guild house below the town: each room is furnished with skill points and helps in every run.</summary>
public sealed partial class InGameSkillBoardRunner
{
    /// <summary>Keeps the entrance in the player tab current and hears its button.</summary>
    public static Command Bind(PlayerSkillBoardUI view) => Command.Batch(
        Render.OnChanged(
            world => world.Entities.First<PlayerState>().Unwrap(player => player.SkillPoint, 0),
            (free, _, _) => view.SetSkillPointValue(free, free + SpentPoints())),
        Dispatch.OnEvent(view.OnOpenClick, _ => new OpenMsg()));

    /// <summary>The points that lie on the board.</summary>
    static int SpentPoints() => PlayerData.UserDungeonSkillBoards.GetAll()
        .Sum(cell => MasterData.SkillBoardLevels.GetLevelTotalCost(cell.SkillboardId, cell.Level));
}
