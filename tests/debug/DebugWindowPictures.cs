using OSTREL.DEBUG;
using OSTREL.InGame;

namespace Tests;

static class DebugWindowPictures
{
    [Picture("debug-calculator")]
    static Window Calculator() => Open(() => new CalculationToolsUI());

    [Picture("debug-console")]
    static Window Console() => Open(() => new DebugConsoleUI(
        DebugRow.Of(new DebugConsoleOptions()), ["101_Run", "601_z.AllEffect", "702_AdventurerModelChange"]));

    [Picture("debug-title")]
    static Window Title() => new TitleDebugPanelUI();

    [Picture("debug-effects")]
    static Window Effects() => Open(() => new EffectsDebugUI());

    [Picture("debug-chances")]
    static Window Chances() => Open(() => new ProbabilityDebugUI());

    [Picture("debug-grant")]
    static Window Grant() => Open(() => new GrantAdventurerDebugUI());

    [Picture("debug-models")]
    static Window Models() => Open(() => new PopupModelChangeDebugUI());

    [Picture("debug-copy")]
    static Window Copy() => Open(() => new DebugCopyButtonUI("The party now", string.Join(";\n", Enumerable.Repeat(
        "Order:1,Race:elf,Sex:female,Job:mag,Head:3,Body:1,Face:1,Weapon:2,HeadColor:1,BodyColor:1,FaceColor:1", 6))));

    [Picture("debug-splash")]
    static Window Splash() => Open(() =>
    {
        var splash = new SplashAttackState { KillBoss = { 12 } };
        splash.KillEnemyAdd(12, 3);
        splash.KillEnemyAdd(13, 1);
        var window = new SplashDebugUI();
        window.Show(new(1.5e7, 12_000, splash));
        return window;
    });

    static Window Open(Func<Window> open)
    {
        MasterContent.Load();
        RunValues.Now = new()
        {
            Rules = new() { BoardValues = EffectValues.None.With(SkillEffectType.all_gold, 2.5) },
        };
        return open();
    }
}
