using static OSTREL.Common.CharacterModelData;

namespace OSTREL.Town;

/// <summary>An adventurer who is at home while the player is in town.</summary>
/// <param name="IsOut">A trap or a monster has struck him, and he sits until it is over.</param>
public readonly record struct TownGuest(ModelData Model, bool IsOut)
{
    public static TownGuest Of(UserAdventurerData person) => new(
        new(person.Adventurer!), PlayerData.UserDungeonAdventurer.GetAll()
            .Any(row => row.UserAdventurerId == person.Id && new StatusEffect.State(row).IsOn));

    /// <summary>Two who look alike share one picture.</summary>
    public string Key => Model.IconPath + (IsOut ? "!" : "");
}
