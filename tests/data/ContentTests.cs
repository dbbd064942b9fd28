using Newtonsoft.Json.Linq;

namespace Tests;

/// <summary>Holds all tables of content/master against the rules that the game relies on.</summary>
public class ContentTests
{
    static readonly Dictionary<string, JObject[]> Tables = Directory
        .EnumerateFiles(Path.Combine(TestContext.Content, "master"))
        .ToDictionary(
            file => Path.GetFileNameWithoutExtension(file),
            file => JArray.Parse(File.ReadAllText(file)).Cast<JObject>().ToArray());

    /// <summary>Columns that name a row of another table. 0 or nothing names none.</summary>
    const string References = """
        active_skill_levels.active_skill_id active_skills
        adventurer_override_passive_skill_effects.passive_skill_id adventurer_skills
        adventurer_passive_skill_lot_table_item_conditions.item_id items
        adventurer_passive_skill_lot_table_items.item_id items
        adventurer_passive_skill_lot_table_weights.adventurer_skill_id adventurer_skills
        beginner_missions.event_id events
        common_adventurers.party_slot_id party_slots
        dungeons.dungeon_detail_id dungeon_details
        dungeons.event_id events
        event_mission_groups.dungeon_id dungeons
        event_mission_groups.event_id events
        event_missions.event_mission_reward_id event_mission_rewards
        event_ranking_rewards.event_ranking_division_id event_ranking_divisions
        event_rankings.dungeon_id dungeons
        event_rankings.event_id events
        event_reduce_prts.event_id events
        exchange_tickets.nft_collection_id nft_collections
        floor_groups.floor_id floors
        item_box_lottery_resources.item_box_id item_boxes
        item_boxes.dungeon_id dungeons
        item_boxes.key_item_id items
        item_boxes.nft_collection_id nft_collections
        item_boxes.shop_allow_list_element_id shop_allow_list_elements
        items.nft_collection_id nft_collections
        items.shop_allow_list_element_id shop_allow_list_elements
        mint_contents_pickup_images.item_box_id item_boxes
        monster_attack_patterns.status1_id adventurer_statuses
        monster_attack_patterns.status2_id adventurer_statuses
        monster_groups.floor_id floors
        monsters.monster_attack_pattern1_id monster_attack_patterns
        monsters.monster_attack_pattern2_id monster_attack_patterns
        rooms.boss_id monsters
        rooms.floor_id floors
        shop_bundles.shop_allow_list_element_id shop_allow_list_elements
        skillboard_levels.skillboard_id skillboards
        slot_boosts.party_slot_id party_slots
        """;

    /// <summary>Columns that name a group of rows: the group must have at least one.</summary>
    const string Groups = """
        beginner_missions.image_group_id beginner_mission_images.group_id
        dungeon_details.floor_group_group_id floor_groups.group_id
        dungeon_details.legacy_item_group_id legacy_items.group_id
        dungeon_details.mimic_group_id mimics.group_id
        dungeon_details.skillboard_group_id skillboards.group_id
        event_mission_groups.event_mission_bundle_id event_missions.event_mission_bundle_id
        event_rankings.event_ranking_reward_group_id event_ranking_divisions.event_ranking_reward_group_id
        event_reduce_prts.event_reduce_prt_minute_group_id event_reduce_prt_minutes.event_reduce_prt_minute_group_id
        floor_groups.floor_id monster_groups.floor_id
        floor_groups.floor_id rooms.floor_id
        sub_tutorials.image_group_id sub_tutorial_images.group_id
        """;

    /// <summary>Numbers that count 1, 2, 3 … within each group, or within the table.</summary>
    const string Series = """
        active_skill_levels.skill_level active_skill_id
        adventurer_skills.id
        floor_groups.order_num group_id
        helps.id
        party_slot_skill_levels.adventurer_passive_skill_index
        party_slots.id
        rooms.room_num floor_id
        skillboard_levels.level skillboard_id
        tutorials.id
        """;

    [Fact]
    public void All_tables_have_rows()
    {
        GameContext.Current = TestContext.Create();
        MasterContent.Load(TestContext.Content);
        Assert.Equal(
            ["adventurers", "item_box_lot_multiples"], // made one by one; boxes with several things draw by probability
            MasterData.Tables.Where(table => table.Rows.Count == 0).Select(table => table.Name));
    }

    [Fact]
    public void Whatever_a_row_names_is_there() => Assert.Empty(
        from line in References.Split('\n')
        let words = line.Split('.', ' ')
        let known = Tables[words[2]].Select(row => (long)row["id"]!).ToHashSet()
        from row in Tables[words[0]]
        where (long?)row[words[1]] is > 0 and var id && !known.Contains(id)
        select $"{line}: {row}");

    [Fact]
    public void Whatever_group_a_row_names_has_rows() => Assert.Empty(
        from line in Groups.Split('\n')
        let words = line.Split('.', ' ')
        let known = Tables[words[2]].Select(row => (long)row[words[3]]!).ToHashSet()
        from row in Tables[words[0]]
        where !known.Contains((long)row[words[1]]!)
        select $"{line}: {row}");

    [Fact]
    public void Counted_rows_have_no_gaps() => Assert.Empty(
        from line in Series.Split('\n')
        let words = line.Split('.', ' ')
        from series in Tables[words[0]].GroupBy(row => words.Length > 2 ? (long)row[words[2]]! : 0)
        where !series.Select(row => (int)row[words[1]]!).SequenceEqual(Enumerable.Range(1, series.Count()))
        select $"{line} {series.Key}");

    [Fact]
    public void Every_prize_exists_and_every_lottery_can_be_drawn()
    {
        var prizes =
            from folder in (string[])["master", "house"]
            from file in Directory.EnumerateFiles(Path.Combine(TestContext.Content, folder))
            from row in JArray.Parse(File.ReadAllText(file)).Descendants().OfType<JObject>()
            where row["reward_type"] is not null
            select (Type: (string)row["reward_type"]!, Id: (int)row["reward_id"]!);
        Assert.All(prizes.Where(prize => prize.Type is "item" or "item_box" or "bundle"), prize => Assert.Contains(
            Tables[prize.Type switch { "item" => "items", "item_box" => "item_boxes", _ => "shop_bundles" }],
            row => (int)row[prize.Type == "bundle" ? "group_id" : "id"]! == prize.Id));

        // Some hold several things, each with a chance of its own. One at least is certain, or they would hold dust.
        var several = Tables["item_boxes"].Where(box => (string)box["lot_type"]! == "multiple")
            .Select(box => (int)box["lot_group"]!).ToHashSet();
        Assert.All(
            Tables["item_box_lot_probabilities"].GroupBy(row => (int)row["lot_group"]!),
            group => Assert.Equal(100, several.Contains(group.Key)
                ? group.Max(row => (double)row["probability"]!)
                : group.Sum(row => (double)row["probability"]!), 9));
        Assert.All(
            Tables["item_box_lot_lucks"].GroupBy(row => (int)row["lot_group"]!),
            group => Assert.Equal(0, group.Last()["luck"]));
        // The player can read what a box may hold.
        var lists = Tables["item_box_lottery_resources"].ToDictionary(
            row => (int)row["item_box_id"]!, row => row["lottery_resources"]!.Select(PrizeOf).ToHashSet());
        Assert.All(Tables["item_boxes"], box =>
        {
            var drawn = LotsOf((string)box["lot_type"]!, (int)box["lot_group"]!).Select(PrizeOf).ToHashSet();
            Assert.Equal(drawn, lists.GetValueOrDefault((int)box["id"]!, drawn));
        });

        static (string, int, double) PrizeOf(JToken row) =>
            ((string)row["reward_type"]!, (int)row["reward_id"]!, (double)row["num"]!);

        static IEnumerable<JToken> LotsOf(string type, int group)
        {
            var table = "item_box_lot_" + (
                type == "multiple" ? "probabilities" : type.EndsWith('y') ? type[..^1] + "ies" : type + "s");
            var lots = Tables[table].Where(row => (int)row["lot_group"]! == group).ToArray();
            Assert.NotEmpty(lots);
            return lots.SelectMany(row => row["lot_table_type"] is null
                ? [row]
                : LotsOf((string)row["lot_table_type"]!, (int)row["lot_table_id"]!));
        }
    }

    [Fact]
    public void Enemies_and_relics_can_be_found()
    {
        Assert.All(Tables["monster_groups"], group => Assert.Equal("boss", group["monster_list"]!.Last!["type"]));
        var monsters = Tables["monsters"].Select(row => (int)row["id"]!).ToHashSet();
        Assert.All(
            Tables["monster_groups"].SelectMany(group => group["monster_list"]!),
            monster => Assert.Contains((int)monster["id"]!, monsters));

        // A relic is looked up by its effect.
        var relics = Tables["legacy_items"].Select(row => ((int)row["group_id"]!, (string)row["effect"]!)).ToArray();
        Assert.Equal(relics.Distinct(), relics);
    }
}
