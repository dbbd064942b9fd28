namespace Loomwork;

/// <summary>The version of a loop's world. It grows with each message that was handled.</summary>
sealed class VersionContainer
{
    public int Version { get; private set; } = 1;

    public void IncrementVersion() => Version++;

    public AccessToken GetAccessToken() => new(this);
}
