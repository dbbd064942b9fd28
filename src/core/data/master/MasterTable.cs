using Newtonsoft.Json;
using OSTREL.Api;
using OSTREL.Shared;

namespace OSTREL.Database.Master;

/// <summary>A master table: how the server is asked for it, and how its bank is filled.</summary>
public abstract record MasterTable(string Name, ApiOperation Operation)
{
    /// <summary>Where the rows stand in a reply. One reply can hold several tables.</summary>
    protected string RowsKey => Operation.RowsKey ?? Name;

    public abstract IReadOnlyList<DataBankItem> Rows { get; }

    /// <summary>Decodes the server's answer, on any thread. The result then puts the rows into their bank.</summary>
    public abstract Action Decode(string json);

    /// <summary>Fills the bank from the server's answer. On any fault the old rows stay.</summary>
    public void ReadReply(string json) => Decode(json)();

    /// <summary>Fills the bank from a file of our own, in which every column must be right.</summary>
    public abstract void ReadContent(string file);

    /// <summary>The rows as a server sends them.</summary>
    public abstract string WriteReply();
}

sealed record MasterTable<T>(string Name, ApiOperation Operation, Func<DataBank<T>> Bank)
    : MasterTable(Name, Operation) where T : DataBankItem
{
    public override IReadOnlyList<DataBankItem> Rows => Bank().GetAll();

    public override Action Decode(string json)
    {
        using var reader = new JsonTextReader(new StringReader(json));
        while (reader.Read())
        {
            if (reader.Depth != 1 || reader.TokenType != JsonToken.PropertyName || (string)reader.Value! != RowsKey)
                continue;
            reader.Read();
            var rows = Json.ReadWire<T[]>(reader);
            return () => Bank().Update(rows);
        }
        throw new InvalidDataException($"The reply has no {RowsKey}.");
    }

    public override void ReadContent(string file)
    {
        try
        {
            Bank().Update(Json.ReadContent<T[]>(file));
        }
        catch (JsonException fault)
        {
            throw new InvalidDataException($"{Path.GetFileName(file)}: {fault.Message}", fault);
        }
    }

    public override string WriteReply() =>
        Json.Write(new Dictionary<string, IReadOnlyList<T>> { [RowsKey] = Bank().GetAll() });
}
