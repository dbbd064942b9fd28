using Loomwork;

namespace OSTREL.InGame;

public sealed partial class OptionNoticeSettingsUIRunner
{
    /// <summary>Something has changed that the player wants to be told of when the game is closed.</summary>
    public readonly record struct SetLocalNotificationMessage : IMessage;
}
