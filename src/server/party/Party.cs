using Newtonsoft.Json;
using OSTREL.Common;

namespace OSTREL.Server;

/// <summary>
/// Who stands in which slot of a run. The owned slots are always 1 to n without a gap, each holds an adventurer, and
/// nobody stands in two.
/// </summary>
static class Party
{
    sealed record SlotRow : DataBankItem
    {
        [JsonProperty("party_slot_id")] public int SlotId { get; init; }
        [JsonProperty("enable")] public bool Enable { get; init; }
        [JsonProperty("level")] public string Level { get; init; } = "";
        [JsonProperty("user_dungeon_adventurer_id")] public uint AdventurerId { get; init; }
    }

    public static UserDungeonPartySlotData[] Slots(Call call, uint run)
    {
        var adventurers = Adventurers(
            call, run,
            "id IN (SELECT user_dungeon_adventurer_id FROM user_dungeon_party_slot WHERE user_dungeon_id = @run)")
            .ToDictionary(adventurer => adventurer.Id);
        return
        [
            .. call.Db.Query<SlotRow>(
                "SELECT * FROM user_dungeon_party_slot WHERE user_dungeon_id = @run ORDER BY party_slot_id",
                new { run })
                .Select(slot => new UserDungeonPartySlotData
                {
                    Id = slot.Id, SlotId = slot.SlotId, Enable = slot.Enable, Level = slot.Level,
                    UserDungeonAdventurer = adventurers[slot.AdventurerId],
                }),
        ];
    }

    /// <summary>
    /// The adventurers that have been in this dungeon, each with his own record and without what has healed.
    /// </summary>
    /// <param name="where">More about user_dungeon_adventurer. Never text from outside.</param>
    public static UserDungeonAdventurerData[] Adventurers(Call call, uint run, string where = "true")
    {
        var rows = call.Db.Query<UserDungeonAdventurerData>(
            $"SELECT * FROM user_dungeon_adventurer WHERE user_dungeon_id = @run AND {where} ORDER BY id", new { run });
        var owned = call.Db.Query<UserAdventurerData>(
            $"""
            SELECT * FROM user_adventurer WHERE id IN
                (SELECT user_adventurer_id FROM user_dungeon_adventurer WHERE user_dungeon_id = @run AND {where})
            """,
            new { run }).ToDictionary(adventurer => adventurer.Id);
        return
        [
            .. rows.Select(row => row with
            {
                UserAdventurerData = owned[row.UserAdventurerId],
                StatusId = new StatusEffect.State(row).IsOn ? row.StatusId : null,
            }),
        ];
    }

    /// <summary>Opens the next slot with the adventurer who has been waiting there.</summary>
    public static void Unlock(Call call, uint run)
    {
        var slot = 1 + call.Db.ExecuteScalar<int>(
            "SELECT ifnull(max(party_slot_id), 0) FROM user_dungeon_party_slot WHERE user_dungeon_id = @run",
            new { run });
        var waiting = MasterData.CommonAdventurer.GetAll().FirstOrDefault(adventurer => adventurer.PartySlotId == slot);
        Reasons.NotAllowed.Unless(waiting is not null);

        var adventurer = waiting.FindMember(Guild.All(call), Places(call, run).Values)?.Id
            ?? Guild.Add(call, NameOf(call, waiting), waiting.AdventurerData);
        AddSlot(call, run, slot, adventurer);
    }

    /// <summary>The name of somebody who waits for a slot, in the player's language.</summary>
    public static string NameOf(Call call, CommonAdventurerData waiting)
    {
        var name = MasterData.Localization.GetLocalizedString(waiting.Name)!;
        return call.Language == "ja" ? name.Japanese : name.English;
    }

    /// <summary>Into the dungeon of an event the first party comes along, without its levels.</summary>
    public static void BringAlong(Call call, uint main, uint run)
    {
        var places = Places(call, run); // of an earlier season
        foreach (var (slot, adventurer) in Places(call, main).Where(place => IsInFirst(place.Key)))
        {
            if (!places.ContainsKey(slot))
                AddSlot(call, run, slot, adventurer);
            Seat(places, slot, adventurer);
        }
        Place(call, run, places);
    }

    static void AddSlot(Call call, uint run, int slot, uint adventurer) => call.Db.Execute(
        """
        INSERT INTO user_dungeon_party_slot (user_dungeon_id, party_slot_id, user_dungeon_adventurer_id)
        VALUES (@run, @slot, @member)
        """,
        new { run, slot, member = Member(call, run, adventurer) });

    /// <summary>Calls the whole first party into the fight.</summary>
    public static void Gather(Call call, uint run)
    {
        foreach (var slot in Places(call, run).Keys.Where(IsInFirst))
            call.Db.Execute(
                "UPDATE user_dungeon_party_slot SET enable = 1 WHERE user_dungeon_id = @run AND party_slot_id = @slot",
                new { run, slot });
    }

    static bool IsInFirst(int slot) => MasterData.PartySlots.GetData((uint)slot).PartyNum == 1;

    /// <summary>The owned slots, and the adventurer in each.</summary>
    public static Dictionary<int, uint> Places(Call call, uint run) =>
        Slots(call, run).ToDictionary(slot => slot.SlotId, slot => slot.UserDungeonAdventurer!.UserAdventurerId);

    /// <summary>Who comes from another slot changes places with the one who stands here.</summary>
    public static void Seat(Dictionary<int, uint> places, int slot, uint adventurer)
    {
        var former = places.FirstOrDefault(place => place.Value == adventurer).Key;
        if (former != 0)
            places[former] = places[slot];
        places[slot] = adventurer;
    }

    /// <summary>Puts an adventurer into each of these slots. Level and place in the fight stay with the slot.</summary>
    public static void Place(Call call, uint run, Dictionary<int, uint> places)
    {
        Reasons.NotAllowed.Unless(places.Values.Distinct().Count() == places.Count);
        // Whoever has lived in the house is as new in the party as somebody from the gate.
        call.Db.Execute(
            "UPDATE user_adventurer SET joined_at = @Now WHERE id IN @Coming",
            new { call.Now, Coming = places.Values.Except(Places(call, run).Values) });
        foreach (var (slot, adventurer) in places)
            call.Db.Execute(
                """
                UPDATE user_dungeon_party_slot SET user_dungeon_adventurer_id = @member
                WHERE user_dungeon_id = @run AND party_slot_id = @slot
                """,
                new { run, slot, member = Member(call, run, adventurer) });
    }

    /// <summary>All runs in whose party this adventurer stands.</summary>
    public static IEnumerable<UserDungeonData> RunsOf(Call call, uint adventurer) => call.Db.Query<UserDungeonData>(
        """
        SELECT user_dungeon.* FROM user_dungeon_adventurer AS member
        JOIN user_dungeon_party_slot ON user_dungeon_adventurer_id = member.id
        JOIN user_dungeon ON user_dungeon.id = member.user_dungeon_id
        WHERE user_adventurer_id = @adventurer
        """,
        new { adventurer });

    /// <summary>Somebody else takes the places of whoever leaves the guild.</summary>
    public static void StandInFor(Call call, uint leaving)
    {
        foreach (var run in RunsOf(call, leaving))
        {
            // Somebody is always free: for each slot one has come who never leaves.
            var party = Places(call, run.Id).Values;
            var other = Guild.All(call).First(one => !party.Contains(one.Id)).Id;
            call.Db.Execute(
                """
                UPDATE user_dungeon_party_slot SET user_dungeon_adventurer_id = @next
                WHERE user_dungeon_adventurer_id = @former
                """,
                new { next = Member(call, run.Id, other), former = Member(call, run.Id, leaving) });
        }
    }

    /// <summary>The adventurer's row in this dungeon, made when he is new there.</summary>
    public static uint Member(Call call, uint run, uint adventurer)
    {
        call.Db.Execute(
            """
            INSERT OR IGNORE INTO user_dungeon_adventurer (user_dungeon_id, user_adventurer_id)
            VALUES (@run, @adventurer)
            """,
            new { run, adventurer });
        return call.Db.ExecuteScalar<uint>(
            "SELECT id FROM user_dungeon_adventurer WHERE user_dungeon_id = @run AND user_adventurer_id = @adventurer",
            new { run, adventurer });
    }

    /// <summary>What a report says of slots and statuses. A slot that is not in it stays as it is.</summary>
    public static void TakeReport(Call call, uint run, UpdateDungeonRequest report)
    {
        var most = MasterData.GameIntSetting.GetDataByLabel("PARTY_SLOTS_MAX_LEVEL");
        foreach (var slot in report.UserDungeonPartySlots)
            Reasons.NotFound.Unless(1 == call.Db.Execute(
                """
                UPDATE user_dungeon_party_slot SET level = @level, enable = 1 WHERE id = @id AND user_dungeon_id = @run
                """,
                new { level = Runs.ReadLevel(slot.Level, most), id = (long)slot.Id, run }));
        foreach (var struck in report.Adventurers)
            TakeStatus(call, run, struck);
    }

    /// <summary>
    /// An enemy has put somebody out of action. Only time ends that, or a cure, and nobody reports one.
    /// </summary>
    static void TakeStatus(Call call, uint run, UpdateDungeonRequest.Adventurer struck)
    {
        Reasons.NotFound.Unless(MasterData.AdventurerStatuses.TryGetData(struck.AdventurerStatusId, out var status));
        var member = Adventurers(call, run, $"id = {struck.Id}").SingleOrDefault()
            ?? throw new Refusal(Reasons.NotFound);
        if (new StatusEffect.State(member).EndAt < call.Now.AddSeconds(status.Duration))
            call.Db.Execute(
                """
                UPDATE user_dungeon_adventurer
                SET current_adventurer_status_id = @status, current_adventurer_status_enable_at = @now WHERE id = @Id
                """,
                new { status = status.Id, now = call.Now, struck.Id });
    }
}
