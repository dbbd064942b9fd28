using OSTREL.InGame;

namespace OSTREL.Town;

/// <summary>All kinds of boxes that a place has, so that the player can choose which one it shows.</summary>
public sealed partial class MintContentsRunner
{
    static Command OnOpenPopupItemBoxList(World world, OpenPopupItemBoxListMessage message)
    {
        if (world.Entities.Any<PopupItemBoxListUIState>(_ => true))
            return Command.None;
        world.CreateEntity(
            new PopupRunner.State
            {
                TitleName = Localizer.GetString(message.ContentsType switch
                {
                    ContentsType.Candidate => "MINT_CONTENTS_CANDIDATE_LIST_TITLE",
                    ContentsType.Ashe => "MINT_CONTENTS_ASHE_LIST_TITLE",
                    _ => "MINT_CONTENTS_ADVENTURER_MONUMENT_LIST_TITLE",
                }),
            },
            new PopupItemBoxListUIState(message.ViewDataList, message.CurrentItemBoxId));
        return Command.None;
    }

    Command ItemBoxList() => PopupRunner.SpawnContent<PopupItemBoxListUIState, MintContentsPopupItemBoxListUI>(
        popups, () => new(), (state, entity, _, view) =>
        {
            var id = entity.Id;
            view.Show([.. state.ViewDataList.Select(box => new MintContentsPopupItemBoxListUI.Entry(
                SlotLooks.Of(box.Content) with { IsNew = box.News > 0 }, box.Kind.Id == state.CurrentItemBoxId))]);
            return Command.Batch(
                Dispatch.OnEvent(view.OnClickChangeView, (place, _) =>
                    new ItemBoxListChangeViewMessage(state.ViewDataList[place].Kind.Id)),
                Render.OnEvent(view.OnClickChangeView, (_, _) => popups.Close(id, PopUpUI.CloseType.OK)),
                Dispatch.OnEvent(view.OnClickHintButton, (place, _) =>
                    new InGameInventoryItemRunner.OnItemBoxDetailsOpenMessage(
                        state.ViewDataList[place].Content, HideOpenButton: true)));
        });
}
