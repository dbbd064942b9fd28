using OSTREL.InGame;

namespace OSTREL.Films;

/// <summary>Adventurers of the player as the films show them.</summary>
public static class Guests
{
    /// <param name="Wanted">Whom the player wants to see more closely, or 0.</param>
    /// <param name="Waiting">Nobody has seen them yet. They come when he has read enough.</param>
    public readonly record struct Welcomed(uint Wanted, UserAdventurerData[] Waiting, Entrance Entrance);

    /// <summary>Ten people come through the gate at once, and the next ten after them.</summary>
    const int AtOnce = 10;

    /// <summary>So few come one after the other, and each is met.</summary>
    const int Few = 3;

    /// <summary>Greets those adventurers who are among what the server has just given.</summary>
    /// <param name="word">
    /// From a letter. Whoever comes alone says it; of several nobody knows who has written it.
    /// </param>
    public static async Task<Welcomed> WelcomeAll(
        IEnumerable<GivenResourceData> given, CancellationToken cancel, Entrance entrance = Entrance.Gate,
        string word = "")
    {
        var people = given.Where(reward => reward.GetRewardType == GivenResourceData.RewardType.Adventure).ToArray();
        if (people.Length == 0)
            return default;
        using (ApiMask.On())
            await PlayerData.UserAdventurer.RequestAllData(cancel);
        // Whoever could not be read stands in the list later.
        return await Welcome(
            [
                .. people.Select(reward =>
                    PlayerData.UserAdventurer.TryGetData(reward.Id, out var person) ? person : null)
                    .OfType<UserAdventurerData>(),
            ],
            entrance, cancel, people.Length == 1 ? word : "");
    }

    /// <summary>Greets whoever has joined last.</summary>
    public static async Task<Welcomed> WelcomeLast(CancellationToken cancel)
    {
        using (ApiMask.On())
            if (!await PlayerData.UserAdventurer.RequestAllData(cancel))
                return default;
        return await Welcome([PlayerData.UserAdventurer.GetAll().MaxBy(person => person.Id)!], Entrance.Gate, cancel);
    }

    public static async Task<Welcomed> Welcome(
        UserAdventurerData[] guests, Entrance entrance, CancellationToken cancel, string word = "")
    {
        while (guests.Length > 0)
        {
            // The best comes last.
            var group = guests.Length <= Few
                ? [guests.MinBy(guest => guest.Adventurer!.GetRarityIndex)!]
                : guests.Take(AtOnce).ToArray();
            guests = [.. guests.Except(group)];
            var film = new ArrivalFilm(
                [.. group.Select(guest => Of(guest) with { Word = word })], Localizer.GetString("FILM_WELCOME"),
                entrance);
            await FilmPlayer.Play(film, cancel);
            if (!film.IsCurious)
                continue;
            var great = group.MaxBy(person => person.Adventurer!.GetRarityIndex)!;
            return new(great.Id, guests, entrance);
        }
        return default;
    }

    public static ArrivalFilm.Guest Of(UserAdventurerData person)
    {
        var born = person.Adventurer!;
        return new(
            CharacterModelData.GetLook(new(born)), person.Name, born.GetRarityIndex - 1,
            Localizer.FactsOf(new[] { $"RARITY_{born.Rarity}", $"RACE_{born.Race}", $"JOB_{born.Job}" }
                .Select(label => Localizer.GetString(label))),
            [
                .. born.UserPassiveSkills.Take(3).Select(skill => MasterData.AdventurerSkills.GetData(skill.SkillId))
                    .Select(skill => new ArrivalFilm.Gift(skill.IconName, Localizer.FactsOf(
                        [PassiveSkillLooks.NameOf(skill), Localizer.GetString(skill.Effect)]))),
            ])
        {
            Story = PersonalWords.StoryOf(born),
        };
    }
}
