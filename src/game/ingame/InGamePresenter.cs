using Loomwork;
using OSTREL.Api;
using OSTREL.Common;
using OSTREL.Database;
using OSTREL.Shared;

namespace OSTREL.InGame;

public sealed class InGamePresenter(
    InGameRunner runner, InGameLayout layout, Scene scene, Frames frames) : IPresenter
{
    public async Task StartAsync(CancellationToken cancellation)
    {
        scene.Add(layout);
        ApiList.ForgetListeners();
        var next = await runner.Run(cancellation);
        Log.Info($"InGamePresenter > Game loop has ended. nextSceneType:{next}");

        if (next == InGameNextSceneType.Reload)
            ForgetRun();
        // The scene that led here may still be leaving.
        await frames.WaitUntil(() => !SceneLoader.IsLoading, cancellation);
        await (next switch
        {
            InGameNextSceneType.Reload => SceneLoader.ReloadScene(needsFade: true),
            InGameNextSceneType.MintContents => SceneLoader.LoadScene("MintContents"),
            _ => SceneLoader.LoadScene(SceneLoader.FirstScene),
        });
    }

    /// <summary>The next run may be in another dungeon, where other relics and skills count.</summary>
    static void ForgetRun()
    {
        LogicParameters.ClearParameter();
        PlayerData.AllClearData();
        LegacyItemEffects.AllClearSkill();
        AdventurerSkillEffects.AllClearSkill();
        SkillBoardEffect.AllClearSkill();
        AdventurerProficiencyBoosts.AllClearBoost();
        AdventurerDungeonEffects.AllClear();
        Bgm.Stop();
    }
}
