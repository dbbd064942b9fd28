using System.Text;
using System.Text.RegularExpressions;
using Dapper;
using OSTREL.Server;

namespace Tests;

[Collection(nameof(Alone))]
public class WalletPlayTests
{
    const string Email = "olga@example.com", Password = "open-sesame", Passcode = "Geheim+4711";

    /// <summary>Plays the real program, as somebody who has never had a wallet.</summary>
    [Fact]
    public async Task A_newcomer_gives_something_away_and_leaves_no_secret_behind()
    {
        var folder = Directory.CreateTempSubdirectory("guild-").FullName;
        await MakeAccount(folder);
        using (var game = await GameDriver.Start(folder))
        {
            await SignIn(game);
            await game.WaitFor("Master");
            await Play(game);
        }
        Directory.Delete(folder, recursive: true);
    }

    static async Task Play(GameDriver game)
    {
        await game.Tap("Wallet");
        await game.Tap("Create");
        await game.Tap("OwnPasscode");
        await Enter(game, "Passcode", Passcode);
        await game.Tap("Confirm");
        await game.WaitFor("Enter the same passcode again."); // its field has the name of the one that leaves
        await Enter(game, "Passcode", Passcode);
        await game.Tap("Confirm");
        await game.Tap("OK");
        await game.WaitFor("Written");
        var phrase = ReadPhrase(await game.Texts());
        await game.Tap("Written");
        await game.Tap("Next");
        await game.WaitFor("LookAgain");
        foreach (var (place, word) in phrase.Index())
            await game.Tap($"Word:{word}:{phrase.Take(place).Count(other => other == word)}");
        await game.Tap("Confirm");
        await game.Tap("SendCode");
        await Enter(game, "Code", await ReadCode(game));
        await game.Tap("Confirm");
        await game.WaitFor("Address");
        await game.Tap("Confirm");

        await game.WaitFor("200.00");
        await game.Tap("Move");
        await Enter(game, "Amount", "100");
        await game.Tap("Next");
        await game.WaitFor("Check and move");
        await game.Tap("Confirm");
        await Unlock(game);
        await game.WaitFor("95.00");

        await game.Tap("My purse");
        await game.Tap("Send");
        await game.Tap("TokenUT");
        await game.WaitFor("Address");
        await game.Tap("Neighbour1");
        await Enter(game, "Amount", "25");
        await game.Tap("Next");
        await game.WaitFor("Check and send");
        await game.Tap("Confirm");
        await Unlock(game);
        await game.WaitFor("Sent");
        await game.Tap("Confirm");
        await game.WaitFor("−25.00 UT");
        await game.SavePicture("wallet");

        await game.Tap("Back");
        await game.WaitFor("95"); // the run goes on, with what is left in the safe
        Assert.Equal(0, await game.Close());

        Assert.Empty(Leaks(game, phrase));
    }

    /// <summary>Somebody who has just been down for the first time, and has an address.</summary>
    static async Task MakeAccount(string folder)
    {
        var database = new Database(folder);
        await using var server = new GameServer(database, TimeProvider.System, GameServer.ReadTables());
        await new PlainClient(new HttpMessageInvoker(server.CreateHandler()), new("http://localhost")).Start();
        using var work = await database.Begin(isWriting: true);
        work.Db.Execute(
            """
            UPDATE user SET name = 'Olga', guest_digest = NULL, email = @Email, password = @password;
            INSERT OR REPLACE INTO user_point VALUES (1, 'ut', '200')
            """,
            new { Email, password = Passwords.Hash(Password) });
        work.Commit();
    }

    static async Task SignIn(GameDriver game)
    {
        await game.Tap("Start");
        await game.Tap("Sign in");
        await Enter(game, "Email", Email);
        await Enter(game, "Password", Password);
        await game.Press(Key.Enter);
    }

    static async Task Enter(GameDriver game, string field, string text)
    {
        await game.Tap(field);
        await game.Type(text);
    }

    static async Task Unlock(GameDriver game)
    {
        await game.WaitFor("Forget");
        await Enter(game, "Passcode", Passcode);
        await game.Tap("Confirm");
    }

    static async Task<string> ReadCode(GameDriver game)
    {
        var code = "";
        await game.WaitUntil(
            async () =>
            {
                code = (await game.Texts()).FirstOrDefault(text => Regex.IsMatch(text, "^[0-9]{6}$")) ?? "";
                return code != "";
            },
            "a letter");
        return code;
    }

    /// <summary>They stand behind their numbers.</summary>
    static string[] ReadPhrase(string[] texts) =>
        [.. Enumerable.Range(1, 12).Select(number => texts[Array.LastIndexOf(texts, $"{number}") + 1])];

    /// <summary>
    /// Searches whatever the run has left: the saved game, settings, tables, and all that was said. Single words stand
    /// in tables and in the saved game as well, where only two in a row tell something.
    /// </summary>
    static string[] Leaks(GameDriver game, string[] phrase)
    {
        string[] pairs = [Passcode, .. phrase.Zip(phrase.Skip(1), (word, next) => $"{word} {next}")];
        var plain = new[] { game.Output, game.Log, File.ReadAllText(Path.Combine(game.Folder, "settings.json")) };
        string[] heard =
        [
            .. phrase.Append(Passcode).Where(
                word => plain.Any(text => Regex.IsMatch(text, $@"\b{Regex.Escape(word)}\b"))),
        ];
        // Settings say "false", and a phrase may say so, too.
        var isChance = heard.Length < 3 && !heard.Contains(Passcode);
        return
        [
            .. from file in Directory.EnumerateFiles(game.Folder, "*", SearchOption.AllDirectories)
               let text = Encoding.Latin1.GetString(File.ReadAllBytes(file))
               from secret in pairs
               where text.Contains(secret, StringComparison.OrdinalIgnoreCase)
               select $"{Path.GetFileName(file)} holds {secret}",
            .. isChance ? [] : heard,
        ];
    }
}
