using Loomwork;

namespace OSTREL.InGame;

public sealed partial class InGameSkillBoardRunner
{
    public readonly record struct UpdateSkillBoardEffectMessage(uint[] SkillBoardIds) : IMessage;
}
