namespace Testing;

/// <summary>
/// Marks a static method that makes something to look at with sample data: a <see cref="Engine.Node"/>, a
/// <see cref="Engine.Window"/> (shown over the game's shade), a whole <see cref="Engine.Screen"/> or a
/// <see cref="IPlayed"/>. <c>./check --views NAME</c> draws it into out/views/NAME.png. A method that paints may ask
/// for the scale of the picture with a <c>float</c>.
/// </summary>
/// <param name="height">In units of the canvas, which is 1440 x 2560.</param>
[AttributeUsage(AttributeTargets.Method)]
public sealed class PictureAttribute(string name, int height = 2560, int width = 1440) : Attribute
{
    public string Name => name;
    public SKSize Size => new(width, height);
}
