namespace OSTREL.InGame;

/// <summary>
/// Says one sentence about whoever the party meets for the first time. Only silence is filled: tasks and all other
/// words are worth more. Great bosses are introduced, or greet the party that has beaten them. What helps against the
/// first great boss, the first blow that a boss calls out, and the first number beyond all letters cannot wait.
/// </summary>
public sealed partial class FirstSightRunner(InGameLayout layout) : IInGameRunner
{
    /// <summary>So long after a monster has come, what it has lost shows how fast it will fall.</summary>
    static readonly TimeSpan Glance = TimeSpan.FromSeconds(0.7);

    /// <summary>A monster that will fall in fewer seconds is not introduced: nobody could read it in time.</summary>
    const int SecondsToRead = 3;

    /// <summary>For so long the last words of a great boss may wait for their turn.</summary>
    const float SecondsOfGlory = 12;

    /// <summary>A great boss who comes back with a larger share of his health does not look tired.</summary>
    const float Fresh = 0.9f;

    // Settings: the player has read about it.
    internal const string GreatBoss = "InGame/HasSeenGreatBoss";
    const string Blow = "InGame/HasSeenBlow", Beaten = "InGame/HasSeenBeaten",
        ShortCut = "InGame/HasSeenShortCut";

    int met;

    /// <summary>How often all were up again after a blow: then nobody needs to hear what helps against it.</summary>
    int risen;

    readonly record struct SeenMessage(int Met) : IMessage;

    public InGameOrder Order => InGameOrder.Enemy;

    public Updater GetUpdater() => Updater.Batch(
        Updater.FromCommand(Render.OnChanged(
            InGameBattleRunner.IsAnybodyDazed, (isDazed, _, _) => risen += isDazed ? 0 : 1)),
        Updater.CaseOf<InGameEnemyRunner.EnemyUpdateMessage>((_, _) => Count()),
        Updater.CaseOf<InGameEnemyRunner.GuestComesMessage>(OnGuestComes),
        Updater.CaseOf<InGameEnemyRunner.DeadMessage>(OnDead),
        Updater.CaseOf<InGameEnemyRunner.SpawnedMessage>(OnSpawned), Updater.CaseOf<SeenMessage>(OnSeen),
        Updater.CaseOf<InGameEnemyRunner.BlowAnnouncedMessage>(OnBlowAnnounced),
        Updater.CaseOf<InGameEnemyRunner.EnemyAttackRequestMessage>(OnStruck));

    public static string WordsOf(MonsterData monster) => Localizer.GetString(monster.Name.Replace("_NAME", "_TEXT"));

    /// <summary>What helps against a boss with a trick.</summary>
    public static string AdviceOn(MonsterData boss) => Localizer.GetString(boss.Name.Replace("_NAME", "_HOW"));

    /// <summary>Whom the boss strikes is up again after some seconds, or sooner if the player wakes him.</summary>
    public static bool HasTrick(MonsterData boss) =>
        MasterData.MonsterAttack.TryGetData(boss.AttackPattern1Id, out var blow)
        && MasterData.AdventurerStatuses.TryGetData(blow.Status1Id, out var status)
        && !Recovery.IsNeeded(status.Duration);

    /// <summary>Another enemy comes, and nothing more is said about the last one.</summary>
    Command Count()
    {
        met++;
        return Command.None;
    }

    Command OnGuestComes(World world, InGameEnemyRunner.GuestComesMessage message)
    {
        var (boss, isFirst) = (message.Guest, message.Meeting == Meeting.First);
        if (message.Meeting == Meeting.InPassing)
        {
            // It stands still only once, also if somebody else is speaking and it cannot say who it is.
            new Acquaintance(boss.Id).HasPosed = true;
            return Render.Just(_ => Introduce(boss));
        }
        if (isFirst)
            new Acquaintance(boss.Id).HasMet = true;
        return Render.Just(_ =>
        {
            layout.Speech.Say(new(
                isFirst ? "eye" : "boss_great",
                isFirst ? WordsOf(boss) : Turns.Next("INGAME_BOSS_GREETINGS", "InGame/BossGreeting"),
                Localizer.GetString(boss.Name))
            {
                Turn = Saying.Rank.Remark,
            });
            // A player who has saved his skills for the boss would wonder why he falls at once.
            if (message.Meeting == Meeting.Again)
                Explain(Beaten, "INGAME_BOSS_BEATEN");
        });
    }

    /// <summary>
    /// Ends what is said about the enemy. A great boss has last words when he is beaten for the first time.
    /// </summary>
    Command OnDead(World world, InGameEnemyRunner.DeadMessage _)
    {
        met++;
        var enemy = Run.Of(world).Enemy;
        var known = new Acquaintance(enemy.Id);
        if (!enemy.IsGreat || known.IsBeaten)
            return Command.None;
        known.IsBeaten = true;
        return Render.Just(_ =>
        {
            layout.Speech.Say(new(
                "boss_great", Localizer.GetString(enemy.Name.Replace("_NAME", "_LOST")),
                Localizer.GetString(enemy.Name))
            {
                Turn = Saying.Rank.Find, Patience = SecondsOfGlory, IsImportant = true,
            });
            // In the fight there was more urgent advice.
            Explain(GreatBoss, "INGAME_BOSS_GREAT", turn: Saying.Rank.News);
        });
    }

    Command OnSpawned(World world, InGameEnemyRunner.SpawnedMessage _)
    {
        var now = met;
        // The first room belongs to the first lesson.
        return Run.Of(world).RoomTotal <= 1 ? Command.None : Command.Batch(
            Dispatch.Delay(Glance, _ => new SeenMessage(now)), ExplainShortCut(world));
    }

    /// <summary>
    /// An arrow beside the boss's name stands for the short cut that he guards. Nobody knows the sign yet, and most
    /// such bosses fall at the first blow.
    /// </summary>
    Command ExplainShortCut(World world) =>
        Run.Of(world) is { Enemy.IsMiniBoss: true, Teleport.AppearTeleporter: true } && !IsExplained(ShortCut)
            ? Render.Just(_ => Explain(ShortCut, "INGAME_SHORT_CUT", icon: "teleporter", isOnceRead: true))
            : Command.None;

    Command OnSeen(World world, SeenMessage message)
    {
        var enemy = Run.Of(world).Enemy;
        if (NumbersOf(world, enemy) is { } explain)
            return Render.Just(_ => explain());
        var lost = (enemy.MaxHp - enemy.Hp) / Glance.TotalSeconds
            + Strikes.OfAll(Rules.Of(world), world.Entities, areWhole: false);
        return message.Met == met && (enemy.IsStranger || enemy.Hp > SecondsToRead * lost)
            && MasterData.Monster.TryGetData(enemy.Id, out var monster)
            ? Render.Just(_ =>
            {
                if (enemy.IsTired && enemy.Hp < enemy.MaxHp * Fresh)
                    TellHealth(enemy);
                if (enemy.IsGreat)
                    Advise(monster);
                else
                    Introduce(monster);
            })
            : Command.None;
    }

    /// <summary>Explains why a great boss comes back with part of his health gone.</summary>
    void TellHealth(EnemyState boss)
    {
        var now = met;
        layout.Speech.Say(new("boss", Localizer.GetStringFormat(
            "INGAME_BOSS_KNOWN", Localizer.GetString(boss.Name), Math.Ceiling(100 * (double)(boss.Hp / boss.MaxHp))))
        {
            Turn = Saying.Rank.Urgent, IsOver = () => met != now,
        });
    }

    /// <summary>What helps against a great boss is said in every fight, for each asks for something else.</summary>
    void Advise(MonsterData boss)
    {
        var now = (met, risen);
        layout.Speech.Say(new("boss", AdviceOn(boss), Localizer.GetString(boss.Name))
        {
            Turn = Saying.Rank.Urgent, IsOver = () => (met, risen) != now,
        });
    }

    /// <summary>
    /// What helps against the trick of an ordinary room's boss is said until the party has felt his blow. What blows
    /// are is not explained at the first great boss: he strikes at once, and there is enough to say about him.
    /// </summary>
    Command OnBlowAnnounced(World world, InGameEnemyRunner.BlowAnnouncedMessage _)
    {
        var enemy = Run.Of(world).Enemy;
        if (enemy.IsMiniBoss && !new Acquaintance(enemy.Id).HasStruck
            && MasterData.Monster.TryGetData(enemy.Id, out var boss) && HasTrick(boss))
            return WillStrike(world, enemy) ? Render.Just(_ => Advise(boss)) : Command.None;
        return enemy.IsMiniBoss || IsExplained(GreatBoss) ? Render.Just(_ => ExplainBlow()) : Command.None;
    }

    /// <summary>At this pace the boss will not fall before his blow.</summary>
    static bool WillStrike(World world, EnemyState enemy)
    {
        var timer = Run.Of(world).BossTimer;
        var seconds = Rules.Of(world).NemesisTimerDuration(timer.TimeLimit) - timer.Timer;
        return enemy.Hp * seconds > (enemy.MaxHp - enemy.Hp) * SecondsToRead;
    }

    static Command OnStruck(World world, InGameEnemyRunner.EnemyAttackRequestMessage _)
    {
        new Acquaintance(Run.Of(world).Enemy.Id).HasStruck = true;
        return Command.None;
    }

    public void Introduce(MonsterData monster)
    {
        var (speech, known) = (layout.Speech, new Acquaintance(monster.Id));
        if (!speech.IsQuiet || known.HasMet)
            return;
        known.HasMet = true;
        var now = met;
        speech.Say(new("eye", WordsOf(monster), Localizer.GetString(monster.Name))
        {
            Turn = Saying.Rank.Remark, IsOver = () => speech.HasTask || met != now,
        });
    }

    /// <summary>What blows are. When the boss has gone, nobody needs to know it any more.</summary>
    public void ExplainBlow()
    {
        var now = met;
        Explain(Blow, "INGAME_BOSS_BLOW", () => met != now);
    }

    static bool IsExplained(string key) => Preferences.GetInt(key) != 0;

    /// <param name="isOnceRead">
    /// The words come again until they have been read: a window may have hidden them, and their sign stays on the
    /// screen.
    /// </param>
    void Explain(
        string key, string words, Func<bool>? isOver = null, string icon = "boss",
        Saying.Rank turn = Saying.Rank.Urgent, bool isOnceRead = false)
    {
        if (IsExplained(key))
            return;
        if (!isOnceRead)
            Preferences.SetInt(key, 1);
        layout.Speech.Say(new(icon, Localizer.GetString(words))
        {
            Turn = turn, IsImportant = turn == Saying.Rank.News, OnRead = () => Preferences.SetInt(key, 1),
            IsOver = isOver ?? (() => isOnceRead && IsExplained(key)),
        });
    }
}
