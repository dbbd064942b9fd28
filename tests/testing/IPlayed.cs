namespace Testing;

/// <summary>Something that plays without a window, so that a picture can be taken of it.</summary>
public interface IPlayed : IDisposable
{
    Screen Screen { get; }
    void Step(int count = 1);
}
