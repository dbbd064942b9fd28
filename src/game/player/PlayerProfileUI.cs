namespace OSTREL.InGame;

/// <summary>The guild master's name, and the number by which others find him.</summary>
public sealed class PlayerProfileUI : Column
{
    readonly Label name = new("", TextStyle.Title) { Least = 44, Shrink = 1 };
    readonly Label id = new("", TextStyle.Caption);
    readonly Button edit = new("", Skin.Azure, "pencil", ButtonSize.Small) { Name = "Rename" };
    readonly Button copy = new("", Skin.Azure, "copy", ButtonSize.Small) { Name = "Copy" };

    public PlayerProfileUI()
    {
        (Gap, Align) = (36, Align.Stretch);
        Children =
        [
            new ItemPicture("emblem", rarity: 3, size: 260) { Self = Align.Center },
            new Row { Gap = 24, Justify = Justify.Center, Children = [name, edit] },
            new Row
            {
                Height = 140, Gap = 16, Padding = (36, 0, 16, 0), Ground = Skin.Well,
                Children =
                [
                    new Column
                    {
                        Grow = 1, Gap = 4,
                        Children =
                        [
                            new Label(Localizer.GetString("INGAME_PlayerProfileUI_ID"), TextStyle.Small)
                            {
                                Colour = Skin.Text2,
                            },
                            id,
                        ],
                    },
                    copy,
                ],
            },
        ];
    }

    public Listenable<Unit> OnEditClick => edit.ToListenable();
    public Listenable<Unit> OnCopyButtonClick => copy.ToListenable();

    public void Show(string playerName, string playerId) => (name.Text, id.Text) = (playerName, $"#{playerId}");
}
