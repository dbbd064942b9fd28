using System.Data;
using System.Reflection;
using Newtonsoft.Json;

namespace OSTREL.Server;

/// <summary>How the rows of the saved game become objects, and their values text.</summary>
static class SavedRows
{
    public static void Register()
    {
        // Columns bear the names that the rows have on the wire.
        SqlMapper.TypeMapProvider = type => new WireColumns(type);
        SqlMapper.RemoveTypeMap(typeof(DateTime));
        SqlMapper.RemoveTypeMap(typeof(decimal));
        SqlMapper.AddTypeHandler(new TimeText());
        SqlMapper.AddTypeHandler(new DecimalText());
        SqlMapper.AddTypeHandler(new LargeNumberText());
        SqlMapper.AddTypeHandler(new JsonText<AdventurerData>());
        SqlMapper.AddTypeHandler(new JsonText<UserPartyPresetInfoData[]>());
        SqlMapper.AddTypeHandler(new JsonText<UserPresentBoxesData.Reward[]>());
        SqlMapper.AddTypeHandler(new JsonText<UserPresentBoxesData.TitleContentData>());
        SqlMapper.AddTypeHandler(new JsonText<UserPresentBoxesData.ContentData>());
    }

    sealed class WireColumns(Type type) : SqlMapper.ITypeMap
    {
        readonly DefaultTypeMap names = new(type);
        readonly Dictionary<string, PropertyInfo> properties = type
            .GetProperties(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic)
            .Where(property => property.GetCustomAttribute<JsonPropertyAttribute>()?.PropertyName is not null)
            .ToDictionary(property => property.GetCustomAttribute<JsonPropertyAttribute>()!.PropertyName!);

        public ConstructorInfo? FindConstructor(string[] names, Type[] types) =>
            this.names.FindConstructor(names, types);
        public ConstructorInfo? FindExplicitConstructor() => names.FindExplicitConstructor();

        public SqlMapper.IMemberMap? GetConstructorParameter(ConstructorInfo constructor, string column) =>
            names.GetConstructorParameter(constructor, column);

        public SqlMapper.IMemberMap? GetMember(string column) =>
            properties.TryGetValue(column, out var property) ? new Member(column, property) : names.GetMember(column);

        sealed record Member(string ColumnName, PropertyInfo Property) : SqlMapper.IMemberMap
        {
            public Type MemberType => Property.PropertyType;
            public FieldInfo? Field => null;
            public ParameterInfo? Parameter => null;
        }
    }

    sealed class TimeText : SqlMapper.TypeHandler<DateTime>
    {
        public override DateTime Parse(object value) => Times.Read((string)value);
        public override void SetValue(IDbDataParameter parameter, DateTime value) =>
            parameter.Value = Times.Write(value);
    }

    sealed class DecimalText : SqlMapper.TypeHandler<decimal>
    {
        public override decimal Parse(object value) => decimal.Parse((string)value, Times.Plain);
        public override void SetValue(IDbDataParameter parameter, decimal value) =>
            parameter.Value = value.ToString(Times.Plain);
    }

    sealed class JsonText<T> : SqlMapper.TypeHandler<T>
    {
        public override T Parse(object value) => Json.ReadWire<T>((string)value);
        public override void SetValue(IDbDataParameter parameter, T? value) => parameter.Value = Json.Write(value!);
    }

    sealed class LargeNumberText : SqlMapper.TypeHandler<LargeNumber>
    {
        public override LargeNumber Parse(object value) => LargeNumber.Parse((string)value);
        public override void SetValue(IDbDataParameter parameter, LargeNumber value) =>
            parameter.Value = value.ToString();
    }
}
