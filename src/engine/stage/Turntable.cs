using System.Numerics;
using Raylib_cs;

namespace Engine;

/// <summary>A figure that can be turned in a popup: painted anew for every frame, on several cores.</summary>
sealed class Turntable(Figure figure, int width, int height) : IDisposable
{
    readonly View view = new(
        new(0, 2.2f, 9),
        new(0, 1.02f, 0),
        2 * MathF.Atan(MathF.Max(2.45f, 2.1f * height / width) / 18) * 180 / MathF.PI,
        width,
        height
    );
    readonly Mood mood = new() { KeyDir = Vector3.Normalize(new(-.5f, .62f, .75f)) };
    public Texture2D Texture { get; private set; }

    // Where it belongs in the popup.
    public int Left { get; private set; }
    public int Top { get; private set; }

    public void Turn(float degrees, float time)
    {
        (figure.Turn, figure.Clock) = (degrees, time);
        var picture = ScenePainter.Mine.Draw(
            view,
            mood,
            [figure.Pose()],
            crop: true,
            threads: Environment.ProcessorCount,
            grade: false
        );
        (Left, Top, Texture) = (picture.Left, picture.Top, StageCanvas.Upload(picture, false, Texture.Id));
    }

    public void Dispose() => Raylib.UnloadTexture(Texture);
}
