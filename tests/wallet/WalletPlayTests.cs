using System.Text;
using System.Text.RegularExpressions;
using Dapper;
using OSTREL.Server;

namespace Tests;

public class WalletPlayTests
{
    /// <summary>A field that still moves is missed by the finger.</summary>
    static readonly TimeSpan WindowOpens = TimeSpan.FromSeconds(0.3);

    static readonly TimeSpan BetweenTaps = TimeSpan.FromSeconds(0.25);

    const string Password = "open-sesame", Passcode = "Geheim+4711";

    /// <summary>Plays the real program, as somebody who has never had a wallet.</summary>
    [Fact]
    public async Task A_newcomer_gives_something_away_and_leaves_no_secret_behind()
    {
        using var game = await GameDriver.Start(size: Environment.GetEnvironmentVariable("SIZE") ?? "540x960");
        await SignUp(game);
        Give(game.Folder, "INSERT OR REPLACE INTO user_point SELECT id, 'ut', '200' FROM user");

        await Tap(game, "Wallet");
        await game.SavePicture("wallet-1-none");
        await Tap(game, "Create");
        await Enter(game, "Passcode", Passcode);
        await Tap(game, "Confirm");
        await Enter(game, "Passcode", Passcode);
        await Tap(game, "Confirm");
        await game.SavePicture("wallet-2-passcode");
        await Tap(game, "OK");
        await game.WaitFor("Written");
        await game.SavePicture("wallet-3-words");
        var phrase = ReadPhrase(await game.Texts());
        await Tap(game, "Written");
        await Tap(game, "Next");
        await game.WaitFor("LookAgain");
        foreach (var word in phrase)
            await Tap(game, $"Word:{word}");
        await game.SavePicture("wallet-4-check");
        await Tap(game, "Confirm");
        await Tap(game, "SendCode");
        await Enter(game, "Code", await ReadCode(game));
        await game.SavePicture("wallet-5-code");
        await Tap(game, "Confirm");
        await game.WaitFor("Address");
        await game.SavePicture("wallet-6-created");
        await Tap(game, "Confirm");
        await Unlock(game);

        await game.WaitFor("200");
        await game.SavePicture("wallet-7-safe");
        await Tap(game, "Move");
        await Enter(game, "Amount", "100");
        await game.SavePicture("wallet-8-move");
        await Tap(game, "Next");
        await game.WaitFor("Check and move");
        await game.SavePicture("wallet-9-confirm");
        await Tap(game, "Confirm");
        await Unlock(game);
        await game.WaitFor("95");
        await game.SavePicture("wallet-10-moved");

        await Tap(game, "Wallet");
        await Tap(game, "Send");
        await Tap(game, "TokenUT");
        await game.WaitFor("Address");
        await game.SavePicture("wallet-11-send");
        await Tap(game, "Neighbour1");
        await Enter(game, "Amount", "25");
        await game.SavePicture("wallet-12-send");
        await Tap(game, "Next");
        await game.WaitFor("Check and send");
        await Tap(game, "Confirm");
        await Unlock(game);
        await game.WaitFor("Sent");
        await game.SavePicture("wallet-13-sent");
        await Tap(game, "Confirm");
        await game.WaitFor("−25 UT");
        await game.SavePicture("wallet-14-own");

        await Tap(game, "Back");
        await game.WaitFor("95.00"); // the run goes on, with what is left in the safe
        await game.SavePicture("wallet-15-back");
        Assert.Equal(0, await game.Close());

        Assert.Empty(Leaks(game, [Passcode, .. phrase.Select((word, place) => $"{word} {phrase[(place + 1) % 12]}")]));
    }

    static async Task SignUp(GameDriver game)
    {
        await Tap(game, "Start");
        await Tap(game, "Create account");
        await Enter(game, "Email", "olga@example.com");
        await Tap(game, "SendCode");
        await Tap(game, "OK");
        await Enter(game, "Code", await ReadCode(game));
        await Enter(game, "Password", Password);
        await Enter(game, "PasswordAgain", Password);
        foreach (var tap in new[] { "Read", "I agree", "Read", "I agree", "SignUp", "OK" })
            await Tap(game, tap);
        await Enter(game, "Password", Password);
        await game.Press(Key.Enter);
        await Tap(game, "Next");
        await Enter(game, "Name", "Olga");
        await Tap(game, "OK");
        await Tap(game, "On");
        await game.WaitFor("Master");
    }

    static async Task Tap(GameDriver game, string name)
    {
        await game.Tap(name);
        await Task.Delay(BetweenTaps);
    }

    static async Task Enter(GameDriver game, string field, string text)
    {
        await game.WaitFor(field);
        await Task.Delay(WindowOpens);
        await Tap(game, field);
        await game.Type(text);
    }

    static async Task Unlock(GameDriver game)
    {
        await game.WaitFor("Forget");
        await Enter(game, "Passcode", Passcode);
        await Tap(game, "Unlock");
    }

    static async Task<string> ReadCode(GameDriver game)
    {
        var code = "";
        await game.WaitUntil(
            async () => (code = (await game.Texts()).FirstOrDefault(text => Regex.IsMatch(text, "^[0-9]{6}$")) ?? "") != "",
            "a letter");
        return code;
    }

    /// <summary>They stand behind their numbers.</summary>
    static string[] ReadPhrase(string[] texts) =>
        [.. Enumerable.Range(1, 12).Select(number => texts[Array.LastIndexOf(texts, $"{number}") + 1])];

    static void Give(string folder, string sql)
    {
        using var work = new Database(folder).Begin(isWriting: true).Result;
        work.Db.Execute(sql);
        work.Commit();
    }

    /// <summary>Searches whatever the run has left: the saved game, settings, tables, and all that was said.</summary>
    static string[] Leaks(GameDriver game, string[] secrets) =>
    [
        .. from file in Directory.EnumerateFiles(game.Folder, "*", SearchOption.AllDirectories)
               .Select(name => (Name: name, Text: Encoding.Latin1.GetString(File.ReadAllBytes(name))))
               .Append((Name: "console", Text: game.Output))
           from secret in secrets
           where file.Text.Contains(secret, StringComparison.OrdinalIgnoreCase)
           select $"{Path.GetFileName(file.Name)} holds {secret}",
    ];
}
