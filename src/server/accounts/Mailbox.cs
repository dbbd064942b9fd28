using System.Collections.Concurrent;
using OSTREL.Api;

namespace OSTREL.Server;

/// <summary>Letters that the game's window has not shown yet. They live in memory only: codes go to no file.</summary>
public sealed class Mailbox
{
    readonly ConcurrentQueue<Letter> letters = [];

    /// <summary>What opens the box. Only whoever has started this server hears it.</summary>
    public string Key { get; } = Session.Secret();

    public void Put(Letter letter) => letters.Enqueue(letter);

    public Letter[] TakeAll()
    {
        var taken = new List<Letter>();
        while (letters.TryDequeue(out var letter))
            taken.Add(letter);
        return [.. taken];
    }
}
