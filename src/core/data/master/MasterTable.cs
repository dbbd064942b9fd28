using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using OSTREL.Shared;

namespace OSTREL.Database.Master;

/// <summary>A master table: where the server has it, and how its bank is filled.</summary>
public abstract record MasterTable(string Name, string Path, string Array)
{
    public abstract int Count { get; }

    /// <summary>Fills the bank from the server's answer. On any fault the old rows stay.</summary>
    public abstract void ReadReply(string json);

    /// <summary>Fills the bank from a file of our own, in which every column must be right.</summary>
    public abstract void ReadContent(string file);

    /// <summary>The answer that a server gives for this table.</summary>
    public abstract string WriteReply();

    public abstract void Clear();
}

sealed record MasterTable<T>(string Name, string Path, string Array, Func<DataBank<T>> Bank)
    : MasterTable(Name, Path, Array) where T : DataBankItem
{
    public override int Count => Bank().GetCount;

    public override void ReadReply(string json)
    {
        var reply = Json.ReadWire<Dictionary<string, JToken>>(json);
        Bank().Update(Json.ReadWire<T[]>(reply[Array].ToString()));
    }

    public override void ReadContent(string file)
    {
        try
        {
            Bank().Update(Json.ReadContent<T[]>(file));
        }
        catch (JsonException fault)
        {
            throw new InvalidDataException($"{System.IO.Path.GetFileName(file)}: {fault.Message}", fault);
        }
    }

    public override string WriteReply() =>
        Json.Write(new Dictionary<string, IReadOnlyList<T>> { [Array] = Bank().GetAll() });

    public override void Clear() => Bank().ClearData();
}
