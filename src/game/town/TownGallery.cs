using OSTREL.InGame;
using OSTREL.SpendingWallet;
using static OSTREL.Common.CharacterModelData;

namespace OSTREL.Town;

/// <summary>
/// All that has been painted of the town. It stays for the next visit, as long as the window keeps its size.
/// </summary>
public sealed class TownGallery
{
    /// <param name="Format">In units.</param>
    public readonly record struct Wish(string Place, SKSize Format, bool IsGlimpse, IReadOnlyList<TownGuest> Guests);

    const int MostBeforeTheGate = 6;

    readonly Dictionary<(string Place, SKSize Format, bool IsGlimpse), (string Guests, Commission<Venue> Painted)>
        venues = [];
    float scale;
    int visits;

    public static TownGallery Current => GameContext.Current.GetOrAdd<TownGallery>();

    /// <summary>Pixels for one unit. Every picture depends on it.</summary>
    public static float Scale => GameContext.Current.Get<Screen>().ToPixels(SKRect.Create(1440, 1440)).Width / 1440f;

    /// <summary>The party that has just come up.</summary>
    public static TownGuest[] Party => [.. PartyMembers.Fighters().Take(MostBeforeTheGate).Select(TownGuest.Of)];

    /// <summary>
    /// Who lives in the house until somebody makes room. They keep the soup warm, and at each visit others are there.
    /// </summary>
    public static TownGuest[] AtHome
    {
        get
        {
            UserAdventurerData[] home =
            [
                .. PlayerData.UserAdventurer.GetAll()
                    .Where(person => person is { Adventurer: not null, IsOnMarket: false })
                    .ExceptBy(PartyMembers.Fighters().Select(fighter => fighter.Id), person => person.Id),
            ];
            var first = Current.visits % Math.Max(home.Length, 1);
            return
            [
                .. home.Skip(first).Concat(home.Take(first)).Take(MostBeforeTheGate - Party.Length)
                    .Select(TownGuest.Of),
            ];
        }
    }

    /// <summary>By the time the player is in the hall, it shall be painted.</summary>
    /// <param name="isAhead">He is not on his way yet.</param>
    public void Foresee(bool isAhead = false)
    {
        if (GameContext.Current.Find<Screen>() is not { HasMotion: true })
            return;
        foreach (var contents in Enum.GetValues<MintContentsRunner.ContentsType>())
        {
            var isHall = contents == MintContentsRunner.ContentsType.Top;
            Find(
                new(
                    TownPlaces.KeyOf(contents), MintContentsTopUI.FormatOf(contents), IsGlimpse: !isHall,
                    isHall ? [.. Party, .. AtHome] : []),
                isAhead);
        }
        Find(SpendingWalletCanvasUI.Room, isAhead: true);
    }

    /// <summary>The player goes down. Next time others are at home.</summary>
    public void EndVisit() => visits++;

    public Task<Venue> Find(Wish wish, bool isAhead = false)
    {
        if (scale != Scale)
            venues.Clear();
        scale = Scale;
        var pattern = wish.Place == TownPlaces.KeyOf(MintContentsRunner.ContentsType.Monument)
            ? FriendsFlowers.Pattern
            : "";
        var guests = pattern + string.Join(';', wish.Guests.Select(guest => guest.Key));
        var key = (wish.Place, wish.Format, wish.IsGlimpse);
        if (venues.TryGetValue(key, out var last) && last.Guests == guests && !last.Painted.HasFailed)
            return last.Painted.Order(isAhead);
        var look = wish.IsGlimpse
            ? TownPlaces.GlimpseOf(wish.Place, wish.Format.Width / wish.Format.Height)
            : TownPlaces.LookOf(
                wish.Place, [.. wish.Guests.Select(guest => (GetLook(guest.Model), guest.IsOut))]);
        var painted = Venue.Commission(
            look with { Pattern = pattern }, (int)MathF.Round(wish.Format.Width * Scale),
            (int)MathF.Round(wish.Format.Height * Scale));
        venues[key] = (guests, painted);
        return painted.Order(isAhead);
    }
}
