using static OSTREL.Town.MintContentsRunner;

namespace OSTREL.Town;

/// <summary>Aunt Cinder's hearth: an urn, a key for it, and somebody who has lost his way comes home.</summary>
public sealed class MintContentsAsheRunner(MintContentsLayout layout, TownHost host)
    : TownBoxRunner<MintContentsAsheUI>(layout, host)
{
    public override ContentsType Contents => ContentsType.Ashe;
    public override MintContentsOrder MintOrder => MintContentsOrder.Ashe;
    protected override string Greeting => "TOWN_EMBERS_HELLO";

    protected override ItemBoxData.DisplayItemBoxType Type => ItemBoxData.DisplayItemBoxType.adventurers_ashe;

    /// <summary>All urns that can be opened count as news: whoever can be called home should not wait.</summary>
    protected override int NewsOf(IReadOnlyList<UserItemBox> urns, int keys, IReadOnlySet<uint> seen) =>
        Math.Min(urns.Count, keys);
}
