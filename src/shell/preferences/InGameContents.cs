using OSTREL.InGame;

namespace OSTREL.Common;

/// <summary>
/// Names of settings that several classes use, and of all older ones. A newer setting of one class stands with that
/// class. Also constants that several screens share.
/// </summary>
public static class InGameContents
{
    public const string GAME_LANGUAGE_KEY = "GameLanguage";
    public const string GAME_BEFORE_LANGUAGE_KEY = "GameBeforeLanguage";
    public const string BUYCOUNT_PLAYERINFO_KEY = "PlayerInfo_BuyCount";
    public const string BUYCOUNT_PARTYINFO_KEY = "PartyInfo_BuyCount";
    public const string BUYCOUNT_LEGACYITEMSHOP_KEY = "LegacyItemShop_BuyCount";
    /// <summary>The player knows that he can shake a friend.</summary>
    public const string HAS_WOKEN_KEY = "Fight/HasWoken";

    public const string TABINDEX_MARKET = "Shop_MarketIndex";
    public const string MYPAGEINDEX_MARKET = "Shop_MyPageIndex";
    public const string MARKET_EXCLUDE_SOLD_OUT = "Market_Exclude_Sold_Out";
    public const string MARKET_ADVENTURER_FILTER = "Market_Adv_Filter";
    public const string MARKET_ADVENTURER_ORDERBY = "Market_Adv_OrderBy";
    public const string MARKET_ITEM_FILTER = "Market_Item_Filter";
    public const string MARKET_ITEM_ORDERBY = "Market_Item_OrderBy";
    public const string READ_MYPAGE_TIME = "Read_MyPage_Time";
    public const string TOLD_SALE_TIME = "Told_Sale_Time";
    public const string READ_NOTIFICATIONS = "Read_Notification";
    public const string READ_NOTIFICATIONS_DAY = "Read_Notification_day";
    public const string READ_NOTIFICATION_IS_UPDATE = "Read_Notification_Is_Update";
    public const string SUBTUTORIAL_KEY = "SubTutorial";
    public const string PRESTIGE_DONT_DISPLAY_KEY = "PrestigeDontDisplay";
    public const string PRESTIGE_DONT_DISPLAY_UPDATED_AT_KEY = "PrestigeDontDisplayUpdatedAt";
    public const string BGM_VOLUME_KEY = "BGMVolume";
    public const string SE_VOLUME_KEY = "SEVolume";
    public const string REDUCE_EFFECTS_KEY = "ReduceEffects";
    public const string TOKEN_KEY = "rememberToken";
    public const string TOKEN_DATE_KEY = "TokenDate";
    public const string EMAIL_KEY = "rememberEmail";
    public const string PASSWORD_KEY = "rememberPS";
    public const string LAST_EMAIL = "LastEmail";
    public const string LOCAL_PUSH = "LocalPush";
    public const string ADVENTURER_FILTER_SORT = "ADVENTURER_LIST_SORT";
    public const string ADVENTURER_LIST_FILTER = "ADVENTURER_LIST_FILTER";
    public const string PRESTIGE_HAS_SHOWN_NEW_RECORD = "PRESTIGE_HAS_SHOWN_NEW_RECORD";
    public const string ITEMBOX_NOTIFICATION_READED = "ITEMBOX_NOTIFICATION_READED";
    public const string BOSS_FAILED_COUNT = "BOSS_FAILED_COUNT";
    public const string READED_ADVENTURER_SHOP_PRODUCT_IDS = "READED_ADVENTURER_SHOP_PRODUCT_IDS";

    public const string PLAYER_DEFAULT_NAME = "GUILD MASTER";
    public const int CODE_LIMIT_TIMER = 600;
    public const float ADVENTURER_ATTACK_ANIM_TIME = 0.33f;
    public const int MAX_PARTY_ADVENTURER_NUM = PartySlotData.PerParty;

    /// <summary>Finds a character that no password may hold.</summary>
    public const string REGEX_PASSWORD_TAG = """[^a-zA-Z0-9|",.!?()\[\]{}\\/_+=*\-><:;]""";

    public const string REGEX_HTML_TAG = "<[^>]*?>";
    public const int DEFAULT_BUY_COUNT = 1;
    const int SmallBuyCount = 10;
    public const string MINT_CONTENTS_SCENE_BGM = "BGM003";

    /// <summary>
    /// A small number holds for all that gold buys. More may take all the gold, and stays on the tab where the player
    /// has chosen it.
    /// </summary>
    public static void SetBuyCount(string key, int count)
    {
        foreach (var tab in (string[])[BUYCOUNT_PLAYERINFO_KEY, BUYCOUNT_PARTYINFO_KEY])
            if (tab == key || count is > 0 and <= SmallBuyCount)
                Preferences.SetInt(tab, count);
    }

    public static int GetPartyBuyCount() => Preferences.GetInt(BUYCOUNT_PARTYINFO_KEY, DEFAULT_BUY_COUNT);

    public static string GetMarketExcludeSoldOutKey(uint userId) => $"{MARKET_EXCLUDE_SOLD_OUT}_{userId}";
    public static string GetMarketAdvFilterKey(uint userId) => $"{MARKET_ADVENTURER_FILTER}_{userId}";
    public static string GetMarketAdvOrderByKey(uint userId) => $"{MARKET_ADVENTURER_ORDERBY}_{userId}";
    public static string GetMarketItemFilterKey(uint userId) => $"{MARKET_ITEM_FILTER}_{userId}";
    public static string GetMarketItemOrderByKey(uint userId) => $"{MARKET_ITEM_ORDERBY}_{userId}";

    public static string GetPrestigeHasShownNewRecordOutKey(uint dungeonId) =>
        $"{PRESTIGE_HAS_SHOWN_NEW_RECORD}_{dungeonId}";

    public static string GetBossFailedCountKey(uint userDungeonId) => $"{BOSS_FAILED_COUNT}_{userDungeonId}";

    public static string GetBossFailedStageKey(uint userDungeonId, bool isFloor) =>
        $"{BOSS_FAILED_COUNT}_{userDungeonId}_{(isFloor ? "FLOOR" : "ROOM")}";

    public static string GetContactUrl
    {
        get
        {
            var settings = ApiSettings.Current;
            var support = settings.Addresses.Support is { Length: > 0 } address ? address : settings.Host;
            return $"{support}{LocalLocalizer.Localize("COMMON_LANGUAGE_TYPE")}/inquiry/";
        }
    }

    // Nothing in the game asks for these.
    public const string ITEMBOX_MONUMENT_NOTIFICATION_READED = "ITEMBOX_MONUMENT_NOTIFICATION_READED";
    public const string DATETIME_FORMAT = "yyyy/MM/dd HH:mm:ss";
    public const int TUTORIAL_UNLOCK_PARTY_SLOT = 2;
    public const int TUTORIAL_TAP_ATRACK_POSITION_X = -250;
    public const int TUTORIAL_TAP_ATRACK_POSITION_Y = 450;
    public const int TUTORIAL_FOOTER_Y = -890;
    public const int TUTORIAL_FOOTER_FINGER_EULER_ANGLES_Y = 180;
    public const int TUTORIAL_FOOTER_PLAYER_X = -370;
    public const int TUTORIAL_FOOTER_PARTY_X = -120;
    public const int TUTORIAL_FOOTER_lEGACY_ITEM_X = 120;
    public const int TUTORIAL_START_IMAGES_GROUPID = 7;
    public const int TUTORIAL_COMPLETED_IMAGES_GROUPID = 8;
    public const float MINT_DECIDE_BOTTOM_RESIZE_VALUE = 370;
    public const string NOTIFICATION_RED_COLOR = "#FF0000";
    public const string NOTIFICATION_GREEN_COLOR = "#00CC66";
    public const string SUB_TUTORIAL_NONE_PLACE_PARAM = "0";
}
