namespace OSTREL.InGame;

/// <summary>A place for a passive skill, and what stands in it.</summary>
public sealed class AdventurerSkillUI : Row
{
    /// <param name="Id">0 for a free place.</param>
    /// <param name="Index">Its place among the adventurer's, from 1.</param>
    /// <param name="Locked">When the skill begins to work; empty when it does.</param>
    /// <param name="IsOverridden">This dungeon has changed its strength.</param>
    /// <param name="Potential">The sign of what can be drawn for this place; empty for none.</param>
    /// <param name="Shard">The kind of shard that such a draw takes.</param>
    /// <param name="Change">The words of the button that draws; without them there is none.</param>
    /// <param name="HasShard">The player could draw now.</param>
    /// <param name="Worth">What it does for the whole party once it works.</param>
    public sealed record Look(
        uint Id, uint Index, string Icon, string Name, string Effect, string Locked, bool IsOverridden,
        string Potential = "", string Shard = "", string ShardIcon = "", string Change = "", bool HasShard = false,
        Worth Worth = default);

    readonly Button change;

    public AdventurerSkillUI(Look look)
    {
        (Height, Gap) = (look.Worth.Benefit == Benefit.None ? 126 : 164, 16);
        var isAsleep = look.Locked.Length > 0;
        change = new(look.Change, look.HasShard ? Skin.Azure : Skin.Cream, look.ShardIcon, ButtonSize.Small)
        {
            Width = 290, Padding = (16, 6, 20, 18), Name = $"Change {look.Index}", IsVisible = look.Change.Length > 0,
            Opacity = look.HasShard ? 1 : 0.6f, // a press still says where shards come from
        };
        if (look is { Id: 0, HasShard: true } && !isAsleep)
            new AdviceLight().Rest(change);
        var potential = new Icon(look.Potential, 60) { IsVisible = change.IsVisible && look.Potential.Length > 0 };
        var takes = Localizer.GetStringFormat("ADVENTURER_SHEET_TAKES", look.Shard);
        potential.OnClick = () => Screen!.ShowTooltip(potential, new Tooltip("", takes));
        var effect = look is { Id: 0, Shard.Length: > 0 } ? takes : look.Effect;
        Children =
        [
            new Icon(look.Icon, 88) { Opacity = isAsleep ? 0.55f : 1 },
            new Column
            {
                Grow = 1, Shrink = 1,
                Children =
                [
                    new Label(look.Name, TextStyle.Body.Black) { Least = 34 },
                    new Label(effect, TextStyle.Small)
                    {
                        Colour = look.IsOverridden ? Skin.Good : isAsleep ? Skin.Text2 : null,
                        IsVisible = effect.Length > 0, Least = 28,
                    },
                    new WorthUI(look.Worth),
                ],
            },
            new Icon("dungeon_switch", 60) { IsVisible = look.IsOverridden },
            new Label(look.Locked, TextStyle.Small.Bold) { Colour = Skin.Text2, IsVisible = isAsleep },
            potential, change,
        ];
    }

    public Listenable<Unit> OnChange => change.ToListenable();
}
