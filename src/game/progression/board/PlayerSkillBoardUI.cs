namespace OSTREL.InGame;

/// <summary>
/// The way to the skill board, with the points that wait to be spent. Whoever puts it into a tab keeps it alive with
/// <see cref="InGameSkillBoardRunner.Bind"/>.
/// </summary>
public sealed class PlayerSkillBoardUI : Overlay
{
    readonly Tile tile = new("skill_point", Localizer.GetString("INGAME_SkillBoardUI_TITLE")) { Name = "Skill board" };

    public PlayerSkillBoardUI() => (Grow, Children) = (1, [tile]);

    public Listenable<Unit> OnOpenClick => tile.ToListenable();

    public void SetSkillPointValue(int unallocated, int total) => tile.Amount =
        total > 0 ? $"{unallocated}/{total}" : Localizer.GetString("INGAME_SkillBoardUI_NOPOINTS");

    /// <summary>The points last for another room. The player may just as well save them.</summary>
    public bool CanFurnish { set => tile.News = value ? Badge.AtLeisure : 0; }
}
