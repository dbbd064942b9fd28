using static OSTREL.Common.RecoveryContents;

namespace Tests;

/// <summary>Training, cures, rest and new skills, as the server sells them.</summary>
public sealed class CareTests : IDisposable
{
    readonly ServerStage stage = new();
    readonly uint run;
    readonly uint common;

    public CareTests()
    {
        stage.SignIn();
        run = stage.Enter().Id;
        common = stage.Saved<uint>("SELECT id FROM user_adventurer");
        stage.Write(
            """
            INSERT INTO user_point VALUES (1, 'ut', '100');
            INSERT INTO user_item (id, user_id, item_id, num) VALUES (1, 1, 101, 1), (2, 1, 301, 9), (3, 1, 303, 9),
                (4, 1, 505, 9), (5, 1, 507, 9)
            """);
        stage.Write(
            """
            INSERT INTO user_adventurer (id, user_id, name, mining_power, last_updated_mining_power_at, adventurer)
            VALUES (50, 1, 'Ida', 40, '2026-12-24T10:00:00Z', @Ida)
            """,
            new
            {
                Ida = new AdventurerData
                {
                    Rarity = "rare", IsNft = true, TokenId = 7,
                    UserMaxPassiveSkillNum = new() { MaxPassiveSkillNum = 3 },
                    UserPassiveSkills = [new() { Id = 1, SkillId = 3, SkillIndex = 1, BaseEffectParam = 1.1 }],
                },
            });
        stage.Ask<UpdatePartyResponse>(() => ApiList.UpdateParty(
            run, new() { UserDungeonPartySlots = [new() { PartySlotId = 1, UserAdventurerId = 50 }] }, default));
    }

    [Fact]
    public void Training_takes_its_price_once_and_ends_at_the_last_step()
    {
        var reply = stage.Ask<IncreaseUserAdventurerLevelResponse>(
            () => ApiList.IncreaseUserAdventurerLevel(50, 10, 0, default));
        var trained = reply.UserAdventurerData;
        Assert.Equal((reply.IsGreatSuccess ? 150 : 100, 2), (trained.ProficiencyExperience, trained.ProficiencyNum));
        Assert.Equal("9006", stage.Refused(() => ApiList.IncreaseUserAdventurerLevel(50, 10, 0, default))); // again
        Assert.Equal("9006", stage.Refused(() => ApiList.IncreaseUserAdventurerLevel(common, 1, 0, default)));
        Assert.Equal(90, Ut);

        stage.Write("UPDATE user_point SET balance = '10'"); // the last coins are money too
        stage.Ask<IncreaseUserAdventurerLevelResponse>(
            () => ApiList.IncreaseUserAdventurerLevel(50, 10, trained.ProficiencyExperience, default));
        Assert.Equal(0, Ut);

        stage.Write("UPDATE user_adventurer SET proficiency_experience = 99999999 WHERE id = 50");
        Assert.Equal("9006", stage.Refused(() => ApiList.IncreaseUserAdventurerLevel(50, 1, 99999999, default)));
    }

    [Fact]
    public void A_cure_costs_what_was_shown_and_nothing_for_the_healthy()
    {
        var member = stage.Saved<uint>("SELECT id FROM user_dungeon_adventurer WHERE user_adventurer_id = 50");
        RecoverAdventurerResponse Cure(RecoveryType type, object cost) => stage.Ask<RecoverAdventurerResponse>(
            () => ApiList.RecoverAdventurer(run, member, type, cost, default));

        Cure(RecoveryType.Ut, 3.0);
        Assert.Equal(100, Ut);
        Strike(status: 2); // for three minutes begun, each at half a UT
        Assert.Equal("0106", stage.Refused(
            () => ApiList.RecoverAdventurer(run, member, RecoveryType.Ut, 0.5, default)));
        Assert.Null(Cure(RecoveryType.Ut, 1.0).UserDungeonAdventurerData.StatusId); // the client's clock is ahead
        Assert.Equal(99, Ut);

        Strike(status: 2);
        Assert.Single(stage.Ask<RecoverPartyAdventurerResponse>(
            () => ApiList.RecoverPartyAdventurer(run, RecoveryType.Item, 1u, default)).UserDungeonAdventurerData);
        Strike(status: 2);
        Assert.Equal("0105", stage.Refused(
            () => ApiList.RecoverAdventurer(run, member, RecoveryType.Item, 1u, default)));
    }

    [Fact]
    public void Too_few_cures_help_those_who_would_be_missed_most()
    {
        stage.Write(
            $"""
            INSERT INTO user_dungeon_party_slot (user_dungeon_id, party_slot_id, user_dungeon_adventurer_id, level)
            SELECT {run}, 2, id, '50' FROM user_dungeon_adventurer WHERE user_adventurer_id = {common}
            """);
        Strike(status: 2);
        var cured = stage.Ask<RecoverPartyAdventurerResponse>(
            () => ApiList.RecoverPartyAdventurer(run, RecoveryType.Item, 1u, default)).UserDungeonAdventurerData;
        Assert.Equal((common, 0), (Assert.Single(cured).UserAdventurerId, Count(101)));
    }

    [Theory]
    [InlineData(3, "51:45 52:30", 0)]
    [InlineData(20, "51:100 52:100 50:100", 9)]
    public void Tonics_go_to_the_most_tired_and_no_more_are_taken_than_help(int owned, string rested, int left)
    {
        stage.Write(
            $"""
            UPDATE user_item SET num = {owned} WHERE item_id = 301;
            INSERT INTO user_adventurer (id, user_id, name, mining_power, last_updated_mining_power_at, adventurer)
            SELECT next, 1, 'Bo', 0, last_updated_mining_power_at, adventurer
            FROM user_adventurer, (SELECT 51 AS next UNION SELECT 52) WHERE id = 50;
            UPDATE user_adventurer SET mining_power = CASE id WHEN 50 THEN 90 WHEN 51 THEN 5 ELSE 10 END;
            INSERT INTO user_dungeon_adventurer (user_dungeon_id, user_adventurer_id) VALUES ({run}, 51), ({run}, 52);
            INSERT INTO user_dungeon_party_slot (user_dungeon_id, party_slot_id, user_dungeon_adventurer_id, level)
            SELECT {run}, user_adventurer_id - 49, id, '1' FROM user_dungeon_adventurer WHERE user_adventurer_id > 50
            """);
        var reply = stage.Ask<MiningPowerRecoverPartyAdventurerResponse>(
            () => ApiList.MiningPowerRecoverPartyAdventurer(run, RecoveryType.Item, 2u, default)).UserAdventurers;
        Assert.Equal(rested, string.Join(' ', reply.Select(one => $"{one.Id}:{one.LastUpdatedMiningPower}")));
        Assert.Equal(left, Count(301));
    }

    [Fact]
    public void Rest_fills_up_to_the_limit_and_one_item_goes_beyond()
    {
        float Rest(RecoveryType type, object cost) => stage.Ask<UserAdventurerMiningPowerRecoverResponse>(
            () => ApiList.UserAdventurerMiningPowerRecover(50, type, cost, default))
            .UserAdventurerData.LastUpdatedMiningPower;

        Assert.Equal(60, Rest(RecoveryType.Item, 2u));
        Assert.Equal(60, Rest(RecoveryType.ItemAll, 3u)); // of no use yet, and not spent
        Assert.Equal(100, Rest(RecoveryType.Ut, 4.0));
        Assert.Equal(200, Rest(RecoveryType.ItemAll, 3u));
        Assert.Equal((96, 8, 8), (Ut, Count(301), Count(303)));

        stage.Write("UPDATE user_adventurer SET mining_power = 35");
        var rested = stage.Ask<MiningPowerRecoverPartyAdventurerResponse>(
            () => ApiList.MiningPowerRecoverPartyAdventurer(run, RecoveryType.Item, 2u, default)).UserAdventurers;
        Assert.Equal((50u, 100f, 4), (Assert.Single(rested).Id, rested[0].LastUpdatedMiningPower, Count(301)));
    }

    [Fact]
    public void A_drawn_skill_waits_until_the_player_has_chosen()
    {
        DrawUserAdventurerPassiveSkillResponse Draw() => stage.Ask<DrawUserAdventurerPassiveSkillResponse>(
            () => ApiList.DrawUserAdventurerPassiveSkill(50, 1, 1, 4, default));
        DecideUserAdventurerPassiveSkillChangeResponse Decide(uint draw, bool accepted) =>
            stage.Ask<DecideUserAdventurerPassiveSkillChangeResponse>(
                () => ApiList.DecideUserAdventurerPassiveSkillChange(draw, accepted, default));

        Assert.Equal("9006", stage.Refused( // a shard of another kind
            () => ApiList.DrawUserAdventurerPassiveSkill(50, 1, 1, 5, default)));
        var drawn = Draw().UpdateUserAdventurerPassiveSkillTransaction;
        Assert.Equal((95, 8), (Ut, Count(505)));
        Assert.Equal("0106", stage.Refused(() => ApiList.DrawUserAdventurerPassiveSkill(50, 1, 1, 4, default)));
        Assert.Equal(drawn, stage.Ask<GetUpdateUserAdventurerPassiveSkillTransactionResponse>(
            () => ApiList.GetUpdateUserAdventurerPassiveSkillTransaction(drawn.Id, default))
            .UpdateUserAdventurerPassiveSkillTransaction);
        Assert.Equal(1.1, Decide(drawn.Id, accepted: false).UserPassiveSkill.BaseEffectParam);
        Assert.Equal(1.1, Decide(drawn.Id, accepted: true).UserPassiveSkill.BaseEffectParam); // too late

        drawn = Draw().UpdateUserAdventurerPassiveSkillTransaction;
        var kept = Decide(drawn.Id, accepted: true);
        Assert.Equal((drawn.SkillId, 1u), (kept.UserPassiveSkill.SkillId, kept.UserPassiveSkill.SkillIndex));
        Assert.Equal(
            drawn.BaseEffectParam, Assert.Single(kept.UserDungeonAdventurersData).UserAdventurerData!.Adventurer!
                .UserPassiveSkills[0].BaseEffectParam);
    }

    [Fact]
    public void Nobody_pays_for_the_skill_that_he_has()
    {
        stage.Write("UPDATE user_item SET num = 99 WHERE item_id = 505; UPDATE user_point SET balance = '9999'");
        double[] Again(double old)
        {
            stage.Write(
                $"""
                UPDATE user_adventurer SET adventurer = json_set(
                    adventurer, '$.user_adventurer_passive_skills[0].base_effect_param', {old}) WHERE id = 50
                """);
            var drawn = Enumerable.Range(0, 40).Select(_ =>
            {
                var one = stage.Ask<DrawUserAdventurerPassiveSkillResponse>(
                    () => ApiList.DrawUserAdventurerPassiveSkill(50, 1, 1, 4, default))
                    .UpdateUserAdventurerPassiveSkillTransaction;
                stage.Ask<DecideUserAdventurerPassiveSkillChangeResponse>(
                    () => ApiList.DecideUserAdventurerPassiveSkillChange(one.Id, false, default));
                return one;
            }).ToArray();
            return [.. drawn.Where(one => one.SkillId == 3).Select(one => one.BaseEffectParam)];
        }

        var better = Again(1.45);
        Assert.NotEmpty(better);
        Assert.All(better, strength => Assert.InRange(strength, 1.48, 1.55)); // 1.55 is the best in this place
        Assert.Empty(Again(1.54));
    }

    [Fact]
    public void A_place_can_be_emptied_and_filled()
    {
        Assert.Empty(stage.Ask<DestroyUserAdventurerPassiveSkillResponse>(
            () => ApiList.DestroyUserAdventurerPassiveSkill(50, 1, default))
            .UserDungeonAdventurersData[0].UserAdventurerData!.Adventurer!.UserPassiveSkills);
        Assert.Equal(98, Ut);
        Assert.Equal(1u, stage.Ask<AddUserAdventurerPassiveSkillResponse>(
            () => ApiList.AddUserAdventurerPassiveSkill(50, 0, 1, 4, default)).UserPassiveSkill.SkillIndex);
        Assert.Equal("9006", stage.Refused(() => ApiList.AddUserAdventurerPassiveSkill(50, 0, 1, 4, default)));
        Assert.Equal((98, 8), (Ut, Count(505)));
    }

    void Strike(int status) => stage.Write(
        $"""
        UPDATE user_dungeon_adventurer SET current_adventurer_status_id = {status},
            current_adventurer_status_enable_at = strftime('%Y-%m-%dT%H:%M:%SZ', '2026-12-24T10:00:00Z')
        """);

    int Ut => (int)Math.Round(stage.Saved<double>("SELECT CAST(balance AS REAL) FROM user_point WHERE asset = 'ut'"));
    int Count(int item) => stage.Saved<int>($"SELECT num FROM user_item WHERE item_id = {item}");

    public void Dispose() => stage.Dispose();
}
