namespace OSTREL.InGame;

/// <summary>
/// Who strikes, and how hard: the player himself and the six whom he sees, each in a place of his own. They stand
/// between the fighters' feet and the low panel. When it rises it slides over them.
/// </summary>
public sealed class BattleLogUI : IBattleLog
{
    const int Most = 6;

    /// <summary>
    /// A friend's line pales when he has not struck for so many seconds. It stays in its place, for nobody could read
    /// lines that move, and a gap would look like a fault.
    /// </summary>
    const float LineSeconds = 20;

    const float Pale = 0.45f;

    /// <summary>A chest whose feet are left of this place on the canvas stands behind the lines, or soon will.</summary>
    const float ChestEdge = 1480;

    const float Foot = 96, FootOverHand = 178, Between = 16;

    readonly FightPicture fight;
    readonly InGameLayout layout;
    readonly LogLine[] party = [.. Enumerable.Range(0, Most).Select(_ => new LogLine { IsVisible = false })];
    readonly LogLine own = new() { IsVisible = false };
    readonly Label heading = new(Localizer.GetString("INGAME_BattleLog_TITLE"), TextStyle.Caption)
    {
        Colour = Skin.Mist, Width = LogLine.Wide, Padding = (10, 0, 0, 0),
    };
    readonly Row lines;
    readonly Dictionary<Node, Motion> stays = [];
    readonly Dictionary<LogLine, LargeNumber> blows = [];
    bool isAside, isOld;

    public BattleLogUI(FightPicture fight, InGameLayout layout)
    {
        (this.fight, this.layout) = (fight, layout);
        lines = new()
        {
            Left = 24, Bottom = Foot, Padding = 8, Gap = Between, LineGap = 2, Wraps = true, IsInert = true,
            IsVisible = false, Ground = Skin.Plain(Skin.Deep.WithAlpha(110), 28),
            Children = [heading, own, .. party],
        };
        layout.Fight.Add(new Overlay { Left = 0, Top = 0, Height = InGameLayout.LowEdge, Children = [lines] });
    }

    public void Add(uint id, LargeNumber damage)
    {
        if (!IsSeen() || !InGameCharacterRunner.FindAdventurer(id, out _, out var adventurer)
            || LineOf(id) is not { } line)
            return;
        MakeRoom();
        var born = adventurer.Adventurer!;
        line.Show(Math.Max(born.GetRarityIndex - 1, 0), adventurer.Name, Numbers.Short(damage.Shown));
        var stay = Keep(line, damage);
        // One friend and the player himself need no second column, and a whole party has a third: a fourth line would
        // lie on the feet of whoever fights in front.
        var columns = party.Count(one => one.IsVisible) switch { > 4 => 3, > 1 => 2, _ => 1 };
        lines.Width = columns * (LogLine.Wide + Between);
        _ = ShowHead(line, stay, CharacterModelData.GetIcon(new(born), CancellationToken.None));
    }

    public void AddOwn(string name, LargeNumber damage)
    {
        if (!IsSeen())
            return;
        MakeRoom();
        own.ShowOwn(name, Numbers.Short(damage.Shown));
        Keep(own, damage);
    }

    public void Clear()
    {
        foreach (var line in party)
            Forget(line);
    }

    void Forget(LogLine line)
    {
        stays.GetValueOrDefault(line)?.Stop();
        (line.IsVisible, line.Opacity) = (false, 1);
        blows.Remove(line);
    }

    /// <summary>While the panel hid the lines, everybody may have changed, and strike much harder.</summary>
    bool IsSeen()
    {
        isOld |= !layout.IsPanelLow;
        if (!layout.IsPanelLow)
            return false;
        if (isOld)
        {
            Clear();
            Forget(own);
        }
        isOld = false;
        return true;
    }

    /// <summary>Everybody has the place that he has in the party, and is found there in each fight.</summary>
    LogLine? LineOf(uint id) => PartyPlace.Of(id) is { } place ? party[place.InParty - 1] : null;

    void MakeRoom() => lines.Bottom = layout.IsHandleShown ? FootOverHand : Foot;

    Motion Keep(LogLine line, LargeNumber damage)
    {
        blows[line] = damage;
        var hardest = blows.Values.Max();
        foreach (var (other, blow) in blows)
            other.Share = (float)(double)(blow / hardest);
        Stay(lines, isShown =>
        {
            lines.IsVisible = isShown;
            GiveWay();
        });
        line.IsVisible = true;
        return Stay(line, isRecent =>
        {
            // The player's last blow is still his last.
            var isFresh = isRecent || line == own;
            line.Opacity = isFresh ? 1 : Pale;
            if (!isFresh)
                blows.Remove(line);
        });
    }

    Motion Stay(Node node, Action<bool> show)
    {
        stays.GetValueOrDefault(node)?.Stop();
        return stays[node] = node.Tween(LineSeconds, Ease.Linear, part => show(part < 1));
    }

    /// <summary>
    /// The lines make way for a chest, which the player wants to see and tap. One may come while nobody strikes.
    /// </summary>
    void GiveWay()
    {
        // A boss who leaps away unbeaten is a guest, too, and passes high above the lines.
        var hasChest = fight.Battle.Guests.Any(
            guest => guest.Home != Battle.MonsterPlace && fight.Find(guest.Shift).X < ChestEdge);
        if (isAside == hasChest)
            return;
        isAside = hasChest;
        _ = lines.FadeTo(isAside ? 0 : 1, 0.2f);
    }

    /// <summary>The head may still have to be painted.</summary>
    async Task ShowHead(LogLine line, Motion stay, Task<SKImage> icon)
    {
        if (!icon.IsCompleted)
            line.Head = null;
        var head = await icon;
        if (stays.GetValueOrDefault(line) == stay)
            line.Head = head;
    }
}
