using System.Globalization;
using static OSTREL.InGame.PartyAdventurerCompactViewUI;

namespace OSTREL.InGame;

/// <summary>Everybody who fights at one glance: what they deal, bring home and can do together.</summary>
public sealed partial class PartyAdventurerCompactViewRunner(PopUpUI ui) : IInGameRunner
{
    public record struct State : IState;

    public InGameOrder Order => InGameOrder.PartyAdventurerCompactView;

    public Updater GetUpdater() => Updater.Batch(
        Updater.Init(_ => PopupRunner.SpawnContent<State, PartyAdventurerCompactViewUI>(
            ui, () => new PartyAdventurerCompactViewUI(), Bind)),
        Updater.CaseOf<OpenMsg>(OnOpen),
        Updater.CaseOf<CloseMsg>(
            (_, _) => Render.Just(world => PopupRunner.ClosePopupWindow<State>(world, ui))));

    static Command OnOpen(World world, OpenMsg _)
    {
        if (!world.Entities.Any<State>(_ => true))
            world.CreateEntity(
                new PopupRunner.State { TitleName = Localizer.GetString("INGAME_PartyInfo_COMPACT") }, new State());
        return Command.None;
    }

    static Command Bind(State state, ReadOnlyEntity entity, ReadOnlyWorld world, PartyAdventurerCompactViewUI view)
    {
        view.Show(LookOf(world));
        return Dispatch.OnEvent(view.SkillDetailButtonEvent, (skill, now) =>
            new SkillDetailsRunner.OpenSkillDetailsUIMessage(IsActiveSkill: false, skill, OwnerOf(skill, now)));
    }

    /// <summary>Whose skill it is: that decides how strong it is.</summary>
    static SkillDetailsUI.NeedAdventurerSkillDetailsData OwnerOf(uint skill, ReadOnlyWorld world) =>
        Fighting(world.Entities).SelectMany(place => MasterData.PartySlotSkillLevels.GetAll()
                .Select(step => step.AdventurerPassiveSkillIndex)
                .Where(index => place.Born.GetMaybePassiveSkill(index).Unwrap(known => known.SkillId, 0u) == skill)
                .Select(index => new SkillDetailsUI.NeedAdventurerSkillDetailsData(
                    index, place.Born, place.User.ProficiencyNum, place.User.Id)))
            .FirstOrDefault();

    static List<(InGamePartyRunner.SlotState Slot, UserAdventurerData User, AdventurerData Born)> Fighting(
        ReadOnlyEntityCollection entities) =>
    [
        .. entities.ToList<InGamePartyRunner.SlotState>()
            .Where(slot => slot is { IsUnlock: true, IsEnbale: true })
            .Select(slot => (Slot: slot, User: UserIn(slot))).Where(place => place.User?.Adventurer is not null)
            .Select(place => (place.Slot, User: place.User!, Born: place.User!.Adventurer!))
            .OrderBy(place => place.Slot.Order),
    ];

    static Look LookOf(ReadOnlyWorld world)
    {
        var (entities, fighting) = (world.Entities, Fighting(world.Entities));
        var parties = entities.ToList<InGamePartyRunner.PartyState>();
        return new(
            Strikes.StrengthOfAll(world).Shown,
            Journey.Of(world).Unwrap(journey => journey.LeastUt, ""),
            KnackOf([.. fighting.Select(place => place.User)]),
            [.. Enumerable.Range(1, 5).Select(rarity => fighting.Count(place => place.Born.GetRarityIndex == rarity))],
            [
                .. from party in parties
                   orderby party.Order
                   let members = fighting
                       .Where(place => PartyInfoUIRunner.CurrentPartyOrder(place.Slot.Order) == party.Order)
                       .Select(place => place.Born).ToArray()
                   where members.Length > 0
                   select (party.Name, members),
            ],
            [
                .. from place in fighting
                   from skill in AdventurerUtility.GetAdventurerAllSkillDatas(place.Born, place.Slot.Level)
                   group skill by skill into same
                   orderby same.Key.IsLocked, same.Key.SkillId
                   select new Skill(
                       same.Key.SkillId, MasterData.AdventurerSkills.GetData(same.Key.SkillId).IconName,
                       same.Key.IsLocked, same.Count()),
            ]);
    }

    /// <summary>A fixed part comes on top for each genesis adventurer who has any alchemical power left.</summary>
    static string KnackOf(UserAdventurerData[] fighters)
    {
        var sum = fighters.Sum(user => AdventurerGrowth.CalcCharacterUtRate(
            user.Adventurer!.Rarity, user.ProficiencyNum, useTokenEventCoefficient: false));
        var genesis = MasterData.GameFloatSetting.GetDataByLabel(
            GameStatus.GetGameFase == GamePhase.None ? "GENESIS_RETURN_UT" : "GENESIS_RETURN_UT_BETA");
        var extra = genesis * fighters.Count(user => user is { AlchemicalPower: > 0, Adventurer.Rarity: "genesis" });
        // A factor of 1 would only make the player wonder.
        var knack = sum == 1
            ? Localizer.GetString("PARTY_KNACK_ONE")
            : Localizer.GetStringFormat("PARTY_KNACK", sum.ToString("0.##", CultureInfo.InvariantCulture));
        return extra > 0 ? $"{knack} + {LargeNumberExtra.FixTokenValue(extra, false)}" : knack;
    }

    static UserAdventurerData? UserIn(InGamePartyRunner.SlotState slot) =>
        PlayerData.UserDungeonAdventurer.TryGetData(slot.UserDungeonAdventurerId, out var record)
        && PlayerData.UserAdventurer.TryGetData(record.UserAdventurerId, out var user) ? user : null;
}
