/*
 * Turns player data, master data and the running world into the plain records which the popup for
 * replacing a skill and its result draw. `Of` serves the choice before the draw, `ResultOf` the
 * comparison after it. Both lean on the same helpers for strength, waking level and shards, so a
 * skill is measured by one scale before and after. Nothing is kept here: values are looked up anew
 * at each call, and what comes out depends on when it is asked. Skill id 0 stands for an empty
 * place throughout.
 */
using OSTREL.Generator;
using static OSTREL.InGame.AdventurerSkillReplaceRunner;

namespace OSTREL.InGame;

/// <summary>What shards can do for a place, what that costs, and the words for it.</summary>
static class SkillReplaceLooks
{
    /// <summary>From here on a skill counts as one of the best that the place can have.</summary>
    const double BestQuality = 0.9;

    /// <summary>A skill that adds a smaller share than this to the party is neither praised nor celebrated.</summary>
    const double Noticeable = 0.05;

    public static float DrawPrice =>
        MasterData.GameFloatSetting.GetDataByLabel("USER_ADVENTURER_PASSIVE_SKILL_UPDATE_UT_COST");
    /// <summary>
    /// At zero or below, `Of` leaves the removal price out of the look as an empty text.
    /// </summary>
    static float RemovePrice =>
        MasterData.GameFloatSetting.GetDataByLabel("USER_ADVENTURER_PASSIVE_SKILL_DESTROY_UT_COST");

    public static AdventurerSkillReplaceUI.Look Of(
        ReadOnlyWorld world, AdventurerSkillReplaceState screen, Purse purse)
    {
        var adventurer = PlayerData.UserAdventurer.GetData(screen.UserAdventurerId);
        var skill = PassiveSkillLooks.Of(
            Rules.Of(world), adventurer, screen.PassiveSkillIndex, dungeon: 0, scales: Scales.For(adventurer, world));
        // Null when the player owns no fitting shard; the list of cells is then empty as well, so
        // nothing is compared with it.
        var chosen = ChosenShard(screen, purse);
        // An empty place is filled for the shard alone. A price of 0 also empties the price text
        // below, and the balance is then compared with 0.
        var price = skill.Id == 0 ? 0 : DrawPrice;
        var (made, fitting) = ShardsFor(screen, purse);
        return new(
            adventurer.Adventurer!, adventurer.Name,
            Localizer.GetString(skill.Id == 0 ? "INGAME_CheckSkillReplaceUI_OPEN" : "CARE_LEARN_SAFE"),
            SleepOf(screen.UserAdventurerId, screen.PassiveSkillIndex, world),
            skill.Id == 0 ? skill with { Effect = "" } : skill,
            [
                .. fitting.Select(shard => CellOf(
                    shard, MasterData.Item.GetData(shard.ItemId), shard == chosen, fitting.Length == 1)),
            ],
            (made.IconName, Localizer.GetString(made.Name)),
            Localizer.GetString(skill.Id == 0
                ? "INGAME_AdventurerSkillReplaceUI_ADD"
                : "INGAME_AdventurerSkillReplaceUI_REPLACE"),
            price > 0 ? Localizer.GetStringFormat("CARE_WITH_SHARD", price) : "", purse.Ut >= price,
            skill.Id != 0 && RemovePrice > 0 ? $"{RemovePrice}" : "",
            purse.Ut >= RemovePrice)
        {
            // Stays null for an empty place, which hides the gauge, whereas 0 would show an empty
            // one.
            Quality = adventurer.Adventurer!.GetMaybePassiveSkill(screen.PassiveSkillIndex).TryGet(out var old)
                ? (float)QualityOf(adventurer, screen.PassiveSkillIndex, old.SkillId, old.BaseEffectParam)
                : null,
        };
    }

    /// <summary>
    /// With no old skill the new card stands alone: its quality is taken out and words are put in.
    /// With an old one both cards keep their quality, so that they can be compared.
    /// </summary>
    public static PassiveSkillResultUI.Look ResultOf(ReadOnlyWorld world, SkillResultState result)
    {
        var drawn = result.Drawn;
        var owner = PlayerData.UserAdventurer.GetData(drawn.UserAdventurerId);
        var quality = QualityOf(owner, drawn.SkillIndex, drawn.SkillId, drawn.BaseEffectParam);
        var (rules, scales) = (Rules.Of(world), Scales.For(owner, world));
        var card = CardOf(rules, scales, owner, drawn.SkillIndex, drawn.SkillId, drawn.BaseEffectParam);
        var old = result.OldSkill is null ? null : CardOf(
            rules, scales, owner, drawn.SkillIndex, result.OldSkill.SkillId, result.OldSkill.BaseEffectParam);
        // The sign tells the direction: 1 for a place that was empty. The same skill is compared
        // by its strength. Different skills are compared by share if they help in the same way, so
        // 0.12 after 0.10 gives 1; if their benefits differ the answer is 0, neither better nor
        // worse.
        var gain = GainOf(drawn, card, result.OldSkill, old);
        // A skill without a measurable benefit passes, because its share says nothing. Otherwise
        // the share decides: 0.05 is felt, 0.04 is not.
        var isFelt = card.Worth is { Benefit: Benefit.None } or { Share: >= Noticeable };
        // What it does stands below these words.
        var saysMore = card is { HelpsNobody: false, Worth.Benefit: not Benefit.None };
        // The notice about a sleeping skill takes precedence over the skill's own text, which is
        // used when this comes back empty.
        var later = SleepOf(owner.Id, drawn.SkillIndex, world, saysMore ? "CARE_WORKS_FROM" : "CARE_WAKES_AT");
        var words = later.Length > 0 ? later : TextOf(drawn);
        // The flag before `isFelt` asks for three things at once: a quality of 0.9 or more, no
        // loss against the old skill, and an effect that is felt. A quality of 0.95 with a gain of
        // -1 does not pass.
        return new(
            owner.Adventurer!, owner.Name, old is null ? card with { Quality = null, Text = words } : card, old,
            result.OldSkill?.SkillId == drawn.SkillId,
            quality >= BestQuality && gain >= 0 && isFelt, isFelt, gain);
    }

    /// <summary>What the skill was drawn with. After a restart it counts as the kind for its place.</summary>
    public static ItemData ShardOf(UpdateUserAdventurerPassiveSkillTransactionData drawn, ReadOnlyWorld world) =>
        world.Entities.First<AdventurerSkillReplaceState>().TryGet(out var screen) && screen.ItemId != 0
            ? MasterData.Item.GetData(screen.ItemId)
            : ShardsFor(drawn.UserAdventurerId, drawn.SkillIndex, []).Made;

    /// <summary>Warns of a place where the new skill would not work yet.</summary>
    public static string SleepOf(uint adventurer, uint place, ReadOnlyWorld world, string label = "CARE_WAKES_AT")
    {
        var member = PlayerData.UserDungeonAdventurer.GetAll()
            .FirstOrDefault(row => row.UserAdventurerId == adventurer)?.Id;
        // `is var level` matches whatever comes and merely names the level for the comparison. If
        // the place wakes at 30, a slot at 29 gives the warning and one at 30 gives an empty text,
        // which callers recognise by its length.
        return world.Entities.First<InGamePartyRunner.SlotState>((_, slot) => slot.UserDungeonAdventurerId == member)
                .TryGet(out var slot)
            && PassiveSkillLooks.WakesAt(place) is var level && slot.Level < level
                ? Localizer.GetStringFormat(label, level)
                : "";
    }

    /// <summary>The one that the player has chosen, else the first that fits.</summary>
    public static UserItemData? ChosenShard(AdventurerSkillReplaceState screen, Purse purse)
    {
        // An item id that is not among the owned shards, such as 0 or a kind used up since, falls
        // back to the first, which has the lowest rarity. Without a fitting shard the result is
        // null.
        var fitting = ShardsFor(screen, purse).Owned;
        return Array.Find(fitting, shard => shard.ItemId == screen.ItemId) ?? fitting.FirstOrDefault();
    }

    /// <summary>
    /// The kind made for this place, and those among the player's things that can fill it. The finest comes last:
    /// nobody shall spend it by accident.
    /// </summary>
    public static (ItemData Made, UserItemData[] Owned) ShardsFor(uint adventurer, uint place, UserItemData[] items)
    {
        var table = MasterData.AdventurerPassiveSkillLotTableByRaritiesData.SkillIndexToSkillLotTable(
            adventurer, place);
        // The lot table links place and item: the conditions naming this table give the ids of the
        // items that draw from it. There must be at least one, since the first becomes `Made`.
        var fitting = MasterData.AdventurerSkillLotTableItemConditionsData.GetAll()
            .Where(condition => condition.SkillLotTable == table).Select(condition => condition.ItemId).ToArray();
        // Sorting is stable, so shards of equal rarity keep the order of `items`. An empty `items`
        // still yields `Made`, which `ShardOf` makes use of.
        return (
            MasterData.Item.GetData(fitting[0]),
            [
                .. items.Where(item => fitting.Contains(item.ItemId))
                    .OrderBy(item => MasterData.Item.GetData(item.ItemId).Rarity),
            ]);
    }

    public static (ItemData Made, UserItemData[] Owned) ShardsFor(AdventurerSkillReplaceState screen, Purse purse) =>
        ShardsFor(screen.UserAdventurerId, screen.PassiveSkillIndex, purse.Items);

    /// <summary>Everything is better than nothing, but nobody can say how much gold is worth a blow.</summary>
    static int GainOf(
        UpdateUserAdventurerPassiveSkillTransactionData drawn, SkillCardUI.Look card, UserPassiveSkillData? old,
        SkillCardUI.Look? oldCard) =>
        old is null or { SkillId: 0 } ? 1
        : old.SkillId != drawn.SkillId
            ? card.Worth.Benefit == oldCard!.Worth.Benefit ? card.Worth.Share.CompareTo(oldCard.Worth.Share) : 0
        : PassiveSkillValues.QualityOf(drawn.SkillId, drawn.BaseEffectParam)
            .CompareTo(PassiveSkillValues.QualityOf(old.SkillId, old.BaseEffectParam));

    static SkillShardCellUI.Look CellOf(UserItemData shard, ItemData item, bool isChosen, bool isOnly) => new(
        shard.ItemId, item.IconName, Localizer.GetString(item.Name), shard.Count, isChosen, isOnly);

    /// <summary>
    /// An id that master data does not know gives the card of a free place. Its quality is 0 and
    /// not null, so its gauge is shown, but empty.
    /// </summary>
    static SkillCardUI.Look CardOf(
        Rules rules, SkillScales? scales, UserAdventurerData owner, uint place, uint id, double strength) =>
        MasterData.AdventurerSkills.TryGetData(id, out var skill)
            ? new(
                skill.IconName, PassiveSkillLooks.NameOf(skill),
                PassiveSkillLooks.EffectOf(rules, owner, skill, place, strength),
                (float)QualityOf(owner, place, id, strength),
                PassiveSkillLooks.WorthOf(scales, owner, skill, place, strength))
            : new("Empty_Skill_Icon", Localizer.GetString("ADVENTURER_SHEET_FREE"), "", 0);

    static string TextOf(UpdateUserAdventurerPassiveSkillTransactionData drawn) =>
        MasterData.AdventurerSkills.TryGetData(drawn.SkillId, out var skill) ? Localizer.GetString(skill.Text) : "";

    /// <summary>Between the weakest and the strongest that can be drawn for this place, from 0 to 1.</summary>
    public static double QualityOf(UserAdventurerData owner, uint place, uint skill, double strength)
    {
        // The range belongs to the place and the adventurer, so one strength can rate differently
        // elsewhere. With a range from 0.2 to 0.8, a raw quality of 0.5 becomes 0.5, and 0.95 is
        // cut to 1.
        var (least, most) = MasterData.AdventurerPassiveSkillLotTableByRaritiesData.OfPlace(place)
            .GetQuality(owner.Adventurer!);
        return Math.Clamp((PassiveSkillValues.QualityOf(skill, strength) - least) / (most - least), 0, 1);
    }
}
