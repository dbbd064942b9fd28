using OSTREL.Common;
using static OSTREL.Database.Master.TrapData;

namespace OSTREL.Server;

/// <summary>What guards some boxes, how well a party finds it, and whom it hits.</summary>
static class Traps
{
    const int Everybody = int.MaxValue;

    /// <summary>
    /// Rows of the table of conditions, and how many of the party get it. What hits several is soon over: no chest is
    /// worth half a party for minutes.
    /// </summary>
    static readonly Dictionary<TrapType, (uint Status, int Victims)> Effects = new()
    {
        [TrapType.Poison] = (2, 1), [TrapType.Crossbow] = (8, 1), [TrapType.Electric] = (40, Everybody),
        [TrapType.Fist] = (1, 1), [TrapType.Exploding] = (42, 3), [TrapType.Rainbow] = (41, Everybody),
    };

    public static TrapType Draw(ItemBoxData kind, Random dice)
    {
        var place = dice.Next(Math.Max(1, kind.Traps.Sum(trap => trap.Value)));
        return kind.Traps.FirstOrDefault(trap => (place -= trap.Value) < 0)?.GetTrapType() ?? TrapType.Nothing;
    }

    /// <summary>Whether the party sees which trap it is, as often as the player was told.</summary>
    public static bool IsRecognized(Call call, UserDungeonData run) =>
        call.Dice.Next(100) < TrapSearch.Predict(
            Fit(call, run).Select(slot => slot.UserDungeonAdventurer!.UserAdventurerData!));

    /// <summary>What everybody sees. Two traps each look alike, and the first of them stands for both.</summary>
    public static TrapType SignOf(TrapType trap) => trap switch
    {
        TrapType.Crossbow => TrapType.Poison,
        TrapType.Exploding => TrapType.Fist,
        TrapType.Rainbow => TrapType.Electric,
        _ => trap,
    };

    /// <summary>Puts those whom it hits out of action.</summary>
    public static EffectedUserDungeonAdventurerData[] Spring(Call call, UserDungeonData run, TrapType trap)
    {
        if (!Effects.TryGetValue(trap, out var effect))
            return [];
        var party = Fit(call, run).Where(slot => slot.Enable).Select(slot => slot.UserDungeonAdventurer!).ToArray();
        call.Dice.Shuffle(party);
        // Half of them stay on their feet, or the fight would stand still.
        var victims = party.Take(Math.Clamp(party.Length / 2, 1, effect.Victims)).ToArray();
        call.Db.Execute(
            """
            UPDATE user_dungeon_adventurer
            SET current_adventurer_status_id = @Status, current_adventurer_status_enable_at = @now WHERE id = @Id
            """,
            victims.Select(victim => new { effect.Status, now = call.Now, victim.Id }));
        return
        [
            .. victims.Select(victim => new EffectedUserDungeonAdventurerData
            {
                Id = victim.Id, AdventurerStatusId = effect.Status, AdventurerStatusEnableAt = Times.Write(call.Now),
                UserDungeonId = run.Id, UserAdventurerId = victim.UserAdventurerId,
            }),
        ];
    }

    static IEnumerable<UserDungeonPartySlotData> Fit(Call call, UserDungeonData run) =>
        Party.Slots(call, run.Id).Where(slot => slot.UserDungeonAdventurer!.StatusId is null);
}
