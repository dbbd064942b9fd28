using static Microsoft.AspNetCore.Http.StatusCodes;
using static OSTREL.Api.ApiErrors;

namespace OSTREL.Server;

/// <summary>
/// Every error code of this server. After those marked as mistakes the player goes on where he is; all others send the
/// client back to its first scene, so they stand for a client that is out of step.
/// </summary>
public static class Reasons
{
    // Mistakes that a player can make.
    public static readonly Reason NotEnoughUt = new(NOT_ENOUGH_UT, "You do not have enough UT.", "UTが足りません。");
    public static readonly Reason NotEnoughBt = new(NOT_ENOUGH_BT, "You do not have enough CC.", "CCが足りません。");
    public static readonly Reason NothingToCollect = new(
        NOT_AVAILABLE_COLLECT, "There is nothing to collect.", "受け取れるものがありません。");
    public static readonly Reason AllowanceUsedUp = new(
        NOT_ENOUGH_ALLOWLIST, "Your allowance is used up.", "購入できる回数が残っていません。");
    public static readonly Reason BadEmail =
        new(CHECK_EMAIL_CORRECTLY, "This e-mail address cannot be used.", "このメールアドレスは使用できません。");
    public static readonly Reason CodeTooSoon =
        new(MULTI_SEND_CODE, "A code was sent a moment ago. Please wait.", "コードを送信したばかりです。しばらくお待ちください。");
    public static readonly Reason WrongPassword = new(INCORRECT_PASSWORD, "The password is wrong.", "パスワードが違います。");
    public static readonly Reason WrongCode = new(INCORRECT_CODE, "The code is wrong.", "コードが違います。");
    public static readonly Reason CodeExpired = new(CODE_EXPIRED, "The code has expired.", "コードの有効期限が切れています。");
    public static readonly Reason TooManyBoxes = new(
        EXCEED_ITEMBOX_LIMIT, "You cannot carry more chests.", "これ以上宝箱を持てません。");
    public static readonly Reason TooManyItems = new(EXCEED_ITEM_LIMIT, "You cannot carry more of this.", "これ以上持てません。");
    public static readonly Reason ListingSoldOut = new(MARKET_NOT_ENOUGH_QUANTITY, "This has been sold.", "売り切れです。");
    public static readonly Reason ListingNotFound = ListingSoldOut with { Error = "Not Found" };
    public static readonly Reason ProductSoldOut = new(SHOP_NOT_ENOUGH_QUANTITY, "This is sold out.", "売り切れです。");
    public static readonly Reason ProductNotFound = ProductSoldOut with { Error = "Not Found" };
    public static readonly Reason PresentNotFound = TooManyItems with { Error = "Not Found" };
    public static readonly Reason ShopClosed = new(
        SHOP_MAINTENANCE, "The shop is closed.", "ショップはメンテナンス中です。", Status503ServiceUnavailable);
    public static readonly Reason MarketClosed =
        new(MARKET_MAINTENANCE, "The market is closed.", "マーケットはメンテナンス中です。", Status503ServiceUnavailable);

    // The wallet has words of its own for these.
    public static readonly Reason ForeignWallet =
        new(WALLET_OF_ANOTHER, "This purse belongs to another guild.", "このお財布は別のギルドのものです。");
    public static readonly Reason CodeNotConfirmed =
        new(WALLET_CODE_MISSING, "The code has to be confirmed first.", "先にコードを確認してください。");
    public static readonly Reason WalletTooEmpty =
        new(WALLET_TOO_EMPTY, "There is too little in the purse.", "お財布の残高が足りません。");
    public static readonly Reason OtherWallet =
        new(WALLET_UNKNOWN, "This is not the registered purse.", "登録されているお財布ではありません。");

    // Answers that the title expects.
    public static readonly Reason OldMasterVersion = new(MASTER_VENSION, "There is new game data.", "新しいゲームデータがあります。");
    public static readonly Reason OldApp = new(APP_VENSION, "Please update the game.", "ゲームを更新してください。");
    public static readonly Reason TooManyPasswords =
        new(INCORRECT_PASSWORD_LIMIT, "Too many wrong passwords.", "パスワードを間違えた回数が多すぎます。");
    public static readonly Reason LoginLocked =
        new(LOGIN_LOCKED, "Signing in is locked for a while.", "しばらくの間ログインできません。");
    public static readonly Reason WholeServiceClosed =
        new(ALL_MAINTENANCE, "The guild is closed for maintenance.", "メンテナンス中です。", Status503ServiceUnavailable);

    // A client that is out of step, or not ours.
    public static readonly Reason NotEnoughItems = new(
        NOT_ENOUGH_ITEM, "You do not have enough of this.", "必要な数を持っていません。");
    public static readonly Reason NotSignedIn =
        new(SIGNED_OUT, "Please sign in again.", "もう一度ログインしてください。", Status401Unauthorized);
    public static readonly Reason WrongHash =
        new("9002", "This report does not follow the last one.", "データの照合に失敗しました。");
    public static readonly Reason UnreadableBody = new("9003", "The request cannot be read.", "リクエストを読み取れません。");
    public static readonly Reason TooLarge =
        new("9004", "The request is too large.", "リクエストが大きすぎます。", Status413PayloadTooLarge);
    public static readonly Reason NotFound = new(
        "9005", "This does not exist.", "見つかりません。", Status404NotFound, "Not Found");
    public static readonly Reason NoSuchPath = new("9000", "Nobody answers here.", "ここにはだれもいません。", Status404NotFound);
    public static readonly Reason NotAllowed = new("9006", "This is not possible now.", "いまはできません。");
    public static readonly Reason UnknownGuest =
        new(UNKNOWN_GUEST, "This guest is not known here.", "このゲストアカウントは見つかりません。", Status401Unauthorized);
    public static readonly Reason WrongSignIn =
        new("9008", "The e-mail address or the password is wrong.", "メールアドレスまたはパスワードが違います。", Status401Unauthorized);
    public static readonly Reason BadPassword =
        new("9009", "Please choose a password of 8 to 20 letters, digits and signs.", "8〜20文字の英数字と記号でパスワードを設定してください。");
    public static readonly Reason BadName = new("9010", "This name cannot be used.", "この名前は使用できません。");
    public static readonly Reason NotOpenYet = NothingToCollect with
    {
        English = "This is not open yet.",
        Japanese = "まだ利用できません。",
    };
    public static readonly Reason PriceChanged = NothingToCollect with
    {
        English = "The price has just changed. Please look again.",
        Japanese = "価格が変わりました。もう一度確認してください。",
    };
    public static readonly Reason SkillWaits = NothingToCollect with
    {
        English = "A new skill still waits for your answer.",
        Japanese = "まだ答えを待っている新しいスキルがあります。",
    };
    public static readonly Reason NotSaved =
        new("9011", "The saved game cannot be written.", "セーブデータを書きこめません。", Status507InsufficientStorage);
    public static readonly Reason PlaysElsewhere =
        new(OPEN_ELSEWHERE, "Your guild is open in another window.", "ギルドは別のウィンドウで開いています。", Status401Unauthorized);
    public static readonly Reason Fault =
        new("9999", "The server has made a mistake.", "サーバーでエラーが発生しました。", Status500InternalServerError);
}
