using static OSTREL.Town.MintContentsRunner;

namespace OSTREL.Town;

/// <summary>
/// The runner of a place behind one of the hall's doors. It makes its view in <see cref="MintContentsLayout.Pages"/>
/// while its state exists, and has <see cref="TownHost"/> keep what all places have in common.
/// </summary>
public interface IMintContentsTab : IMintContentsRunner
{
    ContentsType Contents { get; }

    /// <summary>The curtain is closed. It opens by itself when the place is painted.</summary>
    Command Open(World world);

    /// <summary>How much waits there to be looked at; -1 for something that cannot be counted.</summary>
    int News(ReadOnlyWorld world) => 0;

    /// <summary>There is nothing to do yet, and the door says what it takes.</summary>
    bool IsIdle(ReadOnlyWorld world) => false;

    /// <summary>Something of his lies there, so the door opens to him before its time.</summary>
    bool KeepsSomething(ReadOnlyWorld world) => !IsIdle(world);

    /// <summary>The curtain is closed, and nothing of the place may stay.</summary>
    void Close(World world);
}
