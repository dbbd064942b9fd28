using System.Globalization;
using Loomwork;
using OSTREL.Database;
using OSTREL.Database.Master;

namespace OSTREL.Common;

/// <summary>An adventurer that an enemy has put out of action for a while.</summary>
public static class StatusEffect
{
    /// <summary>An answer that comes late sets the clock back, but never by so much.</summary>
    static readonly TimeSpan LongestWay = TimeSpan.FromMinutes(1);

    public enum Kind { None, Incapacitate }

    public static Kind ToKind(int type) => (Kind)type;

    public record struct State(Kind Kind, DateTime CreateAt, DateTime EndAt, uint Id) : IState
    {
        /// <summary>The player has tapped the adventurer to his feet, or is about to.</summary>
        public bool IsShaken { get; init; }

        public State(UserDungeonAdventurerData userDungeonAdventurerData) : this(default, default, default, default)
        {
            Id = userDungeonAdventurerData.StatusId ?? 0;
            Kind = Id == 0 ? Kind.None : Kind.Incapacitate;
            CreateAt = userDungeonAdventurerData.StatusId is null
                ? GameTimer.Now
                : DateTime.Parse(
                    userDungeonAdventurerData.StatusAt, CultureInfo.InvariantCulture, DateTimeStyles.AdjustToUniversal);
            EndAt = Id == 0 ? GameTimer.Now : CreateAt.AddSeconds(MasterData.AdventurerStatuses.GetData(Id).Duration);
        }

        public static State New() => new(Kind.None, GameTimer.Now, GameTimer.Now, 0);

        public readonly bool IsOn => GetCurrentDuration() > 0;

        /// <summary>
        /// The seconds left. The server may set the clock back, so the time alone does not tell who is well. What a
        /// clock has begun that was ahead by hours is over.
        /// </summary>
        public readonly double GetCurrentDuration() => Id == 0 || CreateAt > GameTimer.Now + LongestWay
            ? 0
            : Math.Max((EndAt - GameTimer.Now).TotalSeconds, 0);

        public readonly TimeSpan GetCurrentDurationTimeSpan() =>
            TimeSpan.FromSeconds(Math.Floor(GetCurrentDuration()));

        /// <summary>The time left in its largest unit. Hours and minutes that have begun count whole.</summary>
        public readonly string GetShortTimeString()
        {
            var left = GetCurrentDurationTimeSpan();
            return left.TotalHours >= 1 ? $"{Math.Ceiling(left.TotalHours)}h"
                : left.TotalMinutes >= 1 ? $"{Math.Ceiling(left.TotalMinutes)}m"
                : $"{left.Seconds}s";
        }

        /// <summary>Every minute that has begun costs, and at least one does.</summary>
        public readonly double GetRecoveryCost(float baseCost) =>
            (double)baseCost * Math.Max(MathF.Ceiling((float)GetCurrentDuration() / 60), 1);
    }

    /// <summary>Counts the changes of the party's statuses, so that views know when to look again.</summary>
    public record struct EventState(uint UpdateEvent) : IState;
}
