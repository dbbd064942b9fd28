using OSTREL.InGame;
using static OSTREL.InGame.InGameBattleRunner;

namespace OSTREL.DEBUG;

/// <summary>How many enemies a strike would kill now.</summary>
[Tool("Splash damage", NeedsRun = true)]
public sealed class SplashDebugUI : Window
{
    readonly Label strike = new("Waiting for an enemy", TextStyle.Strong) { Lines = 2 };
    readonly Label killed = new("", TextStyle.Body) { Lines = 30 };
    SplashType type;

    public SplashDebugUI() : base("Splash damage")
    {
        Gap = 24;
        Body =
        [
            new TabBar(["Tap", "Mirror blade", "Adventurers"], isOnPaper: true) { OnChoose = SelectType },
            new Column { Gap = 12, Padding = (32, 24, 32, 40), Ground = Skin.Card, Children = [strike, killed] },
            new Button("Strike again") { OnClick = Strike },
        ];
    }

    public void Show(InGameSplashDebugRunner.SplashData data)
    {
        var (damage, hp, splash) = data;
        strike.Text = $"{Short(damage)} damage, the enemy has {Short(hp)}";
        killed.Text = damage < hp ? "It would survive."
            : damage == hp ? "It would fall, and nobody else."
            : string.Join('\n', Rooms(splash));
    }

    static IEnumerable<string> Rooms(SplashAttackState splash) =>
        from room in splash.KillEnemy.Keys.Union(splash.KillBoss)
        orderby (double)room
        select $"Room {room}: {splash.KillEnemy.GetValueOrDefault(room)} killed"
            + (splash.KillBoss.Contains(room) ? ", and the boss" : "");

    protected override void OnEnter() => Strike();

    void SelectType(int tab)
    {
        type = (SplashType)tab;
        Strike();
    }

    /// <summary>As soon as an enemy stands there.</summary>
    void Strike() => DebugRunner.Ask(world =>
    {
        var data = InGameSplashDebugRunner.GetSplashData(world, type);
        if (data.Hp > 0)
            Show(data);
        else if (Screen is not null)
            Strike();
    });

    static string Short(LargeNumber value) => LargeNumberExtra.ScientificNotation(value, 0);
}
