using OSTREL.Films;
using OSTREL.Generator;
using OSTREL.InGame;
using static OSTREL.Database.GivenResourceData;

namespace OSTREL.Town;

/// <summary>What the player reads before somebody goes, and what he finds on the bench afterwards.</summary>
public sealed partial class MintContentsFarewellRunner
{
    /// <summary>The popup that tells what each kind of adventurer leaves.</summary>
    public record struct FarewellProvidedUIState : IState;

    /// <summary>The popup that asks whether they shall really go.</summary>
    public record struct FarewellConfirmUIState(uint[] SelectedFarewellAdventurers) : IState;

    /// <summary>The popup with what they have left.</summary>
    /// <param name="Plans">What those do now who were seen off.</param>
    public record struct FarewellResultUIState(string Plans, FarewellGiftLook[] Gifts) : IState;

    readonly record struct OpenFarewellProvidedUIMessage : IMessage;
    readonly record struct ConfirmSelectedFarewellAdventurersMessage : IMessage;
    readonly record struct RequestAdventurerFarewellMessage(UserAdventurerData[] Leaving) : IMessage;

    /// <param name="GivenResourceData">Null when the server has refused; the player has been told.</param>
    /// <param name="Items">The player's things after it, or null when they could not be read.</param>
    readonly record struct RequestedAdventurerFarewellMessage(
        UserAdventurerData[] Gone, GivenResourceData[]? GivenResourceData, UserItemData[]? Items) : IMessage;

    /// <summary>Those who leave are out of sight.</summary>
    readonly record struct SeenMessage(string Plans, FarewellGiftLook[] Gifts) : IMessage;

    static Updater FarewellUpdater() => Updater.Batch(
        Updater.CaseOf<OpenFarewellProvidedUIMessage>((world, _) =>
            PopupRunner.Open(world, "MINTCONTENTS_FarewellProvidedUI_TITLE", new FarewellProvidedUIState())),
        Updater.CaseOf<ConfirmSelectedFarewellAdventurersMessage>((world, _) =>
            SelectedIn(world) is { Length: > 0 } chosen
                ? PopupRunner.Open(world, "FAREWELL_CONFIRM", new FarewellConfirmUIState(chosen))
                : Command.None),
        Updater.CaseOf<RequestAdventurerFarewellMessage>(OnRequestAdventurerFarewell),
        Updater.CaseOf<RequestedAdventurerFarewellMessage>(OnRequestedAdventurerFarewell),
        Updater.CaseOf<SeenMessage>((world, message) => Command.Batch(
            // Not before: a list without them would tell how the farewell ends.
            Dispatch.Just<GuildChangedMessage>(),
            PopupRunner.Open(
                world, "MINTCONTENTS_FarewellResultUI_TITLE",
                new FarewellResultUIState(message.Plans, message.Gifts)))));

    Command ProvidedPopup() => PopupRunner.SpawnContent<FarewellProvidedUIState, FarewellProvidedUI>(
        popups, () => new(), (_, _, _, view) =>
        {
            view.Show([.. FarewellGift.All.GroupBy(gift => gift.Rarity)
                .Select(same => (Enum.Parse<AdventurerType.Rarity>(same.Key), LooksOf(same)))]);
            return Dispatch.OnEvent(view.OnGiftClick, (gift, _) => DetailOf(gift));
        });

    Command ConfirmPopup() => PopupRunner.SpawnContent<FarewellConfirmUIState, FarewellConfirmUI>(
        popups, () => new(), (state, entity, world, view) =>
        {
            var id = entity.Id;
            var leaving = PlayerData.UserAdventurer.GetDatas(state.SelectedFarewellAdventurers).ToArray();
            view.Show(new(
                [.. leaving.Select(adventurer => (adventurer.Adventurer!, adventurer.Name))],
                LooksOf(leaving.SelectMany(adventurer => FarewellGift.Of(adventurer.Adventurer!))),
                leaving.Any(adventurer => adventurer.Adventurer!.GetRarity() >= AdventurerType.Rarity.epic),
                leaving.Any(adventurer => PlayerData.UserPartyPresets.IsExistPresetAdventurer(adventurer.Id)),
                TownDoors.HasTrade(world)));
            return Command.Batch(
                Render.OnEvent(view.OnStayButton, _ => popups.Close(id, PopUpUI.CloseType.CANCEL)),
                Render.OnEvent(view.OnOkButton, _ => popups.Close(id, PopUpUI.CloseType.OK)),
                Dispatch.OnEvent(view.OnOkButton, _ => new RequestAdventurerFarewellMessage(leaving)));
        });

    Command ResultPopup() => PopupRunner.SpawnContent<FarewellResultUIState, FarewellResultUI>(
        popups, () => new(), (state, entity, world, view) =>
        {
            var id = entity.Id;
            var (places, offer, use) = InGameInventoryItemRunner.WaysFor(
                [.. state.Gifts.Select(gift => new Gain(gift.Type, gift.Id, gift.Count))], world);
            view.Show(state.Plans, state.Gifts, places, offer);
            if (popups.FindPopupWindowMap(id).TryGet(out var window))
                window.OnEscape = () => popups.Close(id, PopUpUI.CloseType.OK);
            return Command.Batch(
                Render.OnEvent(view.OnOkButton, _ => popups.Close(id, PopUpUI.CloseType.OK)),
                Render.OnEvent(view.OnUseButton, _ => popups.Close(id, PopUpUI.CloseType.OK)),
                Dispatch.OnEvent(view.OnUseButton, _ => use),
                Dispatch.OnEvent(view.OpenItemDetailEvent, (place, _) => DetailOf(state.Gifts[place])));
        },
        canClose: _ => false);

    static InGameInventoryItemRunner.OpenItemsDetailPreviewUIEmitMessage DetailOf(FarewellGiftLook gift) =>
        new(gift.Type, gift.Id);

    /// <summary>Nobody is chosen from now on, so that a quick finger does not ask about them again.</summary>
    static Command OnRequestAdventurerFarewell(World world, RequestAdventurerFarewellMessage message) => Command.Batch(
        Choose(world, []),
        Dispatch.FromTask(async (_, cancel) =>
        {
            using var mask = ApiMask.On();
            var leaving = message.Leaving;
            var result = await ApiList.AdventurerFarewell([.. leaving.Select(adventurer => adventurer.Id)], cancel);
            if (result is not { IsSuccessful: true, Response: AdventurerFarewellResponse reply })
                return new RequestedAdventurerFarewellMessage(leaving, null, null);
            // Whatever ends the game, they have left. The rarest one's flower is the newest, and has the gift below it.
            FriendsFlowers.Plant(leaving.OrderBy(person => person.Adventurer!.GetRarityIndex).Select(one => one.Name));
            var items = (await ApiList.GetUserItems(cancel)).Response as GetUserItemResponse;
            await PlayerData.UserItemBoxes.SyncFromServer(cancel);
            return new RequestedAdventurerFarewellMessage(leaving, reply.GivenResourceData, items?.UserItems);
        }));

    /// <summary>They have gone already. The rarest of them are seen off, and then the player finds the gifts.</summary>
    static Command OnRequestedAdventurerFarewell(World world, RequestedAdventurerFarewellMessage message)
    {
        uint[] gone = [.. message.Gone.Select(adventurer => adventurer.Id)];
        if (message.GivenResourceData is not { } given)
            return Choose(world, gone);
        PlayerData.UserAdventurer.Update(PlayerData.UserAdventurer.GetAll().Where(person => !gone.Contains(person.Id)));
        var gifts = GroupsOf(given, message.Items ?? []);
        UserAdventurerData[] people =
            [.. message.Gone.OrderByDescending(adventurer => adventurer.Adventurer!.GetRarityIndex)];
        return Command.Batch(
            Dispatch.Just(_ => new InGameInventoryItemRunner.RefreshItemStateMessage()),
            Dispatch.FromLoopTask(async cancel =>
            {
                await FilmPlayer.Play(new FarewellFilm(FilmOf(people, gifts)), cancel);
                return new SeenMessage(PlansOf(people), gifts);
            }));
    }

    static FarewellFilm.Look FilmOf(UserAdventurerData[] people, FarewellGiftLook[] gifts) => new(
        [
            .. people.Take(FarewellFilm.Most).Select(one => new FarewellFilm.Leaver(
                CharacterModelData.GetLook(new(one.Adventurer!)),
                one.Adventurer!.GetRarity() == AdventurerType.Rarity.genesis)),
        ],
        people switch
        {
            [var one] => Localizer.GetStringFormat("FAREWELL_THANKS", one.Name),
            [var one, var other] => Localizer.GetStringFormat("FAREWELL_THANKSTWO", one.Name, other.Name),
            _ => Localizer.GetStringFormat("FAREWELL_THANKSALL", people[0].Name, people.Length - 1),
        },
        [.. gifts.Select(gift => new FarewellFilm.Gift(gift.Icon, $"{gift.Name} ×{gift.Count}"))]);

    /// <summary>What they do now, in a line for each. A plan comes again only after all others.</summary>
    static string PlansOf(UserAdventurerData[] people) => string.Join('\n', people.Take(FarewellFilm.Most).Select(
        one => string.Format(TownHost.GreetingOf("FAREWELL_PLANS"), one.Name)));

    /// <summary>
    /// The gifts, as they came piece by piece. One whose kind could not be read is left out; the player has it all the
    /// same.
    /// </summary>
    static FarewellGiftLook[] GroupsOf(GivenResourceData[] given, UserItemData[] items) =>
    [
        .. given.Select(gift => InGameInventoryItemRunner.GainOf(gift, items)).OfType<Gain>()
            .GroupBy(gift => (gift.Type, gift.Id))
            .Select(same => FarewellGiftLook.Of(same.Key.Type, same.Key.Id, same.Count())),
    ];

    static FarewellGiftLook[] LooksOf(IEnumerable<FarewellGift> gifts) =>
    [
        .. gifts.GroupBy(gift => (gift.Type, gift.RewardId)).Select(same => FarewellGiftLook.Of(
            ConvertToRewardType(same.Key.Type), same.Key.RewardId, same.Sum(gift => gift.Num))),
    ];
}
