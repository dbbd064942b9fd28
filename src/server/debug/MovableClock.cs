using System.Globalization;

namespace OSTREL.Server;

/// <summary>The time of the whole guild, which developers may move. It stays moved when they start again.</summary>
/// <param name="path">Where the distance to the real time is kept.</param>
public sealed class MovableClock(string path) : TimeProvider
{
    TimeSpan distance = File.Exists(path)
        ? TimeSpan.Parse(File.ReadAllText(path), CultureInfo.InvariantCulture)
        : TimeSpan.Zero;

    public override DateTimeOffset GetUtcNow() => base.GetUtcNow() + distance;

    public void MoveTo(DateTimeOffset moment)
    {
        distance = moment - base.GetUtcNow();
        File.WriteAllText(path, distance.ToString("c", CultureInfo.InvariantCulture));
    }
}
