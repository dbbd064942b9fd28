using Engine;
using OSTREL.Database.Master;
using OSTREL.Localization;

namespace OSTREL.InGame;

/// <summary>A reward flies from its mission to the place where the player finds it later.</summary>
static class RewardFlight
{
    const float Seconds = 0.7f, Size = 150;

    public static void Start(Screen screen, Node? from, string icon, EventRewardType reward)
    {
        if (from is null || !screen.HasMotion || screen.IsCalm || Find(screen, PlaceOf(reward)) is not { } goal)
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

    /// <summary>The name of a node.</summary>
    static string PlaceOf(EventRewardType reward) => reward switch
    {
        EventRewardType.TokenUt or EventRewardType.TokenGt => "Ut",
        EventRewardType.Adventurer => Localizer.GetString("INGAME_FooterUI_PARTY"),
        EventRewardType.Ap => Localizer.GetString("INGAME_FooterUI_RELICS"),
        EventRewardType.Al => Localizer.GetString("INGAME_FooterUI_SHOP"),
        _ => Localizer.GetString("INGAME_FooterUI_PLAYER"),
    };

    static Node? Find(Screen screen, string name) =>
        screen.Content?.All().FirstOrDefault(node => node.Name == name && !float.IsNaN(node.Bounds.Left));

    static SKPoint MiddleOf(Node node) => node.ToCanvas(new(node.Size.Width / 2, node.Size.Height / 2));
}
