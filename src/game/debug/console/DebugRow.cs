/*
 * Turns an options object into rows that the console can draw. Of goes through the public members,
 * takes over whole lists of rows, and makes a record for each member with a RowAttribute; the
 * member's type decides which kind. The records hold no values but delegates onto the options
 * object, so each Read gives the present state. DebugRowsUI picks a control by the kind of record,
 * so a new kind needs a view there too.
 */
using System.Reflection;

namespace OSTREL.DEBUG;

/// <summary>A row of the console.</summary>
public abstract record DebugRow(string Category, int Order, string Name)
{
    /// <summary>
    /// The rows of an options object: its annotated members, and those in its lists of rows. Sorted as they are shown.
    /// </summary>
    public static DebugRow[] Of(object options) =>
    [
        .. options.GetType().GetMembers().SelectMany(member => member switch
        {
            PropertyInfo list when list.PropertyType.IsAssignableTo(typeof(IEnumerable<DebugRow>)) =>
                (IEnumerable<DebugRow>)list.GetValue(options)!,
            _ when member.GetCustomAttribute<RowAttribute>() is { } row => [Of(options, member, row)],
            _ => [],
        }).OrderBy(row => row.Category, StringComparer.Ordinal).ThenBy(row => row.Order),
    ];

    static DebugRow Of(object options, MemberInfo member, RowAttribute row)
    {
        var (category, order, name) = (row.Category, row.Order, row.Name ?? member.Name);
        // The method must fit Action, without arguments or result, or CreateDelegate throws while
        // the rows are gathered.
        if (member is MethodInfo method)
            return new DebugAction(category, order, name, method.CreateDelegate<Action>(options));
        var property = (PropertyInfo)member;
        var type = property.PropertyType;
        if (type == typeof(bool))
            return new DebugSwitch(category, order, name, Read<bool>, isOn => property.SetValue(options, isOn));
        if (type == typeof(string))
            return new DebugText(
                category, order, name, Read<string>, text => property.SetValue(options, text), row.Hint);
        if (type.IsEnum)
        {
            // The first stands for none, or for all.
            var values = Enum.GetValues(type).Cast<object>().Skip(1).ToArray();
            // Choices count from the second enum value: of None, A, B the names are A and B, and
            // choice 1 writes B. While the property holds None, Read gives -1.
            return new DebugChoice(
                category, order, name, [.. values.Select(value => $"{value}")],
                () => Array.IndexOf(values, Read<object>()), choice => property.SetValue(options, values[choice]));
        }
        // Whatever is left counts as a whole number. ChangeType turns the int back into the
        // property's own type, such as long, since SetValue would not narrow or convert every type
        // itself.
        return new DebugNumber(
            category, order, name, () => Convert.ToInt32(Read<object>()),
            number => property.SetValue(options, Convert.ChangeType(number, type)), row.Least, row.Most);

        T Read<T>() => (T)property.GetValue(options)!;
    }
}

public sealed record DebugAction(string Category, int Order, string Name, Action Do) : DebugRow(Category, Order, Name);

public sealed record DebugSwitch(string Category, int Order, string Name, Func<bool> Read, Action<bool> Write)
    : DebugRow(Category, Order, Name);

public sealed record DebugText(
    string Category, int Order, string Name, Func<string> Read, Action<string> Write, string Hint)
    : DebugRow(Category, Order, Name);

/// <summary>A whole number that never leaves its range: a step beyond its end writes the end once more.</summary>
public sealed record DebugNumber(
    string Category, int Order, string Name, Func<int> Read, Action<int> Write, int Least, int Most)
    : DebugRow(Category, Order, Name)
{
    /// <summary>
    /// It writes even when nothing changes, and ModelChangeSelectCharacterOrder needs that to go
    /// round.
    /// </summary>
    public void Step(int by) => Write(Math.Clamp(Read() + by, Least, Most));
}

/// <summary>
/// Read and Write deal in positions within Names; -1 means that none of them is chosen.
/// </summary>
public sealed record DebugChoice(
    string Category, int Order, string Name, string[] Names, Func<int> Read, Action<int> Write)
    : DebugRow(Category, Order, Name);
