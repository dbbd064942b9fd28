namespace Engine;

enum Glow
{
    Dot,
    Star,
    Slash,
    Flame,
    Shaft,
}
