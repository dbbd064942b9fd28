using OSTREL.InGame;
using OSTREL.Town;

namespace OSTREL.Films;

/// <summary>Adventurers of the player as the films show them.</summary>
public static class Guests
{
    /// <param name="Wanted">Whom the player wants to see more closely or to take along, or 0.</param>
    /// <param name="Entry">Nothing for him who is only looked at.</param>
    /// <param name="Waiting">Nobody has seen them yet. They come when that is done.</param>
    /// <param name="IsChoosing">The player wants to say who makes way for him.</param>
    public readonly record struct Welcomed(
        uint Wanted, PartyEntry? Entry, UserAdventurerData[] Waiting, Entrance Entrance, bool IsChoosing = false);

    /// <summary>Ten people come through the gate at once, and the next ten after them.</summary>
    const int AtOnce = 10;

    /// <summary>Up to this number, newcomers come one after the other, and each is met.</summary>
    const int Few = 3;

    /// <summary>Greets those adventurers who are among what the server has just given.</summary>
    /// <param name="word">
    /// From a letter. Whoever comes alone says it; of several nobody knows who has written it.
    /// </param>
    public static async Task<Welcomed> WelcomeAll(
        IEnumerable<GivenResourceData> given, Companions? party, CancellationToken cancel,
        Entrance entrance = Entrance.Gate, string word = "")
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
            entrance, party, cancel, people.Length == 1 ? word : "");
    }

    /// <summary>Greets whoever has joined last.</summary>
    public static async Task<Welcomed> WelcomeLast(Companions? party, CancellationToken cancel)
    {
        using (ApiMask.On())
            if (!await PlayerData.UserAdventurer.RequestAllData(cancel))
                return default;
        return await Welcome(
            [PlayerData.UserAdventurer.GetAll().MaxBy(person => person.Id)!], Entrance.Gate, party, cancel);
    }

    /// <param name="party">Somebody who would strengthen it can come along at once.</param>
    /// <param name="known">Whom the player has just looked at. He still stands there.</param>
    public static async Task<Welcomed> Welcome(
        UserAdventurerData[] guests, Entrance entrance, Companions? party, CancellationToken cancel, string word = "",
        uint known = 0)
    {
        // On his page the player may have told him to wait at the gate. There is nothing left to ask then.
        if (known > 0 && known == NextGuest.Promised?.Id)
            guests = [.. guests.Where(guest => guest.Id != known || party?.Fights(guest) == true)];
        while (guests.Length > 0)
        {
            // The best comes last.
            var group = Array.Find(guests, guest => guest.Id == known) is { } waiting ? [waiting]
                : guests.Length <= Few
                    ? [guests.MinBy(guest => (guest.Adventurer!.GetRarityIndex, party?.GainBy(guest) ?? 0))!]
                : guests.Take(AtOnce).ToArray();
            guests = [.. guests.Except(group)];
            var great = group.MaxBy(person => person.Adventurer!.GetRarityIndex)!;
            var ways = great.Id != known && !IsGreat(great) && AreMoreToCome(guests) ? null : party?.AnswersTo(great);
            var words = word.Length > 0 || group.Length > 1 ? word : WordsOf(great, party, isAsked: ways is not null);
            var film = new ArrivalFilm(
                [.. group.Select(guest => Of(guest, party) with { Word = words })],
                EndOf(ways, party?.Fights(great) == true), entrance, OfferOf(ways?.Join, ways),
                OfferOf(ways?.Swap, ways),
                ways is null ? "" : party!.RemarkOn(great, ways))
            {
                BeginsAtEnd = great.Id == known,
            };
            await FilmPlayer.Play(film, cancel);
            if (film.IsTaking)
                return new(great.Id, ways!.Entry, guests, entrance);
            if (film.IsCurious || film.IsChoosing)
                return new(
                    great.Id, Entry: null, ways?.HasAny == true ? [great, .. guests] : guests, entrance,
                    film.IsChoosing);
        }
        return default;
    }

    /// <summary>
    /// On the first evening people come one after the other. The player is asked only whether the last one comes along:
    /// three such questions within a minute are too many for whoever has just begun. But nobody great is passed over
    /// for a lesser one who happens to come after him.
    /// </summary>
    static bool AreMoreToCome(UserAdventurerData[] guests) => !TownDoors.HasEverReturned
        && (guests.Length > 0 || PlayerData.UserItemBoxes.GetAll().Any(box =>
            MasterData.ItemBoxData.TryGetData(box.Item_Box_Id, out var kind)
            && kind.GetDisplayType == ItemBoxData.DisplayItemBoxType.candidate_list));

    static bool IsGreat(UserAdventurerData person) => person.Adventurer!.GetRarity() >= AdventurerType.Rarity.epic;

    static ArrivalFilm.Offer? OfferOf(Companions.Way? way, Companions.Ways? ways) =>
        way is null ? null : new(way.Icon, way.Words, way.Worth, IsBest: way == ways!.Best);

    /// <summary>What the player presses who does not take him along.</summary>
    static ArrivalFilm.Offer EndOf(Companions.Ways? ways, bool fights) =>
        ways?.HasAny == true
            ? new("clock", Localizer.GetString("FILM_WAIT"), Localizer.GetString("FILM_LATER"), ways.HelpsNobody)
        : new("", Localizer.GetString(fights ? "FILM_JOINS" : "FILM_WELCOME"), "", IsBest: true);

    /// <summary>The first one says where he lives, and so does everybody about whom the player is not asked.</summary>
    static string WordsOf(UserAdventurerData person, Companions? party, bool isAsked) =>
        party?.Fights(person) == true ? TownHost.GreetingOf("FILM_TAKEN")
        : IsFirstLegend(person) ? Localizer.GetString("FILM_LEGEND")
        : party is not null && IsFirst(person) ? Localizer.GetString("FILM_FIRST")
        : party is not null && !isAsked ? TownHost.GreetingOf("FILM_SETTLES")
        : "";

    /// <summary>The first who comes to live in the house: all others came for a place in the party.</summary>
    static bool IsFirst(UserAdventurerData person) =>
        person.Id == PlayerData.UserAdventurer.GetAll()
            .Where(one => !MasterData.CommonAdventurer.GetAll().Any(
                waiting => waiting.AdventurerData.Id == one.Adventurer?.Id))
            .Select(one => one.Id).DefaultIfEmpty().Min();

    static bool IsFirstLegend(UserAdventurerData person) => person.Adventurer!.IsLegend()
        && !PlayerData.UserAdventurer.GetAll().Any(one => one.Id < person.Id && one.Adventurer?.IsLegend() == true);

    static ArrivalFilm.Guest Of(UserAdventurerData person, Companions? party)
    {
        var born = person.Adventurer!;
        var (rules, dungeon) = (party?.Rules ?? new(), party?.Dungeon.Id ?? MasterData.Dungeon.GetMain().Id);
        var level = party?.LevelFor(person) ?? 0;
        return new(
            CharacterModelData.GetLook(new(born)), person.Name, born.GetRarityIndex - 1,
            Localizer.FactsOf([Localizer.GetString($"RARITY_{born.Rarity}"), PersonalWords.TraitsOf(born)]),
            [
                .. SlotSkills.TellOf(rules, person, dungeon, level).Take(3)
                    .Select(skill => new ArrivalFilm.Gift(skill.Icon, skill.Words)),
            ])
        {
            Story = PersonalWords.StoryOf(born),
            Honour = IsFirstLegend(person) ? Localizer.GetString("FILM_FIRSTLEGEND") : "",
        };
    }
}
