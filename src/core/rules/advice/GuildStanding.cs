using OSTREL.Database;
using OSTREL.Database.Master;
using OSTREL.Shared;

namespace OSTREL.Common;

/// <summary>How a guild stands, as far as advice depends on it. Rooms count through all floors.</summary>
public sealed record GuildStanding
{
    public required Rules Rules { get; init; }
    public required DungeonData Dungeon { get; init; }
    public required IReadOnlyList<Seat> Seats { get; init; }

    /// <summary>How many times as strong the party would be if the guild decided who stands where.</summary>
    public double GainOfAuto { get; init; } = 1;

    /// <summary>The player has what it takes to cure at least one of those who are out.</summary>
    public bool CanCure { get; init; }

    public LargeNumber Gold { get; init; }

    /// <summary>The gold that monsters bring in a second; 0 while they bring nothing.</summary>
    public LargeNumber Income { get; init; }

    /// <summary>What the last rooms have taken, each with its boss.</summary>
    public double SecondsPerRoom { get; init; }

    /// <summary>The player has been told that it is time to go home.</summary>
    public bool IsTired { get; init; }

    /// <summary>The player was at home a few minutes ago.</summary>
    public bool HasJustReturned { get; init; }

    /// <summary>The player has been asked to let in the next friend, and given gold for him.</summary>
    public bool AwaitsFriend { get; init; }

    /// <summary>One press raises the whole party.</summary>
    public bool RaisesTogether { get; init; }

    /// <summary>
    /// What the player has set out to do. It stays the first advice until it is done or does not pay.
    /// </summary>
    public Advice Chosen { get; init; }

    /// <summary>The player has just shown that he spends his gold himself. He need not hear what for.</summary>
    public bool ChoosesLevels { get; init; }

    public uint MasterLevel { get; init; } = 1;

    /// <summary>How often the player has struck lately.</summary>
    public double TapsPerSecond { get; init; }

    /// <summary>What the guild master could learn next. None when he knows all.</summary>
    public Lesson? Lesson { get; init; }

    /// <summary>Several skills that the guild master knew before his last return.</summary>
    public Lesson? Refresher { get; init; }

    /// <summary>The levels of the guild master's skills that cost but a small part of the gold, if any.</summary>
    public Drill? Drill { get; init; }

    /// <summary>What the adviser says now. He does not take it back for a few coins.</summary>
    public AdviceKind Said { get; init; }

    /// <summary>The player has been told to keep his gold for the next friend.</summary>
    public bool SavesForFriend { get; init; }

    /// <summary>The same for levels.</summary>
    public bool SavesForLevels { get; init; }

    /// <summary>The boss who fights the party now, or has beaten it and waits in this room.</summary>
    public Opponent? Boss { get; init; }

    public bool HasLost => Boss is { IsHere: false };

    public LargeNumber Room { get; init; }

    /// <summary>The deepest room from which the guild has ever returned.</summary>
    public LargeNumber PaidRoom { get; init; }

    /// <summary>How many times as strong the guild master's skills make the party, as far as his MP last.</summary>
    public double SkillGain { get; init; } = 1;

    /// <summary>The same after a drink that restores all MP, if there is one.</summary>
    public double FullSkillGain { get; init; } = 1;

    /// <summary>The first room from which the party can return; 0 where there is no return.</summary>
    public LargeNumber HomeRoom { get; init; }

    public LargeNumber RelicPoints { get; init; }
    public int Relics { get; init; }

    /// <summary>Relics that can still be found.</summary>
    public int HiddenRelics { get; init; }

    /// <summary>Skill points; 0 while they do not last for another room in the house.</summary>
    public int SkillPoints { get; init; }

    /// <summary>
    /// Whether skill points have come since the player last looked at the house, and it is time to speak of them.
    /// </summary>
    public bool HasNewPoints { get; init; }

    /// <summary>Who of the party has room for a skill while a shard for it lies in the bag.</summary>
    public Pupil? Pupil { get; init; }

    /// <summary>The guild has been home, and the player has not heard yet that friends can be trained.</summary>
    public bool HasTrainingNews { get; init; }

    public int Presents { get; init; }
    public int Newcomers { get; init; }
    public int Chests { get; init; }
}

/// <param name="Name">Of the skill; empty for several.</param>
/// <param name="Level">That the guild master needs for it.</param>
public readonly record struct Lesson(string Name, uint Level, LargeNumber Price);

/// <summary>Levels that cost little for some of the guild master's skills.</summary>
/// <param name="Name">Of the skill, where it is only one.</param>
/// <param name="Gain">How many times as strong all of them make the party while they run.</param>
public readonly record struct Drill(int Skills, string Name, double Gain);

/// <param name="IsNews">The player has not heard yet that he can learn something.</param>
public readonly record struct Pupil(int Slot, string Name, bool IsNews);

public enum SeatState
{
    Fights, Struck,

    /// <summary>Went home with the last return. Gold calls him back.</summary>
    Waits,

    /// <summary>The next place that gold can open, and who comes with it.</summary>
    IsForSale,
}

/// <summary>A place in the party, and whose it is.</summary>
public readonly record struct Seat(
    PartySlotData Slot, LargeNumber Level, string Name, AdventurerData Adventurer, int Proficiency, SeatState State)
{
    /// <summary>
    /// Friends beyond the first party go before levels only if the gold is so many times their price.
    /// </summary>
    const int Later = 4;

    /// <summary>The adventurer's mastery after all training that the player can pay; 0 where none helps.</summary>
    public int Trained { get; init; }

    /// <summary>Whoever is out for a while still belongs to the party.</summary>
    public bool IsInParty => State is SeatState.Fights or SeatState.Struck;

    LargeNumber GoldCost => LargeNumberExtra.Parse(Slot.GoldCost);

    public LargeNumber PriceFor(Rules rules) => rules.SlotActivationCost(GoldCost);

    /// <summary>
    /// Whether the next friend goes before all levels. Six make a guild; whoever comes later costs as much as levels
    /// that do more, and waits until he takes only a part of the gold.
    /// </summary>
    public bool ComesFirst(LargeNumber gold, Rules rules) => State == SeatState.IsForSale
        && PriceFor(rules) * (Slot.PartyNum > 1 ? Later : 1) <= gold;

    /// <summary>The damage per second against a boss.</summary>
    public LargeNumber DamageFor(GuildStanding guild) => Pace.DamageOfSlot(
        guild.Rules, Slot, Level, Adventurer, Proficiency, guild.Dungeon.AttackIntervalAdjustCoefficient, isBoss: true);

    /// <summary>The strength that the party tab shows, before it is rounded up.</summary>
    public LargeNumber StrengthFor(Rules rules) =>
        Pace.StrengthOf(rules, StrikeFor(rules), Adventurer.AttackInterval);

    /// <summary>The damage of one strike. The guild master's taps grow with it.</summary>
    public LargeNumber StrikeFor(Rules rules) => Pace.StrikeOfSlot(rules, Slot, Level, Adventurer, Proficiency);

    public Fighter Fighter => new(new() { Adventurer = Adventurer, ProficiencyNum = Proficiency }, Level);

    public LargeNumber PriceUpTo(LargeNumber level, Rules rules) => rules.SlotLevelUpCost(
        GoldCost, Level, level - Level, rules.AdvUpgradeCost(0), rules.AllUpgradeCost(0));

    /// <summary>The price of the levels up to the next skill or leap, and the seat with these levels.</summary>
    public (LargeNumber Price, Seat Raised) NextLeap(LargeNumber gold, Rules rules)
    {
        var (price, levels) = rules.SlotMilestone(
            MasterData.PartySlots.GetOrder(Slot), GoldCost, Level, gold, Adventurer);
        return (price, this with { Level = Level + levels });
    }

    /// <summary>The seat with all the levels that the gold pays for.</summary>
    public Seat RaisedBy(LargeNumber gold, Rules rules)
    {
        var levels = rules.LevelUpNum(gold, GoldCost, Level, rules.AdvUpgradeCost(0), rules.AllUpgradeCost(0));
        return this with { Level = LargeNumber.Max(LargeNumber.Min(Level + levels, rules.LastSlotLevel), Level) };
    }
}

/// <param name="Hp">The hit points that the boss has now.</param>
/// <param name="Seconds">How long the whole party can strike the boss, without its time on the floor.</param>
/// <param name="IsHere">The fight is not over yet.</param>
public readonly record struct Opponent(LargeNumber Hp, double Seconds, bool IsHere = false)
{
    /// <summary>The same with bad luck: the boss may strike down whoever deals most.</summary>
    public double LeastSeconds { get; init; } = Seconds;
}
