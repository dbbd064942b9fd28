using OSTREL.Cache;
using OSTREL.Town;
using static OSTREL.InGame.ItemBoxMode;

namespace OSTREL.InGame;

/// <summary>A box closely: its prizes, and the ways to open it that there are now.</summary>
public sealed partial class InGameInventoryItemRunner
{
    /// <summary>A button, and what it asks for.</summary>
    readonly record struct Choice(ItemBoxDetailsUI.Way Way, ItemBoxOpenResult Result);

    Command BoxDetails() =>
        PopupRunner.SpawnContent<ItemBoxDetailsState, ItemBoxDetailsUI>(popups, () => new(), BindBoxDetails);

    Command BindBoxDetails(
        ItemBoxDetailsState state, ReadOnlyEntity entity, ReadOnlyWorld first, ItemBoxDetailsUI view)
    {
        var (id, kind, choices) = (entity.Id, state.ItemBoxContent.ItemBoxData, new List<Choice>());
        var prizes = kind.LotteryView == 0 ? [] : PrizesOf(kind, Luck);
        var elsewhere = WayTo(state, first);
        var text = state.IsActiveOpenButton && elsewhere is null && LuckNoteOf(kind) is { Length: > 0 } note
            ? note
            : Localizer.GetString(kind.Text);
        var canSell = state.IsActiveOpenButton && state.ItemBoxContent.BoxMode != Preview && CanTrade(first)
            && BoxShelf.CanSell(kind);
        var isToken = kind.IsNft && TownDoors.HasTrade(first);
        if (state.IsActiveOpenButton)
            Foresee(kind);
        return Command.Batch(
            Render.OnChanged(
                world => (
                    world.Entities.Get<ItemBoxDetailsState>(id).WithDefault(state), CountOf(world, kind.KeyItemId),
                    UtOf(world), kind.IsTimed || kind.DungeonId is not null ? GameTimer.Now.Second : 0),
                (now, _, world) =>
                {
                    var (popup, keys, ut, _) = now;
                    choices = [.. ChoicesOf(popup, keys, ut), .. AllAtOnce(popup, keys)];
                    var look = LookOf(popup, keys, prizes) with
                    {
                        Text = text, Ways = [.. choices.Select(choice => choice.Way)], CanSell = canSell,
                        IsToken = isToken, CanBuyKeys = CanBuyKeys(world),
                    };
                    view.Show(elsewhere is { } way
                        ? look with { Ways = [new(way.Text, "", "", Skin.Jade)], Most = 1 }
                        : look);
                }),
            Dispatch.OnEvent(view.OnSell, _ => new TownWays.LeadToMessage(TownPlace.StallFor(Ware.Of(kind)))),
            Dispatch.OnEvent(view.OnShop, _ => new TownWays.LeadToMessage(
                TownPlace.ShopFor(Ware.Of(MasterData.Item.GetData(kind.KeyItemId!.Value))))),
            Dispatch.OnEvent(view.OnCount, (count, _) => new OnOpenValueMessage(count)),
            Dispatch.OnEvent(view.OnLotteryDetailsButtonClick, _ => new OpenLotteryDetailsUIMessage(kind.Id)),
            elsewhere?.Follow(view.OnOpenBox) ?? Dispatch.OnEvent(
                view.OnOpenBox, (place, world) => new OnItemBoxOpenMessage(
                    choices[place].Result, OpenCheck: !TownWays.IsTown(world) && NeedsYes(choices[place].Result))));
    }

    /// <summary>The way from the bag in town to where a box is opened; null where that is here.</summary>
    static (string Text, Func<Listenable<int>, Command> Follow)? WayTo(ItemBoxDetailsState popup, ReadOnlyWorld world)
    {
        var (box, kind) = (popup.ItemBoxContent, popup.ItemBoxContent.ItemBoxData);
        if (!TownWays.IsTown(world) || box.BoxMode == Preview)
            return null;
        if (DoorOf(kind) is { } door)
            return popup.IsActiveOpenButton || IsAt(door.Place, world) ? null : (ItemUse.ToPlace(door.Place), press =>
                Dispatch.OnEvent(press, (_, _) => new TownWays.LeadToMessage(new(door.Place, Ware: Ware.Of(kind)))));
        return !NeedsParty(kind) ? null : (Localizer.GetString("USE_BELOW"), press =>
            Dispatch.OnEvent(press, (_, _) =>
            {
                CacheManager.Set(CacheKey.ItemBox, box);
                return new MintContentsRunner.ReturnToDungeonMessage();
            }));
    }

    /// <summary>What a box is and what may be in it, in any popup.</summary>
    internal static Command Explain(ItemBoxDetailsUI view, ItemBoxData kind)
    {
        view.Show(LookOf(
            new(new(Preview, kind), IsActiveOpenButton: false), keys: 0,
            kind.LotteryView == 0 ? [] : PrizesOf(kind, Luck)));
        return Dispatch.OnEvent(view.OnLotteryDetailsButtonClick, _ => new OpenLotteryDetailsUIMessage(kind.Id));
    }

    static bool IsAt(MintContentsRunner.ContentsType place, ReadOnlyWorld world) =>
        world.Entities.First<MintContentsRunner.MintContentsState>().WithDefault(default).Contents == place;

    static LargeNumber UtOf(ReadOnlyWorld world) => world.Entities.First<UserState>().Unwrap(user => user.Ut, 0);

    /// <summary>What is used up, spent or hurts is asked for twice.</summary>
    static bool NeedsYes(ItemBoxOpenResult result) =>
        IsHarmless(result) ? HarmlessQuestions.AreAsked : result.BoxMode == TrapKey || result.UseUT;

    /// <summary>A key is good for nothing else, and its number stands on the button.</summary>
    static bool IsHarmless(ItemBoxOpenResult result) => result.BoxMode is Normal or KeyOnly;

    /// <summary>Some boxes are better for a lucky party. While the player is in town, it waits for him below.</summary>
    internal static int Luck => Party.Sum(LuckOf);

    static int LuckOf(UserAdventurerData person) => person.Adventurer?.Luck ?? 0;

    static IEnumerable<UserAdventurerData> Party => PlayerData.UserDungeonPartySlots
        .Where(slot => slot.Enable).Select(slot => slot.UserDungeonAdventurer?.UserAdventurerData)
        .OfType<UserAdventurerData>();

    /// <summary>
    /// How much luckier the party has to be for better prizes; empty where that changes nothing. Whoever waits and
    /// would make it luckier is named, for a job alone brings no luck.
    /// </summary>
    static string LuckNoteOf(ItemBoxData kind)
    {
        var luck = Luck;
        if (BoxLottery.LuckForMore(kind, luck) is not { } needed)
            return "";
        UserAdventurerData[] party = [.. Party];
        var friend = PlayerData.UserAdventurer.GetAll().Where(person => party.All(other => other.Id != person.Id))
            .MaxBy(LuckOf);
        return Localizer.GetStringFormat(
            "BOX_LUCKIER", luck, needed, friend is not null && party.Any(other => LuckOf(other) < LuckOf(friend))
                ? Localizer.GetStringFormat("BOX_LUCKY_FRIEND", friend.Name, LuckOf(friend))
                : Localizer.GetString("BOX_LUCKY_RECRUITS"));
    }

    /// <summary>The chances by which the server draws, the rarest prize first.</summary>
    internal static PrizeLook[] PrizesOf(ItemBoxData kind, int luck) =>
    [
        .. BoxLottery.PrizesOf(kind, luck).Select(prize => LookOf(
            GivenResourceData.ConvertToRewardType(prize.RewardType), prize.RewardId, prize.Num, prize.RewardType,
            prize.Headline, prize.Percent)).OrderByDescending(prize => prize.Rarity).ThenBy(prize => prize.Chance),
    ];

    static ItemBoxDetailsUI.Look LookOf(ItemBoxDetailsState popup, int keys, PrizeLook[] prizes)
    {
        var (box, kind) = (popup.ItemBoxContent, popup.ItemBoxContent.ItemBoxData);
        var (isShown, most) = (box.BoxMode is Preview or None, MostOf(box, keys));
        return new(
            Localizer.GetString(kind.Name), Localizer.GetString(kind.Text), kind.IconName, kind.Rarity,
            isShown ? "" : SlotLooks.CountOf(box), prizes)
        {
            Heading = BoxWords.Prizes(kind), IsToken = kind.IsNft, IsLocked = SlotLooks.IsLocked(kind),
            Period = PeriodOf(kind),
            Key = kind.NeedsKey && !isShown ? (MasterData.Item.GetData(kind.KeyItemId!.Value).IconName, keys) : null,
            HasMore = kind.ShowLotteryItemsButton, Chosen = Math.Clamp(popup.OpenValue, 1, most), Most = most,
        };
    }

    static string PeriodOf(ItemBoxData kind)
    {
        if (kind.DungeonId is not { } id || !MasterData.Dungeon.TryGetData(id, out var dungeon))
            return "";
        var isLocked = SlotLooks.IsLocked(kind);
        return Localizer.GetStringFormat(
            isLocked ? "INGAME_ItemBoxDetailUI_TIME_LOCKED" : "INGAME_ItemBoxDetailUI_TIME_UNLOCKING",
            ConvertDateTime.LocalTimeStringFormat(
                (isLocked ? dungeon.StartAt : dungeon.EndAt).ToLocalTime(), ConvertDateTime.DisplayMode.All));
    }

    /// <summary>How many can be opened at once.</summary>
    static int MostOf(ItemBoxContent box, int keys)
    {
        var most = Math.Min(box.Value == -1 ? int.MaxValue : box.Value, box.ItemBoxData.MostAtOnce);
        return Math.Max(1, box.BoxMode is KeyOnly or TrapKey ? Math.Min(most, keys) : most);
    }

    /// <summary>Boxes that take nothing can all be opened with one press, without choosing a number.</summary>
    static Choice[] AllAtOnce(ItemBoxDetailsState popup, int keys)
    {
        var all = popup with { OpenValue = MostOf(popup.ItemBoxContent, keys) };
        return popup.ItemBoxContent.BoxMode is Normal or CanOpen && popup.OpenValue < all.OpenValue
            ? [.. ChoicesOf(all, keys, ut: 0)]
            : [];
    }

    static List<Choice> ChoicesOf(ItemBoxDetailsState popup, int keys, LargeNumber ut)
    {
        var (box, kind) = (popup.ItemBoxContent, popup.ItemBoxContent.ItemBoxData);
        var left = BoxShelf.SecondsLeft(box.OpenTime);
        // It may have become ready while the player looked at it.
        var mode = box.BoxMode == Timing && left < 1 ? CanOpen : box.BoxMode;
        var count = Math.Clamp(popup.OpenValue, 1, MostOf(box, keys));
        var price = kind.CalculateTokenCost(mode == Timing ? left : Math.Max(0, (kind.OpenTime ?? 0) - 1), count);
        var ask = new ItemBoxOpenResult(mode, kind, box.UserItemBoxId, count, UseKey: false, UseUT: false, CostUT: 0);

        var locked = SlotLooks.IsLocked(kind) ? PeriodOf(kind) : "";
        var (open, key) = (BoxWords.Open(kind, count), kind.KeyItemId);
        return !popup.IsActiveOpenButton ? [] : mode switch
        {
            Normal or CanOpen => [new(new(open, "", "", Skin.Jade, locked), ask)],
            KeyOnly => [WithKey()],
            TrapKey =>
            [
                count > 1 ? WithKey() : new(new(Localizer.GetString("BOX_CAREFULLY"), "", "", Skin.Jade, locked), ask),
            ],
            WaitStart =>
            [
                new(new(Localizer.GetString("BOX_START"), "clock", SlotLooks.TimeOf(
                    TimeSpan.FromSeconds(kind.OpenTime ?? 0)), Skin.Azure, locked), ask),
                ForUt(),
            ],
            Timing =>
            [
                new(new(Localizer.GetString("BOX_TICKING"), "clock", SlotLooks.TextOf(TimeSpan.FromSeconds(left)),
                    Skin.Azure, Localizer.GetString("BOX_TICKING_HINT")), ask),
                ForUt(),
            ],
            _ => [],
        };

        Choice WithKey() => new(
            keys < count && locked == ""
                ? new(Localizer.GetString("BOX_NEEDS_KEY"), "", "", Skin.Jade, Localizer.GetStringFormat(
                    "INGAME_ItemBoxOpenUI_KEY", Localizer.GetString(kind.Name),
                    Localizer.GetString(MasterData.Item.GetData(key!.Value).Name)))
                : new(open, MasterData.Item.GetData(key!.Value).IconName, $"×{count}", Skin.Jade, locked),
            ask with { UseKey = true });

        Choice ForUt() => new(
            new(Localizer.GetString("BOX_NOW"), "token_ut", FormattableString.Invariant($"{price:0.##}"), Skin.Violet,
                ut < price ? Localizer.GetString("INGAME_PopupMessage_UTMISSINGERROR") : locked),
            ask with { UseUT = true, CostUT = price });
    }
}
