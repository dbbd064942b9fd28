using OSTREL.Films;
using OSTREL.Town;
using static OSTREL.Database.GivenResourceData;

namespace OSTREL.InGame;

/// <summary>What the player sees and reads while boxes open.</summary>
public sealed partial class InGameInventoryItemRunner
{
    static BoxFilm.Look LookOf(
        ItemBoxOpenResult result, ItemBoxOpenResponse reply, GivenResourceData[] things, ReadOnlyWorld world)
    {
        var (items, kind, count) = (ItemsOf(world), result.ItemBoxData, result.OpenValue);
        var trap = TrapData.StringToType(reply.Trap_Type);
        BoxFilm.Find[] finds = [.. things.Select(given => FindOf(given, items))];
        string[] notes = [.. BoxNotes.Of(result, reply, world)];
        Gain[] gains =
        [
            .. things.Select(given => GainOf(given, items)).OfType<Gain>()
                .OrderByDescending(gain => SlotLooks.RarityOf(gain.Type, gain.Id)),
        ];
        if (notes.Length == 0 && UsesOf(gains, world).ToArray() is { Length: > 0 } uses)
            notes = uses;
        else if (gains is [var thing] && (thing.Type == RewardType.Item || IsFirst(thing, world)))
            notes = [.. notes, NowOf(thing, world)];
        else if (notes.Length == 0 && count == 1 && finds is [var only])
            notes = [.. FinerThan(only, kind)];
        return new(
            ArtOf(kind),
            BoxNotes.IsForeseen(result, reply) ? Localizer.GetString("TRAP_FORESEEN") : Several(kind.Name, count),
            count, finds, Localizer.GetString("BOX_TAKE"))
        {
            Key = result.UseKey ? MasterData.Item.GetData(kind.KeyItemId!.Value).IconName : null,
            Trap = reply.EffectedUserDungeonAdventurers.Length == 0 ? null
                : new(SlotLooks.TrapIcons[trap], Localizer.GetString(TrapData.TypeToLabel(trap))),
            Notes = notes, Where = Localizer.GetString("GAIN_PLACES"),
            Places = [.. gains.Select(PlaceOf).OfType<GainFilm.Sign>().Distinct()],
        };
    }

    /// <summary>
    /// What gold does for the player now, or what a single find is good for, and the first find that is new to him. A
    /// press on each of the others tells it.
    /// </summary>
    static IEnumerable<string> UsesOf(Gain[] gains, ReadOnlyWorld world)
    {
        var uses = gains.Where(gain => gain.Type == RewardType.Gold || gains.Length == 1)
            .Select(gain => NowOf(gain, world)).Where(use => use.Length > 0);
        var first = gains.Where(gain => IsFirst(gain, world)).Take(1)
            .Select(gain => Localizer.GetStringFormat("USE_FIRST", FindOf(gain).Name, NowOf(gain, world)));
        return gains.Length == 1 ? uses : uses.Concat(first);
    }

    /// <summary>The player had none of it before.</summary>
    static bool IsFirst(Gain gain, ReadOnlyWorld world) => gain.Type switch
    {
        RewardType.Item => gain.Num == CountOf(world, gain.Id),
        // Whoever has been to the shop knows what they are for.
        RewardType.TokenUt => !TownDoors.HasBeenIn(MintContentsRunner.ContentsType.Shop)
            && !TownDoors.HasEverReturned && gain.Num >= Purse.Of(world).Ut,
        _ => false,
    };

    /// <summary>What it does for the player at this moment.</summary>
    static string NowOf(Gain gain, ReadOnlyWorld world)
    {
        if (gain.Type == RewardType.Item)
            return UseOf(gain, world).Text;
        var coin = gain.Type == RewardType.Gold ? Run.Find(world).Unwrap(run => run.Player.Coin.Value, 0) : 0;
        var (before, now) = (Numbers.Short((coin - gain.Num).Shown), Numbers.Short(coin.Shown));
        // A little gold beside much would not change the number that he reads.
        return coin > 0 && before != now
            ? Localizer.GetStringFormat("USE_GOLD", before, now)
            : GivenResourcesHelper.GetRewardTextFromRewardType(gain.Type, gain.Id, isTokenEvent: false);
    }

    /// <summary>
    /// A fine box with little in it: what makes the next one better, or what else such a box may hold.
    /// </summary>
    static IEnumerable<string> FinerThan(BoxFilm.Find find, ItemBoxData kind)
    {
        if (find.Rarity >= kind.Rarity)
            yield break;
        var finer = PrizesOf(kind, Luck).Where(prize => prize.Rarity > find.Rarity).ToArray();
        if (LuckNoteOf(kind) is { Length: > 0 } luck)
            yield return luck;
        else if (finer.Length > 0)
            yield return Localizer.GetStringFormat("BOX_FINER", finer.MaxBy(prize => prize.Chance)!.Name);
    }

    /// <summary>One that could not be read is a surprise until later.</summary>
    static BoxFilm.Find FindOf(GivenResourceData given, UserItemData[] items) =>
        GainOf(given, items) is { } gain ? FindOf(gain) : new("treasure", "", Localizer.GetString("BOX_SOMETHING"), 1);

    static BoxFilm.Find FindOf(Gain gain)
    {
        var (type, id) = (gain.Type, gain.Id);
        return new(
            GivenResourcesHelper.GetRewardIconFromRewardType(type, id),
            type is RewardType.Gold or RewardType.Ap
                ? Numbers.Short(gain.Num.Shown)
                : $"×{SlotLooks.TextOf(gain.Num)}",
            GivenResourcesHelper.GetRewardNameFromRewardType(type, id), SlotLooks.RarityOf(type, id))
        {
            Text = GivenResourcesHelper.GetRewardTextFromRewardType(type, id, isTokenEvent: false),
        };
    }

    /// <summary>The painted box that goes with a kind.</summary>
    static string ArtOf(ItemBoxData kind) => kind.GetDisplayType switch
    {
        ItemBoxData.DisplayItemBoxType.candidate_list => "candidates",
        ItemBoxData.DisplayItemBoxType.adventurers_ashe => "urn",
        ItemBoxData.DisplayItemBoxType.adventurer_monument => "monument",
        _ => kind.DungeonId is not null ? "dungeon"
            : kind.IsTimed ? "timed"
            : kind.HaveTrap() ? "trap"
            : IsLucky(kind) ? "lucky"
            : kind.NeedsKey ? kind.IsNft ? "gold" : "cellar"
            : kind.Rarity > 0 ? "welcome"
            : "wood",
    };
}
