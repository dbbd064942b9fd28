namespace OSTREL.DEBUG;

/// <summary>What the console offers. It lives as long as the program, and nothing of it is saved.</summary>
public sealed partial class DebugConsoleOptions
{
    const string SceneCategory = "107_Scene";

    public IEnumerable<DebugRow> Situation { get; } =
        [.. DebugRow.Of(new RunSituation()), .. DebugRow.Of(new GuildSituation()), .. DebugRow.Of(new TimeSituation())];
    public IEnumerable<DebugRow> Tools => DebugConsole.ToolRows();
    public IEnumerable<DebugRow> Effects => EffectRows.All;

    /// <summary>The title asks again who plays.</summary>
    [Row(SceneCategory, 1, "Title ClearToekn")]
    public void ClearLoginToken()
    {
        RememberedSignIn.Forget();
        Go("Title", "title");
    }

    /// <summary>Only the names that all players share. Each player's own filters stay.</summary>
    [Row(SceneCategory, 1, "Clear preferences")]
    public void ClearUserPreferences()
    {
        foreach (var key in (string[])
        [
            InGameContents.MARKET_ADVENTURER_FILTER, InGameContents.MARKET_ADVENTURER_ORDERBY,
            InGameContents.MARKET_ITEM_FILTER, InGameContents.MARKET_ITEM_ORDERBY,
        ])
            Preferences.DeleteKey(key);
        DebugConsole.Tell("The market has forgotten the filters that all players share.");
    }

    [Row(SceneCategory, 1, "InGame")]
    public void InGameScene() => Go("InGame", "ingame");

    [Row(SceneCategory, 1, "CharacterGenerator")]
    public void CharacterGenerateScene() => Go(CharacterGenerateLifetimeScope.SceneName, "generate");

    static void Go(string scene, string name)
    {
        Log.Info($"go to {name} scene");
        DebugConsole.Hide();
        _ = SceneLoader.LoadScene(scene);
    }
}
