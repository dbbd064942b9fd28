namespace Engine;

public static class Ease
{
    public static float Linear(float part) => part;
    public static float In(float part) => part * part;
    public static float Out(float part) => 1 - (1 - part) * (1 - part) * (1 - part);
    public static float OutSine(float part) => MathF.Sin(part * MathF.PI / 2);

    /// <summary>Shoots a little over the aim and comes back.</summary>
    public static float OutBack(float part) => 1 + 2.4f * MathF.Pow(part - 1, 3) + 1.4f * MathF.Pow(part - 1, 2);

    /// <summary>0 to 1 and back to 0.</summary>
    public static float Arch(float part) => MathF.Sin(part * MathF.PI);
}
