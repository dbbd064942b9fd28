using OSTREL.Town;
using static OSTREL.Database.Master.SubTutorialData;

namespace OSTREL.InGame;

/// <summary>Help that opens when the player comes to a place for the first time, and again if he wants to.</summary>
public sealed class SubTutorialRunner(PopUpUI popups) : IInGameRunner, IMintContentsRunner
{
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(4);

    /// <param name="Answer">On the button of the last page.</param>
    /// <param name="Then">Happens when the player has pressed it, and not when he has closed the window.</param>
    public record struct SubTutorialWindowDetailUIState(
        uint Id, SubTutorialImagesData[] Pages, string Answer, Command Then) : IState;

    readonly record struct PaintedMessage(SubTutorialWindowDetailUIState Help) : IMessage;

    public InGameOrder Order => InGameOrder.SubTutorial;
    public MintContentsOrder MintOrder => MintContentsOrder.SubTutorial;

    public Updater GetUpdater() => Updater.Batch(
        Updater.FromCommand(PopupRunner.SpawnContent<SubTutorialWindowDetailUIState, PicturePagesUI>(
            popups, () => new(), BindPages, width: 1160)),
        Updater.CaseOf<InGameRunner.InitMessage>(OnEntered),
        Updater.CaseOf<PaintedMessage>(OnPainted),
        Updater.CaseOf<MintContentsRunner.InitMessage>((_, _) => Open(PlaceTypeEnum.MintContents, "0")),
        Updater.CaseOf<MintContentsRunner.TransitionExitMessage>(OnPlaceEntered),
        Updater.CaseOf<AdventurerDetailRunner.OpenMsg>(OnAdventurerOpened),
        Updater.CaseOf<PopupRunner.OnPopupPreCloseMessage>(OnClosing));

    /// <summary>Only whoever has just changed the dungeon may wonder where he is.</summary>
    static Command OnEntered(World world, InGameRunner.InitMessage _)
    {
        if (world.Entities.First<StartState>().Unwrap(start => start.IsDisableSubTutorialAtEntrance(), true))
            return Command.None;
        return Open(PlaceTypeEnum.DungeonChange, ParamOf(MasterData.Dungeon.GetData(Run.Of(world).DungeonId)));
    }

    /// <summary>Tells the player where he is about to go, and lets him stay. Nothing where he knows it.</summary>
    public static Maybe<Command> Explain(DungeonData dungeon, Command go) => Find(
        PlaceTypeEnum.DungeonChange, ParamOf(dungeon),
        Localizer.GetStringFormat("EVENT_GO", Localizer.GetString(dungeon.Label)), go);

    static string ParamOf(DungeonData dungeon) => $"{dungeon.DungeonDetailData.Id}";

    static Command OnPlaceEntered(World world, MintContentsRunner.TransitionExitMessage message) =>
        message.NextContentsType switch
        {
            MintContentsRunner.ContentsType.Farewell => Open(PlaceTypeEnum.AdventurerFarewell, "0"),
            MintContentsRunner.ContentsType.Monument => Open(PlaceTypeEnum.Monument, "0"),
            _ => Command.None,
        };

    static Command OnAdventurerOpened(World world, AdventurerDetailRunner.OpenMsg message) =>
        message.OpenType != AdventurerDetailUI.OpenType.Sell
        && !world.Entities.Any<MintContentsRunner.MintContentsState>(_ => true)
        && PlayerData.UserAdventurer.TryGetData(message.UserAdventurerId, out var adventurer)
        && adventurer is { Adventurer: { IsNft: true, Rarity: not "genesis" } }
            ? Open(PlaceTypeEnum.AdventurerDetail, "0")
            : Command.None;

    static Command Open(PlaceTypeEnum place, string param) =>
        Find(place, param, Localizer.GetString("COMMON_Common_OK"), Command.None).WithDefault(Command.None);

    /// <summary>The window opens once its pictures are painted, or when that takes too long.</summary>
    static Maybe<Command> Find(PlaceTypeEnum place, string param, string answer, Command then)
    {
        var help = MasterData.SubTutorialDatas.GetByPlace(place, param)
            .FirstOrDefault(row => !SubTutorial.IsHidden(row.Id));
        if (help is null)
            return default;
        SubTutorialImagesData[] pages = [.. MasterData.SubTutorialImagesDatas.GetByGroupId(help.ImageGroupId)];
        if (pages.Length == 0)
            return default;
        return Dispatch.FromLoopTask(async cancel =>
        {
            var painting = Task.WhenAll(pages.Select(page => ScenePictures.Get(KeyOf(page), cancel)));
            var end = Frames.Current.RealTime + Patience;
            await Frames.Current.WaitUntil(() => painting.IsCompleted || Frames.Current.RealTime > end, cancel);
            return new PaintedMessage(new(help.Id, pages, answer, then));
        });
    }

    /// <summary>If the player has pressed twice, the help still opens once.</summary>
    static Command OnPainted(World world, PaintedMessage message)
    {
        var help = message.Help;
        if (SubTutorial.IsHidden(help.Id))
            return Command.None;
        // Hidden from now on, as the mark in the window says until the player takes it away.
        SubTutorial.SetHidden(help.Id, true);
        world.CreateEntity(new PopupRunner.State { TitleName = Localizer.GetString(help.Pages[0].Title) }, help);
        return Command.None;
    }

    static string KeyOf(SubTutorialImagesData page) => "sub_tutorial_detail_" + page.Image;

    static Command OnClosing(World world, PopupRunner.OnPopupPreCloseMessage message) =>
        message.Type == PopUpUI.CloseType.OK
        && world.Entities.Get<SubTutorialWindowDetailUIState>(message.Id).TryGet(out var help)
            ? help.Then
            : Command.None;

    Command BindPages(
        SubTutorialWindowDetailUIState state, ReadOnlyEntity entity, ReadOnlyWorld world, PicturePagesUI view)
    {
        PicturePagesUI.Page[] pages =
        [
            .. state.Pages.Select(page => new PicturePagesUI.Page(
                KeyOf(page), Localizer.GetString(page.Title), Localizer.GetString(page.Text))),
        ];
        view.Show(popups, entity.Id, pages, canHide: true, state.Answer);
        return Render.OnEvent(view.OnCheckMarkSwitched, (_, isHidden) => SubTutorial.SetHidden(state.Id, isHidden));
    }
}
