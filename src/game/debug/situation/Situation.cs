using System.Globalization;
using OSTREL.InGame;

namespace OSTREL.DEBUG;

/// <summary>Puts the guild into any situation: the server changes it, and the run begins anew.</summary>
public sealed class Situation
{
    const string RunCategory = "101_Run", GuildCategory = "102_Guild", TimeCategory = "103_Time", Same = "as it is";

    [Row(RunCategory, 0, Hint = Same)] public string Floor { get; set; } = "";
    [Row(RunCategory, 1, Hint = Same)] public string Room { get; set; } = "";
    [Row(RunCategory, 2, Hint = Same)] public string Gold { get; set; } = "";
    [Row(RunCategory, 3, "Relic points", Hint = Same)] public string Ap { get; set; } = "";
    [Row(RunCategory, 4, "Skill points", Hint = Same)] public string SkillPoints { get; set; } = "";
    [Row(RunCategory, 5, "Player's level", Hint = Same)] public string Level { get; set; } = "";
    [Row(RunCategory, 6, "MP", Hint = Same)] public string Mp { get; set; } = "";
    [Row(GuildCategory, 10, "Amount")] public string Tokens { get; set; } = "1000";

    [Row(TimeCategory, 0, "Time of the server")]
    public string Time
    {
        get => field.Length > 0 ? field : GameTimer.ToISOFormat(GameTimer.Now);
        set;
    } = "";

    static (Func<string> Read, Action<string> Write) Clipboard => GameContext.Current.Get<Screen>().Clipboard;

    [Row(RunCategory, 9, "Change the run")]
    public void ChangeRun()
    {
        (string, object?)[] changes =
        [
            .. from field in ((string Column, string Value)[])
                [
                    ("current_floor", Floor), ("current_room", Room), ("gold", Gold), ("ap", Ap),
                    ("skill_point", SkillPoints), ("player_level", Level), ("mp", Mp),
                ]
                where field.Value.Trim().Length > 0
                select (field.Column, (object?)field.Value.Trim()),
        ];
        if (!DebugRunner.IsHere)
            DebugConsole.Tell("Only in the dungeon.");
        else if (changes.Length > 0)
            DebugRunner.Ask(world =>
            {
                var run = InGameStageRunner.UserDungeonId(world.AsReadOnly());
                Ask(cancel => ApiList.UpdateUserDungeon(run, changes, cancel), (object _) =>
                {
                    // The next change shall not bring these back.
                    Floor = Room = Gold = Ap = SkillPoints = Level = Mp = "";
                    EnterAnew();
                });
            });
    }

    [Row(GuildCategory, 0, "As many items as fit")]
    public void AddItems() => Change(cancel => ApiList.AddUserItems(
        [.. MasterData.Item.GetAll().Select(item => new DebugAPIItemData { ItemId = item.Id, Num = item.Max })],
        cancel));

    [Row(GuildCategory, 1, "Ten of every box")]
    public void AddBoxes() => Change(cancel => ApiList.AddUserItemBoxes(
        [.. MasterData.ItemBoxData.GetAll().Select(box => new DebugAPIItemBoxData { ItemBoxId = box.Id, Num = 10 })],
        cancel));

    [Row(GuildCategory, 2, "Beginners' missions anew")]
    public void ResetBeginnerMissions() => Change(ApiList.ResetBeginnerMission);

    /// <summary>For a colleague, who visits it in his own game.</summary>
    [Row(GuildCategory, 3, "Copy the guild")]
    public void Copy() => Ask(ApiList.ConvertUser, (DebugAPIConvertUserResponse copy) =>
    {
        Clipboard.Write(copy.ConvertJsonBase64);
        DebugConsole.Tell("The clipboard holds the guild.");
    });

    /// <summary>It becomes an account of its own. The next start leads back to the developer's guild.</summary>
    [Row(GuildCategory, 4, "Visit the copied guild")]
    public void Visit()
    {
        var copy = Clipboard.Read();
        Ask(cancel => ApiList.ImportUser(copy, cancel), (DebugAPIImportUserResponse account) =>
            Ask(cancel => ApiList.Login(
                account.Email, account.Password, JavaScriptLib.GetDeviceKey(), GameStatus.GetUserAgent(),
                GameStatus.GetSystemLanguage(), cancel), (object _) =>
            {
                Clipboard.Write($"{account.Email} {account.Password}");
                EnterAnew();
                DebugConsole.Tell("The clipboard holds its address and password.");
            }));
    }

    [Row(GuildCategory, 11, "Add UT")] public void AddUt() => AddTokens("add_ut");
    [Row(GuildCategory, 12, "Add GT")] public void AddGt() => AddTokens("add_gt");
    [Row(GuildCategory, 13, "Add BT")] public void AddBt() => AddTokens("add_bt");

    [Row(TimeCategory, 1, "Set the time")]
    public void SetTime()
    {
        if (DateTime.TryParse(
            Time, CultureInfo.InvariantCulture, DateTimeStyles.AdjustToUniversal | DateTimeStyles.AssumeUniversal,
            out var moment))
            MoveClock(moment);
        else
            DebugConsole.Tell("That is no time.");
    }

    [Row(TimeCategory, 2, "The real time")] public void SetRealTime() => MoveClock(DateTime.UtcNow);
    [Row(TimeCategory, 3, "An hour later")] public void AddHour() => MoveClock(GameTimer.Now.AddHours(1));
    [Row(TimeCategory, 4, "A day later")] public void AddDay() => MoveClock(GameTimer.Now.AddDays(1));

    void AddTokens(string kind)
    {
        if (double.TryParse(Tokens, CultureInfo.InvariantCulture, out var amount))
            Change(cancel => ApiList.AddTokens(kind, amount, cancel));
        else
            DebugConsole.Tell("That is no amount.");
    }

    void MoveClock(DateTime moment)
    {
        Time = "";
        Change(cancel => ApiList.SetServerTime(moment, cancel));
    }

    static void Change(Func<CancellationToken, Task<ApiResult>> change) => Ask(change, (object _) => EnterAnew());

    /// <summary>Whoever is refused hears it from the game itself.</summary>
    static void Ask<T>(Func<CancellationToken, Task<ApiResult>> question, Action<T> go) =>
        Frames.Current.Forget(async () =>
        {
            ApiResult answer;
            using (ApiMask.On())
                answer = await question(default);
            if (answer is { IsSuccessful: true, Response: T reply })
                go(reply);
        });

    /// <summary>What the game knows is old.</summary>
    static void EnterAnew()
    {
        DebugConsole.Hide();
        if (DebugRunner.IsHere)
            DebugRunner.EnterAnew();
        else
            _ = SceneLoader.ReloadScene(needsFade: true);
    }
}
