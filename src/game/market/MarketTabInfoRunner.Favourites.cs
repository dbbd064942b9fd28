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
            var (hearts, id) = (PlayerData.UserFavoriteMarketProducts, message.Id);
            var own = hearts.GetAll().FirstOrDefault(heart => heart.MarketProductId == id);
            if (own is null)
                await ApiList.CreateFavoriteMarketProduct(cancel, id, Refresh(id));
            else
                await ApiList.DeleteFavoriteMarketProduct(cancel, own.Id, Refresh(id));
            await hearts.SyncFromServer(cancel);
            var result = await ApiList.GetMarketProductIds(
                cancel, 1, new MarketProductIdsFilter { Ids = [id] }.ToBase64String(),
                MarketProductOrderBy.GetDefaultData().ToBase64String(), excludeSoldOut: false);
            return new UpdatedMerchandiseMessage(
                id, (result.Response as GetMarketProductResponse)?.MarketProductDatas.FirstOrDefault());
        });
}
