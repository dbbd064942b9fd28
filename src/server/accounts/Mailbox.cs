namespace OSTREL.Server;

/// <summary>Where letters with codes go: to whoever has started this server, and into no file and no log.</summary>
public sealed class Mailbox
{
    public event Action<Letter>? Delivered;

    public void Put(Letter letter) => Delivered?.Invoke(letter);
}
