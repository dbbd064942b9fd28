using OSTREL.Common;
using OSTREL.Database;
using OSTREL.Database.Master;
using OSTREL.Localization;

namespace OSTREL.Films;

/// <summary>Adventurers of the player as the films show them.</summary>
public static class Guests
{
    /// <summary>Ten people come through the gate at once, and the next ten after them.</summary>
    const int AtOnce = 10;

    /// <summary>Greets adventurers who have just joined. The bank must know them already.</summary>
    public static async Task Welcome(IEnumerable<uint> userAdventurers, CancellationToken cancel)
    {
        var guests = userAdventurers
            .Select(id => PlayerData.UserAdventurer.TryGetData(id, out var person) ? Of(person) : null)
            .OfType<ArrivalFilm.Guest>();
        foreach (var group in guests.Chunk(AtOnce))
            await FilmPlayer.Play(new ArrivalFilm(group, Localizer.GetString("FILM_WELCOME")), cancel);
    }

    public static ArrivalFilm.Guest Of(UserAdventurerData person)
    {
        var born = person.Adventurer!;
        return new(
            CharacterModelData.GetLook(new(born)), person.Name, born.GetRarityIndex - 1,
            $"{Localizer.GetString($"RACE_{born.Race}")} · {Localizer.GetString($"JOB_{born.Job}")}",
            [
                .. born.UserPassiveSkills.Take(3).Select(skill => MasterData.AdventurerSkills.GetData(skill.SkillId))
                    .Select(skill => new ArrivalFilm.Gift(skill.IconName, Localizer.GetString(skill.Name))),
            ]);
    }
}
