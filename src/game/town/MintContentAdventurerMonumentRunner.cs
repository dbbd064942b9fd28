using OSTREL.InGame;
using static OSTREL.Town.MintContentsRunner;

namespace OSTREL.Town;

/// <summary>The garden with a flower from everybody who has left. Under each lies a gift.</summary>
public sealed class MintContentAdventurerMonumentRunner(MintContentsLayout layout, TownHost host)
    : TownBoxRunner<MintContentsAdventurerMonumentUI>(layout, host)
{
    public override ContentsType Contents => ContentsType.Monument;
    public override MintContentsOrder MintOrder => MintContentsOrder.Monument;

    /// <summary>Without a flower nobody has left yet of whom there is something to tell.</summary>
    protected override string Greeting =>
        FriendsFlowers.Pattern.Length > 0 ? "TOWN_MONUMENT_HELLO" : "TOWN_MONUMENT_ALONE";

    protected override ContentsType Source => ContentsType.Farewell;

    protected override ItemBoxData.DisplayItemBoxType Type => ItemBoxData.DisplayItemBoxType.adventurer_monument;

    protected override Command Bind(EntityId id, MintContentsAdventurerMonumentUI view)
    {
        var garden = view.Page.Place;
        garden.Names = FriendsFlowers.Names;
        garden.OnName = friend => garden.Say(string.Format(TownHost.GreetingOf("TOWN_MONUMENT_FRIEND"), friend));
        return base.Bind(id, view);
    }

    protected override Command OnOpen(World world, TownBox box)
    {
        var lift = Dispatch.Just(_ => new InGameInventoryItemRunner.OnItemBoxOpenCheckMessage(new(
            box.Content.BoxMode, box.Kind, box.Content.UserItemBoxId, OpenValue: 1, UseKey: false, UseUT: false,
            CostUT: 0)));
        var foresee = Dispatch.Just(_ => new InGameInventoryItemRunner.ForeseeOpeningMessage(box.Kind));
        // The button has said what happens, so this question can be switched off.
        if (!HarmlessQuestions.AreAsked)
            return Command.Batch(foresee, lift);
        PopupRunner.OpenMessagePopup(
            world, "", Localizer.GetString("MINT_CONTENTS_ADVENTURER_MONUMENT_CONFIRM"),
            Localizer.GetString("COMMON_Common_OK"), Localizer.GetString("COMMON_Common_CANCEL"), isClose: true,
            OkCommand: lift, isHarmless: true);
        return foresee;
    }
}
