namespace Loomwork;

/// <summary>What renders and message sources read. It ends when the next message has been handled.</summary>
public readonly struct ReadOnlyWorld
{
    readonly WorldCore core;
    readonly AccessToken accessToken;

    internal ReadOnlyWorld(WorldCore core, AccessToken accessToken) =>
        (this.core, this.accessToken) = (core, accessToken);

    /// <summary>The loop is over. What it has started goes on, and may have to know.</summary>
    public bool HasEnded => core.HasEnded;

    public ReadOnlyEntityCollection Entities => new(core, accessToken);
}
