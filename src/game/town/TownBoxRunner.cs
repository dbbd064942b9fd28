using OSTREL.InGame;
using static OSTREL.Town.MintContentsRunner;

namespace OSTREL.Town;

/// <summary>
/// A place where boxes are opened, one kind at a time. The bag's own runner opens them; this one shows what there is.
/// </summary>
/// <typeparam name="V">The place's view, of which there is only one.</typeparam>
public abstract class TownBoxRunner<V>(MintContentsLayout layout, TownHost host) : IMintContentsTab
    where V : Node, ITownBoxPage, new()
{
    /// <summary>The place is open.</summary>
    /// <param name="ItemBoxId">The kind that it shows; 0 or a kind that is not there stands for the first.</param>
    public record struct State(uint ItemBoxId) : IState;

    /// <summary>What it has shown last, for the next visit.</summary>
    record struct LastState(uint ItemBoxId) : IState;

    readonly record struct OpenMessage(TownBox Box) : IMessage;
    readonly record struct LeadMessage(TownBox Box) : IMessage;

    ((int, IReadOnlySet<uint>?, UserItemData[]) When, int Count, bool IsNothing) news = ((-1, null, []), 0, false);

    public abstract ContentsType Contents { get; }
    public abstract MintContentsOrder MintOrder { get; }

    protected abstract string Greeting { get; }

    /// <summary>Where the player comes by such boxes and their keys.</summary>
    protected virtual ContentsType Source => ContentsType.Shop;

    protected abstract ItemBoxData.DisplayItemBoxType Type { get; }

    public virtual Updater GetUpdater() => Updater.Batch(
        Updater.FromCommand(Spawner<State>.Spawn(
            Spawnable.FromTemplate(() => new V(), layout.Pages),
            (state, entity, world, view) => Bind(entity.Id, view))),
        Updater.CaseOf<OpenMessage>((world, message) => OnOpen(world, message.Box)),
        Updater.CaseOf<LeadMessage>((world, message) => OnLead(world, message.Box)),
        Updater.CaseOf<ItemBoxListChangeViewMessage>(OnItemBoxListChangeView));

    /// <summary>
    /// What the player has come for is shown first, then what is new, then what he saw last, then whatever he has.
    /// </summary>
    public Command Open(World world)
    {
        var last = world.Entities.First<LastState>().Unwrap(last => last.ItemBoxId, 0u);
        TownBox[] owned = [.. BoxesOf(world).Where(box => box.Owned.Count > 0)];
        var wanted = TownPlace.Take(world)?.Ware;
        var shown = owned.MaxBy(box => (Ware.Of(box.Kind) == wanted, box.News > 0, box.Kind.Id == last));
        world.CreateEntity(new State(shown?.Kind.Id ?? last));
        return Command.None;
    }

    /// <summary>Who leaves has seen what there was.</summary>
    public void Close(World world)
    {
        var kind = world.Entities.First<State>().WithDefault(default).ItemBoxId;
        world.Entities.WithAny<State, LastState>().ForEachEntity(entity => entity.Destroy());
        world.CreateEntity(new LastState(kind));
        InGameInventoryItemRunner.MarkSeen(world, (_, known) => known.GetDisplayType == Type);
    }

    public int News(ReadOnlyWorld world) => Look(world).Count;

    public bool IsIdle(ReadOnlyWorld world) => Look(world).IsNothing;

    /// <summary>Remembers its answer: every frame asks, and some players have thousands of boxes.</summary>
    (int Count, bool IsNothing) Look(ReadOnlyWorld world)
    {
        var now = (PlayerData.UserItemBoxes.Edition, InGameInventoryItemRunner.SeenBy(world), ItemsOf(world));
        if (news.When != now)
        {
            TownBox[] boxes = [.. BoxesOf(world)];
            news = (now, boxes.Sum(box => box.News), boxes.All(box => box.Owned.Count == 0));
        }
        return (news.Count, news.IsNothing);
    }

    /// <summary>How many of a kind want to be looked at.</summary>
    protected virtual int NewsOf(IReadOnlyList<UserItemBox> boxes, int keys, IReadOnlySet<uint> seen) =>
        boxes.Count(box => !seen.Contains(box.Id));

    /// <summary>All kinds that the place shows.</summary>
    protected virtual IEnumerable<TownBox> BoxesOf(ReadOnlyWorld world)
    {
        var seen = InGameInventoryItemRunner.SeenBy(world);
        var owned = PlayerData.UserItemBoxes.GetAll().ToLookup(box => box.Item_Box_Id);
        foreach (var kind in MasterData.ItemBoxData.GetDatasFromDisplayType(Type))
        {
            UserItemBox[] boxes = [.. owned[kind.Id]];
            var keys = InGameInventoryItemRunner.CountOf(world, kind.KeyItemId);
            yield return new(kind, boxes, keys, NewsOf(boxes, keys, seen));
        }
    }

    /// <summary>What happens when the player wants to open one.</summary>
    protected virtual Command OnOpen(World world, TownBox box) =>
        Dispatch.Just(_ => new InGameInventoryItemRunner.OpenAtOnceMessage(box.Content, Count: 1));

    /// <summary>The player wants to get what is missing.</summary>
    protected virtual Command OnLead(World world, TownBox box) =>
        Dispatch.Just(_ => new TransitionContentsMessage(Contents, Source, new(Source, Ware: Missing(box))));

    /// <summary>For a place whose boxes are not always had from the same source.</summary>
    protected virtual TownBoxUI.Look WithWay(ReadOnlyWorld world, TownBoxUI.Look look) => look;

    protected virtual Command Bind(EntityId id, V view)
    {
        var (boxes, box) = (Array.Empty<TownBox>(), default(TownBox));
        return Command.Batch(
            host.Welcome(view.Page, Contents, Greeting),
            Render.OnChanged(
                world => (
                    world.Entities.Get<State>(id).WithDefault(default).ItemBoxId, PlayerData.UserItemBoxes.Edition,
                    ItemsOf(world)),
                (now, _, world) => Show(world, [.. BoxesOf(world)], now.ItemBoxId)),
            Dispatch.OnEvent(view.Kind.OnOpen, _ => new OpenMessage(box!)),
            Dispatch.OnEvent(view.Kind.OnSeveral, _ =>
                new InGameInventoryItemRunner.OpenAtOnceMessage(box!.Content, view.Kind.Most)),
            Dispatch.OnEvent(view.Kind.OnDetail, _ => new InGameInventoryItemRunner.OnItemBoxDetailsOpenMessage(
                box!.Content, HideOpenButton: box.Owned.Count == 0 || !view.Kind.CanOpenSeveral)),
            Dispatch.OnEvent(view.Kind.OnLead, _ => new LeadMessage(box!)),
            Dispatch.OnEvent(view.Kind.OnAboutKey, _ => new InGameInventoryItemRunner.OnClickSlotItemMessage(
                new() { ItemId = box!.Kind.KeyItemId!.Value, Count = $"{box.Keys}" })),
            Dispatch.OnEvent(view.Kind.OnList, _ => new OpenPopupItemBoxListMessage(boxes, box!.Kind.Id, Contents)));

        void Show(ReadOnlyWorld world, TownBox[] all, uint chosen)
        {
            var next = all.FirstOrDefault(other => other.Kind.Id == chosen) ?? all[0];
            var isOther = next.Kind != box?.Kind;
            (boxes, box) = (all, next);
            if (isOther)
                ShowPickups(view, next.Kind, () => box.Kind == next.Kind);
            view.Kind.Show(WithWay(world, LookOf(box, boxes.Length) with
            {
                Others = boxes.Sum(other => other.Owned.Count) - box.Owned.Count,
                HasOtherNews = boxes.Any(other => other != box && other.News > 0),
                Source = Localizer.GetString($"TOWN_TO_{TownPlaces.KeyOf(Source).ToUpperInvariant()}"),
                Shut = TownDoors.LampsFor(world, Source) is > 0 and var lamps
                    ? TownDoors.WhyShut(lamps)
                    : "",
            }));
        }
    }

    /// <summary>The box itself, or the key to it.</summary>
    static Ware Missing(TownBox box) => box is { Owned.Count: > 0, Kind.KeyItemId: { } key }
        ? Ware.Of(MasterData.Item.GetData(key))
        : Ware.Of(box.Kind);

    static UserItemData[] ItemsOf(ReadOnlyWorld world) =>
        world.Entities.First<InGameInventoryItemRunner.ItemsState>().Unwrap(state => state.Items, []);

    static TownBoxUI.Look LookOf(TownBox box, int kinds) => new(
        Localizer.GetString(box.Kind.Name), Localizer.GetString(box.Kind.Text), box.Kind.IconName, box.Kind.Rarity,
        box.Owned.Count, kinds, box.News > 0)
    {
        Key = box.Kind.NeedsKey ? MasterData.Item.GetData(box.Kind.KeyItemId!.Value).IconName : "", Keys = box.Keys,
    };

    /// <summary>They take a moment to paint. By then the player may look at something else.</summary>
    void ShowPickups(V view, ItemBoxData kind, Func<bool> isWanted)
    {
        host.Painter.Expect(Paint());

        async Task Paint()
        {
            var pictures = await Task.WhenAll(MasterData.MintContentsPickupImageData.GetAll()
                .Where(row => row.ItemBoxId == kind.Id).Select(row => ScenePictures.Get(row.GetImageName())));
            if (isWanted())
                view.Pickups = [.. pictures.OfType<SKImage>()];
        }
    }

    static Command OnItemBoxListChangeView(World world, ItemBoxListChangeViewMessage message)
    {
        world.Entities.InspectFirst<State>((ref state) => state.ItemBoxId = message.ItemBoxId);
        return Command.None;
    }
}
