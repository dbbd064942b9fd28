using OSTREL.Films;
using static OSTREL.Database.GivenResourceData;

namespace OSTREL.InGame;

/// <summary>
/// An offer from near, on the market and on one's own stall. The views that explain such a thing everywhere else
/// explain it here too.
/// </summary>
static class MarketPopup
{
    /// <param name="bind">What the player can do with it there.</param>
    public static Command Spawn<S>(
        PopUpUI popups, Func<S, MarketProductData> offerOf,
        Func<EntityId, MarketProductData, MarketDetailUI, Command> bind) where S : struct, IState =>
        PopupRunner.SpawnContent<S, Overlay>(
            popups, () => new() { Shrink = 1 }, (state, entity, world, window) =>
            {
                var offer = offerOf(state);
                var (goods, binding) = Explain(world, offer);
                var view = new MarketDetailUI(goods);
                window.Children = [view];
                return Command.Batch(
                    binding, Orders.BindWaiting(entity.Id, isWaiting => view.IsWaiting = isWaiting),
                    bind(entity.Id, offer, view));
            });

    /// <summary>The player has it now. Somebody comes through the gate like every newcomer.</summary>
    public static Command HandOver(World world, MarketProductData offer, LargeNumber count)
    {
        var party = Companions.Of(world);
        return offer.MarketProductDetail is not null
            ? Dispatch.FromLoopTask(async cancel =>
                new InGameInventoryItemRunner.ItemBoxResultCloseMessage(await Guests.WelcomeLast(party, cancel)))
            : Dispatch.Just(_ => new InGameInventoryItemRunner.GainedMessage(
                [
                    new(
                        offer.MarketProductType == MarketProductType.items ? RewardType.Item : RewardType.ItemBox,
                        offer.ProductId, count),
                ],
                Given: []));
    }

    public static (Node View, Command Binding) Explain(ReadOnlyWorld world, MarketProductData offer)
    {
        if (offer.MarketProductDetail is { } detail)
            return Explain(world, MarketLooks.AdventurerOf(detail));
        if (offer.MarketProductType == MarketProductType.items)
        {
            var item = new InventoryDetailsUI();
            return (item, InGameInventoryItemRunner.Explain(item, MasterData.Item.GetData(offer.ProductId)));
        }
        var box = new ItemBoxDetailsUI();
        return (box, InGameInventoryItemRunner.Explain(box, MasterData.ItemBoxData.GetData(offer.ProductId)));
    }

    static (Node, Command) Explain(ReadOnlyWorld world, UserAdventurerData adventurer)
    {
        var sheet = new AdventurerDetailUI();
        sheet.Show(AdventurerDetailRunner.LookOfOffer(world, adventurer));
        return (sheet, Dispatch.OnEvent(sheet.SkillDetailButtonEvent, (skill, _) =>
            new SkillDetailsRunner.OpenSkillDetailsUIMessage(
                IsActiveSkill: false, skill.Id, new(skill.Index, adventurer.Adventurer!, adventurer.ProficiencyNum))));
    }
}
