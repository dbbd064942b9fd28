using System.Reflection;
using Newtonsoft.Json;

namespace OSTREL.Database;

public static class TableObjectExtension
{
    const BindingFlags All = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;

    /// <summary>
    /// Fills an object from a line of a table: a column belongs to the property of its name or JSON name, in whatever
    /// letter case. Empty cells change nothing.
    /// </summary>
    public static void ToTableObject(this object tableObject, IReadOnlyList<string> keys, IReadOnlyList<string> values)
    {
        foreach (var property in tableObject.GetType().GetProperties(All))
            for (var i = 0; i < Math.Min(keys.Count, values.Count); i++)
                if (IsNamed(property, keys[i]))
                    SetValue(tableObject, property, values[i]);
    }

    static bool IsNamed(PropertyInfo property, string key) =>
        new[] { property.Name, property.GetCustomAttribute<JsonPropertyAttribute>()?.PropertyName }
            .Contains(key, StringComparer.OrdinalIgnoreCase);

    static void SetValue(object tableObject, PropertyInfo property, string value)
    {
        if (value != "" && !property.PropertyType.IsArray && !property.PropertyType.IsEnum && property.CanWrite)
            property.SetValue(tableObject, Convert.ChangeType(value, property.PropertyType));
    }
}
