using OSTREL.Common;
using Testing;

namespace Tests;

static class ScenePictures
{
    [Picture("connecting")]
    public static Node Connecting() => new ConnectingUI();
}
