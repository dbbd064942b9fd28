namespace OSTREL.InGame;

/// <summary>
/// What the next press would buy. It is worked out when somebody asks: the button to show it, the handler to sell it. So
/// no price is kept, sent or trusted.
/// </summary>
/// <param name="Levels">0 when there is nothing more to have.</param>
public readonly record struct GoldPurchase(LargeNumber Cost, uint Levels)
{
    public bool IsPayable(PlayerState player) => Levels > 0 && player.Coin.Value >= Cost;

    public void Pay(World world, CoinChangeReason reason)
    {
        var cost = Cost;
        world.Entities.InspectFirst<PlayerState>(
            (ref player) => player.Coin = player.Coin.WithSubtracted(cost, reason));
    }
}
