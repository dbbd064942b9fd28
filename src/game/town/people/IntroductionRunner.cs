using OSTREL.Films;
using OSTREL.Generator;
using OSTREL.InGame;

namespace OSTREL.Town;

/// <summary>
/// Two adventurers write a letter of introduction, and a list of newcomers who know them comes back. The player chooses
/// the two in the list of adventurers. Who was chosen stays so until the letter has gone.
/// </summary>
public sealed class IntroductionRunner : IMintContentsRunner
{
    /// <summary>The two who write; 0 for an empty place.</summary>
    public record struct State(uint First, uint Second) : IState
    {
        /// <summary>Who is chosen already steps back. A third one takes the second place.</summary>
        public readonly State Choose(uint adventurer) =>
            adventurer == First ? this with { First = 0 }
            : adventurer == Second ? this with { Second = 0 }
            : First == 0 ? this with { First = adventurer }
            : this with { Second = adventurer };
    }

    /// <summary>The player wants to choose for one of the two places. Who stood there steps back.</summary>
    public readonly record struct OpenIntroductionAdventurerListMessage(bool IsSecond) : IMessage;

    /// <summary>The player has pressed somebody in the list.</summary>
    public readonly record struct ChooseMessage(uint UserAdventurerId) : IMessage;

    /// <summary>The letter shall be written.</summary>
    public readonly record struct OnIntroduceDecideMsg : IMessage;

    /// <summary>The player has seen what it takes, and means it.</summary>
    readonly record struct RequestAdventurerIntroduceDataMsg(State Sponsors) : IMessage;

    /// <param name="IntroduceResponse">Null when the server has refused; the player has been told.</param>
    readonly record struct IntroductionEffectUIMessage(State Sponsors, AdventurerIntroduceResponse? IntroduceResponse)
        : IMessage;

    /// <summary>The player has seen the letter go and the list come.</summary>
    readonly record struct AdventurerIntroduceResultMsg(uint ItemBoxId) : IMessage;

    public MintContentsOrder MintOrder => MintContentsOrder.Candidate;

    public Updater GetUpdater() => Updater.Batch(
        Updater.CaseOf<OpenIntroductionAdventurerListMessage>(OnOpenIntroductionAdventurerList),
        Updater.CaseOf<ChooseMessage>(OnChoose),
        Updater.CaseOf<OnIntroduceDecideMsg>(OnIntroduceDecide),
        Updater.CaseOf<RequestAdventurerIntroduceDataMsg>(OnRequestAdventurerIntroduceData),
        Updater.CaseOf<IntroductionEffectUIMessage>(OnIntroductionEffectUI),
        Updater.CaseOf<AdventurerIntroduceResultMsg>(OnAdventurerIntroduceResult));

    /// <summary>The same letter lies on the desk and at the foot of the list.</summary>
    internal static Command Bind(IIntroductionView view) => Command.Batch(
        Render.OnChanged(
            world => (
                Two: SponsorsOf(world), PlayerData.UserAdventurer.Edition,
                Letters: InGameInventoryItemRunner.CountOf(world, Introduction.Letter), Ut: UtOf(world)),
            (now, _, _) => view.Show(LookOf(now.Two, now.Letters, now.Ut))),
        Dispatch.OnEvent(view.OnFirst, _ => new OpenIntroductionAdventurerListMessage(IsSecond: false)),
        Dispatch.OnEvent(view.OnSecond, _ => new OpenIntroductionAdventurerListMessage(IsSecond: true)),
        Dispatch.OnEvent(view.OnIntroduce, _ => new OnIntroduceDecideMsg()));

    internal static HashSet<uint> SponsorsIn(ReadOnlyWorld world) =>
        SponsorsOf(world) is var two ? [two.First, two.Second] : [];

    static State SponsorsOf(ReadOnlyWorld world) => world.Entities.First<State>().WithDefault(default);
    static LargeNumber UtOf(ReadOnlyWorld world) =>
        world.Entities.First<UserState>().Unwrap(user => user.Ut, LargeNumber.Zero);

    static IntroductionLook LookOf(State two, int letters, LargeNumber ut)
    {
        var (first, second) = (SponsorOf(two.First), SponsorOf(two.Second));
        return new(
            first, second, letters, Introduction.Price, CanPay: ut >= Introduction.Price,
            first is null || second is null
                ? null
                : MasterData.ItemBoxData.GetData(Introduction.ListFor(first.Born, second.Born)));
    }

    /// <summary>Who writes the letter. Nobody who has left in the meantime, or has written his last one.</summary>
    static IntroductionLook.Sponsor? SponsorOf(uint id) =>
        PlayerData.UserAdventurer.TryGetData(id, out var adventurer) && adventurer.GetCanMating()
            ? new(adventurer.Adventurer!, adventurer.Name, adventurer.GetIntroductionNum(), AdventurerData.MatingCount)
            : null;

    static Command Change(World world, Func<State, State> change)
    {
        if (!world.Entities.Any<State>(_ => true))
            world.CreateEntity(new State());
        // Whoever cannot write any more keeps no place.
        world.Entities.InspectFirst<State>((ref two) => two = change(new(
            SponsorOf(two.First) is null ? 0 : two.First, SponsorOf(two.Second) is null ? 0 : two.Second)));
        return Dispatch.Just<AdventurerListRunner.RefreshMsg>();
    }

    static Command OnOpenIntroductionAdventurerList(World world, OpenIntroductionAdventurerListMessage message)
    {
        var isOpen = world.Entities.Any<AdventurerListRunner.State>(_ => true);
        var redrawing = Change(world, two => message.IsSecond ? two with { Second = 0 } : two with { First = 0 });
        return isOpen ? redrawing : Dispatch.Just(_ => new AdventurerListRunner.OpenMsg(
            AdventurerListGroupUI.OpenType.Introduce, TotalSlotOrder: 0, SelecedUserAdventuerId: 0));
    }

    static Command OnChoose(World world, ChooseMessage message) =>
        Change(world, two => two.Choose(message.UserAdventurerId));

    static Command OnIntroduceDecide(World world, OnIntroduceDecideMsg _)
    {
        var two = SponsorsOf(world);
        if (SponsorOf(two.First) is null || SponsorOf(two.Second) is null)
            return Command.None;
        PopupRunner.OpenMessagePopup(
            world, "",
            Localizer.GetStringFormat(
                "INGAME_MintFunctionDecide_MESSAGE", "1", $"{Introduction.Price}",
                Localizer.GetString("INGAME_Common_UT")),
            Localizer.GetString("COMMON_Common_OK"), Localizer.GetString("COMMON_Common_CANCEL"),
            OkCommand: Dispatch.Just(_ => new RequestAdventurerIntroduceDataMsg(two)));
        return Command.None;
    }

    static Command OnRequestAdventurerIntroduceData(World world, RequestAdventurerIntroduceDataMsg message) =>
        Dispatch.FromTask(async (_, cancel) =>
        {
            using var mask = ApiMask.On();
            var result = await ApiList.AdventurerIntroduce(message.Sponsors.First, message.Sponsors.Second, cancel);
            if (result is not { IsSuccessful: true, Response: AdventurerIntroduceResponse reply })
                return new IntroductionEffectUIMessage(message.Sponsors, null);
            await PlayerData.UserItemBoxes.SyncFromServer(cancel);
            return new IntroductionEffectUIMessage(message.Sponsors, reply);
        });

    /// <summary>What it took is gone at once, and then the player sees what it has brought.</summary>
    static Command OnIntroductionEffectUI(World world, IntroductionEffectUIMessage message)
    {
        if (message.IntroduceResponse is not { } reply)
            return Command.None;
        UserAdventurerData[] sponsors =
        [
            .. PlayerData.UserAdventurer.GetAll().Where(person =>
                person.Id == message.Sponsors.First || person.Id == message.Sponsors.Second),
        ];
        foreach (var sponsor in sponsors)
            PlayerData.UserAdventurer.Replace(sponsor with { introductionNum = sponsor.introductionNum + 1 });
        return Command.Batch(
            Change(world, _ => default),
            world.Entities.Any<AdventurerListRunner.State>(_ => true)
                ? Dispatch.Just(_ => new AdventurerListRunner.ReloadPageMessage(
                    AdventurerListRunner.ReloadPageMessage.UseType.Page, 1))
                : Command.None,
            Dispatch.Just(_ => new InGameInventoryItemRunner.RefreshItemStateMessage()),
            Dispatch.Just(_ => new InGameRunner.GetBCGPointMessage(ChangeUtType.MarketPurchase)),
            ShowFilm(sponsors, MasterData.ItemBoxData.GetData(reply.ItemBoxId)));
    }

    static Command ShowFilm(UserAdventurerData[] sponsors, ItemBoxData list) => Dispatch.FromLoopTask(async cancel =>
    {
        await FilmPlayer.Play(
            new LetterFilm(new(
                [.. sponsors.Select(sponsor => CharacterModelData.GetLook(new(sponsor.Adventurer!)))],
                list.IconName, Localizer.GetString(list.Name), list.Rarity)),
            cancel);
        return new AdventurerIntroduceResultMsg(list.Id);
    });

    /// <summary>
    /// The window tells who may come, and whoever cannot wait invites somebody from there. Others find the list in the
    /// office.
    /// </summary>
    static Command OnAdventurerIntroduceResult(World world, AdventurerIntroduceResultMsg message)
    {
        var lists = PlayerData.UserItemBoxes.GetAll().Where(box => box.Item_Box_Id == message.ItemBoxId).ToArray();
        var list = new TownBox(MasterData.ItemBoxData.GetData(message.ItemBoxId), lists, Keys: 0, News: 0);
        return Command.Batch(
            Dispatch.Just(_ => new MintContentsRunner.ItemBoxListChangeViewMessage(message.ItemBoxId)),
            Dispatch.Just(_ => new InGameInventoryItemRunner.OnItemBoxDetailsOpenMessage(
                list.Content, HideOpenButton: lists.Length == 0, Title: "INGAME_MintResult_TITLE")));
    }
}
