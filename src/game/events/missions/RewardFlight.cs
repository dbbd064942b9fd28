namespace OSTREL.InGame;

/// <summary>A reward flies from its mission to the place where the player finds it later.</summary>
static class RewardFlight
{
    const float Seconds = 0.7f, Size = 150;

    public static void Start(Screen screen, Node from, string icon, EventRewardType reward)
    {
        if (!screen.HasMotion || screen.IsCalm || Find(screen, PlacesOf(reward)) is not { } goal)
            return;
        var (start, end) = (MiddleOf(from), MiddleOf(goal));
        var thing = new Icon(icon, Size) { Left = start.X - Size / 2, Top = start.Y - Size / 2, IsInert = true };
        screen.Place(thing);
        thing.Tween(Seconds, Ease.Linear, part =>
        {
            var way = Ease.In(part);
            thing.Shift = new((end.X - start.X) * way, (end.Y - start.Y) * way - 260 * Ease.Arch(part));
            thing.Scale = 1.15f - 0.65f * way;
            if (part < 1)
                return;
            thing.Parent?.Remove(thing);
            goal.Hop();
            goal.Sparkle();
        });
    }

    /// <summary>The names of nodes in the dungeon and in town. The first one that is there will do.</summary>
    static string[] PlacesOf(EventRewardType reward) => reward switch
    {
        EventRewardType.TokenUt or EventRewardType.TokenGt => ["Ut"],
        EventRewardType.Adventurer => [Text("INGAME_FooterUI_PARTY"), Text("MINT_CONTENTS_CANDIDATE_LIST_TITLE")],
        EventRewardType.Ap => [Text("INGAME_FooterUI_RELICS"), "Gate"],
        EventRewardType.SkillPoint => [Text("INGAME_FooterUI_PLAYER"), "Gate"],
        EventRewardType.Al => [Text("INGAME_FooterUI_SHOP"), Text("TOWN_SHOP")],
        EventRewardType.Box => ["Chests", Text("INGAME_FooterUI_PLAYER"), "Items"],
        _ => ["Items", Text("INGAME_FooterUI_PLAYER")],
    };

    static string Text(string label) => Localizer.GetString(label);

    static Node? Find(Screen screen, string[] names)
    {
        Node[] all = [.. screen.Content?.All().Where(node => !float.IsNaN(node.Bounds.Left)) ?? []];
        return names.Select(name => Array.Find(all, node => node.Name == name))
            .FirstOrDefault(node => node is not null);
    }

    static SKPoint MiddleOf(Node node) => node.ToCanvas(new(node.Size.Width / 2, node.Size.Height / 2));
}
