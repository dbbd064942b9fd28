using OSTREL.Common;
using static OSTREL.Database.Master.AdventurerType;

namespace OSTREL.DEBUG;

/// <summary>What the console offers. It lives as long as the program, and nothing of it is saved.</summary>
public sealed class DebugConsoleOptions
{
    const string SceneCategory = "107_Scene", AllEffectCategory = "601_z.AllEffect",
        AdventurerModelChangeInputCategory = "701_AdventurerModelChangeInput",
        AdventurerModelChangeCategory = "702_AdventurerModelChange";

    const int ModelChangeMinOrder = 1, ModelChangeMaxOrder = 6;

    public IEnumerable<DebugRow> Situation { get; } = DebugRow.Of(new Situation());
    public IEnumerable<DebugRow> Tools => DebugConsole.ToolRows();
    public IEnumerable<DebugRow> Effects => EffectRows.All;

    [Row(AllEffectCategory, 0, "EffectDebugWindow(E-key)")]
    public bool EffectDebugWindowShortcut { get; set; }

    [Row(AllEffectCategory, 0)]
    public bool AllActiveSkillEffect
    {
        get => EffectSwitches.Now.AllActiveSkillEffect;
        set => EffectSwitches.Now.AllActiveSkillEffect = value;
    }

    [Row(AllEffectCategory, 1)]
    public bool AllPassiveSkillEffect
    {
        get => EffectSwitches.Now[EffectSource.SkillBoard];
        set => EffectSwitches.Now[EffectSource.SkillBoard] = value;
    }

    [Row(AllEffectCategory, 2)]
    public bool AllAdventurerEffect
    {
        get => EffectSwitches.Now[EffectSource.Adventurers];
        set => EffectSwitches.Now[EffectSource.Adventurers] = value;
    }

    [Row(AllEffectCategory, 3)]
    public bool AllLegacyItemsEffect
    {
        get => EffectSwitches.Now[EffectSource.Relics];
        set => EffectSwitches.Now[EffectSource.Relics] = value;
    }

    [Row(AdventurerModelChangeCategory, 1, "SelectCharacterOrder", Least = ModelChangeMinOrder, Most = ModelChangeMaxOrder)]
    public int ModelChangeSelectCharacterOrder
    {
        get;
        set => field = (field, value) switch
        {
            // Steps do not leave the range, so one that changes nothing was meant to go round.
            (ModelChangeMinOrder, ModelChangeMinOrder) => ModelChangeMaxOrder,
            (ModelChangeMaxOrder, ModelChangeMaxOrder) => ModelChangeMinOrder,
            _ => value,
        };
    } = ModelChangeMinOrder;

    [Row(AdventurerModelChangeCategory, 11, "Race")] public Race ModelChangeRace { get; set; } = Race.human;
    [Row(AdventurerModelChangeCategory, 12, "Sex")] public Sex ModelChangeSex { get; set; } = Sex.male;
    [Row(AdventurerModelChangeCategory, 13, "Job")] public Job ModelChangeJob { get; set; } = Job.fig;
    [Row(AdventurerModelChangeCategory, 15, "Head")] public int ModelChangeHead { get; set; } = 1;
    [Row(AdventurerModelChangeCategory, 16, "Body")] public int ModelChangeBody { get; set; } = 1;
    [Row(AdventurerModelChangeCategory, 17, "Face")] public int ModelChangeFace { get; set; } = 1;
    [Row(AdventurerModelChangeCategory, 18, "Weapon")] public int ModelChangeWeapon { get; set; } = 1;
    [Row(AdventurerModelChangeCategory, 19, "HeadColor")] public int ModelChangeHeadColor { get; set; }
    [Row(AdventurerModelChangeCategory, 20, "BodyColor")] public int ModelChangeBodyColor { get; set; }
    [Row(AdventurerModelChangeCategory, 21, "FaceColor")] public int ModelChangeFaceColor { get; set; } = 1;
    [Row(AdventurerModelChangeCategory, 22, "WeaponColor")] public int ModelChangeWeaponColor { get; set; }

    /// <summary>What <see cref="ExecModelChange"/> would do now.</summary>
    public ModelChangeInfo ModelChange => new(
        ModelChangeSelectCharacterOrder,
        new(
            $"{ModelChangeRace}", $"{ModelChangeSex}", $"{ModelChangeJob}", ModelChangeHead, ModelChangeBody,
            ModelChangeFace, ModelChangeWeapon, ModelChangeHeadColor, ModelChangeBodyColor, ModelChangeFaceColor,
            ModelChangeWeaponColor, "common", hash: ""),
        (int)ModelChangeRace);

    [Row(AdventurerModelChangeCategory, 23)]
    public void ExecModelChange()
    {
        var change = ModelChange;
        DebugRunner.Ask(world => ModelChanges.Apply(world, [change]));
    }

    [Row(AdventurerModelChangeInputCategory, 1)]
    public void OpenPopupModelChange()
    {
        DebugConsole.Hide();
        DebugConsole.Open("Model change");
    }

    [Row(AllEffectCategory, 0)]
    public void EffectsDebugWindow() => DebugConsole.Open("Effects");

    /// <summary>The title asks again who plays.</summary>
    [Row(SceneCategory, 1, "Title ClearToekn")]
    public void ClearLoginToken()
    {
        CryptoPrefs.DeleteKey(InGameContents.TOKEN_KEY);
        CryptoPrefs.DeleteKey(InGameContents.TOKEN_DATE_KEY);
        Go("Title");
    }

    /// <summary>Only the names that all players share. Each player's own filters stay.</summary>
    [Row(SceneCategory, 1, "Clear preferences")]
    public void ClearUserPreferences()
    {
        Preferences.DeleteKey(InGameContents.MARKET_ADVENTURER_FILTER);
        Preferences.DeleteKey(InGameContents.MARKET_ADVENTURER_ORDERBY);
        Preferences.DeleteKey(InGameContents.MARKET_ITEM_FILTER);
        Preferences.DeleteKey(InGameContents.MARKET_ITEM_ORDERBY);
    }

    [Row(SceneCategory, 1, "InGame")]
    public void InGameScene() => Go("InGame");

    [Row(SceneCategory, 1, "CharacterGenerator")]
    public void CharacterGenerateScene() => Go(CharacterGenerateLifetimeScope.SceneName);

    static void Go(string scene)
    {
        Log.Info($"go to {scene} scene");
        DebugConsole.Hide();
        _ = SceneLoader.LoadScene(scene);
    }
}
