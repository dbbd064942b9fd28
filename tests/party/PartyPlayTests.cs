using Dapper;
using OSTREL.Server;

namespace Tests;

public sealed class PartyPlayTests
{
    /// <summary>The tab's buttons one after the other, in the real program with its own server.</summary>
    [Fact]
    public async Task A_rich_guild_master_fills_changes_and_keeps_his_parties()
    {
        using var first = await GameDriver.Start();
        await Newcomer.Begin(first);
        await first.Close();
        using (var work = await new Database(first.Folder).Begin(isWriting: true))
        {
            GameContext.Current = TestContext.Create();
            SampleGuild.Join(work.Db, SampleGuild.Create(20));
            work.Db.Execute("UPDATE user_dungeon SET gold = '1e9', prestige_num = 1");
            work.Commit();
        }

        using var game = await GameDriver.Start(first.Folder);
        await Newcomer.Return(game);
        async Task Tap(params string[] names)
        {
            foreach (var name in names)
                await game.Tap(name);
        }
        await Tap("Party", "Buy 2");
        await game.WaitUntil(() => game.Shows("2/6"), "the second lamp burns");

        // The panel has made way for whoever has come. A tab brings it back at once.
        var newcomer = SampleGuild.First;
        await Tap("Master", "Party", "Slot 2", "Swap", newcomer, "Swap in");
        await game.WaitUntil(
            async () => await game.Shows(newcomer) && !await game.Shows("Swap in"), "the newcomer is in");
        await Tap("Formations", "SavePreset");

        await Tap("Line up", "TakePlaces");
        await game.WaitUntil(async () => !await game.Shows(newcomer), "the strongest have come");
        await Tap("Formations", "LoadPreset");
        await game.WaitUntil(() => game.Shows(newcomer), "the saved party is back");

        await Tap("Overview");
        await game.WaitFor("Close");
        await game.SavePicture("party");
    }
}
