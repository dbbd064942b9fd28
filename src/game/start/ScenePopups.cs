using OSTREL.InGame;
using OSTREL.Town;

namespace OSTREL.Common;

/// <summary>Lets the popups take part in the loops of dungeon and town.</summary>
public sealed class ScenePopups(PopupRunner popups) : IInGameRunner, IMintContentsRunner
{
    public InGameOrder Order => InGameOrder.Popup;
    public MintContentsOrder MintOrder => MintContentsOrder.Popup;
    public Updater GetUpdater() => popups.GetUpdater();
}
