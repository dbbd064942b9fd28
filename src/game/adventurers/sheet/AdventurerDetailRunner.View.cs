/*
 * Turns the data of an adventurer and the state of the world into the Look that AdventurerDetailUI
 * draws. RenderDetail ties an open sheet to its entity: changes in what it watches lead to LookOf,
 * and presses on the view become messages for the handlers of this class and of other runners.
 * LookOf gathers rules, slot, status and purse, and leaves the single parts to helpers such as
 * FactsOf, SkillsOf and HelpFor. Guests at the gate and offers on the market go through LookOf as
 * well, so a change there alters their sheets too.
 */
using OSTREL.Town;
using static OSTREL.InGame.AdventurerDetailUI;
using static OSTREL.InGame.AdventurerFactsUI;

namespace OSTREL.InGame;

/// <summary>Works out what stands on the sheet.</summary>
public sealed partial class AdventurerDetailRunner
{
    /// <summary>The least that a skill must add to the whole party to be told, as a share: less reads as 0%.</summary>
    const double LeastWorth = 0.0005;

    /// <summary>From these values on the sheet says that somebody has an eye for traps, or is lucky.</summary>
    const int SeesTraps = 8, IsLucky = 5;

    /// <summary>What tells one from another. All else is alike for most, and folds away.</summary>
    static readonly (SortType Type, Use Use)[] Facts =
    [
        (SortType.alchemical_power, Use.WayHome), (SortType.mining_power, Use.WayHome),
        (SortType.trap_search, Use.Chests), (SortType.luck, Use.Chests), (SortType.prestige_ut_rate, Use.Extras),
        (SortType.introduction_num, Use.Extras), (SortType.gold_boost, Use.Extras), (SortType.ap_boost, Use.Extras),
        (SortType.damage_boost, Use.Extras), (SortType.splish_boost, Use.Extras), (SortType.skill_boost, Use.Extras),
        (SortType.teleport_boost, Use.Extras),
    ];

    Command RenderDetail() => PopupRunner.SpawnContent<AdventurerDetailState, AdventurerDetailUI>(
        ui, () => new AdventurerDetailUI(), (state, entity, _, view) =>
        {
            var id = entity.Id;
            // Two renderers share the view. The first builds the whole look again when the sheet's
            // state, the event state or the purse changes. The second runs when the second changes
            // and touches only the condition, so a running countdown does not rebuild the skills
            // and traits each time.
            return Command.Batch(
                Render.WithEntity<AdventurerDetailState>(id).OnChanged((sheet, world) => (
                    sheet, world.Entities.First<StatusEffect.EventState>().WithDefault(default),
                    Purse.Of(world)), (known, _, world) =>
                {
                    var sheet = known.sheet;
                    // He may have left the player's data while the sheet is open; then the last
                    // look stays.
                    if (PlayerData.UserAdventurer.TryGetData(sheet.UserAdventurerId, out var adventurer))
                        view.Show(LookOf(world, sheet, adventurer));
                }),
                Render.OnChanged(
                    _ => GameTimer.Now.Ticks / TimeSpan.TicksPerSecond, (_, _, _) => view.Condition.ShowTime()),
                Dispatch.OnEvent(view.OnAllFacts, _ => new ShowAllFactsMsg(id)),
                Dispatch.OnEvent(view.OnShards, _ => new InGameInventoryItemRunner.OpenShardGuideMessage()),
                Dispatch.OnEvent(view.OnSwapEvent, _ => new SwapMsg(state.UserAdventurerId, id)),
                Dispatch.OnEvent(view.Ways.OnJoin, (entry, _) => new JoinMsg(state.UserAdventurerId, entry, id)),
                Dispatch.OnEvent(view.Ways.OnChooseWho, _ => new ChooseWhoMsg(state.UserAdventurerId, id)),
                Dispatch.OnEvent(view.EditNameListable, _ => new OpenRenameMsg(state.UserAdventurerId)),
                Dispatch.OnEvent(
                    view.ProficiencyUpListable, _ => new AdventurerTrainingRunner.OpenMsg(state.UserAdventurerId)),
                Dispatch.OnEvent(view.MiningRecoveryListable, _ =>
                    new AdventurerRecoveryRunner.ClickAdventurerMiningPowerMsg(state.UserAdventurerId)),
                Dispatch.OnEvent(view.RestoreListable, _ => new AdventurerRecoveryRunner.ClickAdventurerStatusMsg(
                    MemberOf(state.UserAdventurerId)?.Id ?? 0)),
                Dispatch.OnEvent(view.SelectSkillReplaceButtonEvent, (place, _) =>
                    new AdventurerSkillReplaceRunner.AdventurerSkillReplaceOpenMsg(state.UserAdventurerId, place)),
                Dispatch.OnEvent(view.SkillDetailButtonEvent, (skill, _) =>
                    Explain(skill, PlayerData.UserAdventurer.GetData(state.UserAdventurerId))));
        });

    Command RenderRename() => PopupRunner.SpawnContent<AdventurerRenameState, AdventurerRenameUI>(
        ui, () => new AdventurerRenameUI(), (state, entity, _, view) =>
        {
            var id = entity.Id;
            view.Init(PlayerData.UserAdventurer.GetData(state.UserAdventurerId).Name);
            // One press does two things: it sends the name and closes the window. The window does
            // not wait for the answer, and it closes for a blank name too, which OnRequestRename
            // then drops. The new name reaches the screen through OnRequestedRename.
            return Command.Batch(
                Dispatch.OnEvent(view.OnOkClick, _ => new RequestRenameMsg(state.UserAdventurerId, view.NameText)),
                Command.Just(() => view.OnOkClick.Listen(_ => ui.Close(id, PopUpUI.CloseType.OK))));
        },
        width: 1040);

    /// <summary>
    /// Takes the owner himself and not his id, because a guest is made up for his sheet and has no
    /// id by which he could be looked up.
    /// </summary>
    static SkillDetailsRunner.OpenSkillDetailsUIMessage Explain(
        AdventurerSkillUI.Look skill, UserAdventurerData owner) =>
        new(IsActiveSkill: false, skill.Id, new(skill.Index, owner.Adventurer!, owner.ProficiencyNum, owner.Id));

    /// <summary>Somebody on the market, who belongs to another guild.</summary>
    internal static Look LookOfOffer(ReadOnlyWorld world, UserAdventurerData adventurer) => LookOf(
        world, new(adventurer.Id, OpenType.Sell, ForceDisableEffectBadge: false, UpdateUI: 0),
        adventurer);

    /// <summary>
    /// The one place where a sheet is put together. Adventurer must be set on the data, since it is
    /// read here and in the helpers without a check. OpenType.Sell switches off slot, help, ways
    /// and the shard guide, and shows all facts at once.
    /// </summary>
    static Look LookOf(ReadOnlyWorld world, AdventurerDetailState sheet, UserAdventurerData adventurer)
    {
        var born = adventurer.Adventurer!;
        var isForSale = sheet.OpenType == OpenType.Sell;
        // An offer is judged by the first active event dungeon, anybody else by the dungeon of the
        // party. Without an event the id is 0.
        var dungeon = isForSale
            ? InGameDungeonSwitchRunner.GetActiveDungeons().FirstOrDefault(row => row.IsEvent)?.Id ?? 0
            : Run.DungeonOf(world);
        // Null for somebody who has no record in the dungeon. He then gets a fresh status and no
        // slot, and the view hides the swap button.
        var member = MemberOf(adventurer.Id);
        var slot = isForSale || member is null ? null : SlotOf(world, member, adventurer);
        var status = member is null ? StatusEffect.State.New() : InGameBattleRunner.StatusOf(world, member);
        // The player counts as in the dungeon as long as no MintContentsState exists. Outside it
        // HelpFor closes training and rest, and the skills get no items from the purse.
        var isInDungeon = !world.Entities.First<MintContentsRunner.MintContentsState>().TryGet(out _);
        var (rules, purse) = (Rules.Of(world), Purse.Of(world));
        var isTaught = TutorialRunner.TutorialProgressState.Of(world).IsCompleted;
        var showsAll = isForSale || sheet.ShowsAll;
        // Without a party here WaysFor is not asked and the look has no ways. That holds for
        // offers, and for the player's own people while they are on the market.
        var party = isForSale || adventurer.IsOnMarket ? null : Companions.Of(world);
        var strength = rules.StrengthOf(adventurer);
        // The slot pattern fails on null, so somebody without a place gets no SlotShare. The
        // factor is the slot's damage divided by his plain strength: 5000 against 200 gives 25.
        // The purse's items reach the skills only in the dungeon, for somebody not for sale, and
        // once the tutorial is done or the player holds a shard.
        return new(
            born, adventurer.Name, PersonalWords.StoryOf(born), adventurer.GetUIProficiencyNum(),
            (double)strength, isForSale ? (double)rules.StrengthAbroad(adventurer) : null,
            slot is var (level, damage)
                ? new(
                    LargeNumberExtra.ScientificNotation(level, 0),
                    LargeNumberExtra.ScientificNotation(damage / strength, 2), Numbers.Short((double)damage))
                : null,
            ExperienceOf(adventurer), status,
            sheet.ForceDisableEffectBadge ? "" : BonusOf(rules, dungeon, born),
            [.. FactsOf(adventurer, dungeon, showsAll)], HasMoreFacts: !showsAll,
            SkillsOf(
                PassiveSkillLooks.Of(
                    rules, adventurer, dungeon, slot?.Level,
                    isInDungeon && !isForSale && (isTaught || HasShard(purse)) ? purse.Items : null,
                    Scales.For(adventurer, world)),
                showsAll),
            isForSale ? null : HelpFor(adventurer, status, isInDungeon, purse.Ut),
            party?.WaysFor(adventurer), KnacksOf(born))
        {
            // The guide shows all friends, and behind a newcomer others may still wait to be met.
            HasShardGuide = !isForSale && sheet.Join is null,
            HasRelics = PlayerData.UserLegacyItems.GetCount > 0,
        };
    }

    /// <summary>What he is good at besides his skills, a line for each.</summary>
    static string KnacksOf(AdventurerData born) => string.Join('\n', new[]
    {
        born.TrapSearch >= SeesTraps ? Localizer.GetString("ADVENTURER_KNACK_TRAPS") : "",
        born.Luck >= IsLucky ? Localizer.GetString("ADVENTURER_KNACK_LUCK") : "",
    }.Where(words => words.Length > 0));

    /// <summary>Until the player asks for all, places that nothing can fill yet are one line.</summary>
    static AdventurerSkillUI.Look[] SkillsOf(AdventurerSkillUI.Look[] all, bool showsAll)
    {
        // "+0%" would only make a good skill look useless.
        all =
        [
            .. all.Select(skill => skill.Worth.Share < LeastWorth || HelpsAllAlike(skill.Id)
                ? skill with { Worth = default }
                : skill),
        ];
        // What follows is only for the short form. The worth was cleared above for both forms.
        if (showsAll)
            return all;
        // Beside a button with the shard itself, the sign of its lottery is for those who ask for all.
        all = [.. all.Select(skill => skill with { Potential = "" })];
        // A place counts as free only if it has no skill and no shard for it is at hand. One with
        // a shard keeps its own line, so that the player sees what he can do now.
        var free = all.Where(place => place is { Id: 0, HasShard: false }).ToArray();
        if (free.Length == 0)
            return all;
        // Filled places come first, then one line for the free ones. Three free places give a line
        // that names the number 3; a single one keeps its own name. With Change empty the merged
        // line does not react to a press in AdventurerDetailUI, and a filled place without a shard
        // offers no exchange.
        return
        [
            .. all.Except(free).Select(skill => skill.HasShard ? skill : skill with { Change = "" }),
            free[0] with
            {
                Name = free.Length == 1
                    ? free[0].Name
                    : Localizer.GetStringFormat("ADVENTURER_SHEET_FREE_MORE", free.Length),
                // Each place takes its own kind of shard. To whoever has none at all, their names would say nothing.
                Effect = free is [{ Shard: { Length: > 0 } kind }]
                    ? Localizer.GetStringFormat("ADVENTURER_SHEET_FREE_KIND", kind)
                    : Localizer.GetString("ADVENTURER_SHEET_FREE_HOW"),
                Shard = "", Change = "", Locked = "",
            },
        ];
    }

    /// <summary>What it does says already what all have of it.</summary>
    static bool HelpsAllAlike(uint skill) => MasterData.AdventurerSkills.TryGetData(skill, out var row)
        && SkillEffect.ConvertTypeFormString(row.Effect) is SkillEffectType.all_damage or SkillEffectType.all_gold;

    /// <summary>None that he is without, and at first only what is amiss.</summary>
    static IEnumerable<Fact> FactsOf(UserAdventurerData adventurer, uint dungeon, bool showsAll) =>
        Facts.Select(fact => FactOf(adventurer, AdventurerFact.Of(fact.Type), dungeon) with { Use = fact.Use })
            .Where(fact => fact.IsLow || showsAll && fact.HasAny)
            .Concat(showsAll && TokenOf(adventurer.Adventurer!) is { Length: > 0 } token
                ? [new("nft_badge", token, "", Localizer.GetString("BAG_TOKEN_WHERE"), Use: Use.Extras)]
                : []);

    /// <summary>Whether the player has any shard. Before that a newcomer need not hear of other skills.</summary>
    static bool HasShard(Purse purse) => purse.Items.Any(item =>
        MasterData.Item.GetData(item.ItemId).ItemType == ItemData.ItemTypeEnum.adventurer_skill_shard);

    /// <summary>His record in the dungeon of the party; nothing when he has never been there.</summary>
    static UserDungeonAdventurerData? MemberOf(uint adventurer) =>
        PlayerData.UserDungeonAdventurer.GetAll().FirstOrDefault(row => row.UserAdventurerId == adventurer);

    /// <summary>
    /// The reasons are texts for the view: an empty one enables the button, any other disables it
    /// and is shown as its reason. The cure has no reason and is simply hidden when CanCure is
    /// false.
    /// </summary>
    static Care HelpFor(
        UserAdventurerData adventurer, StatusEffect.State status, bool isInDungeon, LargeNumber ut)
    {
        var born = adventurer.Adventurer!;
        // A reason that closes everything goes before his own, and being outside the dungeon goes
        // before the phase of the game.
        var closed = !isInDungeon ? Localizer.GetString("CARE_IN_DUNGEON")
            : GameStatus.GetGameFase == GamePhase.Beta ? Localizer.GetString("CARE_NOT_YET")
            : "";
        // With closed empty, somebody who can train gets "" and somebody who cannot gets the text
        // of the other label. With closed filled, both get closed.
        string Reason(bool isPossible, string otherwise) =>
            closed.Length > 0 || isPossible ? closed : Localizer.GetString(otherwise);
        // One training within reach is enough for IsPayable: with 100 UT and costs of 80 and 300
        // it is true. It only colours the button and does not disable it.
        return new(
            Reason(born.CanTrain(), "CARE_NO_TRAINING"),
            MasterData.AdventurerProficiencyTraining.GetAll().Any(training => training.TokenCost <= ut),
            Reason(born.CanRest(), "CARE_NO_REST"), isInDungeon && status.IsOn,
            IsRested: !Recovery.NeedsRest(adventurer));
    }

    /// <summary>
    /// The level of his place, and what he deals there, as the party tab shows it. Nothing for somebody who does not
    /// fight.
    /// </summary>
    static (LargeNumber Level, LargeNumber Damage)? SlotOf(
        ReadOnlyWorld world, UserDungeonAdventurerData member, UserAdventurerData adventurer)
    {
        // The record of a member does not say whether he fights; only a slot that carries his id
        // does.
        if (!world.Entities.FirstEntity<InGamePartyRunner.SlotState>(
            (_, slot) => slot.UserDungeonAdventurerId == member.Id).TryGet(out var entity))
            return null;
        var slot = entity.Get<InGamePartyRunner.SlotState>().WithDefault(default);
        // A slot that has no parameters yet counts with the default ones.
        var dps = entity.Get<InGamePartyRunner.SlotParameterState>().WithDefault(default).DPS;
        var (rules, born) = (Rules.Of(world), adventurer.Adventurer!);
        // The dungeon's share is added to 1 before it multiplies his own DPS, so a share of 0.5
        // makes 100 into 150. The order of his slot goes in together with the highest order in the
        // same party.
        var strike = rules.StrikeInSlot(
            AdventurerGrowth.DpsOf(adventurer) * (1 + rules.DungeonDps), born.AttackInterval,
            born.ToDamageMultiplierParameter(), dps, slot.Order,
            InGamePartyRunner.MaxCurrentPartySlotOrder(world, slot.PartyEntityId));
        // LookOf divides this by StrengthOf to get the factor on the sheet, so both must stay in
        // the same measure.
        return (slot.Level, LargeNumber.Ceiling(Pace.StrengthOf(rules, strike, born.AttackInterval)));
    }

    /// <summary>
    /// Progress without Needs means that no further step exists, and gives null; the view then
    /// writes the word for the maximum and fills the gauge. With 30 of 120 the gauge stands at a
    /// quarter.
    /// </summary>
    static (int, int)? ExperienceOf(UserAdventurerData adventurer) =>
        MasterData.AdventurerProficiency.FindProgress(adventurer.Adventurer!.Rarity, adventurer.ProficiencyExperience)
            is { Needs: { } needed } progress
            ? (progress.Has, needed)
            : null;

    /// <summary>
    /// Both effects are tested on their own, so the badge may hold two texts, one or none. None
    /// gives an empty string, for which the view draws no chip.
    /// </summary>
    static string BonusOf(Rules rules, uint dungeon, AdventurerData born)
    {
        var words = new List<string>();
        if (AdventurerUtility.HasDungeonEffect(dungeon, born))
            words.Add(Localizer.GetStringFormat(
                "INGAME_AdventurerDungeonEffectBadge_VALUE",
                (double)rules.AdventurerDpsAdditive(dungeon, born)));
        // Zero passive effects changed would be no news, so only a number above 0 is told.
        if (AdventurerUtility.OverridePassiveEffectNum(dungeon, born) is > 0 and var changed)
            words.Add(Localizer.GetStringFormat("INGAME_AdventurerDungeonEffectBadgeOverridePassive_VALUE", changed));
        return string.Join("  ", words);
    }

    /// <summary>Which token outside the game he is.</summary>
    internal static string TokenOf(AdventurerData born) => born.IsNft
        && MasterData.NftCollectionData.TryGetData(born.NftCollectionId, out var collection) && !collection.IsNone
            ? $"{Localizer.GetString(collection.Name)} #{born.TokenId}"
            : "";

    /// <summary>
    /// Builds the words for one fact. The topic picks the explanation, which the cases below extend
    /// or replace. Use is left for FactsOf to set, as it comes from the table and not from the
    /// adventurer.
    /// </summary>
    static Fact FactOf(UserAdventurerData adventurer, AdventurerFact fact, uint dungeon)
    {
        var (value, topic) = (fact.Read(adventurer), fact.Topic);
        var help = Localizer.GetString($"ADVENTURER_{topic}_DETAIL");
        // Somebody whose greatest mining power is zero has nothing to recover, so the sentence
        // about recovery is left out for him.
        if (fact.Type == SortType.mining_power && !adventurer.Adventurer!.IsMaxMiningPowerZero())
            help += "\n" + Localizer.GetStringFormat(
                "ADVENTURER_MININGPOWER_TIME_RECOVERY", Setting("MINING_POWER_HEAL_AMOUNT"),
                Setting("MINING_POWER_HEAL_INTERVAL_MINUTES"));
        if (fact.Type == SortType.prestige_ut_rate)
        {
            // The extra UT is appended to the value as text, with two decimals at most: 1.5 reads
            // " +1.5" and 2 reads " +2".
            if (adventurer is { AlchemicalPower: > 0, Adventurer.Rarity: "genesis" })
                value += $" +{(double)UtReward.GetGenesisUT([adventurer], GameStatus.GetGameFase):0.##}";
            // Rarity goes before the dungeon: a genesis adventurer keeps his own explanation in a
            // token event too. A dungeon that is not in the master data, or is no token event,
            // leaves the general one.
            if (adventurer.Adventurer!.Rarity == "genesis")
                help = Localizer.GetString($"GENESIS_ADVENTURER_{topic}_DETAIL");
            else if (MasterData.Dungeon.TryGetData(dungeon, out var row) && row.IsTokenEvent)
                help = Localizer.GetString($"TOKEN_EVENT_ADVENTURER_{topic}_DETAIL");
        }
        // Both flags can be true only for mining power. The second also needs somebody who can
        // rest and has reached the limit of automatic healing.
        return new(
            fact.Icon, Localizer.GetString(fact.Label), value, help,
            fact.Type == SortType.mining_power && AdventurerFact.IsTired(adventurer),
            fact.Type == SortType.mining_power && adventurer.Adventurer!.CanRest()
                && adventurer.HasReachedAutoHealLimit());

        // The setting is a fraction by type, and the cast cuts it: 2.9 would read 2.
        static int Setting(string label) => (int)MasterData.GameFloatSetting.GetDataByLabel(label);
    }
}
