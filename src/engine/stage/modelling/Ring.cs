using static Engine.Wide;

namespace Engine;

sealed class Ring : Solid
{
    readonly float big;
    readonly float small;

    public Ring(float big, float small)
    {
        this.big = big;
        this.small = Thin = small;
        Reach = new(big + small, small, big + small);
    }

    protected override F Local(F3 p) => Length(Length(p.X, p.Z) - big, p.Y) - small;

    protected override void Skin(Net net)
    {
        var around = net.Sides(small);
        net.Wrap(around, net.Sides(big + small), true, (row, a) =>
        {
            var (s, c) = MathF.SinCos(row * MathF.Tau / around);
            return new((big + small * c) * MathF.Cos(a), small * s, (big + small * c) * MathF.Sin(a));
        });
    }
}
