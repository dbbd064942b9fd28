namespace Tests;

static class LetterPictures
{
    [Picture("letter", height: 420)]
    public static Node Letter() => new Overlay
    {
        Children = [new LetterUI(new() { Email = "olga@example.com", Code = "402913" }, () => { }, () => { })],
    };
}
