using Loomwork;

namespace OSTREL.Common;

/// <summary>What the server client reports becomes a popup.</summary>
public sealed partial class PopupRunner
{
    static Updater ErrorUpdater() => Updater.None;
    static Command ErrorEvents() => Command.None;
    static Command OnContactClicked(World world, OnContactClickedMessage message) => Command.None;

    Command BindForcedUpdate(ForcedUpdateState state, ReadOnlyEntity entity, ReadOnlyWorld world, PopupMessage view)
    {
        view.Show(new(state.BodyText, state.okButtonText, "", false));
        return Command.None;
    }
}
