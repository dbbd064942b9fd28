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
        using var unlock = WebRequest.TakeOver();
        TakeItems(world, message.Items);
        TakeRewards(world, reply.GivenResources);
        Strike(world, reply.EffectedUserDungeonAdventurers, message.OpenResult.ItemBoxData);
        return Command.Batch(
            BoxesChanged, MissionOf(message.OpenResult.ItemBoxData),
            Dispatch.Just(_ => new InGameRunner.GetBCGPointMessage(ChangeUtType.ItemBox)),
            reply.MaxLimitWarning ? Dispatch.Just<InGameInboxRunner.InitMessage>() : Command.None,
            ShowOpening(message.OpenResult, reply, world));
    }

    /// <summary>What has gone to another run counts there, when the player enters it.</summary>
    internal static void TakeRewards(World world, GivenResourceData[] rewards)
    {
        var run = Run.IdOf(world);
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
        Gain[] gains = [.. things.Select(given => GainOf(given, items)).OfType<Gain>()];
        var wanted = WantedAmong(gains, world);
        var film = things.Length == 0 && reply.GivenResources.Length > 0 ? null : new BoxFilm(
            LookOf(result, reply, things, world) with { Offer = OfferOf(wanted, gains, world) }, TakeScenery());
        var party = Companions.Of(world);
        return Dispatch.FromLoopTask(async cancel =>
        {
            if (film is not null)
                await FilmPlayer.Play(film, cancel);
            return new SeenGainsMessage(film is { IsUsing: true } ? wanted : null, await Guests.WelcomeAll(
                reply.GivenResources, party, cancel, EntranceOf(result.ItemBoxData)));
        });
    }

    Command OnItemBoxResultClose(World world, ItemBoxResultCloseMessage message)
    {
        if (message.Newcomers is not { Wanted: not 0 } newcomers)
            return message.Afterwards ?? Command.None;
        var (before, entry) = (Companions.Of(world), newcomers.Entry);
        var party = entry is not null && PlayerData.UserAdventurer.TryGetData(newcomers.Wanted, out var taken)
            ? before?.With(taken, entry)
            : before;
        var next = Dispatch.FromLoopTask(async cancel =>
        {
            // Whoever comes along now stands in the party before the next is asked. Alone he answers at once.
            if (newcomers.Waiting.Any(other => other.Id != newcomers.Wanted))
                await WebRequest.Instance.AllAnswered(cancel);
            return new ItemBoxResultCloseMessage(
                await Guests.Welcome(
                    newcomers.Waiting, newcomers.Entrance, party, cancel, known: newcomers.Wanted),
                message.Afterwards);
        });
        Command Join(PartyEntry way) => Dispatch.Just(_ => message with { Newcomers = newcomers with { Entry = way } });
        return entry is not null
            ? Command.Batch(new PlaceTaking(before!, newcomers.Wanted).Take(world, entry), next)
            : newcomers.IsChoosing
            ? Dispatch.Just(_ => new PlaceChoiceRunner.OpenMessage(newcomers.Wanted, next, Join))
            : Dispatch.Just(_ => new AdventurerDetailRunner.OpenMsg(
                newcomers.Wanted, AdventurerDetailUI.OpenType.Normal, ForceDisableEffectBadge: true, next, Join));
    }

    static Entrance EntranceOf(ItemBoxData kind) => kind.GetDisplayType switch
    {
        ItemBoxData.DisplayItemBoxType.adventurers_ashe => Entrance.Fire,
        ItemBoxData.DisplayItemBoxType.candidate_list => Entrance.List,
        _ => Entrance.Gate,
    };
}
