namespace Engine;

enum Act
{
    Idle,
    Swing,
    Throw,
    Cast,
    Hurt,
    Trot,
    Open,
}
