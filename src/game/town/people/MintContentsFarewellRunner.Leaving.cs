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
    /// <param name="Plan">What the rarest of them does now.</param>
    public record struct FarewellResultUIState(string Plan, FarewellGiftLook[] Gifts) : IState;

    readonly record struct OpenFarewellProvidedUIMessage : IMessage;
    readonly record struct ConfirmSelectedFarewellAdventurersMessage : IMessage;
    readonly record struct RequestAdventurerFarewellMessage(UserAdventurerData[] Leaving) : IMessage;

    /// <param name="GivenResourceData">Null when the server has refused; the player has been told.</param>
    /// <param name="Items">The player's things after it, or null when they could not be read.</param>
    readonly record struct RequestedAdventurerFarewellMessage(
        UserAdventurerData[] Gone, GivenResourceData[]? GivenResourceData, UserItemData[]? Items) : IMessage;

    /// <summary>They are out of sight.</summary>
    readonly record struct SeenMessage(string Plan, FarewellGiftLook[] Gifts) : IMessage;

    static Updater FarewellUpdater() => Updater.Batch(
        Updater.CaseOf<OpenFarewellProvidedUIMessage>((world, _) =>
            PopupRunner.Open(world, "MINTCONTENTS_FarewellProvidedUI_TITLE", new FarewellProvidedUIState())),
        Updater.CaseOf<ConfirmSelectedFarewellAdventurersMessage>((world, _) =>
            SelectedIn(world.AsReadOnly()) is { Length: > 0 } chosen
                ? PopupRunner.Open(world, "FAREWELL_CONFIRM", new FarewellConfirmUIState(chosen))
                : Command.None),
        Updater.CaseOf<RequestAdventurerFarewellMessage>(OnRequestAdventurerFarewell),
        Updater.CaseOf<RequestedAdventurerFarewellMessage>(OnRequestedAdventurerFarewell),
        Updater.CaseOf<SeenMessage>((world, message) =>
            PopupRunner.Open(
                world, "MINTCONTENTS_FarewellResultUI_TITLE",
                new FarewellResultUIState(message.Plan, message.Gifts))));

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
        popups, () => new(), (state, entity, _, view) =>
        {
            var id = entity.Id;
            view.Show(state.Plan, state.Gifts);
            return Command.Batch(
                Render.OnEvent(view.OnOkButton, _ => popups.Close(id, PopUpUI.CloseType.OK)),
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
            var items = (await ApiList.GetUserItems(cancel)).Response as GetUserItemResponse;
            await PlayerData.UserItemBoxes.SyncFromServer(cancel);
            return new RequestedAdventurerFarewellMessage(leaving, reply.GivenResourceData, items?.UserItems);
        }));

    /// <summary>They have gone already. The rarest of them is seen off, and then the player finds the gifts.</summary>
    static Command OnRequestedAdventurerFarewell(World world, RequestedAdventurerFarewellMessage message)
    {
        uint[] gone = [.. message.Gone.Select(adventurer => adventurer.Id)];
        if (message.GivenResourceData is not { } given)
            return Choose(world, gone);
        PlayerData.UserAdventurer.Update(PlayerData.UserAdventurer.GetAll().Where(person => !gone.Contains(person.Id)));
        FriendsFlowers.Plant(message.Gone.Select(person => person.Name));
        var gifts = GroupsOf(given, message.Items ?? []);
        var rarest = message.Gone.MaxBy(adventurer => adventurer.Adventurer!.GetRarityIndex)!;
        UserAdventurerData[] others = [.. message.Gone.Where(adventurer => adventurer.Id != rarest.Id)];
        return Command.Batch(
            Dispatch.Just<GuildChangedMessage>(),
            Dispatch.Just(_ => new InGameInventoryItemRunner.RefreshItemStateMessage()),
            Dispatch.FromLoopTask(async cancel =>
            {
                await FilmPlayer.Play(new FarewellFilm(FilmOf(rarest, others, gifts)), cancel);
                return new SeenMessage(PlanOf(rarest), gifts);
            }));
    }

    static FarewellFilm.Look FilmOf(
        UserAdventurerData one, UserAdventurerData[] others, FarewellGiftLook[] gifts) => new(
        CharacterModelData.GetLook(new(one.Adventurer!)),
        one.Adventurer!.GetRarity() == AdventurerType.Rarity.genesis,
        others switch
        {
            [] => Localizer.GetStringFormat("FAREWELL_THANKS", one.Name),
            [var other] => Localizer.GetStringFormat("FAREWELL_THANKSTWO", one.Name, other.Name),
            _ => Localizer.GetStringFormat("FAREWELL_THANKSALL", one.Name, others.Length),
        },
        [.. gifts.Select(gift => new FarewellFilm.Gift(gift.Icon, $"{gift.Name} ×{gift.Count}"))]);

    static string PlanOf(UserAdventurerData one)
    {
        var plans = Localizer.GetString("FAREWELL_PLANS").Split('\n');
        return string.Format(plans[one.Id % plans.Length], one.Name);
    }

    /// <summary>
    /// Piece by piece they came. One whose kind could not be read is left out; the player has it all the same.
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
