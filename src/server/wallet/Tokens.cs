namespace OSTREL.Server;

/// <summary>Turns what belongs to the guild into tokens. One unit leaves at a time, also of what is counted.</summary>
static class Tokens
{
    public static (NftCollectionData, UserAdventurerData?) TakeAdventurer(Call call, uint row)
    {
        var adventurer = Guild.Find(call, row);
        Reasons.NotAllowed.Unless(Guild.IsTradable(call, adventurer));
        Guild.Remove(call, row);
        return (MasterData.NftCollectionData.GetData(adventurer.Adventurer!.NftCollectionId), adventurer);
    }

    public static NftCollectionData TakeItem(Call call, uint row)
    {
        var item = MasterData.Item.GetData(Belongings.ItemOf(call, row));
        Reasons.NotAllowed.Unless(item.IsNft);
        Belongings.TakeItem(call, item.Id, 1);
        return MasterData.NftCollectionData.GetData(item.NftCollectionId);
    }

    public static NftCollectionData TakeItemBox(Call call, uint row) =>
        MasterData.NftCollectionData.GetData(TakeItemBoxes(call, row, 1).NftCollectionId);

    /// <summary>Any of the kind will do, as long as nobody has begun to open it.</summary>
    public static ItemBoxData TakeItemBoxes(Call call, uint row, int count)
    {
        var taken = call.Db.Query<uint>(
            """
            DELETE FROM user_item_box WHERE id IN (
                SELECT id FROM user_item_box
                WHERE user_id = @player AND NOT opened AND openable_at = '' AND checked_trap = '' AND item_box_id =
                    (SELECT item_box_id FROM user_item_box WHERE id = @row AND user_id = @player)
                ORDER BY id LIMIT @count)
            RETURNING item_box_id
            """,
            new { player = call.Player, row, count }).ToArray();
        Reasons.NotEnoughItems.Unless(count > 0 && taken.Length == count);
        var box = MasterData.ItemBoxData.GetData(taken[0]);
        Reasons.NotAllowed.Unless(box.IsNft);
        return box;
    }

    /// <summary>An adventurer has his number from birth. A thing gets that of the transfer that brings it.</summary>
    public static void Mint(
        Call call, string owner, NftCollectionData collection, uint transfer, UserAdventurerData? adventurer)
    {
        var token = adventurer?.Adventurer!.TokenId ?? transfer;
        Ledger.AddToken(call, owner, collection.Id, token, adventurer is null ? null : Json.Write(adventurer));
        call.Db.Execute(
            "UPDATE ledger_transfer SET token_id = @token WHERE id = @transfer", new { token, transfer });
    }

    /// <summary>Takes a token back: what it stands for belongs to the guild again, as it was.</summary>
    public static void TakeIn(Call call, Ledger.Token token)
    {
        var collection = token.CollectionId;
        if (token.ReadAdventurer() is { } adventurer)
            Guild.Return(call, adventurer);
        else if (MasterData.Item.GetDataByNftCollectionId(collection) is { } item)
            Belongings.AddItem(call, item.Id, 1);
        else
            Belongings.AddItemBox(call, MasterData.ItemBoxData.GetDataByNftCollectionId(collection)!.Id);
        Ledger.RemoveToken(call, token);
    }
}
