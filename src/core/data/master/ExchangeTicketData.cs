/*
 * Describes an exchange ticket, which the bank finds by its NFT collection.
 */
using Newtonsoft.Json;

namespace OSTREL.Database.Master;

public sealed record ExchangeTicketData : DataBankItem
{
    [JsonProperty("name")] public string Name { get; init; } = "";
    [JsonProperty("nft_collection_id")] public uint NftCollectionId { get; init; }
    [JsonProperty("icon_name")] public string IconName { get; init; } = "";
}

public sealed class ExchangeTicketDataBank : DataBank<ExchangeTicketData>
{
    /// <summary>
    /// The first row wins if several share a collection; null means that the collection has no
    /// ticket.
    /// </summary>
    public ExchangeTicketData? GetDataByNftCollectionId(uint nftCollectionId) =>
        GetAll().FirstOrDefault(row => row.NftCollectionId == nftCollectionId);
}
