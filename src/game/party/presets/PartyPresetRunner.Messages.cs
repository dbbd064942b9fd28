namespace OSTREL.InGame;

public sealed partial class PartyPresetRunner
{
    /// <summary>The list of saved parties.</summary>
    /// <param name="IsRefresh">Counts how often the list must be shown anew.</param>
    public record struct PopupPartyPresetUIState(PopupPartyPresetUI.ViewType ViewType, int IsRefresh) : IState;

    /// <param name="EnableButton">False while the server is being asked.</param>
    public record struct PopupPartyPresetRenameUIState(
        string PresetName, uint PresetId, int PresetNum, bool EnableButton) : IState;

    public readonly record struct RequestGetPartyPresetAdventurersMessage(
        PopupPartyPresetUI.ViewType ViewType) : IMessage;

    public readonly record struct OpenPartyPresetListMessage(
        bool IsSuccessful, PopupPartyPresetUI.ViewType ViewType) : IMessage;

    /// <summary>Asks first whether to save.</summary>
    public readonly record struct OpenPartyPresetSaveDialogMessage : IMessage;

    /// <param name="IsNoPreset">Nothing is saved there yet, so nothing can be lost.</param>
    public readonly record struct CheckUpdatePresetMessage(
        bool IsNoPreset, int PresetNum, string PresetName) : IMessage;

    public readonly record struct RequestPartyPresetSaveMessage(int PresetNum, string PresetName) : IMessage;
    public readonly record struct RequestedPartyPresetSaveMessage(bool IsSuccessful, string PresetName) : IMessage;

    public readonly record struct OpenPartyPresetRenameDialogMessage(
        string PresetName, uint PresetId, int PresetNum) : IMessage;

    public readonly record struct RequestPartyPresetRenameMessage(
        string UpdatePresetName, uint PresetId, int PresetNum) : IMessage;

    public readonly record struct RequestedPartyPresetRenameMessage(
        bool IsSuccessful, string UpdatedPresetName, uint PresetId) : IMessage;

    public readonly record struct OpenPartyPreestLoadDialogMessage(string PresetName, int PresetNum) : IMessage;
    public readonly record struct RequestPartyPresetLoadMessage(int PresetNum) : IMessage;

    public readonly record struct RequestedPartyPresetLoadMessage(
        bool IsSuccessful, UserDungeonPartySlotData[] UserDungeonPartySlots) : IMessage;

    /// <summary>An adventurer has changed, who may stand in an open list.</summary>
    public readonly record struct RefreshMessage : IMessage;
}
