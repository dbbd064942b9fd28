using OSTREL.InGame;
using static OSTREL.Town.MintContentsRunner;

namespace OSTREL.Town;

/// <summary>
/// What happens in every place of the town: it is painted, its keeper greets, and one can pay and leave.
/// </summary>
public sealed class TownHost(ITownPainter painter)
{
    public ITownPainter Painter => painter;

    /// <summary>For the command that binds the place's view.</summary>
    /// <param name="greeting">The label of what its keeper says.</param>
    public Command Welcome(TownPageUI page, ContentsType contents, string greeting)
    {
        TownDoors.Enter(contents);
        painter.Show(page.Place, TownPlaces.KeyOf(contents));
        page.Place.Say(GreetingOf(greeting));
        return Command.Batch(
            BindBalances(page.Balances),
            Dispatch.OnEvent(page.OnBack, _ => new TransitionContentsMessage(contents, ContentsType.Top)));
    }

    /// <summary>
    /// Each line of the text is a greeting of its own. Whoever comes again hears the next one, also after a new start.
    /// </summary>
    public static string GreetingOf(string label)
    {
        var (key, greetings) = ($"Greeting_{label}", Localizer.GetString(label).Split('\n'));
        var visits = Preferences.GetInt(key);
        Preferences.SetInt(key, (visits + 1) % greetings.Length);
        return greetings[visits % greetings.Length];
    }

    public static Command BindBalances(BalancesUI view) => Render.OnChanged(
        world => world.Entities.First<UserState>().Unwrap(user => (user.Ut, user.MATIC), default),
        (has, _, _) => view.Show(new((double)has.Ut, (double)has.MATIC)));
}
