namespace OSTREL.InGame;

/// <summary>The guild master's name, and the number by which others find him.</summary>
public sealed class PlayerProfileUI : Column
{
    readonly Label name = new("", TextStyle.Title) { Least = 44, Shrink = 1 };
    readonly CodeUI id = new("INGAME_PlayerProfileUI_ID");
    readonly Button edit = new("", Skin.Azure, "pencil", ButtonSize.Small) { Name = "Rename" };

    public PlayerProfileUI()
    {
        (Gap, Align) = (36, Align.Stretch);
        Children =
        [
            new ItemPicture("emblem", rarity: 3, size: 260) { Self = Align.Center },
            new Row { Gap = 24, Justify = Justify.Center, Children = [name, edit] },
            id,
        ];
    }

    public Listenable<Unit> OnEditClick => edit.ToListenable();
    public Listenable<Unit> OnCopyButtonClick => id.OnCopy;

    public void Show(string playerName, string playerId) => (name.Text, id.Code) = (playerName, $"#{playerId}");
}
