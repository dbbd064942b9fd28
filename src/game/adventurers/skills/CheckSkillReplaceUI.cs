namespace OSTREL.InGame;

/// <summary>Asks before a shard is used or a skill forgotten: what it takes, and what is left.</summary>
public sealed class CheckSkillReplaceUI : Column
{
    /// <param name="Warning">What he should know before; mostly empty.</param>
    /// <param name="Shard">Its icon; empty where none is used.</param>
    /// <param name="Price">In UT; empty for nothing.</param>
    public sealed record Look(
        string Question, string Warning, string Shard, string Counts, string Price, bool IsPayable, string Answer);

    readonly Button cancel = new(Localizer.GetString("COMMON_Common_CANCEL"), Skin.Cream) { Name = "Not now" };
    readonly Button confirm = new("")
    {
        Name = "Yes", Reason = Localizer.GetString("INGAME_PopupMessage_UTMISSINGERROR"),
    };

    public CheckSkillReplaceUI() => Gap = 36;

    public Listenable<Unit> CancelListenable => cancel.ToListenable();
    public Listenable<Unit> ContentListenable => confirm.ToListenable();

    public void Show(Look look)
    {
        confirm.Text = look.Answer;
        confirm.IsEnabled = look.IsPayable;
        Children =
        [
            new Label(look.Question, TextStyle.Strong) { TextAlign = Align.Center, Lines = 3 },
            new Row
            {
                Gap = 14, Justify = Justify.Center, IsVisible = look.Warning.Length > 0,
                Children = [new Icon("lock", 56), new Label(look.Warning, TextStyle.Body) { Shrink = 1, Lines = 2 }],
            },
            new Row
            {
                Gap = 24, Justify = Justify.Center, Padding = (28, 20), Ground = Skin.Well,
                Children =
                [
                    new Icon(look.Shard, 96) { IsVisible = look.Shard.Length > 0 },
                    new Label(look.Counts, TextStyle.Strong) { IsVisible = look.Shard.Length > 0 },
                    new Icon("token_ut", 76) { IsVisible = look.Price.Length > 0, Margin = (30, 0, 0, 0) },
                    new Label(look.Price, TextStyle.Strong) { IsVisible = look.Price.Length > 0 },
                ],
            },
            new ButtonRow(cancel, confirm),
        ];
    }
}
