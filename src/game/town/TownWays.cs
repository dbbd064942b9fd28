/*
 * Turns a wish to be somewhere in town into the messages that bring the player there. LeadTo sends
 * the wish, OnLeadTo closes the popups, and Go picks the way from the town's state: enter from
 * outside, change the place, or stay and switch the shop's tab.
 */
using OSTREL.Cache;
using OSTREL.InGame;

namespace OSTREL.Town;

/// <summary>Leads the player to a place in town, out of the dungeon or from another place in town.</summary>
public sealed class TownWays(PopUpUI popups) : IInGameRunner, IMintContentsRunner
{
    /// <summary>The player wants to be there.</summary>
    public readonly record struct LeadToMessage(TownPlace Place) : IMessage;

    public InGameOrder Order => InGameOrder.TownWays;
    public MintContentsOrder MintOrder => MintContentsOrder.TownWays;

    public Updater GetUpdater() => Updater.CaseOf<LeadToMessage>(OnLeadTo);

    /// <summary>
    /// Being in town means that an entity with this state exists; Go relies on the same test.
    /// </summary>
    public static bool IsTown(ReadOnlyWorld world) =>
        world.Entities.Any<MintContentsRunner.MintContentsState>(static _ => true);

    public static Command LeadTo(TownPlace place) => Dispatch.Just(_ => new LeadToMessage(place));

    Command OnLeadTo(World world, LeadToMessage message) =>
        Command.Batch(PopupRunner.CloseAll(popups), Go(world, message.Place));

    static Command Go(World world, TownPlace place)
    {
        if (!world.Entities.First<MintContentsRunner.MintContentsState>().TryGet(out var town))
        {
            // No town state exists yet to hold the wish, and the message below carries only the
            // footer tab, so the cache keeps it.
            CacheManager.Set(CacheKey.TownPlace, place);
            return Dispatch.Just(_ => new InGameFooterRunner.CheckSliderWindowLoadMessage(
                ShouldGetState: false, IsUseButton: true, IsLockScaling: false, HalfSize: false,
                (int)FooterType.Shop));
        }
        if (town.Contents != place.Contents)
            return Dispatch.Just(_ => new MintContentsRunner.TransitionContentsMessage(
                town.Contents, place.Contents, place));
        // Without a transition to carry the wish, it goes straight into the state, where
        // TownPlace.Take reads and clears it.
        world.Entities.InspectFirst<MintContentsRunner.MintContentsState>((ref state) => state.Place = place);
        return Dispatch.Just(_ => new ShopMarketInfoRunner.OnSelectedTabMessage(place.Page, IsForce: true));
    }
}
