namespace Testing;

/// <summary>
/// For tests that play the real program through many windows: they begin when all others are done, for on a busy
/// machine a window still moves when the finger is there.
/// </summary>
[CollectionDefinition(nameof(Alone), DisableParallelization = true)]
public sealed class Alone;
