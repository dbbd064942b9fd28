namespace OSTREL.Database.Master;

/// <summary>How the client fills the tables.</summary>
public static class MasterDataCalls
{
    // In this order: what the wallet shows first comes first.
    static readonly string[] OfWallet =
    [
        "localizations", "items", "item_boxes", "exchange_tickets", "export_fees", "game_float_settings",
        "game_integer_settings", "nft_collections",
    ];

    extension(MasterData)
    {
        /// <summary>All that a run needs: everything but the adventurers, who are asked for one by one.</summary>
        public static Task<bool> GetInGameData(CancellationToken cancel) =>
            SyncAndUpdateRegistry(MasterData.Tables.Where(table => table.Name != "adventurers"), cancel);

        /// <summary>What the server has in another version. All other rows stay the ones that the run knows.</summary>
        public static Task<bool> GetChangedData(IReadOnlyDictionary<string, uint> old, CancellationToken cancel) =>
            SyncAndUpdateRegistry(
                MasterData.Tables.Where(table =>
                    GameStatus.GetTableMasterVersion(table.Name) != old.GetValueOrDefault(table.Name)), cancel);

        public static Task<bool> GetWalletData(CancellationToken cancel) =>
            SyncAndUpdateRegistry(
                OfWallet.Select(name => MasterData.Tables.Single(table => table.Name == name)), cancel);

        public static void ClearAndRemoveAllSavedData() => GameContext.Current.Get<MasterDataSync>().Clear();
    }

    static Task<bool> SyncAndUpdateRegistry(IEnumerable<MasterTable> tables, CancellationToken cancel) =>
        GameContext.Current.Get<MasterDataSync>().SyncAndUpdateRegistry(
            tables, Localizer.GetLocale().ToString().ToLowerInvariant(), cancel);
}
