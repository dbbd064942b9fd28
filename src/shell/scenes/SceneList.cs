namespace OSTREL.Common;

/// <summary>All scenes by name: those of this program, or those that a test wants.</summary>
public sealed class SceneList(IEnumerable<SceneDefinition> definitions)
{
    readonly Dictionary<string, SceneDefinition> definitions = definitions.ToDictionary(scene => scene.Name);

    public bool Has(string name) => definitions.ContainsKey(name);

    public SceneDefinition Get(string name) => definitions.GetValueOrDefault(name)
        ?? throw new ArgumentException(
            $"No scene is called {name}, only {string.Join(", ", definitions.Keys.Order())}.");
}
