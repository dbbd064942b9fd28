namespace OSTREL.InGame;

/// <summary>Shows from near what is traded, with the views that explain it everywhere else.</summary>
static class MarketGoodsUI
{
    public static (Node View, Command Binding) Of(ReadOnlyWorld world, MarketProductData offer)
    {
        if (offer.MarketProductDetail is { } detail)
            return Of(world, MarketLooks.AdventurerOf(detail));
        if (offer.MarketProductType == MarketProductType.items)
        {
            var item = new InventoryDetailsUI();
            return (item, InGameInventoryItemRunner.Explain(item, MasterData.Item.GetData(offer.ProductId)));
        }
        var box = new ItemBoxDetailsUI();
        return (box, InGameInventoryItemRunner.Explain(box, MasterData.ItemBoxData.GetData(offer.ProductId)));
    }

    static (Node, Command) Of(ReadOnlyWorld world, UserAdventurerData adventurer)
    {
        var sheet = new AdventurerDetailUI();
        sheet.Show(AdventurerDetailRunner.LookOfOffer(world, adventurer));
        return (sheet, Dispatch.OnEvent(sheet.SkillDetailButtonEvent, (skill, _) =>
            new SkillDetailsRunner.OpenSkillDetailsUIMessage(
                IsActiveSkill: false, skill.Id, new(skill.Index, adventurer.Adventurer!, adventurer.ProficiencyNum))));
    }
}
