using System.Buffers.Binary;
using System.Security.Cryptography;
using System.Text;
using OSTREL.Api;
using OSTREL.Database.Master;
using OSTREL.Shared;

namespace OSTREL.Server;

/// <summary>
/// The game's tables as they lie in content/: each goes out as it is written there. Its version comes from its text, so
/// a client asks again exactly when something has changed.
/// </summary>
public sealed class MasterTables
{
    readonly ApiSettings settings;
    readonly Dictionary<string, string> texts;
    readonly Lazy<GameContext> rows;

    public MasterTables(string folder, ApiSettings settings)
    {
        (Folder, this.settings) = (folder, settings);
        texts = MasterData.Tables.ToDictionary(table => table.Name, table => Read(table.Name));
        Versions = texts.Where(table => table.Key != "adventurers")
            .ToDictionary(table => table.Key, table => VersionOf(table.Value));
        Version = VersionOf(string.Join(',', Versions.Values));
        rows = new(LoadRows);
    }

    /// <summary>Holds master/ and texts/.</summary>
    public string Folder { get; }

    public IReadOnlyDictionary<string, uint> Versions { get; }

    /// <summary>The version of all of them together.</summary>
    public uint Version { get; }

    /// <summary>The table's rows as JSON text.</summary>
    public string Text(string table) => texts[table];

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
        MasterContent.Load(Folder);
        GameContext.Current = before!;
        return game;
    }

    string Read(string table)
    {
        // The texts are written by area and become a table when they are loaded.
        if (table == MasterData.LocalizationTable)
            return string.Concat(
                Directory.EnumerateFiles(Path.Combine(Folder, "texts"), "*.json").Order(StringComparer.Ordinal)
                    .Select(File.ReadAllText));
        var file = Path.Combine(Folder, "master", $"{table}.json");
        return File.Exists(file) ? File.ReadAllText(file) : "[]";
    }

    static uint VersionOf(string text) =>
        Math.Max(1, BinaryPrimitives.ReadUInt32LittleEndian(SHA256.HashData(Encoding.UTF8.GetBytes(text))));
}
