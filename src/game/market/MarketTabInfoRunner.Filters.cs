using static OSTREL.InGame.MarketTabInfoUI;

namespace OSTREL.InGame;

/// <summary>What the player wants to see. It counts only if there is something like that.</summary>
public sealed partial class MarketTabInfoRunner
{
    Updater FilterUpdater() => Updater.Batch(
        Updater.CaseOf<OpenFilterWindowMessage>(OnOpenFilterWindow),
        Updater.CaseOf<CheckFilterResultMessage>(OnCheckFilterResult),
        Updater.CaseOf<LoadFilterResultMessage>(OnLoadFilterResult));

    Command FilterWindows() => Command.Batch(
        PopupRunner.SpawnContent<AdventurerFilterWindowState, FilterAdventurerUI>(
            popups, () => new(), (_, entity, _, view) =>
            {
                var (id, wishes) = (entity.Id, MarketWishes.Read(TabType.Adventurers));
                view.Initialize(wishes.People);
                return Dispatch.OnEvent(view.OnApplyButtonClicked, _ =>
                    new CheckFilterResultMessage(id, wishes with { People = view.Filter }));
            }),
        PopupRunner.SpawnContent<ItemFilterWindowState, FilterItemUI>(
            popups, () => new(), (_, entity, _, view) =>
            {
                var (id, wishes) = (entity.Id, MarketWishes.Read(TabType.Items));
                view.Initialize(wishes.Things);
                return Dispatch.OnEvent(view.OnApplyButtonClicked, _ =>
                    new CheckFilterResultMessage(id, wishes with { Things = view.Filter }));
            }));

    static Command OnOpenFilterWindow(World world, OpenFilterWindowMessage message)
    {
        var window = new PopupRunner.State { TitleName = Localizer.GetString("MARKET_FILTER") };
        if (world.Entities.First<State>().Unwrap(tab => tab.CurrentSelectedType, default) == TabType.Adventurers)
            world.CreateEntity(window, new AdventurerFilterWindowState());
        else
            world.CreateEntity(window, new ItemFilterWindowState());
        return Command.None;
    }

    static Command OnCheckFilterResult(World world, CheckFilterResultMessage message) =>
        Dispatch.FromTask(async (_, cancel) =>
        {
            using var mask = ApiMask.On();
            var result = await message.Wishes.Search(page: 1, cancel);
            return new LoadFilterResultMessage(
                message.FilterEntity, message.Wishes,
                result.Response is GetMarketProductResponse { MarketProductDatas.Length: > 0 });
        });

    Command OnLoadFilterResult(World world, LoadFilterResultMessage message)
    {
        if (!message.IsFound)
        {
            PopupRunner.OpenMessagePopup(
                world, "", Localizer.GetString("INGAME_PopupMessage_NOTFOUNDPRODUCTSERROR"),
                Localizer.GetString("COMMON_Common_OK"));
            return Command.None;
        }
        message.Wishes.Keep();
        return Command.Batch(PopupRunner.ClosePopup(popups, message.FilterEntity), Reload(message.Wishes.Tab));
    }
}
