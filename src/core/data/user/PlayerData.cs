/*
 * Gives the rest of the client one place to reach the player's banks. Each property looks its bank
 * up by type in the current GameContext instead of keeping a reference, so a bank that has been
 * swapped is seen on the next read. AllClearData does that swap by putting a new, empty bank in
 * place of each one.
 */
using OSTREL.Shared;

namespace OSTREL.Database;

/// <summary>What the client knows of the player. The server owns it all; these banks remember its answers.</summary>
public static class PlayerData
{
    public static UserDungeonDataBank UserDungeon => Bank<UserDungeonDataBank>();
    public static UserAdventurerDataBank UserAdventurer => Bank<UserAdventurerDataBank>();
    public static UserDungeonAdventurerDataBank UserDungeonAdventurer => Bank<UserDungeonAdventurerDataBank>();
    /// <summary>
    /// Its Keep passes a slot's adventurer on to UserDungeonAdventurer, whose own Keep passes the
    /// inner adventurer on to UserAdventurer. The slot keeps only an id and looks the rest up here
    /// on each read.
    /// </summary>
    public static UserDungeonPartySlotDataBank UserDungeonPartySlots => Bank<UserDungeonPartySlotDataBank>();
    public static UserLegacyItemDataBank UserLegacyItems => Bank<UserLegacyItemDataBank>();
    public static UserDungeonSkillBoardBank UserDungeonSkillBoards => Bank<UserDungeonSkillBoardBank>();
    public static UserItemBoxBank UserItemBoxes => Bank<UserItemBoxBank>();
    /// <summary>
    /// This bank has no class of its own. The closed generic type is the key, so it stays apart
    /// from DataBank&lt;UserBeginnerMission&gt;.
    /// </summary>
    public static DataBank<UserItemData> UserItems => Bank<DataBank<UserItemData>>();
    public static UserMimicDataBank UserMimics => Bank<UserMimicDataBank>();
    public static UserShopProductsDataBank UserShopProducts => Bank<UserShopProductsDataBank>();
    public static UserAllowListElementDataBank UserAllowListElements => Bank<UserAllowListElementDataBank>();
    public static UserFavoriteMarketProductDataBank UserFavoriteMarketProducts =>
        Bank<UserFavoriteMarketProductDataBank>();
    public static UserSellAdventurerProductDataBank UserSellAdventurerProducts =>
        Bank<UserSellAdventurerProductDataBank>();
    public static UserSellItemProductDataBank UserSellItemProducts => Bank<UserSellItemProductDataBank>();
    public static UserBoughtProductDataBank UserBoughtProductLogs => Bank<UserBoughtProductDataBank>();
    public static UserSoldProductDataBank UserSoldProductLogs => Bank<UserSoldProductDataBank>();
    public static UserDungeonManagementDataBank UserDungeonManagements => Bank<UserDungeonManagementDataBank>();
    public static UserPartyPresetDataBank UserPartyPresets => Bank<UserPartyPresetDataBank>();
    public static DataBank<UserBeginnerMission> UserBeginnerMissions => Bank<DataBank<UserBeginnerMission>>();

    /// <summary>Forgets everything. What is still being asked for fills the old banks, which nobody reads.</summary>
    public static void AllClearData()
    {
        // Each bank with a property above needs its line here, with exactly the same type
        // argument. A bank left out would carry its rows over the clearing.
        Renew<UserDungeonDataBank>();
        Renew<UserAdventurerDataBank>();
        Renew<UserDungeonAdventurerDataBank>();
        Renew<UserDungeonPartySlotDataBank>();
        Renew<UserLegacyItemDataBank>();
        Renew<UserDungeonSkillBoardBank>();
        Renew<UserItemBoxBank>();
        Renew<DataBank<UserItemData>>();
        Renew<UserMimicDataBank>();
        Renew<UserShopProductsDataBank>();
        Renew<UserAllowListElementDataBank>();
        Renew<UserFavoriteMarketProductDataBank>();
        Renew<UserSellAdventurerProductDataBank>();
        Renew<UserSellItemProductDataBank>();
        Renew<UserBoughtProductDataBank>();
        Renew<UserSoldProductDataBank>();
        Renew<UserDungeonManagementDataBank>();
        Renew<UserPartyPresetDataBank>();
        Renew<DataBank<UserBeginnerMission>>();
    }

    /// <summary>
    /// Banks are made on first use, which is why T needs a parameterless constructor. Two
    /// properties with the same T would share one bank.
    /// </summary>
    static T Bank<T>() where T : class, new() => GameContext.Current.GetOrAdd<T>();
    /// <summary>
    /// Puts a new object in place and does not empty the old one, so whoever still holds the old
    /// bank keeps seeing its rows. Read the property again after a clear.
    /// </summary>
    static void Renew<T>() where T : class, new() => GameContext.Current.Set(new T());
}
