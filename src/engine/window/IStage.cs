namespace Engine;

/// <summary>
/// A picture below the interface that OpenGL draws by itself, such as a fight. Nodes over it are drawn on top;
/// outside its area the interface must be opaque. Taps on it come from a node without a picture that lies over it.
/// </summary>
public interface IStage
{
    /// <summary>Its place on the canvas.</summary>
    SKRect Area { get; }

    /// <summary>New pictures in a second: 30 in a fight, 20 while all only breathe, 0 when nothing moves.</summary>
    int Rate { get; }

    /// <summary>Makes the next picture, for a place of this size in pixels.</summary>
    void Draw(SKSizeI size, double time);

    /// <summary>Copies the latest picture to where the interface will be put over it.</summary>
    void Show(SKPointI corner, Offscreen target);
}
