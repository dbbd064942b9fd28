using OSTREL.Cache;
using OSTREL.Generator;
using OSTREL.InGame;
using static OSTREL.Town.MintContentsRunner;

namespace OSTREL.Town;

/// <summary>
/// Mr. Postbox's office: lists of people who would like to join, and letters from those who know somebody.
/// </summary>
public sealed class MintContentsCandidateRunner(MintContentsLayout layout, TownHost host)
    : TownBoxRunner<MintContentsCandidateUI>(layout, host)
{
    /// <summary>The list that everybody knows. It is shown to those who have none at all.</summary>
    const uint Common = 301;

    public override ContentsType Contents => ContentsType.Candidate;
    public override MintContentsOrder MintOrder => MintContentsOrder.Candidate;
    protected override string Greeting => "TOWN_RECRUITS_HELLO";

    protected override ItemBoxData.DisplayItemBoxType Type => ItemBoxData.DisplayItemBoxType.candidate_list;

    /// <summary>When the last of a kind is used up, the next that he has takes its place.</summary>
    protected override IEnumerable<TownBox> BoxesOf(ReadOnlyWorld world)
    {
        TownBox[] all = [.. base.BoxesOf(world).OrderBy(box => box.Kind.Id != Common)];
        TownBox[] owned = [.. all.Where(box => box.Owned.Count > 0)];
        return owned.Length > 0 ? owned : all[..1];
    }

    /// <summary>
    /// A newcomer finds the shop shut, but his first lists have come long before him. No button leads to a shut door:
    /// the words say where the next lists are.
    /// </summary>
    protected override TownBoxUI.Look WithWay(ReadOnlyWorld world, TownBoxUI.Look look) =>
        !HasInvited ? look with
        {
            Advice = Localizer.GetString("TOWN_FIRSTLIST"), Source = Localizer.GetString("TOWN_TO_PRESENTS"), Shut = "",
        }
        : look.Shut.Length > 0 ? look with
        {
            Advice = Localizer.GetString("TOWN_MORELISTS"), Source = "",
        }
        : look;

    protected override Command OnLead(World world, TownBox box)
    {
        if (HasInvited)
            return base.OnLead(world, box);
        CacheManager.Set(CacheKey.Presents, true);
        return Dispatch.Just(_ => new ReturnToDungeonMessage());
    }

    /// <summary>Somebody has come by a list, and not for a lamp at the gate.</summary>
    static bool HasInvited => PlayerData.UserAdventurer.GetAll().Any(person =>
        !MasterData.CommonAdventurer.GetAll().Any(friend => friend.AdventurerData.Id == person.Adventurer?.Id));

    protected override Command Bind(EntityId id, MintContentsCandidateUI view) =>
        Command.Batch(
            base.Bind(id, view), IntroductionRunner.Bind(view.Introduction),
            // To a newcomer who has no letter of introduction, they would be one more riddle.
            Render.OnChanged(
                world => TownDoors.HasTrade(world)
                    || InGameInventoryItemRunner.CountOf(world, Introduction.Letter) > 0,
                (isKnown, _, _) => view.HasIntroduction = isKnown));
}
