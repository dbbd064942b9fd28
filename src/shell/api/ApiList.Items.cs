/*
 * Builds the calls for the player's items, item boxes and present boxes. A box is opened either
 * singly, with the owned box's id in the argument list, or in a number of one kind, with the
 * kind's id and the count in the body. Opening, opening for UT, starting to open and checking for
 * a trap are separate operations, and nothing here enforces an order between them. In ItemBoxOpen
 * an empty trap name becomes null, so "" and null send the same request.
 */
namespace OSTREL.Api;

/// <summary>A "user item box" is one that the player owns, an "item box" a kind of them.</summary>
public abstract partial class ApiList
{
    public static Task<ApiResult> GetUserItems(CancellationToken ct) => Call(ApiTable.GetUserItems, ct);
    public static Task<ApiResult> GetItemBox(CancellationToken ct) => Call(ApiTable.GetItemBox, ct);

    /// <param name="selectTrap">The trap that the player takes it for, or nothing.</param>
    public static Task<ApiResult> ItemBoxOpen(
        uint userDungeonId, uint userItemBoxId, string? selectTrap, bool useKey, CancellationToken ct,
        bool lockRequest = false) =>
        Call(ApiTable.ItemBoxOpen, ct, [userItemBoxId], lockRequest: lockRequest, body: new ItemBoxOpenRequest
        {
            UserDungeonId = userDungeonId, SelectTrap = selectTrap == "" ? null : selectTrap, UseKey = useKey,
        });

    /// <summary>
    /// Takes the id of a kind, not of an owned box; both are uint, so the compiler does not notice
    /// a mix-up. No trap can be named here, unlike in ItemBoxOpen.
    /// </summary>
    public static Task<ApiResult> ItemBoxOpenMultiple(
        uint userDungeonId, uint itemBoxId, int openNum, bool useKey, CancellationToken ct, bool lockRequest = false) =>
        Call(ApiTable.ItemBoxOpenMultiple, ct, lockRequest: lockRequest, body: new ItemBoxOpenMultipleRequest
        {
            UserDungeonId = userDungeonId, ItemBoxId = itemBoxId, OpenNum = openNum, UseKey = useKey,
        });

    /// <summary>
    /// The cost is the caller's figure and is sent unchanged as ConsumptionUt.
    /// </summary>
    public static Task<ApiResult> ItemBoxOpenByUT(
        uint userDungeonId, uint userItemBoxId, double utCost, CancellationToken ct, bool lockRequest = false) =>
        Call(ApiTable.ItemBoxOpenByUT, ct, [userItemBoxId], lockRequest: lockRequest,
            body: new ItemBoxOpenByUTRequest { UserDungeonId = userDungeonId, ConsumptionUt = utCost });

    /// <summary>
    /// Expects the cost of all the boxes together, since nothing is multiplied here: three boxes at
    /// 2.5 each need openNum 3 and totalUtCost 7.5.
    /// </summary>
    public static Task<ApiResult> ItemBoxOpenByUTMultiple(
        uint userDungeonId, uint itemBoxId, int openNum, double totalUtCost, CancellationToken ct,
        bool lockRequest = false) =>
        Call(ApiTable.ItemBoxOpenByUTMultiple, ct, lockRequest: lockRequest, body: new ItemBoxOpenByUTMultipleRequest
        {
            UserDungeonId = userDungeonId, ItemBoxId = itemBoxId, ConsumptionUt = totalUtCost, OpenNum = openNum,
        });

    public static Task<ApiResult> ItemBoxStartOpen(uint userItemBoxId, CancellationToken ct) =>
        Call(ApiTable.ItemBoxStartOpen, ct, [userItemBoxId]);

    public static Task<ApiResult> ItemBoxStartOpenMultiple(uint itemBoxId, int openNum, CancellationToken ct) =>
        Call(ApiTable.ItemBoxStartOpenMultiple, ct,
            body: new ItemBoxStartOpenMultipleRequest { ItemBoxId = itemBoxId, OpenNum = openNum });

    public static Task<ApiResult> ItemBoxCheckTrap(uint userDungeonId, uint userItemBoxId, CancellationToken ct) =>
        Call(ApiTable.ItemBoxCheckTrap, ct, [userItemBoxId],
            body: new ItemBoxCheckTrapRequest { UserDungeonId = userDungeonId });

    public static Task<ApiResult> GetPresentBoxes(CancellationToken ct) => Call(ApiTable.GetPresentBoxes, ct);

    /// <summary>
    /// The command travels with the call for the case of an error. GetNotFoundErrorText has a
    /// message of its own for a present box that is not found.
    /// </summary>
    public static Task<ApiResult> OpenPresentBox(uint id, CancellationToken ct, Command errorComand) =>
        Call(ApiTable.OpenPresentBox, ct, [id], errorCommand: errorComand);

    public static Task<ApiResult> OpenAllPresentBox(CancellationToken ct) => Call(ApiTable.OpenAllPresentBox, ct);
}
