using Newtonsoft.Json;
using OSTREL.Database.Master;

namespace OSTREL.Database;

public sealed record UserItemBox : DataBankItem
{
    [JsonProperty("item_box_id")] public uint Item_Box_Id { get; init; }
    [JsonProperty("opened")] public bool Opened { get; init; }
    [JsonProperty("checked_trap")] public string Checked_Trap { get; init; } = "";
    [JsonProperty("confirmed_trap")] public string Confirmed_Trap { get; init; } = "";
    [JsonProperty("openable_at")] public string Openable_At { get; init; } = "";

    /// <summary>The trap that the player knows. What looks honest is honest: no trap has that sign.</summary>
    [JsonIgnore]
    public TrapData.TrapType KnownTrap => TrapData.StringToType(Checked_Trap) == TrapData.TrapType.Nothing
        ? TrapData.TrapType.Nothing
        : TrapData.StringToType(Confirmed_Trap);

    /// <summary>Nobody has begun to open it. Only such boxes change hands.</summary>
    [JsonIgnore] public bool IsUntouched => Openable_At == "" && Checked_Trap == "";
}

public sealed class UserItemBoxBank : DataBank<UserItemBox>
{
    public UserItemBox? GetItemBoxByItemBoxId(int itemBoxId) =>
        GetAll().FirstOrDefault(row => row.Item_Box_Id == itemBoxId);

    /// <summary>All boxes of a kind, or null when there is none.</summary>
    public UserItemBox[]? GetAllItemBoxByItemBoxId(int itemBoxId) =>
        GetAll().Where(row => row.Item_Box_Id == itemBoxId).ToArray() is { Length: > 0 } boxes ? boxes : null;

    public void RemoveItemBoxByItemBoxId(uint itemBoxId) => RemoveFirst(row => row.Item_Box_Id == itemBoxId);
    public void RemoveItemBoxByUserItemBoxId(uint userItemBoxId) => RemoveFirst(row => row.Id == userItemBoxId);
    public void UpdateUserItemBox(UserItemBox row) => Replace(row);
}
