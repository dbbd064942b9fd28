using OSTREL.Database.Master;
using OSTREL.DEBUG;

namespace Tests;

static class DebugWindowPictures
{
    [Picture("debug-calculator")]
    static Window Calculator()
    {
        MasterContent.Load();
        return new CalculationToolsUI();
    }
}
