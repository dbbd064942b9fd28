namespace OSTREL.InGame;

/// <summary>Whoever keeps losing to the same boss is told what else there is to do.</summary>
public sealed partial class InGameStageRunner
{
    /// <summary>How many lost fights at one place lead to advice.</summary>
    public static int GetTotalFailCount(LargeNumber floor)
    {
        int Setting(string name) => MasterData.GameIntSetting.GetDataByLabel($"BOSS_BATTLE_LOSE_TIP_{name}");
        return floor < Setting("FLOOR_A") ? Setting("COUNT_A")
            : floor < Setting("FLOOR_B") ? Setting("COUNT_B")
            : Setting("COUNT_C");
    }

    Command OnBossFailed(World world, BossFailedCountMessage message)
    {
        if (!world.Entities.First<TutorialRunner.TutorialProgressState>().WithDefault(default).IsCompleted)
            return Command.None;
        var isEnough = false;
        world.Entities.InspectFirst<BossFailedCountState>((ref record) =>
        {
            var isSamePlace = (record.Floor, record.Room) == (message.Floor, message.Room);
            record.Count = isSamePlace ? record.Count + 1 : 1;
            // Advice that jumps over what the player is reading can wait for the next defeat.
            isEnough = isSamePlace && record.Count >= GetTotalFailCount(message.Floor) && popups.IsEmpty;
            if (isEnough)
                record.Count = 0;
            (record.Floor, record.Room) = (message.Floor, message.Room);
            record.Save();
        });
        if (isEnough)
            world.CreateEntity(
                new PopupRunner.State { TitleName = Localizer.GetString("INGAME_BossFailed_TIP_TITLE") },
                new BossFailedTipWindowState(IdleGold.Gain(world)));
        return Command.None;
    }

    Command SpawnTips() => PopupRunner.SpawnContent<BossFailedTipWindowState, BossFailedTipWindowUI>(
        popups, () => new BossFailedTipWindowUI(), BindTip, width: 1040);

    Command BindTip(
        BossFailedTipWindowState state, ReadOnlyEntity entity, ReadOnlyWorld world, BossFailedTipWindowUI view)
    {
        var id = entity.Id;
        view.Show(state.Gain);
        return Command.Batch(
            Dispatch.OnEvent(view.OnPartyClicked, _ => LeaveFor(FooterType.PartyInfo)),
            Dispatch.OnEvent(view.OnShopClicked, _ => LeaveFor(FooterType.Shop)),
            Dispatch.OnEvent(view.OnPrestigeClicked, _ => new PlayerInfoUIRunner.CheckReturnToTownClickMessage(id)));

        InGameFooterRunner.CheckSliderWindowLoadMessage LeaveFor(FooterType tab)
        {
            popups.Close(id, PopUpUI.CloseType.OK);
            return new(
                ShouldGetState: false, IsUseButton: true, IsLockScaling: true, HalfSize: false, (int)tab);
        }
    }
}
