using OSTREL.Cache;
using OSTREL.Town;
using static OSTREL.Database.GivenResourceData;

namespace OSTREL.InGame;

/// <summary>What a thing, a reward or a box is, each in a popup of its own.</summary>
public sealed partial class InGameInventoryItemRunner
{
    Updater DetailUpdater() => Updater.Batch(
        Updater.CaseOf<OnClickSlotItemMessage>(OnClickSlotItem),
        Updater.CaseOf<InGameRunner.SpawnLoadedMessage>((world, _) => UseBroughtAlong(world)),
        Updater.CaseOf<OpenItemsDetailPreviewUIEmitMessage>(OnOpenItemsDetailPreview),
        Updater.CaseOf<OnItemBoxDetailsOpenMessage>(OnItemBoxDetailsOpen),
        Updater.CaseOf<UseMessage>((world, message) => ItemUse.Of(world, message.Kind).Command),
        Updater.CaseOf<OpenLotteryDetailsUIMessage>(OnOpenLotteryDetails),
        Updater.CaseOf<OnOpenValueMessage>(OnOpenValue));

    /// <summary>
    /// Goes on with what the player has brought down from town to use it here. For a shard he chooses somebody first.
    /// </summary>
    static Command UseBroughtAlong(World world) =>
        CacheManager.GetOnce<UserItemData>(CacheKey.Item) is { } thing
            ? MasterData.Item.GetData(thing.ItemId) is var kind && !IsShard(kind)
                && ItemUse.Of(world, kind) is { Button.Length: > 0, IsBelow: false } use
                    ? use.Command
                    : Dispatch.Just(_ => new OnClickSlotItemMessage(thing))
        : CacheManager.GetOnce<ItemBoxContent>(CacheKey.ItemBox) is { } box
            ? Dispatch.Just(_ => new OpenAtOnceMessage(box, Count: 1))
        : Command.None;

    static bool IsSellMode(World world) => world.Entities.First<InventoryState>().WithDefault(default).IsSellMode;

    static Command OnClickSlotItem(World world, OnClickSlotItemMessage message)
    {
        if (IsSellMode(world))
            return Dispatch.Just(_ => new OpenInventorySellMessage(message.ItemData));
        return PopupRunner.Open(
            world, "INGAME_InventoryDetailsUI_TITLE", new InventoryItemDetailsState(message.ItemData));
    }

    static Command OnOpenItemsDetailPreview(World world, OpenItemsDetailPreviewUIEmitMessage message)
    {
        var (type, id) = (message.RewardType, message.Id);
        if (type == RewardType.ItemBox)
            return Dispatch.Just(_ => new OnItemBoxDetailsOpenMessage(
                new(ItemBoxMode.Preview, MasterData.ItemBoxData.GetData(id))));
        if (type == RewardType.Adventure)
            return PopupRunner.Open(world, "INGAME_AdventurerDetailUI_TITLE", new ViewOnlyItemDetailsState(
                "adventurer", Localizer.GetString($"PRIZE_ADVENTURER_{id}"),
                Localizer.GetString("BOX_SOMEBODY"), SlotLooks.RarityOf(type, id)));
        return PopupRunner.Open(world, "INGAME_InventoryDetailsUI_TITLE", new ViewOnlyItemDetailsState(
            GivenResourcesHelper.GetRewardIconFromRewardType(type, id),
            GivenResourcesHelper.GetRewardNameFromRewardType(type, id),
            GivenResourcesHelper.GetRewardTextFromRewardType(type, id, message.IsTokenEvent),
            SlotLooks.RarityOf(type, id)));
    }

    static Command OnItemBoxDetailsOpen(World world, OnItemBoxDetailsOpenMessage message)
    {
        var box = message.ItemBoxContent;
        if (IsSellMode(world) && box.BoxMode != ItemBoxMode.Preview)
            return Dispatch.Just(_ => new OpenItemBoxSellMessage(box));
        if (box.BoxMode == ItemBoxMode.TrapKeyHaveChecked && !TownWays.IsTown(world))
            return Dispatch.Just(_ => new OnTrapItemBoxDetailsOpenMessage(box));
        return PopupRunner.Open(
            world, message.Title != "" ? message.Title : BoxWords.TitleOf(box.ItemBoxData),
            new ItemBoxDetailsState(box, IsActiveOpenButton: !message.HideOpenButton));
    }

    static Command OnOpenLotteryDetails(World world, OpenLotteryDetailsUIMessage message) => PopupRunner.Open(
        world, "INGAME_ItemBoxLotteryDetailsUI_TITLE", new ItemBoxLotteryDetailsState(message.ItemBoxId));

    static Command OnOpenValue(World world, OnOpenValueMessage message)
    {
        world.Entities.InspectFirst<ItemBoxDetailsState>((ref popup) => popup.OpenValue = message.OpenValue);
        return Command.None;
    }

    Command ItemDetails() => PopupRunner.SpawnContent<InventoryItemDetailsState, InventoryDetailsUI>(
        popups, () => new(), (state, entity, world, view) =>
        {
            var (id, kind) = (entity.Id, MasterData.Item.GetData(state.ItemData.ItemId));
            var use = ItemUse.Of(world, kind);
            var party = Companions.Of(world);
            ShardPlace[] pupils = use is { Button.Length: > 0, IsBelow: false } && IsShard(kind)
                ? [.. ShardPlace.For(kind.Id, Scales.Of(world)).OrderByDescending(pupil => pupil.IsFeltIn(party))]
                : [];
            if (pupils is [{ Helps: true }, ..])
                use = use with { Text = Localizer.GetString("USE_SHARD_WHO") };
            void Close() => popups.Close(id, PopUpUI.CloseType.OK);
            return Command.Batch(
                Explain(
                    view, kind, SlotLooks.CountOf(state.ItemData), use,
                    [.. pupils.Select(pupil => pupil.LookIn(Rules.Of(world), party))],
                    canSell: CountOf(world, kind.Id) > 0 && CanTrade(world), TownDoors.HasTrade(world)),
                Dispatch.OnEvent(view.OnSell, _ => new TownWays.LeadToMessage(TownPlace.StallFor(Ware.Of(kind)))),
                Render.OnEvent(view.OnUse, _ => Close()), Render.OnEvent(view.OnPupil, (_, _) => Close()),
                Dispatch.OnEvent(view.OnUse, _ => new UseMessage(kind)),
                Dispatch.OnEvent(view.OnPupil, (place, _) => pupils[place].Open(kind.Id)));
        });

    /// <summary>What a thing is and which skills it may bring, in any popup.</summary>
    internal static Command Explain(
        InventoryDetailsUI view, ItemData kind, string count = "", ItemUse use = default,
        PatientUI.Look[]? pupils = null, bool canSell = false, bool knowsTrade = true)
    {
        var (skills, chance) = (SkillsOf(kind), "");
        if (skills.Select(skill => skill.Look.Chance).Distinct().Count() == 1)
        {
            chance = Localizer.GetStringFormat("SHARDS_CHANCE", skills.Length, skills[0].Look.Chance!);
            skills = [.. skills.Select(skill => skill with { Look = skill.Look with { Chance = null } })];
        }
        view.Show(new(Localizer.GetString(kind.Name), kind.IconName, kind.Rarity, count, Localizer.GetString(kind.Text))
        {
            IsToken = kind.IsNft && knowsTrade, CanSell = canSell, Chance = chance,
            Skills = [.. skills.Select(skill => skill.Look)],
            Use = (use.Text ?? "", use.Button ?? ""),
            Pupils = pupils ?? [],
        });
        return Command.Batch(
            Dispatch.OnEvent(view.OnShards, _ => new OpenShardGuideMessage()),
            Dispatch.OnEvent(view.SkillDetailButtonEvent, (place, _) =>
                new SkillDetailsRunner.OpenSkillDetailsUIMessage(IsActiveSkill: false, skills[place].Id)));
    }

    Command RewardDetails() => PopupRunner.SpawnContent<ViewOnlyItemDetailsState, InventoryDetailsUI>(
        popups, () => new(), (state, _, _, view) =>
        {
            view.Show(new(state.ItemName, state.IconName, state.Rarity, "", state.Description));
            return Command.None;
        });

    /// <summary>Whether the player hears of the market. In the dungeon the lessons come first.</summary>
    static bool CanTrade(ReadOnlyWorld world) =>
        TownDoors.HasTrade(world)
        && (TownWays.IsTown(world) || TutorialRunner.TutorialProgressState.Of(world).IsCompleted);

    static bool IsShard(ItemData kind) => kind.ItemType == ItemData.ItemTypeEnum.adventurer_skill_shard;

    /// <summary>The skills that a shard may bring, with their chances.</summary>
    static (uint Id, PrizeLook Look)[] SkillsOf(ItemData kind)
    {
        if (!IsShard(kind) || MasterData.AdventurerSkillLotTableItemsData
                .FirstOrDefault(row => row.ItemId == kind.Id) is not { } lottery)
            return [];
        var rows = MasterData.AdventurerPassiveSkillLotTableWeightsData
            .Where(row => row.SkillLotTable == lottery.SkillLotTable && row.Weight > 0).ToArray();
        double all = rows.Sum(row => row.Weight);
        return
        [
            .. rows.Select(row =>
            {
                var skill = MasterData.AdventurerSkills.GetData(row.AdventurerSkillId);
                return (skill.Id, new PrizeLook(
                    skill.IconName, 0, Localizer.GetString(skill.Name), Localizer.GetString(skill.Effect),
                    Rules.ConvertWeightToPercent(row.Weight, all)));
            }),
        ];
    }

    Command PrizeList() => PopupRunner.SpawnContent<ItemBoxLotteryDetailsState, ItemBoxLotteryDetailsUI>(
        popups, () => new(), (state, _, world, view) =>
        {
            // The same prize may stand in the list for more and for less luck.
            var prizes = (MasterData.ItemBoxLotteryDetailsDatas.FirstOrDefault(row => row.ItemBoxId == state.ItemBoxId)
                    ?.ItemBoxLotteryResourcesData ?? [])
                .Select(prize => (
                    Prize: prize, Look: LookOf(prize.GetRewardType, prize.Id, prize.RewardNumToInit(), prize.Type)))
                .DistinctBy(line => line.Look).ToArray();
            var isTokenEvent =
                MasterData.Dungeon.TryGetData(Run.DungeonOf(world), out var dungeon) && dungeon.IsTokenEvent;
            var info = MasterData.ItemBoxData.GetData(state.ItemBoxId).GetLotTypeFromString() switch
            {
                ItemBoxData.LotType.Luck => "LUCK",
                ItemBoxData.LotType.Multiple => "MULTIPLE",
                _ => "OTHER",
            };
            view.Show(
                Localizer.GetString($"INGAME_ItemBoxLotteryDetailsUI_INFO{info}"),
                [.. prizes.Select(line => line.Look)]);
            return Dispatch.OnEvent(view.OnClickItemButton, (place, _) => new OpenItemsDetailPreviewUIEmitMessage(
                prizes[place].Prize.GetRewardType, prizes[place].Prize.Id, isTokenEvent));
        });

    static PrizeLook LookOf(
        RewardType type, uint id, double num, string word, string headline = "", double? chance = null) =>
        new(
            type == RewardType.Adventure ? "adventurer" : GivenResourcesHelper.GetRewardIconFromRewardType(type, id),
            SlotLooks.RarityOf(type, id),
            type is RewardType.Item or RewardType.ItemBox || headline == ""
                ? GivenResourcesHelper.GetRewardNameFromRewardType(type, id)
                : Localizer.GetString(headline),
            word == "max_progress_gold" ? Localizer.GetString("BOX_GOLD")
                : word == "max_progress_ap" ? Localizer.GetString("BOX_DEEPER")
                : num > 1 ? $"×{Numbers.Short(num)}"
                : "",
            chance)
        {
            Help = type == RewardType.Adventure
                ? ""
                : GivenResourcesHelper.GetRewardTextFromRewardType(type, id, isTokenEvent: false),
        };
}
