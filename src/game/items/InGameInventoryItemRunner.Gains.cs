using OSTREL.Films;
using OSTREL.Town;
using static OSTREL.Database.GivenResourceData;
using static OSTREL.Database.Master.ItemBoxData;

namespace OSTREL.InGame;

/// <summary>
/// What the player has bought or been given: he sees it, learns where it is, and can open a box among it at once. In
/// town and in the dungeon it looks the same.
/// </summary>
public sealed partial class InGameInventoryItemRunner
{
    const string Usual = "GAIN_TITLE";

    /// <summary>The player has got something, and not out of a box.</summary>
    /// <param name="Given">As the server names it, for the adventurers among it.</param>
    /// <param name="Word">From the letter in which an adventurer has announced himself.</param>
    /// <param name="Title">A label.</param>
    /// <param name="Items">All that he has now, if that is known.</param>
    public readonly record struct GainedMessage(
        Gain[] Gains, GivenResourceData[] Given, string Word = "", string Title = Usual, UserItemData[]? Items = null)
        : IMessage;

    /// <param name="Wanted">The box that he wants to open.</param>
    internal readonly record struct SeenGainsMessage(Gain? Wanted, Guests.Welcomed Newcomers) : IMessage;

    Updater GainUpdater() => Updater.Batch(
        Updater.CaseOf<GainedMessage>(OnGained), Updater.CaseOf<SeenGainsMessage>(OnSeenGains));

    /// <summary>The server names the player's own rows, so they are read first.</summary>
    /// <param name="word">From the letter in which an adventurer has announced himself.</param>
    /// <param name="title">A label, for what is more than a thing among others.</param>
    internal static Command Receive(GivenResourceData[] given, string word = "", string title = Usual) =>
        Dispatch.FromTask(async (_, cancel) =>
        {
            using var mask = ApiMask.On();
            await PlayerData.UserItemBoxes.SyncFromServer(cancel);
            var items = await ReadItems(cancel);
            return new GainedMessage(
                [.. given.Select(one => GainOf(one, items ?? [])).OfType<Gain>()], given, word, title, items);
        });

    /// <summary>The same for what the player has earned, whose names are known.</summary>
    internal static Command Receive(Gain[] gains, string title) => Dispatch.FromTask(async (_, cancel) =>
    {
        using var mask = ApiMask.On();
        await PlayerData.UserItemBoxes.SyncFromServer(cancel);
        return new GainedMessage(gains, [], Title: title, Items: await ReadItems(cancel));
    });

    Command OnGained(World world, GainedMessage message)
    {
        TakeItems(world, message.Items);
        Gain[] gains =
        [
            .. message.Gains.Where(gain => gain.Type != RewardType.Adventure).GroupBy(gain => (gain.Type, gain.Id))
                .Select(same => new Gain(
                    same.Key.Type, same.Key.Id, same.Select(gain => gain.Num).Aggregate((sum, num) => sum + num))),
        ];
        var now = world.AsReadOnly();
        var wanted = WantedAmong(gains, now);
        if (wanted is { Type: RewardType.ItemBox } box && CanOpenAtOnce(box, TownWays.IsTown(now)))
            Foresee(KindOf(box));
        var film = gains.Length > 0
            ? new GainFilm(LookOf(gains, now, OfferOf(wanted, gains, now), message.Title))
            : null;
        var party = Companions.Of(now);
        var showThings = Dispatch.FromLoopTask(async cancel =>
        {
            if (film is not null)
                await FilmPlayer.Play(film, cancel);
            return new SeenGainsMessage(film is { IsOpening: true } ? wanted : null, default);
        });
        return Dispatch.FromLoopTask(async cancel =>
        {
            // People first: whoever then opens a chest sees that chest, and nobody else.
            var newcomers = await Guests.WelcomeAll(message.Given, party, cancel, word: message.Word);
            return new ItemBoxResultCloseMessage(newcomers, showThings);
        });
    }

    /// <summary>
    /// What he can open or use at once. Boxes come first, for there is more in them; then what is rarest. What leads
    /// elsewhere would interrupt the lessons.
    /// </summary>
    static Gain? WantedAmong(Gain[] gains, ReadOnlyWorld world)
    {
        var isTown = TownWays.IsTown(world);
        var canLeave = !isTown && TutorialRunner.TutorialProgressState.Of(world).IsCompleted;
        Gain[] choices =
        [
            .. gains.Where(gain => CanOpenAtOnce(gain, isTown)).OrderByDescending(gain => KindOf(gain).Rarity),
            .. gains.Where(gain => CanBegin(gain, world)),
            .. gains.Where(gain => (isTown || canLeave) && CanCall(gain, world)),
            .. gains.Where(gain => canLeave && CanOpenAtOnce(gain, isTown: true)),
            .. gains.Where(gain => isTown && KeyTo(gain, world) is not null),
            .. gains.Where(gain => gain.Type == RewardType.Item && (isTown || canLeave)
                && UseOf(gain, world).SuggestsItself)
                .OrderByDescending(gain => MasterData.Item.GetData(gain.Id).Rarity),
            .. gains.Where(gain => gain.Type == RewardType.SkillPoint && (isTown || canLeave)),
        ];
        return choices is [var first, ..] ? first : null;
    }

    /// <summary>For a window that shows by itself what the player has got.</summary>
    /// <returns>Where it is now, the button for it if there is one, and what that button does.</returns>
    internal static (GainFilm.Sign[] Places, GainFilm.Sign? Offer, SeenGainsMessage Use) WaysFor(
        Gain[] gains, ReadOnlyWorld world)
    {
        var wanted = WantedAmong(gains, world);
        return (PlacesOf(gains), OfferOf(wanted, gains, world), new(wanted, default));
    }

    static ItemUse UseOf(Gain thing, ReadOnlyWorld world) => ItemUse.Of(world, MasterData.Item.GetData(thing.Id));

    /// <summary>The button for it.</summary>
    static GainFilm.Sign? OfferOf(Gain? wanted, Gain[] gains, ReadOnlyWorld world)
    {
        if (wanted is not { } gain)
            return null;
        if (gain.Type == RewardType.SkillPoint)
            return new("skill_point", Localizer.GetString("GAIN_TO_BOARD"));
        if (gain.Type == RewardType.Item)
            return new(MasterData.Item.GetData(gain.Id).IconName, UseOf(gain, world).Button);
        if (KeyTo(gain, world) is { } key)
            return new(key.IconName, Localizer.GetString("GAIN_TO_KEY"));
        var kind = KindOf(gain);
        var count = NeedsLook(kind) ? 1 : CountOf(gain);
        return new(
            kind.IconName, DoorOf(kind) is { } door && !TownWays.IsTown(world) ? ItemUse.ToPlace(door.Place)
                : kind.IsTimed ? Localizer.GetString("BOX_START")
                : MayWait(kind, world) ? Localizer.GetString("BOX_LOOK")
                // Of several boxes the button names its own: the largest picture may show another one.
                : gains.Count(static gain => gain.Type == RewardType.ItemBox) > 1 ? BoxWords.OpenThis(kind, count)
                : BoxWords.Open(kind, count));
    }

    Command OnSeenGains(World world, SeenGainsMessage message)
    {
        var welcome = Dispatch.Just(_ => new ItemBoxResultCloseMessage(message.Newcomers));
        if (message.Wanted is not { } wanted)
        {
            TakeScenery()?.Dispose();
            return Command.Batch(LeaveEmptyShelf(world), welcome);
        }
        return Command.Batch(
            LeaveEmptyShelf(world), welcome,
            wanted.Type switch
            {
                RewardType.Item => UseOf(wanted, world).Command,
                RewardType.SkillPoint => Command.Batch(
                    PopupRunner.CloseAll(popups), MissionWays.Of(
                        BeginnerMissionData.CompletionEnum.TransitionToSkillBoard,
                        TownWays.IsTown(world))!),
                _ when KeyTo(wanted, world) is { } key => TownWays.LeadTo(TownPlace.ShopFor(Ware.Of(key))),
                _ => OpenGain(world, wanted),
            });
    }

    /// <summary>Nobody needs to look at the shelf from which he has just taken the last box.</summary>
    Command LeaveEmptyShelf(World world) =>
        world.Entities.First<InventoryState>().TryGet(out var window) && !window.IsInventorySet
        && Listed(window, world.AsReadOnly()).Length == 0
            ? Render.Just(now => PopupRunner.ClosePopupWindow<InventoryState>(now, popups))
            : Command.None;

    static Command OpenGain(World world, Gain box)
    {
        var kind = KindOf(box);
        if (DoorOf(kind) is { } door && !TownWays.IsTown(world))
            return TownWays.LeadTo(new(door.Place, Ware: Ware.Of(kind)));
        if (IsUrn(kind))
            return Dispatch.Just(_ => new OpenAtOnceMessage(UrnsOf(kind), Count: 1));
        if (NeedsLook(kind) && StackOf(kind) is { } stack)
            return MayWait(kind, world)
                ? Dispatch.Just(_ => new OnItemBoxDetailsOpenMessage(stack))
                : Dispatch.Just(_ => new OpenAtOnceMessage(stack, Count: 1));
        return Dispatch.Just(_ => new OnItemBoxOpenCheckMessage(new(
            ItemBoxMode.Normal, kind, UserItemBoxId: 0, CountOf(box), UseKey: false, UseUT: false, CostUT: 0)));
    }

    /// <summary>
    /// A luckier party would find more in it. The question before it opens says so; where nobody asks, its window.
    /// </summary>
    static bool MayWait(ItemBoxData kind, ReadOnlyWorld world) => TownWays.IsTown(world)
        ? NeedsParty(kind)
        : !HarmlessQuestions.AreAsked && LuckNoteOf(kind).Length > 0;

    /// <summary>Its luck counts, or a trap may strike it. So such a box is opened in the dungeon only.</summary>
    internal static bool NeedsParty(ItemBoxData kind) => IsLucky(kind) || kind.HaveTrap();

    static GainFilm.Look LookOf(Gain[] gains, ReadOnlyWorld world, GainFilm.Sign? offer, string title) => new(
        Localizer.GetString(title),
        [.. gains.Select(FindOf).Select(find => find.Amount == "×1" ? find with { Amount = "" } : find)],
        PlacesOf(gains))
    {
        Where = Localizer.GetString("GAIN_PLACES"), Hint = Localizer.GetString("STORY_TAP"), Offer = offer,
        Note = gains is [var only] ? FindOf(only).Text : string.Join('\n', gains.Where(gain => IsFirst(gain, world))
            .Take(2).Select(FindOf).Select(find => Localizer.GetStringFormat("USE_FIRST", find.Name, find.Text))),
    };

    static ItemBoxData KindOf(Gain box) => MasterData.ItemBoxData.GetData(box.Id);

    static int CountOf(Gain box) => (int)Math.Min((double)box.Num, KindOf(box).MostAtOnce);

    /// <summary>Without a key, a trap or a clock. Lists and flowerpots are opened in town only.</summary>
    static bool CanOpenAtOnce(Gain gain, bool isTown) =>
        gain.Type == RewardType.ItemBox && KindOf(gain) is var kind && !SlotLooks.IsLocked(kind)
        && (BoxShelf.GetItemBoxMode("", kind) == ItemBoxMode.Normal
            || (isTown && BoxShelf.GetItemBoxMode("", kind, isTown) == ItemBoxMode.Normal));

    /// <summary>
    /// With what the player has, he can start on it: with a key, with a good look, or by winding it up.
    /// </summary>
    static bool CanBegin(Gain gain, ReadOnlyWorld world) =>
        gain.Type == RewardType.ItemBox && StackOf(KindOf(gain)) is { } box
        && (box.BoxMode != ItemBoxMode.KeyOnly || CountOf(world, box.ItemBoxData.KeyItemId) > 0);

    /// <summary>The key to the urn is there already, and so is the way to the hearth.</summary>
    static bool CanCall(Gain gain, ReadOnlyWorld world) =>
        gain.Type == RewardType.ItemBox && KindOf(gain) is var kind && IsUrn(kind)
        && CountOf(world, kind.KeyItemId) > 0
        && TownDoors.LampsFor(world, MintContentsRunner.ContentsType.Ashe) == 0;

    /// <summary>What is missing to open an urn, if the shop sells it.</summary>
    static ItemData? KeyTo(Gain gain, ReadOnlyWorld world) =>
        gain.Type == RewardType.ItemBox && KindOf(gain) is { KeyItemId: { } key } kind && IsUrn(kind)
        && CountOf(world, key) == 0 && CanBuyKeys(world)
            ? MasterData.Item.GetData(key)
            : null;

    /// <summary>
    /// How it opens is for him to choose. And how lucky the party is decides about some prizes, so he may want to wait.
    /// </summary>
    static bool NeedsLook(ItemBoxData kind) => IsLucky(kind) || kind.IsTimed || kind.NeedsKey;

    static bool IsUrn(ItemBoxData kind) => kind.GetDisplayType == DisplayItemBoxType.adventurers_ashe;

    static ItemBoxContent UrnsOf(ItemBoxData kind) => new TownBox(
        kind, [.. PlayerData.UserItemBoxes.GetAll().Where(box => box.Item_Box_Id == kind.Id)],
        Keys: 0, News: 0).Content;

    /// <summary>All that are alike and still closed, as the list of chests shows them.</summary>
    internal static ItemBoxContent? StackOf(ItemBoxData wanted) => Array.Find(
        BoxShelf.Sort(PlayerData.UserItemBoxes.GetAll(), kind => kind.Id == wanted.Id, seen: []),
        stack => stack.BoxMode is not (ItemBoxMode.Timing or ItemBoxMode.CanOpen or ItemBoxMode.TrapKeyHaveChecked));

    static GainFilm.Sign[] PlacesOf(Gain[] gains) => [.. gains.Select(PlaceOf).OfType<GainFilm.Sign>().Distinct()];

    /// <summary>The name of the place is that of the button which leads there.</summary>
    static GainFilm.Sign? PlaceOf(Gain gain) => gain.Type switch
    {
        RewardType.Item => new("potion_cure", Localizer.GetString("INGAME_InventoryInfoUI_INVENTORY")),
        RewardType.ItemBox => DoorOf(KindOf(gain)) is { } door
            ? new(door.Icon, Localizer.GetString(TownPlaces.TitleOf(door.Place)))
            : new("box_wood", Localizer.GetString("INGAME_InventoryInfoUI_ITEMBOX")),
        // UT stands at the top of every screen, like gold.
        RewardType.TokenGt or RewardType.TokenBt =>
            new("wallet", Localizer.GetString("TOWN_WALLET")),
        RewardType.Ap => new("tab_relic", Localizer.GetString("INGAME_FooterUI_RELICS")),
        RewardType.SkillPoint => new("skill_point", Localizer.GetString("INGAME_SkillBoardUI_TITLE")),
        RewardType.Al => new("permit", Localizer.GetString("SHOP_TAB_PERMITS")),
        _ => null,
    };

    /// <summary>Behind which of the town's doors it is opened; null for what can be opened anywhere.</summary>
    static (string Icon, MintContentsRunner.ContentsType Place)? DoorOf(ItemBoxData box) => box.GetDisplayType switch
    {
        DisplayItemBoxType.candidate_list => ("box_candidates", MintContentsRunner.ContentsType.Candidate),
        DisplayItemBoxType.adventurers_ashe => ("urn_ashe", MintContentsRunner.ContentsType.Ashe),
        DisplayItemBoxType.adventurer_monument => ("box_monument", MintContentsRunner.ContentsType.Monument),
        _ => null,
    };

    /// <summary>Null for one that could not be read.</summary>
    internal static Gain? GainOf(GivenResourceData given, UserItemData[] items)
    {
        var type = given.GetRewardType;
        var id = type switch
        {
            RewardType.Item => items.FirstOrDefault(item => item.Id == given.Id)?.ItemId,
            RewardType.ItemBox => PlayerData.UserItemBoxes.TryGetData(given.Id, out var box) ? box.Item_Box_Id : null,
            _ => 0u,
        };
        return id is { } known ? new(type, known, given.NumToLargeNumber()) : null;
    }
}
