namespace OSTREL.InGame;

/// <summary>
/// What the next press would buy. It is worked out when somebody asks: the button to show it, the handler to sell it.
/// So no price is kept, sent or trusted.
/// </summary>
/// <param name="Levels">0 when there is nothing more to have.</param>
public readonly record struct GoldPurchase(LargeNumber Cost, uint Levels)
{
    /// <summary>Until the buttons show the next price: of two presses in one frame only the first one counts.</summary>
    public record struct State(bool IsBuying) : IState;

    /// <summary>Gold has bought something.</summary>
    public readonly record struct BoughtMessage : IMessage;

    public static Updater GetUpdater() => Updater.Batch(
        Updater.CaseOf<InGameRunner.InitMessage>((world, _) =>
        {
            world.CreateEntity(new State());
            return Command.None;
        }),
        Updater.CaseOf<BoughtMessage>((world, _) =>
        {
            world.Entities.InspectFirst<State>((ref state) => state.IsBuying = false);
            return Command.None;
        }));

    public bool IsPayable(PlayerState player) => Levels > 0 && player.Coin.Value >= Cost;

    /// <summary>The player has at once what he pays for, and the server hears of it.</summary>
    /// <param name="apply">Gives it to him.</param>
    /// <returns>Nothing when it cannot be had now.</returns>
    public Command Buy(World world, CoinChangeReason reason, string callerName, Func<Command> apply)
    {
        if (!IsPayable(Run.Of(world).Player) || world.Entities.First<State>().WithDefault(default).IsBuying)
            return Command.None;
        world.Entities.InspectFirst<State>((ref state) => state.IsBuying = true);
        Pay(world, reason);
        var applied = apply();
        RunReport.Soon(world, callerName);
        return Command.Batch(applied, Dispatch.Just<BoughtMessage>());
    }

    public void Pay(World world, CoinChangeReason reason)
    {
        var cost = Cost;
        world.Entities.InspectFirst<PlayerState>(
            (ref player) => player.Coin = player.Coin.WithSubtracted(cost, reason));
    }
}
