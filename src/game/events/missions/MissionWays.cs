using OSTREL.Cache;
using OSTREL.Town;
using static OSTREL.Database.Master.BeginnerMissionData;
using static OSTREL.Database.Master.EventMissionGroupData;

namespace OSTREL.InGame;

/// <summary>Where a mission is done.</summary>
static class MissionWays
{
    /// <returns>Nothing for what has no place, or none that can be reached from here.</returns>
    public static Command? Of(MissionRow mission, ReadOnlyWorld world) => mission.Group == 0
        ? Of(MasterData.BeginnerMissionDatas.GetData(mission.Claim).GetCompletionEnum, TownWays.IsTown(world))
        : Of(MasterData.EventMissionGroupDatas.GetData(mission.Group), Run.DungeonOf(world));

    /// <summary>The player has come down for a job that he has chosen in town.</summary>
    public static Command Resume() => CacheManager.GetOnce<object>(CacheKey.Job) is CompletionEnum job
        ? Of(job, isInTown: false) ?? Command.None
        : Command.None;

    static Command GoDown { get; } = Dispatch.Just(_ => new MintContentsRunner.ReturnToDungeonMessage());

    public static Command? Of(CompletionEnum job, bool isInTown) => job switch
    {
        CompletionEnum.OpenCandidateList => TownWays.LeadTo(new(MintContentsRunner.ContentsType.Candidate)),
        CompletionEnum.TransitionToShop => TownWays.LeadTo(new(MintContentsRunner.ContentsType.Shop)),
        _ when isInTown => Of(job, isInTown: false) is null ? null : Dispatch.Just(_ =>
        {
            CacheManager.Set(CacheKey.Job, job);
            return new MintContentsRunner.ReturnToDungeonMessage();
        }),
        CompletionEnum.TogglePurchaseButtonForGm => Lead(FooterType.PlayerInfo, BuyCountUI.ButtonName),
        CompletionEnum.TogglePurchaseButtonForParty => Lead(FooterType.PartyInfo, BuyCountUI.ButtonName),
        CompletionEnum.SetAdventurerToTarty => Lead(FooterType.PartyInfo, PartyListSlot.NameOf(1)),
        CompletionEnum.SavePreset or CompletionEnum.SwitchPreset =>
            Lead(FooterType.PartyInfo, PartyToolsUI.PresetsButton),
        _ => WindowFor(job),
    };

    /// <summary>Whoever goes there finds a window over the fight, and the job is done in it.</summary>
    public static bool IsInWindow(CompletionEnum job, ReadOnlyWorld world) =>
        !TownWays.IsTown(world) && WindowFor(job) is not null;

    static Command? WindowFor(CompletionEnum job) => job switch
    {
        CompletionEnum.OpenPresentBox => Dispatch.Just<InGameInboxRunner.ActiveInboxListMessage>(),
        CompletionEnum.OpenItemBox => Dispatch.Just<InGameInventoryItemRunner.OpenItemBoxUIMessage>(),
        CompletionEnum.TransitionToInformation => Dispatch.Just<InformationRunner.ActiveListMessage>(),
        CompletionEnum.TransitionToSkillBoard => Dispatch.Just<InGameSkillBoardRunner.OpenMsg>(),
        _ => null,
    };

    /// <summary>What is done in the fight needs only that one is there, and that nothing covers it.</summary>
    /// <param name="here">0 in town.</param>
    static Command? Of(EventMissionGroupData group, uint here) => group.GetMissionTypeEnum switch
    {
        _ when group.DungeonId is { } other && other != here =>
            Dispatch.Just(_ => new InGameDungeonSwitchRunner.OnSwitchClickedMessage((uint)other)),
        MissionTypeEnum.Prestige when here != 0 => Dispatch.Just<PlayerInfoUIRunner.OnRetornToTownClickMessage>(),
        MissionTypeEnum.Treasure or MissionTypeEnum.Prestige or MissionTypeEnum.Floor or MissionTypeEnum.BossDefeat
            or MissionTypeEnum.DeepestRoom => here == 0 ? GoDown : Command.None,
        _ => null,
    };

    static Command Lead(FooterType tab, string button) =>
        Dispatch.Just(_ => new AdviceRunner.LeadMessage(tab, button));
}
