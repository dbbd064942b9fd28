using Loomwork;
using OSTREL.Api;
using OSTREL.Common;

namespace OSTREL.DEBUG;

/// <summary>Compares what an effect comes to in the game and on the server.</summary>
static class EffectCheck
{
    public static void Start(SkillEffectType type) => Frames.Current.Forget(async () =>
    {
        var mine = EffectTable.TotalOf(type);
        var answer = await ApiList.GetParamFromServer(type, default);
        var text = answer.Response is DebugAPICheckParamResponse server
            ? $"{type}: {mine} here, {server.Value} on the server"
            : $"{type}: {mine} here, and the server does not answer";
        Log.Info(text);
        DebugConsole.Tell(text);
    });
}
