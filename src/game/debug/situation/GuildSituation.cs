/*
 * Offers console rows that add items, boxes and tokens, reset the beginners' missions, or carry a
 * guild from one game to another through the clipboard. Requests go through ServerChange: Make
 * where no answer is used, Ask where a callback needs it. Visit chains two of them, as the account
 * that ImportUser returns is what SignIn logs in with.
 */
using System.Globalization;

namespace OSTREL.DEBUG;

/// <summary>Fills the guild's shelves, or exchanges the whole guild.</summary>
public sealed class GuildSituation
{
    const string Category = "102_Guild";

    /// <summary>
    /// Kept as text and shared by the three token rows, which read it when they are pressed.
    /// </summary>
    [Row(Category, 10, "Amount")] public string Tokens { get; set; } = "1000";

    static (Func<string> Read, Action<string> Write) Clipboard => GameContext.Current.Get<Screen>().Clipboard;

    [Row(Category, 0, "As many items as fit")]
    public void AddItems() => ServerChange.Make(cancel => ApiList.AddUserItems(
        [.. MasterData.Item.GetAll().Select(item => new DebugAPIItemData { ItemId = item.Id, Num = item.Max })],
        cancel));

    [Row(Category, 1, "Ten of every box")]
    public void AddBoxes() => ServerChange.Make(cancel => ApiList.AddUserItemBoxes(
        [.. MasterData.ItemBoxData.GetAll().Select(box => new DebugAPIItemBoxData { ItemBoxId = box.Id, Num = 10 })],
        cancel));

    [Row(Category, 2, "Beginners' missions anew")]
    public void ResetBeginnerMissions() => ServerChange.Make(ApiList.ResetBeginnerMission);

    /// <summary>For a colleague, who visits it in his own game.</summary>
    [Row(Category, 3, "Copy the guild")]
    public void Copy() => ServerChange.Ask(ApiList.ConvertUser, (DebugAPIConvertUserResponse copy) =>
    {
        Clipboard.Write(copy.ConvertJsonBase64);
        DebugConsole.Tell("The clipboard holds the guild.");
    });

    /// <summary>It becomes an account of its own. The next start leads back to the developer's guild.</summary>
    [Row(Category, 4, "Visit the copied guild")]
    public void Visit()
    {
        // Read before the request is made, so what is copied afterwards does not change what is
        // imported.
        var copy = Clipboard.Read();
        ServerChange.Ask<DebugAPIImportUserResponse>(cancel => ApiList.ImportUser(copy, cancel), SignIn);
    }

    [Row(Category, 11, "Add UT")] public void AddUt() => AddTokens("add_ut");
    [Row(Category, 12, "Add GT")] public void AddGt() => AddTokens("add_gt");
    [Row(Category, 13, "Add BT")] public void AddBt() => AddTokens("add_bt");

    static void SignIn(DebugAPIImportUserResponse account) => ServerChange.Ask(
        cancel => ApiList.Login(
            account.Email, account.Password, JavaScriptLib.GetDeviceKey(), GameStatus.GetUserAgent(),
            GameStatus.GetSystemLanguage(), cancel),
        (object _) =>
        {
            // This replaces the copied guild on the clipboard, so visiting it again means copying
            // it again first.
            Clipboard.Write($"{account.Email} {account.Password}");
            ServerChange.EnterAnew();
            DebugConsole.Tell("The clipboard holds its address and password.");
        });

    void AddTokens(string kind)
    {
        // The invariant culture makes the point the decimal sign and the comma a group sign,
        // whatever the system's language: "1.5" is one and a half, "1,500" is fifteen hundred.
        if (double.TryParse(Tokens, CultureInfo.InvariantCulture, out var amount))
            ServerChange.Make(cancel => ApiList.AddTokens(kind, amount, cancel));
        else
            DebugConsole.Tell("That is no amount.");
    }
}
