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

    /// <summary>Greets those adventurers who are among what the server has just given.</summary>
    public static async Task WelcomeAll(IEnumerable<GivenResourceData> given, CancellationToken cancel)
    {
        var people = given.Where(reward => reward.GetRewardType == GivenResourceData.RewardType.Adventure).ToArray();
        if (people.Length == 0)
            return;
        using (ApiMask.On())
            await PlayerData.UserAdventurer.RequestAllData(cancel);
        // Whoever could not be read stands in the list later.
        var guests = people
            .Select(reward => PlayerData.UserAdventurer.TryGetData(reward.Id, out var person) ? Of(person) : null)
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
