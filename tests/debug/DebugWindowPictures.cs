using OSTREL.Common;
using OSTREL.Database.Master;
using OSTREL.DEBUG;

namespace Tests;

static class DebugWindowPictures
{
    [Picture("debug-calculator")]
    static Window Calculator() => Open(() => new CalculationToolsUI());

    [Picture("debug-effects")]
    static Window Effects() => Open(() => new EffectsDebugUI());

    [Picture("debug-chances")]
    static Window Chances() => Open(() => new ProbabilityDebugUI());

    static Window Open(Func<Window> open)
    {
        MasterContent.Load();
        SkillBoardEffect.SetDummyEffect(SkillEffectType.all_gold, 2.5);
        return open();
    }
}
