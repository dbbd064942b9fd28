using static OSTREL.Api.BCGGetSpendingHistoriesResponse;

namespace OSTREL.Api;

/// <summary>What only the client makes of the server's records.</summary>
public static class ReplyExtensions
{
    extension(TradableUserAdventurerResponse)
    {
        /// <summary>Asks for page after page, until one is not full.</summary>
        public static async Task<WalletAdventurers> RequestAllDataForWallet(CancellationToken ct)
        {
            var pageSize = MasterData.GameIntSetting.GetDataByLabel("TRADABLE_ADVENTURER_PAGE_MAX_COUNT");
            var found = new List<UserAdventurerData>();
            for (var page = 1; ; page++)
            {
                var result = await ApiList.GetWalletUserAdventurer(ct, page);
                if (result.Response is not TradableUserAdventurerResponse reply)
                    return new(false, [.. found], page);
                found.AddRange(reply.UserAdventurers);
                // Whatever the setting says, an empty page and the server's last one end it too.
                if (reply.UserAdventurers.Length < Math.Max(1, pageSize) || page == reply.TotalPages)
                    return new(true, [.. found], page);
            }
        }
    }

    extension(MaintenanceData.ContentData content)
    {
        public ConvertDateTime.DisplayMode GetDisplayMode => RowExtensions.SearchDisplayMode(content.Mode);
    }

    extension(Transaction transaction)
    {
        public string GetStateTypeToString() => transaction.GetStateType() switch
        {
            Transaction.StateType.Success => LocalLocalizer.Localize("COMMON_Common_SUCCESS"),
            Transaction.StateType.Failed => LocalLocalizer.Localize("COMMON_Common_FAILED"),
            Transaction.StateType.None => transaction.State,
            _ => LocalLocalizer.Localize("WALLET_TransactionCell_PENDING"),
        };
    }
}

/// <param name="TotalPage">The last page that was asked for.</param>
public readonly record struct WalletAdventurers(
    bool IsSuccess, UserAdventurerData[] UserAdventurerDatas, int TotalPage);
