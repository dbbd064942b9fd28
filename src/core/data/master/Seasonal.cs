using System.Collections.Concurrent;
using Newtonsoft.Json.Linq;

namespace OSTREL.Database.Master;

/// <summary>Something that is made from rows and holds until the next of them ends.</summary>
/// <param name="make">What holds at a moment.</param>
public sealed class Seasonal<T>(IEnumerable<JObject> rows, Func<DateTime, T> make)
{
    readonly DateTime[] ends = [.. rows.Select(Seasons.EndOf).OfType<DateTime>().Distinct()];
    readonly ConcurrentDictionary<DateTime, Lazy<T>> made = [];

    public T At(DateTime now) => made.GetOrAdd(Seasons.NextEnd(ends, now), _ => new(() => make(now))).Value;
}
