namespace Loomwork;

/// <summary>Ends a handle with the message during which it was taken.</summary>
readonly struct AccessToken(VersionContainer source)
{
    readonly int version = source.Version;

    public void Check()
    {
        if (version != source.Version)
            throw new InvalidOperationException("Source was modified");
    }
}
