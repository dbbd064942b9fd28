using Newtonsoft.Json;

namespace OSTREL.Database.Master;

/// <summary>The adventurer who waits in a party slot until it is unlocked.</summary>
public sealed record CommonAdventurerData : DataBankItem
{
    [JsonProperty("name")] public string Name { get; init; } = "";
    [JsonProperty("party_slot_id")] public int PartySlotId { get; init; }
    [JsonProperty("adventurer")] public AdventurerData AdventurerData { get; init; } = new();

    /// <summary>
    /// Who takes the slot: this adventurer, as soon as he has joined the guild in any dungeon. If he already stands in
    /// this party, whoever has been in the guild for longest comes instead.
    /// </summary>
    /// <param name="party">Members who have a slot already.</param>
    /// <returns>Null as long as the adventurer has joined nowhere.</returns>
    public UserAdventurerData? FindMember(IReadOnlyCollection<UserAdventurerData> guild, ICollection<uint> party)
    {
        var self = guild.FirstOrDefault(member => member.Adventurer!.Id == AdventurerData.Id);
        return self is null || !party.Contains(self.Id)
            ? self
            : guild.Where(member => !party.Contains(member.Id)).MinBy(member => member.Id);
    }
}
