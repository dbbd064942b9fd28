using OSTREL.InGame;

namespace OSTREL.Town;

/// <summary>All kinds of boxes that a place has, so that the player can choose which one it shows.</summary>
public sealed partial class MintContentsRunner
{
    static Command OnOpenPopupItemBoxList(World world, OpenPopupItemBoxListMessage message) => PopupRunner.Open(
        world, TownPlaces.TitleOf(message.ContentsType),
        new PopupItemBoxListUIState(message.ViewDataList, message.CurrentItemBoxId));

    Command ItemBoxList() => PopupRunner.SpawnContent<PopupItemBoxListUIState, MintContentsPopupItemBoxListUI>(
        popups, () => new(), (state, entity, world, view) =>
        {
            var (id, knowsTrade) = (entity.Id, TownDoors.HasTrade(world));
            view.Show([.. state.ViewDataList.Select(box => new MintContentsPopupItemBoxListUI.Entry(
                SlotLooks.Of(box.Content, knowsTrade) with { IsNew = box.News > 0 },
                box.Kind.Id == state.CurrentItemBoxId))]);
            return Command.Batch(
                Dispatch.OnEvent(view.OnClickChangeView, (place, _) =>
                    new ItemBoxListChangeViewMessage(state.ViewDataList[place].Kind.Id)),
                Render.OnEvent(view.OnClickChangeView, (_, _) => popups.Close(id, PopUpUI.CloseType.OK)),
                Dispatch.OnEvent(view.OnClickHintButton, (place, _) =>
                    new InGameInventoryItemRunner.OnItemBoxDetailsOpenMessage(
                        state.ViewDataList[place].Content, HideOpenButton: true)));
        });
}
