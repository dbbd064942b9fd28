using Newtonsoft.Json;

namespace OSTREL.Database.Master;

/// <summary>The adventurer who waits in a party slot until it is unlocked.</summary>
public sealed record CommonAdventurerData : DataBankItem
{
    [JsonProperty("name")] public string Name { get; init; } = "";
    [JsonProperty("party_slot_id")] public int PartySlotId { get; init; }
    [JsonProperty("adventurer")] public AdventurerData AdventurerData { get; init; } = new();

    /// <summary>
    /// Who comes for his slot from the guild. He may have joined in another dungeon. Should he already stand in this
    /// party too, somebody else gets it: whoever has been in the guild for longest.
    /// </summary>
    /// <param name="party">Whoever has a slot already.</param>
    /// <returns>Nobody as long as he has joined nowhere.</returns>
    public UserAdventurerData? FindMember(IReadOnlyCollection<UserAdventurerData> guild, ICollection<uint> party)
    {
        var self = guild.FirstOrDefault(member => member.Adventurer!.Id == AdventurerData.Id);
        return self is null || !party.Contains(self.Id)
            ? self
            : guild.Where(member => !party.Contains(member.Id)).MinBy(member => member.Id);
    }
}
