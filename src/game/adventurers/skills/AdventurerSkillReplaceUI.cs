namespace OSTREL.InGame;

/// <summary>One place for a passive skill: what stands there, and the shards that can change it.</summary>
public sealed class AdventurerSkillReplaceUI : Column
{
    /// <param name="Promise">What a shard brings him.</param>
    /// <param name="Warning">What the player should know before; mostly empty.</param>
    /// <param name="Missing">The shard for this place, for somebody who has none.</param>
    /// <param name="Action">What a shard does here.</param>
    /// <param name="Price">In UT, besides the shard; empty for nothing.</param>
    /// <param name="RemovePrice">Empty when there is nothing to forget.</param>
    public sealed record Look(
        AdventurerData Born, string Name, string Promise, string Warning, AdventurerSkillUI.Look Skill,
        IReadOnlyList<SkillShardCellUI.Look> Shards,
        (string Icon, string Name) Missing, string Action, string Price, bool IsPayable, string RemovePrice,
        bool IsRemovalPayable)
    {
        /// <summary>How good the present skill is: whoever has the best should know before he pays.</summary>
        public float? Quality { get; init; }
    }

    const int ShardsAtOnce = 5;

    readonly ThumbnailUI thumbnail = new(190);
    readonly Label name = new("", TextStyle.Title) { Least = 40 };
    readonly Label promise = new("", TextStyle.Body) { Colour = Skin.Slate, Lines = 3 };
    readonly Label warning = new("", TextStyle.Body) { Shrink = 1, Lines = 2 };
    readonly Row sleep;
    readonly Column place = new() { Gap = 8, Padding = (28, 12), Ground = Skin.Well };
    readonly Repeat<SkillShardCellUI> shards;
    readonly ScrollView list;
    readonly Column none = new();
    readonly Button remove = new(Localizer.GetString("CARE_FORGET"), Skin.Wine, size: ButtonSize.Large)
    {
        Name = "Forget",
    };
    readonly Button replace = new("", size: ButtonSize.Large) { Name = "Draw" };
    readonly ButtonRow buttons;
    readonly Emitter<uint> select = new();
    readonly Emitter<uint> hint = new();
    Look? shown;

    public AdventurerSkillReplaceUI()
    {
        Gap = 28;
        shards = new(NewRow, (row, index) => row.Show(shown!.Shards[index]))
        {
            RowHeight = SkillShardCellUI.RowHeight, LineGap = 0,
        };
        list = new(shards) { Inset = (8, 4) };
        remove.Reason = replace.Reason = Localizer.GetString("INGAME_PopupMessage_UTMISSINGERROR");
        sleep = new() { Gap = 14, Justify = Justify.Center, Children = [new Icon("lock", 56), warning] };
        Children =
        [
            new Row
            {
                Gap = 32,
                Children = [thumbnail, new Column { Grow = 1, Shrink = 1, Gap = 10, Children = [name, promise] }],
            },
            place, list, none, sleep, buttons = new(remove, replace),
        ];
    }

    /// <summary>The kind of shard that the player has chosen.</summary>
    public Listenable<uint> SelectToggleEvent => select;

    /// <summary>The player wants to know what is in this kind.</summary>
    public Listenable<uint> SelectHintButtonEvent => hint;
    public Listenable<Unit> RemoveListenable => remove.ToListenable();
    public Listenable<Unit> ReplaceListenable => replace.ToListenable();

    public void Show(Look look)
    {
        shown = look;
        thumbnail.Init(look.Born);
        (name.Text, promise.Text, warning.Text) = (look.Name, look.Promise, look.Warning);
        promise.IsVisible = look.Shards.Count > 0;
        sleep.IsVisible = look.Warning.Length > 0 && look.Shards.Count > 0;
        place.Children = [new AdventurerSkillUI(look.Skill), new SkillQualityUI(look.Quality)];
        shards.Count = look.Shards.Count;
        // Nobody shall pay for forgetting a skill that nothing can replace.
        (list.IsVisible, buttons.IsVisible, none.IsVisible) = (shards.Count > 0, shards.Count > 0, shards.Count == 0);
        none.Children =
        [
            new EmptyState(
                look.Missing.Icon, Localizer.GetStringFormat("CARE_NO_SHARD", look.Missing.Name),
                Localizer.GetString("CARE_SHARDS_FROM")),
        ];
        list.Height = Math.Min(look.Shards.Count, ShardsAtOnce) * SkillShardCellUI.RowHeight + 8;
        shards.Refresh();
        (replace.Text, replace.IsEnabled) = (look.Action, look.IsPayable);
        // A free place takes the shard alone.
        if (look.Price.Length > 0)
            replace.ShowPrice("token_ut", look.Price);
        else
            replace.ShowPrice(look.Shards.FirstOrDefault(shard => shard.IsChosen).Icon ?? "", "1");
        (remove.IsVisible, remove.IsEnabled) = (look.RemovePrice.Length > 0, look.IsRemovalPayable);
        remove.ShowPrice("token_ut", look.RemovePrice);
    }

    SkillShardCellUI NewRow()
    {
        var row = new SkillShardCellUI();
        row.OnClick = () => select.Emit(shown!.Shards[shards.EntryOf(row)].ItemId);
        row.OnHint.Listen(_ => hint.Emit(shown!.Shards[shards.EntryOf(row)].ItemId));
        return row;
    }
}
