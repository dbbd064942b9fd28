using System.Reflection;
using Newtonsoft.Json;

namespace OSTREL.Database;

public static class JsonPropertyCopier
{
    /// <summary>Copies whatever travels as JSON from one object to another.</summary>
    public static void CopyJsonProperties<T>(T fromObj, T toObj)
    {
        foreach (var property in typeof(T).GetProperties())
            if (property.IsDefined(typeof(JsonPropertyAttribute)))
                property.SetValue(toObj, property.GetValue(fromObj));
    }
}
