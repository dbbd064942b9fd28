namespace OSTREL.InGame;

/// <summary>Hearts: what the player wants to find again. The server counts them for the sellers.</summary>
public sealed partial class MarketTabInfoRunner
{
    static Updater FavouriteUpdater() => Updater.CaseOf<ClickedFavoriteMessage>(OnClickedFavorite);

    /// <summary>The heart changes when the server has agreed, so that it never has to change back.</summary>
    static Command OnClickedFavorite(World world, ClickedFavoriteMessage message) =>
        Dispatch.FromTask(async (_, cancel) =>
        {
            using var mask = ApiMask.On();
            var (hearts, id) = (PlayerData.UserFavoriteMarketProducts, message.Offer.Id);
            await (hearts.GetAll().FirstOrDefault(heart => heart.MarketProductId == id) is { } own
                ? ApiList.DeleteFavoriteMarketProduct(cancel, own.Id, Command.None)
                : ApiList.CreateFavoriteMarketProduct(cancel, id, Command.None));
            await hearts.SyncFromServer(cancel);
            return await ReadAgain(message.Offer, cancel);
        });
}
