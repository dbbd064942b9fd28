using OSTREL.Cache;
using OSTREL.Films;
using OSTREL.Title;
using OSTREL.Town;

namespace OSTREL.InGame;

/// <summary>The way to the shop: everything is reported, the run is left, and another scene begins.</summary>
public sealed partial class InGameFooterRunner
{
    /// <summary>When the town is painted ahead. Until then the painters have enough to do for the fight.</summary>
    static readonly TimeSpan TimeUntilTown = TimeSpan.FromSeconds(10);

    Updater ShopUpdater() => Updater.Batch(
        Updater.CaseOf<InGameRunner.SpawnLoadedMessage>((_, _) => Command.FromTask(async cancel =>
        {
            await Frames.Current.RealDelay(TimeUntilTown, cancel);
            if (GameContext.Current.Find<Screen>() is { HasMotion: true } screen)
                ArrivalFilm.Prepare(screen);
            TownGallery.Current.Foresee(isAhead: true);
        })),
        Updater.CaseOf<MintContentsButtonMessage>(OnMintContentsButton),
        Updater.CaseOf<MintContentsUpdateDungeonMessage>(OnMintContentsUpdateDungeon),
        Updater.CaseOf<TransitionMintContentsMessage>(OnTransitionMintContents));

    Command OnMintContentsButton(World world, MintContentsButtonMessage message)
    {
        if (!GameContext.Current.Get<SceneList>().Has(nameof(InGameNextSceneType.MintContents)))
        {
            _ = GameContext.Current.Get<Screen>().ShowToast(
                Localizer.GetString("INGAME_FooterUI_SHOPCLOSED"), "tab_shop");
            return StayInTab();
        }
        if (!Run.IsInProgress(world))
            return StayInTab();
        TownGallery.Current.Foresee();
        return Dispatch.FromTask(async (_, cancel) =>
        {
            using var mask = ApiMask.On();
            await WebRequest.Instance.AllAnswered(cancel);
            return new MintContentsUpdateDungeonMessage();
        });
    }

    static Command OnMintContentsUpdateDungeon(World world, MintContentsUpdateDungeonMessage message)
    {
        SetFighting(world, false);
        world.Entities.InspectFirst<InGameStageRunner.UpdateDungeonTaskState>(
            (ref state) => state.TaskSet.Add(UpdateDungeonTaskType.Leave));
        return Dispatch.FromTask(async (now, cancel) =>
        {
            using var mask = ApiMask.On();
            // Nearly always the answer is yes. It comes while the curtain still closes, and the next scene waits for
            // that.
            _ = GateCurtain.Close();
            var result = await RunReport.Send("TransitionMintContents", now, cancel);
            if (!result.IsSuccessful)
                ScreenManager.SetFadePanel(false);
            return new TransitionMintContentsMessage(result.IsSuccessful);
        });
    }

    Command OnTransitionMintContents(World world, TransitionMintContentsMessage message)
    {
        if (message.IsSuccessful)
        {
            Bgm.FadeOut();
            CacheManager.Set(CacheKey.Tab, Panel(world));
            return Dispatch.Just(_ => new InGameRunner.SceneChangeMessage(InGameNextSceneType.MintContents));
        }
        // The player stays, and so does his fight.
        SetFighting(world, true);
        return StayInTab();
    }

    static void SetFighting(World world, bool isFighting) =>
        world.Entities.InspectFirst<InGameBattleRunner.State>((ref battle) => battle.IsInProgress = isFighting);
}
