namespace OSTREL.Server;

/// <summary>Line-ups that the player has saved. They serve in every dungeon.</summary>
public sealed class PresetEndpoints : IEndpoints
{
    public void Map(Routes routes)
    {
        routes.Map(
            ApiTable.GetUserPartyPresets, call => new GetUserPartyPresetResponse { UserPartyPresets = All(call) });
        routes.Map(ApiTable.GetPresetSlotAdventurers, Adventurers);
        routes.Map(ApiTable.PartyPresetSave, Save);
        routes.Map(ApiTable.PartyPresetRename, Rename);
        routes.Map(ApiTable.PartyPresetLoad, Load);
    }

    static GetPartyPresetAdventurersResponse Adventurers(Call call)
    {
        var run = Runs.Find(call);
        var named = All(call).SelectMany(preset => preset.PresetInfos)
            .Select(slot => slot.UserAdventurerId).ToHashSet();
        return new()
        {
            UserAdventurers = [.. Guild.All(call).Where(adventurer => named.Contains(adventurer.Id))],
            UserDungeonAdventurers =
                [.. Party.Adventurers(call, run.Id).Where(member => named.Contains(member.UserAdventurerId))],
        };
    }

    static PartyPresetSaveResponse Save(Call call)
    {
        var run = Runs.Find(call);
        var number = Number(call.Read<PartyPresetRequest>().PresetNum);
        var slots = Party.Places(call, run.Id)
            .Select(place => new UserPartyPresetInfoData
            {
                PartySlotId = (uint)place.Key, UserAdventurerId = place.Value,
            })
            .ToArray();
        call.Db.Execute(
            """
            INSERT INTO user_party_preset (user_id, preset_num, user_party_preset_slots)
            VALUES (@player, @number, @slots)
            ON CONFLICT DO UPDATE SET user_party_preset_slots = @slots
            """,
            new { player = call.Player, number, slots });
        return new() { UserPartyPreset = All(call).Single(preset => preset.PresetNum == number) };
    }

    static EmptyResponse Rename(Call call)
    {
        var settings = MasterData.GameIntSetting;
        var name = Names.Clean(
            call.Read<PartyPresetRenameRequest>().Name, settings.GetDataByLabel("PARTY_PRESET_NAME_CHAR_MAX"));
        Reasons.BadName.Unless(name.Length >= settings.GetDataByLabel("PARTY_PRESET_NAME_CHAR_MIN"));
        Reasons.NotFound.Unless(1 == call.Db.Execute(
            "UPDATE user_party_preset SET name = @name WHERE id = @id AND user_id = @player",
            new { name, id = call.Id(), player = call.Player }));
        return new();
    }

    /// <summary>Slots that were empty then, or whose adventurer has left, get somebody who is free.</summary>
    static PartyPresetLoadResponse Load(Call call)
    {
        var run = Runs.Find(call);
        var number = Number(call.Read<PartyPresetRequest>().PresetNum);
        var preset = All(call).FirstOrDefault(preset => preset.PresetNum == number)
            ?? throw new Refusal(Reasons.NotFound);

        var guild = Guild.All(call).Select(adventurer => adventurer.Id).ToHashSet();
        var places = Party.Places(call, run.Id);
        var wanted = preset.PresetInfos
            .Where(slot => places.ContainsKey((int)slot.PartySlotId)
                && slot.UserAdventurerId is { } id && guild.Contains(id))
            .ToDictionary(slot => (int)slot.PartySlotId, slot => slot.UserAdventurerId!.Value);
        var free = new Queue<uint>(places.Values.Concat(guild).Distinct().Except(wanted.Values));
        foreach (var slot in places.Keys.Except(wanted.Keys).ToArray())
            wanted[slot] = free.Dequeue();
        Party.Place(call, run.Id, wanted);
        return new() { UserDungeonPartySlots = Party.Slots(call, run.Id) };
    }

    /// <summary>Takes somebody who leaves the guild out of all line-ups.</summary>
    public static void Forget(Call call, uint adventurer)
    {
        foreach (var preset in All(call))
            if (preset.PresetInfos.Any(slot => slot.UserAdventurerId == adventurer))
                call.Db.Execute(
                    "UPDATE user_party_preset SET user_party_preset_slots = @slots WHERE id = @id",
                    new
                    {
                        id = preset.Id,
                        slots = preset.PresetInfos.Where(slot => slot.UserAdventurerId != adventurer).ToArray(),
                    });
    }

    static int Number(int number)
    {
        Reasons.NotAllowed.Unless(
            number >= 1 && number <= MasterData.GameIntSetting.GetDataByLabel("PARTY_PRESET_NUM_MAX"));
        return number;
    }

    static UserPartyPresetData[] All(Call call) =>
    [
        .. call.Db.Query<UserPartyPresetData>(
            "SELECT * FROM user_party_preset WHERE user_id = @player ORDER BY preset_num",
            new { player = call.Player }),
    ];
}
