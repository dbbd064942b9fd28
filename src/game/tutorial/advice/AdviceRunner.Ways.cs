using OSTREL.Town;

namespace OSTREL.InGame;

/// <summary>Where each advice leads.</summary>
public sealed partial class AdviceRunner
{
    Command WayOf(World world, Advice advice) => advice.Kind switch
    {
        _ when PlaceOf(advice) is { } place => Show(place.Tab, place.Button, isAsked: true),
        AdviceKind.FillMp => Dispatch.Just<PlayerInfoUIRunner.OpenMpRecoveryUIMessage>(),
        // A boss who is there already would go when called, and come back stronger.
        AdviceKind.FightBoss or AdviceKind.UseSkills when !Run.Of(world).Enemy.IsBoss =>
            Dispatch.Just(_ => new InGameStageRunner.OnSwitchEnemyClickMessage(IsOn: true)),
        AdviceKind.UseSkills when RestingSkill(world) is { } skill => Dispatch.Just(_ =>
            new TutorialPopupRunner.ShowHintMessage(new(FooterType.None, Localizer.GetString(skill.Name)))),
        AdviceKind.Cure => Dispatch.Just<AdventurerRecoveryRunner.ClickAllStatusMsg>(),
        AdviceKind.GoHome => Dispatch.Just<PlayerInfoUIRunner.OnRetornToTownClickMessage>(),
        AdviceKind.FurnishRoom => Dispatch.Just(_ => new InGameSkillBoardRunner.ChooseMsg()),
        AdviceKind.TeachFriend => Dispatch.Just(now => new AdventurerDetailRunner.OpenMsg(
            HeroAt(now, advice.Slot), AdventurerDetailUI.OpenType.Edit, ForceDisableEffectBadge: false)),
        AdviceKind.TrainFriend => Dispatch.Just(now => new AdventurerTrainingRunner.OpenMsg(
            HeroAt(now, advice.Slot), IsAdvised: true)),
        AdviceKind.OpenPresents => Dispatch.Just<InGameInboxRunner.ActiveInboxListMessage>(),
        AdviceKind.MeetNewcomers => Dispatch.Just(_ => new TownWays.LeadToMessage(
            new(MintContentsRunner.ContentsType.Candidate))),
        AdviceKind.OpenChests => Dispatch.Just<InGameInventoryItemRunner.OpenItemBoxUIMessage>(),
        _ => Command.None,
    };

    /// <summary>The next of the skills that hurt the boss most.</summary>
    static ActiveSkillData? RestingSkill(ReadOnlyWorld world) =>
        SkillGain.Best(world).FirstOrDefault(skill => !MasterSkills.IsRunning(world, skill.Id));

    /// <summary>The button of a tab that does it, if there is one.</summary>
    public static (FooterType Tab, string Button)? PlaceOf(Advice advice) => advice.Kind switch
    {
        AdviceKind.CallFriends => (FooterType.PartyInfo, PartyInfoUI.CallButton),
        AdviceKind.RaiseEverybody => (FooterType.PartyInfo, PartyInfoUI.RaiseButton),
        AdviceKind.OpenPlace or AdviceKind.RaiseLevels => (FooterType.PartyInfo, PartyListSlot.BuyButton(advice.Slot)),
        AdviceKind.LineUp => (FooterType.PartyInfo, PartyToolsUI.AutoButton),
        AdviceKind.RaiseMaster => (FooterType.PlayerInfo, PlayerStatusUI.LeapButton),
        AdviceKind.LearnSkill when advice.Count > 0 => (FooterType.PlayerInfo, PlayerStatusUI.LevelButton),
        AdviceKind.LearnSkill when advice.Name.Length == 0 => (FooterType.PlayerInfo, SkillsHeadUI.AllButton),
        AdviceKind.RaiseSkills when advice.Count > 1 => (FooterType.PlayerInfo, SkillsHeadUI.AllButton),
        AdviceKind.LearnSkill or AdviceKind.RaiseSkills =>
            (FooterType.PlayerInfo, PlayerActiveSkillUI.LevelButton(advice.Name)),
        AdviceKind.DiscoverRelic => (FooterType.Artifact, LegacyItemShopUI.DiscoverButton),
        _ => null,
    };

    /// <summary>
    /// How many levels one press on a slot buys. Where the player was sent it is what he was promised, whatever he buys
    /// elsewhere.
    /// </summary>
    /// <param name="usual">What he has chosen for all slots.</param>
    public static int LevelsForSlot(ReadOnlyEntityCollection entities, int slot, int usual) =>
        State.Of(entities).Chosen switch
        {
            var chosen when chosen.Slot != slot => usual,
            { Kind: AdviceKind.RaiseLevels } chosen => (int)chosen.Count,
            _ => usual,
        };

    /// <summary>Whether the line over the fight says that gold does most for levels.</summary>
    public static bool AdvisesLevels(ReadOnlyEntityCollection entities) => State.Of(entities).Counsel.Due.Kind
        is AdviceKind.RaiseLevels or AdviceKind.RaiseEverybody or AdviceKind.RaiseMaster;

    /// <summary>How many levels one press buys for the guild master, who was sent to learn a skill.</summary>
    public static int LevelsForMaster(ReadOnlyEntityCollection entities, uint level, int usual) =>
        State.Of(entities).Chosen is { Kind: AdviceKind.LearnSkill } chosen && chosen.Count > level
            ? (int)(chosen.Count - level)
            : usual;

    static uint HeroAt(ReadOnlyWorld world, int order)
    {
        var slot = world.Entities.First<InGamePartyRunner.SlotState>((_, slot) => slot.Order == order);
        InGameCharacterRunner.FindAdventurer(slot.WithDefault(default).UserDungeonAdventurerId, out _, out var hero);
        return hero?.Id ?? 0;
    }
}
