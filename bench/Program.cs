using System.Globalization;
using System.Reflection;
using Bench;

if (SettingsTrial.IsWriter(args))
    return;

// Prints a line "name value unit" for each figure: all of them, or those whose measurements are named.
var measurements =
    from method in typeof(MeasureAttribute).Assembly.GetTypes().SelectMany(type => type.GetMethods())
    let name = method.GetCustomAttribute<MeasureAttribute>()?.Name
    where name is not null
    orderby name
    select (name, method);

var wanted = args.Length == 0
    ? measurements.ToList()
    : [.. args.Select(arg => measurements.FirstOrDefault(found => found.name == arg) is { name: not null } found
        ? found
        : throw new ArgumentException(
            $"There is no measurement {arg}, only {string.Join(", ", measurements.Select(found => found.name))}."))];

foreach (var (name, method) in wanted)
{
    // The last measurement may have left the clock of its own game behind, which nobody steps any more.
    SynchronizationContext.SetSynchronizationContext(null);
    foreach (var figure in method.Invoke(null, null) switch
    {
        Figure one => [one],
        IEnumerable<Figure> several => several,
        var other => throw new InvalidOperationException($"{name} returned {other} and no figure."),
    })
        Console.WriteLine(string.Create(
            CultureInfo.InvariantCulture, $"{figure.Name ?? name} {figure.Value:0.####} {figure.Unit}"));
}
