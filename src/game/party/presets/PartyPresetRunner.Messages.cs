using Loomwork;
using OSTREL.Database;

namespace OSTREL.InGame;

public sealed partial class PartyPresetRunner
{
    /// <summary>What the player wants with his saved parties.</summary>
    public enum ViewType { Save, Load }

    public readonly record struct RequestGetPartyPresetAdventurersMessage(ViewType ViewType) : IMessage;

    public readonly record struct OpenPartyPresetListMessage(
        bool IsSuccessful, ViewType ViewType, UserAdventurerData[] UserAdventurers,
        UserDungeonAdventurerData[] UserDungeonAdventurers) : IMessage;

    /// <summary>Asks first whether to save.</summary>
    public readonly record struct OpenPartyPresetSaveDialogMessage : IMessage;

    /// <summary>An adventurer has changed, who may stand in an open list.</summary>
    public readonly record struct RefreshMessage : IMessage;
}
