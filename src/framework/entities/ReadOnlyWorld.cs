namespace Loomwork;

/// <summary>What renders and message sources read. It ends when the next message has been handled.</summary>
public readonly struct ReadOnlyWorld
{
    readonly WorldCore core;
    readonly AccessToken accessToken;

    internal ReadOnlyWorld(WorldCore core, AccessToken accessToken) =>
        (this.core, this.accessToken) = (core, accessToken);

    public ReadOnlyEntityCollection Entities => new(core, accessToken);
}
