using OSTREL.Api;

namespace OSTREL.Server;

/// <summary>Tokens on their way between the game and a wallet.</summary>
public sealed class WalletEndpoints : IEndpoints
{
    public void Map(Routes routes)
    {
        // Each transaction ends within its own call, so nothing is ever left over.
        routes.Map(ApiTable.BCGTransactionResolve, _ => new BCGTransactionResolveResponse());
    }
}
