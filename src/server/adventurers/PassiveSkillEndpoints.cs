using OSTREL.Generator;

namespace OSTREL.Server;

/// <summary>
/// The skills that work by themselves. A place gets one, loses it, or changes it: then the new one is drawn and paid
/// for first, and waits until the player has said which of the two he keeps.
/// </summary>
public sealed class PassiveSkillEndpoints : IEndpoints
{
    public void Map(Routes routes)
    {
        routes.Map(ApiTable.AddUserAdventurerPassiveSkill, Add);
        routes.Map(ApiTable.DestroyUserAdventurerPassiveSkill, Remove);
        routes.Map(ApiTable.DrawUserAdventurerPassiveSkill, Draw);
        routes.Map(ApiTable.DecideUserAdventurerPassiveSkillChange, Decide);
        routes.Map(ApiTable.GetUpdateUserAdventurerPassiveSkillTransaction, call =>
            new GetUpdateUserAdventurerPassiveSkillTransactionResponse
            {
                UpdateUserAdventurerPassiveSkillTransaction = Find(call),
            });
    }

    static AddUserAdventurerPassiveSkillResponse Add(Call call)
    {
        var wanted = call.Read<AddUserAdventurerPassiveSkillRequest>();
        var adventurer = Guild.Find(call, call.Id());
        Reasons.NotAllowed.Unless(!HasSkill(adventurer, wanted.PassiveSkillIndex));
        var (skill, _) = Buy(call, adventurer.Adventurer!, wanted.PassiveSkillIndex, wanted.UserItemId);
        Put(call, adventurer, wanted.PassiveSkillIndex, skill);
        return new() { UserPassiveSkill = skill, UserDungeonAdventurersData = InDungeons(call, adventurer.Id) };
    }

    static DestroyUserAdventurerPassiveSkillResponse Remove(Call call)
    {
        var adventurer = Guild.Find(call, call.Id());
        var skill = adventurer.Adventurer!.UserPassiveSkills.FirstOrDefault(skill => skill.Id == call.Id(1))
            ?? throw new Refusal(Reasons.NotFound);
        var price = Prices.Setting("USER_ADVENTURER_PASSIVE_SKILL_DESTROY_UT_COST");
        Reasons.NotAllowed.Unless(price > 0 && adventurer.Adventurer.CanChangeSkill(skill.SkillIndex));
        Belongings.Pay(call, Belongings.Ut, price);
        Put(call, adventurer, skill.SkillIndex, null);
        return new() { UserPassiveSkill = skill, UserDungeonAdventurersData = InDungeons(call, adventurer.Id) };
    }

    /// <summary>Draws one skill. The next draw waits until the player has decided on it.</summary>
    static DrawUserAdventurerPassiveSkillResponse Draw(Call call)
    {
        var wanted = call.Read<DrawUserAdventurerPassiveSkillRequest>();
        var adventurer = Guild.Find(call, wanted.UserAdventurerId);
        Reasons.SkillWaits.Unless(!call.Db.ExecuteScalar<bool>(
            "SELECT EXISTS (SELECT 1 FROM passive_skill_draw WHERE user_id = @player AND is_open)",
            new { player = call.Player }));
        Reasons.NotAllowed.Unless(HasSkill(adventurer, wanted.PassiveSkillIndex));
        var (skill, item) = Buy(call, adventurer.Adventurer!, wanted.PassiveSkillIndex, wanted.UserItemId);
        Belongings.Pay(call, Belongings.Ut, Prices.Setting("USER_ADVENTURER_PASSIVE_SKILL_UPDATE_UT_COST"));
        return new()
        {
            UpdateUserAdventurerPassiveSkillTransaction =
                call.Db.QuerySingle<UpdateUserAdventurerPassiveSkillTransactionData>(
                    """
                    INSERT INTO passive_skill_draw
                        (user_id, user_adventurer_id, adventurer_skill_id, passive_skill_index, base_effect_param,
                            item_id)
                    VALUES (@player, @adventurer, @SkillId, @SkillIndex, @BaseEffectParam, @item) RETURNING *
                    """,
                    new
                    {
                        player = call.Player, adventurer = adventurer.Id, skill.SkillId, skill.SkillIndex,
                        skill.BaseEffectParam, item,
                    }),
        };
    }

    /// <summary>The first answer counts. Whoever gives another hears how it ended.</summary>
    static DecideUserAdventurerPassiveSkillChangeResponse Decide(Call call)
    {
        var drawn = Find(call);
        var adventurer = Guild.Find(call, drawn.UserAdventurerId);
        var isFirst = 1 == call.Db.Execute(
            "UPDATE passive_skill_draw SET is_open = 0 WHERE id = @Id AND is_open", new { drawn.Id });
        if (isFirst && call.Read<DecideUserAdventurerPassiveSkillChangeRequest>().Accepted)
            adventurer = Put(call, adventurer, drawn.SkillIndex, new()
            {
                Id = drawn.SkillIndex, SkillId = drawn.SkillId, SkillIndex = drawn.SkillIndex,
                BaseEffectParam = drawn.BaseEffectParam,
            });
        return new()
        {
            UserPassiveSkill = adventurer.Adventurer!.GetMaybePassiveSkill(drawn.SkillIndex).WithDefault(new()),
            UserDungeonAdventurersData = InDungeons(call, adventurer.Id),
        };
    }

    static bool HasSkill(UserAdventurerData adventurer, uint place) =>
        adventurer.Adventurer!.UserPassiveSkills.Any(skill => skill.SkillIndex == place);

    /// <summary>Spends a shard. The place decides which shards fit, and the shard what can be drawn.</summary>
    static (UserPassiveSkillData Skill, uint Item) Buy(Call call, AdventurerData adventurer, uint place, uint userItem)
    {
        Reasons.NotAllowed.Unless(adventurer.CanChangeSkill(place));
        var row = MasterData.AdventurerPassiveSkillLotTableByRaritiesData.OfPlace(place);
        var (item, table) = (Belongings.ItemOf(call, userItem), row.GetSkillLotTable(adventurer));
        Reasons.NotAllowed.Unless(MasterData.AdventurerSkillLotTableItemConditionsData.GetAll()
            .Any(condition => condition.ItemId == item && condition.SkillLotTable == table));
        Belongings.TakeItem(call, item, 1);

        var lottery = MasterData.AdventurerSkillLotTableItemsData.GetAll().First(one => one.ItemId == item);
        var (_, most) = row.GetQuality(adventurer);
        var lots = MasterData.AdventurerPassiveSkillLotTableWeightsData.GetAll()
            .Where(lot => lot.SkillLotTable == lottery.SkillLotTable
                && LeastQuality(adventurer, row, lot.AdventurerSkillId) < most)
            .ToArray();
        var skill = lots[GeneratorData.GetRandomIndex([.. lots.Select(lot => lot.Weight)], call.Dice)]
            .AdventurerSkillId;
        var least = LeastQuality(adventurer, row, skill);
        return (
            new()
            {
                Id = place, SkillId = skill, SkillIndex = place,
                BaseEffectParam = PassiveSkillValues.Of(skill, least + (most - least) * call.Dice.NextDouble()),
            },
            item);
    }

    /// <summary>
    /// The skill that the adventurer has in this place comes back only if it is clearly better: nobody pays for the
    /// same again.
    /// </summary>
    static double LeastQuality(
        AdventurerData adventurer, AdventurerPassiveSkillLotTableByRaritiesData place, uint skill)
    {
        var (least, most) = place.GetQuality(adventurer);
        return adventurer.GetMaybePassiveSkill(place.AdventurerPassiveSkillIndex).TryGet(out var old)
            && old.SkillId == skill
                ? Math.Max(least, PassiveSkillValues.QualityOf(skill, old.BaseEffectParam) + (most - least) / 4)
                : least;
    }

    static UserAdventurerData Put(Call call, UserAdventurerData adventurer, uint place, UserPassiveSkillData? skill) =>
        Guild.Save(call, adventurer with { Adventurer = adventurer.Adventurer!.WithSkill(place, skill) });

    /// <summary>The adventurer in each dungeon where he has been.</summary>
    static UserDungeonAdventurerData[] InDungeons(Call call, uint adventurer) =>
    [
        .. Runs.All(call).SelectMany(run => Party.Adventurers(call, run.Id, $"user_adventurer_id = {adventurer}")),
    ];

    static UpdateUserAdventurerPassiveSkillTransactionData Find(Call call) =>
        call.Db.QuerySingleOrDefault<UpdateUserAdventurerPassiveSkillTransactionData>(
            "SELECT * FROM passive_skill_draw WHERE id = @id AND user_id = @player",
            new { id = call.Id(), player = call.Player })
        ?? throw new Refusal(Reasons.NotFound);
}
