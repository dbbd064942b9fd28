/*
 * Opens the filter panel and carries a wish for another list to the server and back. The panel's
 * button sends CheckFilterResultMessage, whose handler reads page 1 in a task; the task's
 * LoadFilterResultMessage then replaces the pages, the settings and the order at once. Each reply
 * carries the number of its question, by which late ones are told apart. Until a reply is
 * accepted, the rows and settings of the list stay as they are.
 */
using static OSTREL.InGame.AdventurerListGroupUI;

namespace OSTREL.InGame;

/// <summary>
/// Another order or filter takes effect when the server has found somebody for it. Until then the player keeps the list
/// that he has.
/// </summary>
public sealed partial class AdventurerListRunner
{
    /// <summary>The open panel with all that can be chosen.</summary>
    public record struct AdventurerListFilterState(string SortStr, string FilterStr) : IState;

    public readonly record struct OnFilterClickedMessage : IMessage;

    /// <summary>The player wants this list.</summary>
    /// <param name="FilterEntityId">The panel to close when there is somebody to show.</param>
    public readonly record struct CheckFilterResultMessage(
        string SortStr, string FilterStr, Maybe<EntityId> FilterEntityId) : IMessage;

    readonly record struct LoadFilterResultMessage(
        EntityId List, int Question, Maybe<(UserAdventurerData[] Rows, int Pages)> Reply, CheckFilterResultMessage Wish)
        : IMessage;

    static Updater FilterUpdater() => Updater.Batch(
        Updater.CaseOf<OnFilterClickedMessage>(OnFilterClicked),
        Updater.CaseOf<CheckFilterResultMessage>(OnCheckFilterResult),
        Updater.CaseOf<LoadFilterResultMessage>(OnLoadFilterResult));

    static Command OnFilterClicked(World world, OnFilterClickedMessage message)
    {
        // The second half of the condition always holds and merely names the struct. The panel
        // starts from the settings in force.
        if (world.Entities.First<State>().TryGet(out var state) && state.AdventurerListStruct is var list)
            world.CreateEntity(
                new PopupRunner.State { TitleName = Localizer.GetString("ADVENTURER_LIST_FILTERTITLE") },
                new AdventurerListFilterState(list.SortStr, list.FilterStr));
        return Command.None;
    }

    static Command OnCheckFilterResult(World world, CheckFilterResultMessage message)
    {
        if (!world.Entities.FirstEntity<State>().TryGet(out var list))
            return Command.None;
        // Identity, question and rules are taken before the task starts, so the task need not read
        // the world, which may have changed by the time it ends.
        var (id, state) = (list.Id, StartQuestion(world, list.Id));
        var rules = Rules.Of(world);
        return Dispatch.FromTask(async (_, cancel) =>
        {
            // Stays until Read has finished, also when it throws.
            using var mask = ApiMask.On();
            var reply = await Read(
                rules, state.AdventurerListStruct.OpenType, message.SortStr, message.FilterStr, page: 1, cancel);
            return new LoadFilterResultMessage(id, state.Question, reply, message);
        });
    }

    static Command OnLoadFilterResult(World world, LoadFilterResultMessage message)
    {
        // Drops a reply if the list is gone or has asked again: when it stands at question 5, a
        // reply to question 4 changes nothing, not even IsRequest, which now belongs to the newer
        // one.
        if (!world.Entities.Get<State>(message.List).TryGet(out var state) || state.Question != message.Question)
            return Command.None;
        // Comes before the look at the reply, so that a failed one ends the waiting too. The list
        // and the panel then stay as they were.
        Change(world, (ref list) => list.IsRequest = false);
        if (!message.Reply.TryGet(out var found))
            return Command.None;

        var (sort, filter, panel) = message.Wish;
        // An empty result is refused with a message if it came from a panel, which stays open for
        // another try. Without a panel, or for a sale, the empty list is taken.
        var isNobody = found.Rows.Length == 0 && state.AdventurerListStruct.OpenType != OpenType.Sell;
        if (isNobody && panel != Maybe<EntityId>.Nothing)
        {
            PopupRunner.OpenMessagePopup(
                world, "", Localizer.GetString("INGAME_PopupMessage_NOTFOUNDPRODUCTSERROR"),
                Localizer.GetString("COMMON_Common_OK"));
            return Command.None;
        }
        // Must be read before the pages are replaced below, for afterwards there is a first page
        // in any case. The parties are requested just for the first list.
        var isFirst = state.AdventurerListStruct.Pages.Count == 0;
        // KeepSettings comes last, so that it gets the struct with the new sort and filter.
        Change(world, (ref list) =>
        {
            (list.AdventurerListStruct.SortStr, list.AdventurerListStruct.FilterStr) = (sort, filter);
            list.AdventurerListStruct.Pages.Clear();
            list.AdventurerListStruct.Take(1, found.Rows, found.Pages);
            list.Resets++;
            KeepSettings(list.AdventurerListStruct);
        });
        return Command.Batch(
            Dispatch.Just(_ => new PopupRunner.AsyncCloseMessage(panel, Command.None)),
            isFirst ? RequestParties(message.List, state.AdventurerListStruct.OpenType) : Command.None);
    }

    Command RenderFilterUI() => PopupRunner.SpawnContent<AdventurerListFilterState, AdventurerListFilterUI>(
        ui, () => new AdventurerListFilterUI(), (state, entity, _, view) =>
        {
            // Goes along with the wish, so that this panel can be closed once the result is
            // accepted.
            var id = entity.Id;
            view.Initialize(SortFilterData.ToFilterObject(state.SortStr), ReadFilter(state.FilterStr));
            return Command.Batch(
                Dispatch.OnEvent(view.OnApplyButtonClicked, _ => new CheckFilterResultMessage(
                    view.Sort.ToBase64String(), WithVersion(view.Filter), id)),
                Dispatch.OnEvent(view.SkillDetailButtonEvent, (skill, _) =>
                    new SkillDetailsRunner.OpenSkillDetailsUIMessage(IsActiveSkill: false, skill)));
        });
}
