using Engine;

namespace OSTREL.Common;

/// <summary>The guild's lamps in the dark, for the moment until the title comes.</summary>
public sealed class BootUI : Overlay
{
    public BootUI()
    {
        Ground = Skin.Plain(Skin.Deep, 0);
        Children = [new LoadingMark(180) { Self = Align.Center }];
    }
}
