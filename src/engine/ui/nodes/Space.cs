namespace Engine;

/// <summary>Empty room of a fixed size, or all that is left.</summary>
public sealed class Space : Node
{
    public Space() => Grow = 1;

    public Space(float size) => Width = Height = size;
}
