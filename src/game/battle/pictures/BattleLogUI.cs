namespace OSTREL.InGame;

/// <summary>
/// Who has hit, and how hard: the last six, and below them the player himself for as long as he strikes. They stand
/// above the low panel. When it rises it slides over them.
/// </summary>
public sealed class BattleLogUI : IBattleLog
{
    const int Most = 6;
    const float LineSeconds = 3;

    /// <summary>A chest whose feet are left of it walks behind the lines.</summary>
    const float ChestEdge = 660;

    const float Foot = 108, FootOverHand = 190;

    readonly FightPicture fight;
    readonly InGameLayout layout;
    readonly Column party = new();
    readonly LogLine own = new();
    readonly Column lines;
    readonly Dictionary<LogLine, Motion> stays = [];
    bool isAside;

    public BattleLogUI(FightPicture fight, InGameLayout layout)
    {
        (this.fight, this.layout) = (fight, layout);
        lines = new() { Left = 32, Bottom = Foot, IsInert = true, Children = [party] };
        layout.Fight.Add(new Overlay { Left = 0, Top = 0, Height = InGameLayout.LowEdge, Children = [lines] });
    }

    public void Add(uint id, LargeNumber damage)
    {
        if (!layout.IsPanelLow || !InGameCharacterRunner.FindAdventurer(id, out _, out var adventurer))
            return;
        MakeRoom();
        var born = adventurer.Adventurer!;
        var line = party.Children.Count < Most ? new() : (LogLine)party.Children[0];
        line.Show(Math.Max(born.GetRarityIndex - 1, 0), adventurer.Name, Numbers.Short(damage.Shown));
        var stay = Keep(line, party);
        _ = ShowHead(line, stay, CharacterModelData.GetIcon(new(born), CancellationToken.None));
    }

    public void AddOwn(string name, LargeNumber damage)
    {
        if (!layout.IsPanelLow)
            return;
        MakeRoom();
        own.ShowOwn(name, Numbers.Short(damage.Shown));
        Keep(own, lines);
    }

    void MakeRoom()
    {
        lines.Bottom = layout.IsHandleShown ? FootOverHand : Foot;
        GiveWay();
    }

    Motion Keep(LogLine line, Column column)
    {
        column.Add(line);
        var stay = stays[line] = line.Tween(LineSeconds, Ease.Linear, _ => { });
        _ = Leave(line, stay);
        return stay;
    }

    /// <summary>
    /// To a chest on its way: the player wants to see and tap it. Blows come often enough to notice it.
    /// </summary>
    void GiveWay()
    {
        var hasChest = fight.Battle.Guests.Any(chest => fight.Find(chest.Shift).X < ChestEdge);
        if (isAside == hasChest)
            return;
        isAside = hasChest;
        _ = lines.FadeTo(isAside ? 0 : 1, 0.2f);
    }

    /// <summary>It may still have to be painted.</summary>
    async Task ShowHead(LogLine line, Motion stay, Task<SKImage> icon)
    {
        if (!icon.IsCompleted)
            line.Head = null;
        var head = await icon;
        if (stays.GetValueOrDefault(line) == stay)
            line.Head = head;
    }

    /// <summary>Unless it has been used for a later hit.</summary>
    async Task Leave(LogLine line, Motion stay)
    {
        await stay;
        if (stays.GetValueOrDefault(line) != stay)
            return;
        stays.Remove(line);
        line.Parent?.Remove(line);
    }
}
