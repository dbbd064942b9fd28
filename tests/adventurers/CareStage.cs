using Dapper;
using OSTREL.Database;
using OSTREL.DEBUG;
using OSTREL.Films;
using OSTREL.InGame;
using OSTREL.Town;

namespace Testing;

/// <summary>
/// A run whose first fighter is rare, tired and a token, and whose master has UT and things for him. His sheet is open.
/// </summary>
sealed class CareStage : IDisposable
{
    public const uint Fighter = 101;

    /// <param name="killed">The game that ended before this one.</param>
    public CareStage(int people = 3, Screen? screen = null, DelegatingHandler? line = null, CareStage? killed = null)
    {
        Run = new(line: line, screen: screen, killed: killed?.Run);
        if (killed is null)
            Furnish(people);
        Run.Start();
    }

    public RunStage Run { get; }
    public UserAdventurerData Person => PlayerData.UserAdventurer.GetData(Fighter);
    public uint Member => PlayerData.UserDungeonAdventurer.GetAll().First(row => row.UserAdventurerId == Fighter).Id;

    public CareStage OpenSheet()
    {
        Run.Send(new AdventurerDetailRunner.OpenMsg(
            Fighter, AdventurerDetailUI.OpenType.Normal, ForceDisableEffectBadge: false));
        Run.Step(5);
        return this;
    }

    /// <summary>One after the other, as soon as each is there.</summary>
    public CareStage Tap(params string[] buttons)
    {
        foreach (var button in buttons)
        {
            Run.PlayUntil(() => Run.Screen.Shows(button), seconds: 5);
            Run.Step(3);
            SeeFilm();
            Run.Screen.Tap(button);
            Run.Step(5);
        }
        return this;
    }

    /// <summary>One press ends that of a new skill, and its window lies below.</summary>
    void SeeFilm()
    {
        if (Run.Screen.Covers.Children.OfType<SkillFilm>().FirstOrDefault() is not { } film)
            return;
        film.OnClick!();
        Run.PlayUntil(() => film.Screen is null);
    }

    /// <summary>Puts the fighter out of action for three minutes.</summary>
    public CareStage Strike()
    {
        var member = Member;
        Run.Do(world => InGameBattleRunner.CreateStatusEffect(
            world, StatusEffect.Kind.Incapacitate, statusId: 2, [member]));
        Run.Write(db => db.Execute(
            """
            UPDATE user_dungeon_adventurer
            SET current_adventurer_status_id = 2, current_adventurer_status_enable_at = @now WHERE id = @member
            """,
            new { member, now = GameTimer.Now }));
        return this;
    }

    /// <summary>No cure is left, and the way to the shop is known.</summary>
    public CareStage LoseCures()
    {
        TownDoors.Enter(MintContentsRunner.ContentsType.Shop);
        Run.Write(db => db.Execute("DELETE FROM user_item WHERE item_id = 101"));
        Refresh();
        return this;
    }

    /// <summary>What pays for cures has been spent.</summary>
    public CareStage Spend()
    {
        Run.Write(db => db.Execute(
            "UPDATE user_point SET balance = '0' WHERE asset = 'ut'; DELETE FROM user_item WHERE item_id = 101"));
        Run.Send(new InGameRunner.GetBCGPointMessage(ChangeUtType.MiningPowerRecovery));
        Refresh();
        return this;
    }

    /// <summary>Something has come into the bag without the game's doing.</summary>
    public void Refresh()
    {
        Run.Send(new InGameInventoryItemRunner.RefreshItemStateMessage());
        Run.Step(5);
    }

    public int Count(uint item) => Run.Saved<int>($"(SELECT num FROM user_item WHERE item_id = {item})", "user");
    public double Ut => Run.Saved<double>("(SELECT CAST(balance AS REAL) FROM user_point WHERE asset = 'ut')", "user");

    /// <summary>With all portraits painted.</summary>
    public Screen Picture()
    {
        for (var round = 0; round < 3; round++)
        {
            Portraits.Finish();
            Run.Step(3);
        }
        SeeFilm();
        return Run.Screen;
    }

    public void Dispose() => Run.Dispose();

    void Furnish(int people)
    {
        Run.Save("gold = '1e6'");
        Run.Write(db =>
        {
            SampleGuild.Join(db, SampleGuild.Create(people, Fighter).Select((person, place) => person with
            {
                ProficiencyNum = 1,
                ProficiencyExperience = 40,
                LastUpdatedMiningPower = 22,
                Adventurer = person.Adventurer! with
                {
                    IsNft = true,
                    TokenId = (uint)place + 1,
                    Rarity = place == 0 ? "rare" : person.Adventurer.Rarity,
                    UserPassiveSkills =
                    [
                        // Great enough that training shows in what he deals himself.
                        .. person.Adventurer.UserPassiveSkills.Select(
                            skill => skill with { SkillId = 2, BaseEffectParam = 50 }),
                    ],
                },
            }));
            db.Execute(
                $"""
                INSERT INTO user_point VALUES (1, 'ut', '250');
                INSERT INTO user_item (user_id, item_id, num) VALUES (1, 101, 2), (1, 301, 4), (1, 303, 1), (1, 505, 3),
                    (1, 508, 1);
                INSERT INTO user_dungeon_adventurer (user_dungeon_id, user_adventurer_id) VALUES (1, {Fighter});
                UPDATE user_dungeon_party_slot SET user_dungeon_adventurer_id = last_insert_rowid(), level = '100';
                """);
        });
    }
}
