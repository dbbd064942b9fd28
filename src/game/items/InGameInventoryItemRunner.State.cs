namespace OSTREL.InGame;

public sealed partial class InGameInventoryItemRunner
{
    public record struct ItemsState(UserItemData[] Items) : IState;

    /// <summary>Boxes that the player has not seen yet.</summary>
    /// <param name="Ashe">One with an urn whose key he owns.</param>
    /// <param name="Candidate">One with candidates.</param>
    /// <param name="ReadedID">The boxes that he has seen.</param>
    public record struct ItemBoxNotificationState(
        ItemBoxNotificationState.Type LuckyBoxNotificationType, bool Ashe, bool Candidate, HashSet<uint> ReadedID)
        : IState
    {
        /// <summary>One with a flower from somebody who has left.</summary>
        public bool Monument { get; set; }

        public enum Type { None, Green }

        public readonly bool FooterUINotificationIcon => Ashe || Candidate;
    }

    public enum InventoryType { InGameItem, MainDungeonItemBox, EventDungeonItemBox, ShopMypage }

    /// <summary>The open bag.</summary>
    /// <param name="Type">For what it was opened.</param>
    /// <param name="ToggleIndex">The chosen tab.</param>
    public record struct InventoryState(InventoryType Type, int ToggleIndex) : IState
    {
        /// <summary>Things, and not boxes.</summary>
        public readonly bool IsInventorySet =>
            Type is InventoryType.InGameItem or InventoryType.ShopMypage && ToggleIndex == 0;

        /// <summary>A press offers the thing for sale.</summary>
        public readonly bool IsSellMode => Type == InventoryType.ShopMypage;
    }

    /// <summary>The popup that tells all about something that the player has.</summary>
    public record struct InventoryItemDetailsState(UserItemData ItemData) : IState;

    /// <summary>The popup that explains a reward.</summary>
    public record struct ViewOnlyItemDetailsState(string IconName, string ItemName, string Description, int Rarity)
        : IState;

    /// <summary>The popup that tells all about a box, and opens it.</summary>
    /// <param name="OpenValue">So many the player wants to open at once.</param>
    public record struct ItemBoxDetailsState(ItemBoxContent ItemBoxContent, bool IsActiveOpenButton, int OpenValue = 1)
        : IState;

    /// <summary>The popup that asks whether it shall be so.</summary>
    public record struct ItemBoxOpenState(ItemBoxOpenResult OpenResult) : IState;

    /// <summary>The popup for a box that may be trapped.</summary>
    /// <param name="TrapPredict">How often a look finds the trap, in percent.</param>
    /// <param name="SelectTrap">What the player takes it for.</param>
    public record struct ItemBoxTrapOpenState(
        ItemBoxContent ItemBoxContent, int TrapPredict, Database.Master.TrapData.TrapType SelectTrap) : IState;

    /// <summary>The popup that lists everything that may be in a box.</summary>
    public record struct ItemBoxLotteryDetailsState(uint ItemBoxId) : IState;
}
