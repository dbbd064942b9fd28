namespace OSTREL.InGame;

/// <summary>A bottle that fills the guild master's magic points.</summary>
public sealed class MpRecoveryUI : Column
{
    readonly ItemPicture bottle = new("potion_mp", rarity: 1);
    readonly Button use = new(Localizer.GetString("INGAME_Common_USE"), size: ButtonSize.Large);

    public MpRecoveryUI(string item)
    {
        Gap = 40;
        Children =
        [
            new Row
            {
                Gap = 36,
                Children =
                [
                    bottle,
                    new Column
                    {
                        Grow = 1, Gap = 8,
                        Children =
                        [
                            new Label(item, TextStyle.Head),
                            new Label(Localizer.GetString("INGAME_MpRecoveryUI_TEXT"), TextStyle.Body)
                            {
                                Colour = Skin.Text2, Lines = 3,
                            },
                        ],
                    },
                ],
            },
            MpStatusUI, use,
        ];
    }

    public MpStatusUI MpStatusUI { get; } = new(isOnPaper: true);
    public Listenable<Unit> MpRecoveryEventListenable => use.ToListenable();

    public void Show(int bottles, bool isFull)
    {
        bottle.Count = $"×{bottles}";
        use.IsEnabled = bottles > 0 && !isFull;
        use.Reason = Localizer.GetString(
            isFull ? "INGAME_MpRecoveryUI_FULL" : "INGAME_PlayerInfoUI_NOPOTION");
    }
}
