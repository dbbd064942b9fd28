namespace Engine;

public enum Act { Idle, Swing, Throw, Cast, Hurt, Trot, Open, Greet, Sit }
