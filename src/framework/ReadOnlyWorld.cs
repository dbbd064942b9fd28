namespace Loomwork;

/// <summary>What renders and message sources read. It ends when the next message has been handled.</summary>
public readonly struct ReadOnlyWorld
{
    readonly WorldCore core;
    readonly int version;

    internal ReadOnlyWorld(WorldCore core) => (this.core, version) = (core, core.Version);

    public ReadOnlyEntityCollection Entities => new(core, version);
}
