using System.Numerics;
using Raylib_cs;

namespace Engine;

/// <summary>One moment of a figure, ready to be shown: a picture and the shadow it throws on the floor.</summary>
sealed class Frame
{
    public volatile Painting? Painting;

    public volatile Painting? Shadow;
    public Texture2D Texture;

    public Texture2D ShadowTexture;
    public int Left;

    public int Top;

    public int ShadowLeft;

    public int ShadowTop;

    // Where the figure stood in the view.
    public Vector2 Foot;
    public bool Ready;
}
