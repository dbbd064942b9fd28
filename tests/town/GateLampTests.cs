using Dapper;
using OSTREL.Database;
using OSTREL.Films;
using OSTREL.InGame;

namespace Tests;

/// <summary>Somebody has come to the office, and shall stand in the party without pushing anybody out.</summary>
public sealed class GateLampTests
{
    /// <param name="isKilled">The game ends when the server has lit the lamp, and nobody knows it yet.</param>
    [Theory]
    [InlineData(3, 1_000_000_000, false)]
    [InlineData(3, 10, false)]
    [InlineData(5, 1_000_000_000, false)]
    [InlineData(5, 1_000_000_000, true)]
    [InlineData(7, 100_000_000_000, false)]
    public void Who_can_pay_for_the_next_lamp_finds_the_newcomer_in_the_fight(int lit, long gold, bool isKilled)
    {
        var line = new Line();
        var hall = new HallStage(line, killed: new PartyStage(slots: lit).Run);
        if (isKilled)
            line.Answer($"users/me/dungeons/{hall.Saved<uint>("id")}/party_slots/unlock", Line.Done);
        hall.Write(db => db.Execute(
            $"""
            UPDATE user_dungeon SET gold = '{gold}', prestige_num = 1;
            INSERT INTO user_item_box (user_id, item_box_id) VALUES (1, 301)
            """));
        hall.Start().Frames.Forget(() => PlayerData.UserDungeonPartySlots.SyncFromServer(1, default));
        hall.Play(1);
        hall.Go("Recruits");
        hall.Screen.Tap("Invite somebody");
        var isPaid = gold > 10;
        Tap(isPaid ? "Let in now" : "Let in next");
        hall.Play(3);
        using var back = new RunStage(killed: hall).Start();
        if (isKilled)
            back.Play(3);
        var newcomer = back.Saved<uint>("min(id)", "user_adventurer WHERE adventurer ->> 'id' < 900000");
        Assert.Equal(
            isPaid ? newcomer : 0,
            PlayerData.UserDungeonPartySlots.GetAll().ElementAtOrDefault(lit)?.UserDungeonAdventurer?.UserAdventurerId
                ?? 0);
        Assert.Equal(isPaid, back.Look<PlayerState>().Coin.Value < gold);
        Assert.Equal(isPaid, NextGuest.Promised is null);
        // To swap somebody in is one of the small jobs, wherever it is done.
        Assert.Equal(
            isPaid ? 1 : 0, back.Saved<int>("count(*)", "user_beginner_mission WHERE beginner_mission_id = 103"));
        if (lit == 5)
            back.PlayUntil(() => FilmOf(back) is SixLampsFilm);

        void Tap(string text)
        {
            hall.PlayUntil(() => hall.Screen.Shows(text));
            hall.Play(0.5f);
            hall.Screen.Tap(text);
        }
    }

    static Film? FilmOf(SceneStage stage) => stage.Screen.Covers.Children.OfType<Film>().FirstOrDefault();
}
