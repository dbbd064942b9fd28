/*
 * Keeps the running fight in Preferences as JSON, under a key made from the run's id, and puts it
 * back in two steps. OnInit reads the mark and sets it into the world as an entity; OnBegun takes
 * that entity out and hands its contents to the enemy, the boss timer, the skills and the mimics.
 * As long as the entity exists, Save writes nothing, so a half-restored fight cannot replace the
 * stored one.
 */
using System.Text.Json;
using OSTREL.Title;
using static OSTREL.Database.GivenResourceData;

namespace OSTREL.InGame;

/// <summary>
/// Whoever leaves the dungeon finds his fight as it was: the enemy as weak as he left it, and all that he has won for a
/// while runs on from there.
/// </summary>
public sealed class FightBookmarkRunner(InGameApplication application) : IInGameRunner
{
    public InGameOrder Order => InGameOrder.Bookmark;

    public Updater GetUpdater() => Updater.Batch(
        Updater.FromCommand(Render.OnEvent(application.UpdateDungeonEvent, Save)),
        Updater.CaseOf<InGameRunner.InitMessage>(OnInit),
        Updater.CaseOf<InGameRunner.SpawnLoadedMessage>(OnBegun),
        Saves<InGameRunner.SceneChangeMessage>(),
        Saves<OptionUIRunner.GameExitUpdateDungeonMessage>(),
        // With his new account the player passes the gate, and then this fight goes on.
        Saves<OptionUIRunner.OnAccountMigrationMessage>(),
        // Once a minute, for whoever pulls the plug, or closes the game while nothing may be reported.
        Saves<IdleRewardRunner.RequestUpdateUserDungeonApiMsg>());

    /// <summary>
    /// Saves at once when such a message comes, and adds no command of its own.
    /// </summary>
    static Updater Saves<M>() where M : struct, IMessage => Updater.CaseOf<M>((world, _) =>
    {
        Save(world);
        return Command.None;
    });

    static Command OnInit(World world, InGameRunner.InitMessage _)
    {
        var place = PlaceOf(world.Entities);
        // A mark counts only for the run that it was written in. One without RunBegan is compared
        // with the present beginning itself, so it passes.
        if (Read(KeyOf(world)) is { } mark && (mark.RunBegan ?? BeginOf(world)) == BeginOf(world))
        {
            // On the way home skills end, and chests run off.
            if ((mark.Returns ?? ReturnsOf(world)) != ReturnsOf(world))
                mark = mark with { Place = "", Skills = [], Mimics = [], Winner = 0 };
            // At another place the mark loses its monster and boss time, but bonuses, and whatever
            // skills and mimics are still in it, go on.
            world.CreateEntity(mark.Place == place ? mark : mark with { Monster = 0, BossSeconds = 0 });
            world.Entities.InspectFirst<AdviceRunner.State>((ref adviser) => adviser.UsualPace = mark.Pace);
        }
        return Command.None;
    }

    /// <summary>
    /// Needs the entity from OnInit; without one the fight simply starts fresh.
    /// </summary>
    static Command OnBegun(World world, InGameRunner.SpawnLoadedMessage _)
    {
        if (!world.Entities.First<FightBookmark>().TryGet(out var mark))
            return Command.None;
        // From here on Save writes again. The copy in mark is enough for the steps below.
        world.Entities.WithAll<FightBookmark>().ForEachEntity(entity => entity.Destroy());
        if (mark.Winner > 0)
            world.Entities.InspectFirst<EnemyState>(
                (ref enemy) => enemy.Winner = (
                    mark.Winner, LargeNumberExtra.Parse(mark.WinnerHp), LargeNumberExtra.Parse(mark.WinnerWhole)));
        // The time is set only where a timer already runs. With 12 seconds in the mark, a timer at
        // 30 becomes 12, but one at 0 stays at 0.
        if (mark.BossSeconds > 0)
            world.Entities.InspectFirst<InGameEnemyRunner.TimerState>((ref timer) =>
                timer.Timer = timer.Timer > 0 ? mark.BossSeconds : timer.Timer);
        return Command.Batch(
        [
            Dispatch.Just(_ => new PlayerInfoUIRunner.ResumeActiveSkillsMessage(mark.Skills)),
            .. mark.Bonuses.Select(bonus => MimicRunner.StartBuff(world, (RewardType)bonus.Id, bonus.Left)),
            .. (mark.Mimics ?? []).Select(static mimic => Dispatch.Just(_ => mimic)),
        ]);
    }

    /// <summary>Before the party has begun to fight, what was written last time still holds.</summary>
    static void Save(ReadOnlyWorld world)
    {
        var entities = world.Entities;
        // Without a run, or with an enemy whose id is 0, there is nothing worth keeping, and the
        // older mark stays.
        if (!Run.Find(world).TryGet(out var run) || run.Enemy is not { Id: > 0 } enemy
            || entities.Any<FightBookmark>(_ => true))
            return;
        // Health is a share, not points: 25 of 100 is kept as 0.25. Without a timer state the boss
        // time is 0, which OnBegun passes over.
        var mark = new FightBookmark(
            (int)run.RoomTotal, PlaceOf(entities), enemy.IsBoss, enemy.Id, (double)(enemy.Hp / enemy.MaxHp),
            entities.First<InGameEnemyRunner.TimerState>().WithDefault(default).Timer,
            InGameStageRunner.NumberOfWatchedParty(entities),
            [
                .. entities.ToList<PlayerInfoUIRunner.ActiveSkillState>().Where(skill => skill.IsActive)
                    .Select(skill => new FightBookmark.Running(
                        (int)skill.SkillId, skill.ActiveDuration, skill.FullDuration)),
            ],
            [.. entities.ToList<MimicRunner.MimicBounsState, FightBookmark.Running>(bonus => new(
                (int)bonus.RewardType, MimicRunner.SecondsOf(bonus), MimicRunner.BONUS_TIMER))])
        {
            // The winner's numbers are kept as text, and OnBegun parses them again, so both sides
            // must agree on the format.
            Gold = $"{run.Gold}", Mimics = MimicRunner.Waiting(entities), RunBegan = BeginOf(world),
            Returns = ReturnsOf(world), Pace = AdviceRunner.State.Of(world).UsualPace,
            Winner = enemy.Winner.Id, WinnerHp = $"{enemy.Winner.Hp}", WinnerWhole = $"{enemy.Winner.Whole}",
        };
        Preferences.SetString(KeyOf(world), JsonSerializer.Serialize(mark));
        GateParty.Keep(PartyMembers.Fighters());
    }

    /// <summary>
    /// Gives null for a missing, empty or unreadable entry; only a JsonException is caught.
    /// </summary>
    static FightBookmark? Read(string key)
    {
        try
        {
            return Preferences.GetString(key) is { Length: > 0 } text
                ? JsonSerializer.Deserialize<FightBookmark>(text)
                : null;
        }
        catch (JsonException fault)
        {
            // It is a file that can be edited. The fight begins anew.
            Log.Error($"The last fight cannot be read. {fault.Message}");
            return null;
        }
    }

    static string KeyOf(ReadOnlyWorld world) => $"FIGHT_{Run.Of(world).Id}";

    static DateTime BeginOf(ReadOnlyWorld world) => PlayerData.UserDungeon.GetData(Run.Of(world).Id).CreatedAt;

    static int ReturnsOf(ReadOnlyWorld world) => Run.Of(world).Floor.PrestigeNum;

    /// <summary>
    /// Floor 3, room 2 and enemy count 5 give "3/2/5". It is only compared for equality, so a
    /// change of format makes stored places count as different ones.
    /// </summary>
    static string PlaceOf(ReadOnlyEntityCollection entities)
    {
        var (floor, room) = (Run.Of(entities).Floor, Run.Of(entities).Room);
        return $"{floor.Floor}/{room.RoomIndexInFloor}/{room.AllNowEnemyCount}";
    }
}
