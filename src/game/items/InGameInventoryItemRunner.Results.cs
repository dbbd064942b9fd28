using OSTREL.Films;
using static OSTREL.Database.GivenResourceData;

namespace OSTREL.InGame;

/// <summary>What was in the boxes: it counts at once, and then the player sees it.</summary>
public sealed partial class InGameInventoryItemRunner
{
    /// <summary>For the box that the player thinks about opening.</summary>
    BoxScenery? scenery;

    Command OnRequestedItemBoxOpen(World world, RequestedItemBoxOpenMessage message)
    {
        if (message.Response is not { } reply)
            return BoxesChanged;
        // The next report tells of what is given here, so it has waited until now.
        using var unlock = Disposable.Create(WebRequest.Instance.RemoveAPILockRequest);
        TakeItems(world, message.Items);
        TakeRewards(world, reply.GivenResources);
        Strike(world, reply.EffectedUserDungeonAdventurers, message.OpenResult.ItemBoxData);
        return Command.Batch(
            BoxesChanged, MissionOf(message.OpenResult.ItemBoxData),
            Dispatch.Just(_ => new InGameRunner.GetBCGPointMessage(ChangeUtType.ItemBox)),
            reply.MaxLimitWarning ? Dispatch.Just<InGameInboxRunner.InitMessage>() : Command.None,
            ShowOpening(message.OpenResult, reply, world.AsReadOnly()));
    }

    /// <summary>What has gone to another run counts there, when the player enters it.</summary>
    internal static void TakeRewards(World world, GivenResourceData[] rewards)
    {
        var run = Run.IdOf(world.AsReadOnly());
        foreach (var given in rewards.Where(given => given.User_Dungeon_Id == run))
            world.Entities.InspectFirst<PlayerState>((ref player) =>
            {
                var num = given.NumToLargeNumber();
                switch (given.GetRewardType)
                {
                    case RewardType.Gold:
                        player.Coin = player.Coin.WithAdded(num, CoinChangeReason.GivenReward);
                        break;
                    case RewardType.Ap:
                        player.Ap += num;
                        break;
                    case RewardType.SkillPoint:
                        player.SkillPoint += (int)num;
                        break;
                }
            });
    }

    /// <summary>Whoever is out of action already keeps what he has.</summary>
    static void Strike(World world, EffectedUserDungeonAdventurerData[] victims, ItemBoxData box)
    {
        var free = InGameBattleRunner.CheckStatusEffectDuplication(world, [.. victims.Select(victim => victim.Id)]);
        if (free.Count > 0)
            InGameBattleRunner.CreateStatusEffect(
                world, StatusEffect.Kind.Incapacitate,
                [
                    .. victims.Where(victim => free.Contains(victim.Id))
                        .Select(victim => (victim.Id, victim.AdventurerStatusId)),
                ],
                box.Name);
    }

    static Command MissionOf(ItemBoxData kind) => kind.GetDisplayType switch
    {
        ItemBoxData.DisplayItemBoxType.normal => Completed(BeginnerMissionData.CompletionEnum.OpenItemBox),
        ItemBoxData.DisplayItemBoxType.candidate_list =>
            Completed(BeginnerMissionData.CompletionEnum.OpenCandidateList),
        _ => Command.None,
    };

    static Command Completed(BeginnerMissionData.CompletionEnum mission) =>
        Dispatch.Just(_ => new InGameEventRunner.CompletedBeginnerMissionConditionMessage(mission));

    /// <summary>
    /// Painted while he reads what may be inside, so that he need not wait in the dark. Newcomers in town have another
    /// film.
    /// </summary>
    void Foresee(ItemBoxData kind)
    {
        if (GameContext.Current.Find<Screen>() is { HasMotion: true, IsCalm: false } screen
            && kind.GetDisplayType is ItemBoxData.DisplayItemBoxType.normal
                or ItemBoxData.DisplayItemBoxType.adventurer_monument)
            scenery = BoxScenery.For(ArtOf(kind), screen, scenery);
    }

    BoxScenery? TakeScenery()
    {
        var painted = scenery;
        scenery = null;
        return painted;
    }

    /// <summary>The boxes first, then whoever has come out of them.</summary>
    Command ShowOpening(ItemBoxOpenResult result, ItemBoxOpenResponse reply, ReadOnlyWorld world)
    {
        var things = reply.GivenResources.Where(given => given.GetRewardType != RewardType.Adventure).ToArray();
        var items = ItemsOf(world);
        var wanted = WantedAmong([.. things.Select(given => GainOf(given, items)).OfType<Gain>()], world);
        var film = things.Length == 0 && reply.GivenResources.Length > 0 ? null : new BoxFilm(
            LookOf(result, reply, things, world) with { Offer = OfferOf(wanted, world) }, TakeScenery());
        var party = Companions.Of(world);
        return Dispatch.FromLoopTask(async cancel =>
        {
            if (film is not null)
                await FilmPlayer.Play(film, cancel);
            return new SeenGainsMessage(film is { IsUsing: true } ? wanted : null, await Guests.WelcomeAll(
                reply.GivenResources, party, cancel, EntranceOf(result.ItemBoxData)));
        });
    }

    static Command OnItemBoxResultClose(World world, ItemBoxResultCloseMessage message)
    {
        if (message.Newcomers is not { Wanted: not 0 } newcomers)
            return message.Afterwards ?? Command.None;
        var before = Companions.Of(world.AsReadOnly());
        var party = newcomers.Place != 0 && PlayerData.UserAdventurer.TryGetData(newcomers.Wanted, out var taken)
            ? before?.With(taken, newcomers.Place)
            : before;
        var next = Dispatch.FromLoopTask(async cancel =>
        {
            // Whoever comes along now stands in the party before the next is asked.
            await WebRequest.Instance.AllAnswered(cancel);
            return new ItemBoxResultCloseMessage(
                await Guests.Welcome(
                    newcomers.Waiting, newcomers.Entrance, party, cancel, known: newcomers.Wanted),
                message.Afterwards);
        });
        Command Join(int place) => Dispatch.Just(_ => message with { Newcomers = newcomers with { Place = place } });
        return newcomers.Place != 0
            ? Command.Batch(before!.Take(world, newcomers.Wanted, newcomers.Place), next)
            : newcomers.IsChoosing
            ? Dispatch.Just(_ => new PlaceChoiceRunner.OpenMessage(newcomers.Wanted, next, Join))
            : Dispatch.Just(_ => new AdventurerDetailRunner.OpenMsg(
                newcomers.Wanted, AdventurerDetailUI.OpenType.Normal, ForceDisableEffectBadge: true, next, Join));
    }

    static BoxFilm.Look LookOf(
        ItemBoxOpenResult result, ItemBoxOpenResponse reply, GivenResourceData[] things, ReadOnlyWorld world)
    {
        var (items, luck) = (ItemsOf(world), LuckOf(world));
        var (kind, count, trap) = (result.ItemBoxData, result.OpenValue, TrapData.StringToType(reply.Trap_Type));
        BoxFilm.Find[] finds = [.. things.Select(given => FindOf(given, items))];
        string[] notes = [.. NotesOf(result, reply, trap), .. LimitsOf(result, reply, items, Run.IdOf(world))];
        Gain[] gains =
        [
            .. things.Select(given => GainOf(given, items)).OfType<Gain>()
                .OrderByDescending(gain => SlotLooks.RarityOf(gain.Type, gain.Id)),
        ];
        if (notes.Length == 0 && UsesOf(gains, world).ToArray() is { Length: > 0 } uses)
            notes = uses;
        else if (count == 1 && finds is [var only])
            notes = [.. notes, .. FinerThan(only, kind, luck)];
        return new(
            ArtOf(kind), Several(kind.Name, count), count, finds, Localizer.GetString("BOX_TAKE"))
        {
            Key = result.UseKey ? MasterData.Item.GetData(kind.KeyItemId!.Value).IconName : null,
            Trap = reply.EffectedUserDungeonAdventurers.Length == 0 ? null
                : new(SlotLooks.TrapIcons[trap], Localizer.GetString(TrapData.TypeToLabel(trap))),
            Note = string.Join('\n', notes), Places = [.. gains.Select(PlaceOf).OfType<GainFilm.Sign>().Distinct()],
        };
    }

    /// <summary>
    /// What gold does for him now stands below, or else the only thing, and the first of its kind. A press on each of
    /// the others tells it.
    /// </summary>
    static IEnumerable<string> UsesOf(Gain[] gains, ReadOnlyWorld world)
    {
        var uses = gains.Where(gain => gain.Type == RewardType.Gold || gains.Length == 1)
            .Select(gain => NowOf(gain, world)).Where(use => use.Length > 0);
        var first = gains.Where(gain => gain.Type == RewardType.Item && gain.Num == CountOf(world, gain.Id)).Take(1)
            .Select(gain => Localizer.GetStringFormat("USE_FIRST", FindOf(gain).Name, NowOf(gain, world)));
        return gains.Length == 1 ? uses : uses.Concat(first);
    }

    /// <summary>What it does for him at this moment.</summary>
    static string NowOf(Gain gain, ReadOnlyWorld world)
    {
        if (gain.Type == RewardType.Item)
            return UseOf(gain, world).Text;
        var coin = gain.Type == RewardType.Gold ? Run.Find(world).Unwrap(run => run.Player.Coin.Value, 0) : 0;
        var (before, now) = (Numbers.Short((coin - gain.Num).Shown), Numbers.Short(coin.Shown));
        // Little beside much would read as nothing.
        return coin > 0 && before != now
            ? Localizer.GetStringFormat("USE_GOLD", before, now)
            : GivenResourcesHelper.GetRewardTextFromRewardType(gain.Type, gain.Id, isTokenEvent: false);
    }

    /// <summary>What the player should know besides.</summary>
    static IEnumerable<string> NotesOf(ItemBoxOpenResult result, ItemBoxOpenResponse reply, TrapData.TrapType trap)
    {
        var victims = reply.EffectedUserDungeonAdventurers;
        string Name() => Localizer.GetString(TrapData.TypeToLabel(trap));
        string Outcome() => Localizer.GetString($"BOXTRAP_{(int)trap:000}_RESULT");
        if (victims.Length > 0)
            yield return Localizer.GetStringFormat("TRAP_SPRUNG", Name(), Outcome());
        else if (trap == TrapData.TrapType.Nothing)
            yield return Outcome();
        else if (trap != TrapData.TrapType.None && !result.UseKey)
            yield return Localizer.GetStringFormat("TRAP_DISARMED", Name());
        if (victims.Length > 0)
            yield return Localizer.GetStringFormat(
                "TRAP_HIT",
                Localizer.ListOf(victims.Select(victim =>
                    PlayerData.UserAdventurer.TryGetData(victim.UserAdventurerId, out var person) ? person.Name : "?")),
                Localizer.GetString(MasterData.AdventurerStatuses.GetData(victims[0].AdventurerStatusId).Name));
    }

    /// <summary>
    /// A fine box with little in it: what makes the next one better, or how often such a box holds more.
    /// </summary>
    static IEnumerable<string> FinerThan(BoxFilm.Find find, ItemBoxData kind, int luck)
    {
        if (find.Rarity >= kind.Rarity)
            yield break;
        var finer = PrizesOf(kind, luck).Where(prize => prize.Rarity > find.Rarity).ToArray();
        if (BoxLottery.LuckForMore(kind, luck) is { } needed)
            yield return LuckWords(luck, needed);
        else if (finer.Length > 0)
            yield return Localizer.GetStringFormat(
                "BOX_FINER", FormattableString.Invariant($"{finer.Sum(prize => prize.Chance):0}"),
                finer.MaxBy(prize => prize.Chance)!.Name);
    }

    /// <summary>What he does not find where he expects it.</summary>
    static IEnumerable<string> LimitsOf(
        ItemBoxOpenResult result, ItemBoxOpenResponse reply, UserItemData[] items, uint run)
    {
        if (reply.MaxLimitWarning)
            yield return Localizer.GetStringFormat("BOX_LIMIT", Localizer.ListOf(FullIn(result.ItemBoxData, items)));
        else if (reply.GivenResources.Length == 0)
            yield return Localizer.GetString("BOX_DUST");
        // Gold and points of an event's chest count there.
        if (reply.GivenResources.FirstOrDefault(given => given.User_Dungeon_Id is { } home && home != run)
            is { User_Dungeon_Id: { } other } && PlayerData.UserDungeon.TryGetData(other, out var elsewhere))
            yield return PlayerData.UserDungeon.GetCount == 1
                ? Localizer.GetString("BOX_BELOW")
                : Localizer.GetStringFormat(
                    "BOX_ELSEWHERE", Localizer.GetString(MasterData.Dungeon.GetData(elsewhere.DungeonId).Label));
    }

    /// <summary>The names of those of its prizes of which the player can carry no more.</summary>
    static IEnumerable<string> FullIn(ItemBoxData kind, UserItemData[] items) =>
        BoxLottery.PrizesOf(kind, luck: 0)
            .Select(prize => (Type: GivenResourceData.ConvertToRewardType(prize.RewardType), Id: prize.RewardId))
            .Where(prize => prize.Type switch
            {
                RewardType.Item => items.Any(item => item.ItemId == prize.Id
                    && (double)LargeNumberExtra.Parse(item.Count) >= MasterData.Item.GetData(prize.Id).Max),
                RewardType.ItemBox => PlayerData.UserItemBoxes.GetAll().Count(box => box.Item_Box_Id == prize.Id)
                    >= MasterData.ItemBoxData.GetData(prize.Id).Max,
                _ => false,
            })
            .Select(prize => GivenResourcesHelper.GetRewardNameFromRewardType(prize.Type, prize.Id)).Distinct();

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

    static Entrance EntranceOf(ItemBoxData kind) => kind.GetDisplayType switch
    {
        ItemBoxData.DisplayItemBoxType.adventurers_ashe => Entrance.Fire,
        ItemBoxData.DisplayItemBoxType.candidate_list => Entrance.List,
        _ => Entrance.Gate,
    };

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
