using OSTREL.Town;

namespace OSTREL.InGame;

/// <summary>The player says himself who makes way for somebody, and sees before what each choice brings.</summary>
public sealed class PlaceChoiceRunner(PopUpUI ui) : IInGameRunner, IMintContentsRunner
{
    public record struct State(uint UserAdventurerId, Func<PartyEntry, Command>? Join) : IState;

    /// <param name="Afterwards">Follows when nobody was chosen.</param>
    /// <param name="Join">What follows from the choice. Without it the adventurer simply takes the place.</param>
    public readonly record struct OpenMessage(
        uint UserAdventurerId, Command? Afterwards = null, Func<PartyEntry, Command>? Join = null) : IMessage;

    readonly record struct ChosenMessage(EntityId Window, int Place) : IMessage;

    public InGameOrder Order => InGameOrder.AdventurerDetail;
    public MintContentsOrder MintOrder => MintContentsOrder.AdventurerDetail;

    public Updater GetUpdater() => Updater.Batch(
        Updater.FromCommand(PopupRunner.SpawnContent<State, PlaceChoiceUI>(ui, () => new(), BindWindow, width: 1240)),
        Updater.CaseOf<OpenMessage>(OnOpen),
        Updater.CaseOf<ChosenMessage>(OnChosen));

    static Command OnOpen(World world, OpenMessage message)
    {
        world.CreateEntity(
            new PopupRunner.State
            {
                TitleName = Localizer.GetString("PARTY_PLACE_TITLE"), OkCommand = message.Afterwards,
            },
            new State(message.UserAdventurerId, message.Join));
        return Command.None;
    }

    static Command BindWindow(State state, ReadOnlyEntity entity, ReadOnlyWorld world, PlaceChoiceUI view)
    {
        var id = entity.Id;
        if (PlayerData.UserAdventurer.TryGetData(state.UserAdventurerId, out var person)
            && Companions.Of(world) is { } party)
        {
            var rooms = party.ChoicesFor(person);
            var lowest = rooms.Select(room => room.Level).DefaultIfEmpty().Min();
            view.Show(
                person, SlotSkills.TellOf(party.Rules, person, party.Dungeon.Id, lowest).Select(skill => skill.Words),
                [
                    .. rooms.Select(room => new PlaceChoiceUI.Choice(
                        room, room.Change.Price is { Length: > 0 } price ? price
                            : room.Change.IsWorse ? party.Lineup.WhyStays(person, room.Former)
                            : "")),
                ]);
        }
        return Dispatch.OnEvent(view.OnChoose, (place, _) => new ChosenMessage(id, place));
    }

    static Command OnChosen(World world, ChosenMessage message)
    {
        var choice = world.Entities.Get<State>(message.Window).WithDefault(default);
        if (Companions.Of(world) is not { } party)
            return Command.None;
        NextGuest.Forget(choice.UserAdventurerId); // he need not wait for a lamp any more
        var entry = new PartyEntry.Swap(message.Place);
        var taking = choice.Join?.Invoke(entry)
            ?? new PlaceTaking(party, choice.UserAdventurerId).Take(world, entry);
        world.Entities.Get(message.Window).Inspect((ref PopupRunner.State popup) => popup.OkCommand = taking);
        return Dispatch.Just(_ => new PopupRunner.AsyncCloseMessage(message.Window, Command.None));
    }
}
