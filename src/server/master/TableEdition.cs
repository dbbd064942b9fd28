using System.Buffers.Binary;
using System.Security.Cryptography;
using System.Text;

namespace OSTREL.Server;

/// <summary>
/// All tables as they hold until the next event ends. The version of each comes from its text, so a client asks again
/// exactly when something has changed.
/// </summary>
public sealed class TableEdition
{
    readonly string folder;
    readonly ApiSettings settings;
    readonly Dictionary<string, string> texts;
    readonly Lazy<GameContext> rows;

    public TableEdition(string folder, ApiSettings settings, Dictionary<string, string> texts)
    {
        (this.folder, this.settings, this.texts) = (folder, settings, texts);
        Versions = texts.Where(table => table.Key != "adventurers")
            .ToDictionary(table => table.Key, table => VersionOf(table.Value));
        Version = VersionOf(string.Join(',', Versions.Values));
        rows = new(LoadRows);
    }

    public IReadOnlyDictionary<string, uint> Versions { get; }

    /// <summary>The version of all of them together.</summary>
    public uint Version { get; }

    /// <summary>These tables, which share one operation, as its answer.</summary>
    public string Write(IEnumerable<MasterTable> tables) => $"{{{string.Join(',', tables.Select(table =>
        $"\"{table.Operation.RowsKey ?? table.Name}\":{texts[table.Name]}"))}}}";

    /// <summary>
    /// What the shared rules read while one call is answered. Each call has its own, so two players never mix.
    /// </summary>
    /// <param name="withRows">Whether it knows the tables. The first to want them waits until they are read.</param>
    public GameContext CreateGame(TimeProvider clock, bool withRows)
    {
        var game = withRows ? rows.Value.Copy() : new GameContext(settings);
        game.Set(clock);
        return game;
    }

    GameContext LoadRows()
    {
        var before = GameContext.IsRunning ? GameContext.Current : null;
        var game = GameContext.Current = new(settings);
        MasterContent.Load(folder);
        foreach (var table in MasterData.Tables.Where(table => texts[table.Name].Contains("end_at\"")))
            table.ReadReply(Write([table]));
        GameContext.Current = before!;
        return game;
    }

    static uint VersionOf(string text) =>
        Math.Max(1, BinaryPrimitives.ReadUInt32LittleEndian(SHA256.HashData(Encoding.UTF8.GetBytes(text))));
}
