namespace OSTREL.InGame;

public sealed partial class AdventurerDetailRunner
{
    /// <summary>An open sheet.</summary>
    /// <param name="UpdateUI">Rises whenever the sheet must be drawn anew.</param>
    /// <param name="Join">As in <see cref="OpenMsg"/>.</param>
    /// <param name="ShowsAll">The player wants to know everything about him.</param>
    public record struct AdventurerDetailState(
        uint UserAdventurerId, AdventurerDetailUI.OpenType OpenType, bool ForceDisableEffectBadge,
        int UpdateUI, Func<PartyEntry, Command>? Join = null, bool ShowsAll = false) : IState;

    public record struct AdventurerRenameState(uint UserAdventurerId) : IState;

    /// <summary>Shows everything about one adventurer.</summary>
    /// <param name="Afterwards">Follows when the sheet has been closed.</param>
    /// <param name="Join">Follows instead when he shall join the party, and takes him there.</param>
    public readonly record struct OpenMsg(
        uint UserAdventurerId, AdventurerDetailUI.OpenType OpenType, bool ForceDisableEffectBadge,
        Command? Afterwards = null, Func<PartyEntry, Command>? Join = null) : IMessage;

    public readonly record struct CloseMsg : IMessage;

    /// <summary>The adventurer on the open sheet has changed.</summary>
    public readonly record struct UpdateDetailMsg : IMessage;

    /// <summary>The player wants to see all that is known about him.</summary>
    public readonly record struct ShowAllFactsMsg(EntityId Sheet) : IMessage;

    /// <summary>The player wants somebody else in this adventurer's place.</summary>
    public readonly record struct SwapMsg(uint UserAdventurerId, EntityId Sheet) : IMessage;

    /// <summary>The player wants this adventurer to fight.</summary>
    public readonly record struct JoinMsg(uint UserAdventurerId, PartyEntry Entry, EntityId Sheet) : IMessage;

    /// <summary>The player wants this adventurer to fight, and says for whom.</summary>
    public readonly record struct ChooseWhoMsg(uint UserAdventurerId, EntityId Sheet) : IMessage;

    public readonly record struct OpenRenameMsg(uint UserAdventurerId) : IMessage;
    public readonly record struct RequestRenameMsg(uint UserAdventurerId, string Name) : IMessage;
    public readonly record struct RequestedRenameMsg(uint UserAdventurerId, bool IsSuccess) : IMessage;
}
