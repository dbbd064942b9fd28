using Loomwork;

namespace OSTREL.InGame;

public sealed partial class CameraOperationRunner
{
    public readonly record struct SwitchPositionMsg : IMessage;
}
