using System.Text;
using OSTREL.Shared;

namespace OSTREL.Database;

/// <summary>What a player wants to see, as a short text: JSON in Base64. Lists keep it, the server reads it.</summary>
public abstract class FilterData
{
    public virtual string ToBase64String() => Encode(Json.Write(this));

    public static T ToFilterObject<T>(string text) => Json.ReadWire<T>(Decode(text));

    protected static T[] OrAll<T>(T[] chosen) where T : struct, Enum => chosen is [] ? Enum.GetValues<T>() : chosen;

    protected static string Encode(string json) => Convert.ToBase64String(Encoding.UTF8.GetBytes(json));
    protected static string Decode(string text) => Encoding.UTF8.GetString(Convert.FromBase64String(text));
}
