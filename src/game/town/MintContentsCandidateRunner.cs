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

    protected override Command Bind(EntityId id, MintContentsCandidateUI view) =>
        Command.Batch(
            base.Bind(id, view), IntroductionRunner.Bind(view.Introduction),
            // To a newcomer without a letter it would be one more riddle.
            Render.OnChanged(
                world => TownDoors.HasTrade(world)
                    || InGameInventoryItemRunner.CountOf(world, Introduction.Letter) > 0,
                (isKnown, _, _) => view.Introduction.IsVisible = isKnown));
}
