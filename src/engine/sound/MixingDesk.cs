namespace Engine;

/// <summary>Knows what sounds, and decides by the rules of <see cref="Mixing"/> what may join.</summary>
sealed class MixingDesk<T>
{
    readonly List<(Mixing Kind, string Name, T Sound, double Since)> playing = [];

    public bool DucksMusic => playing.Exists(static one => one.Kind.DucksMusic);

    /// <summary>
    /// Whether a sound may begin. <paramref name="stop"/> ends the one that has to give way. Whoever gets a yes calls
    /// <see cref="Add"/>.
    /// </summary>
    public bool MakeRoom(string name, Mixing kind, double time, Action<T> stop)
    {
        if (playing.Exists(one => one.Name == name && time - one.Since < Mixing.SameName))
            return false;
        var same = playing.FindAll(one => one.Kind == kind);
        if (same.Count < kind.Most)
            return true;
        if (!kind.OldestStops)
            return false;
        stop(same[0].Sound);
        playing.Remove(same[0]);
        return true;
    }

    public void Add(string name, Mixing kind, double time, T sound) => playing.Add((kind, name, sound, time));

    public void Stop(string name, Action<T> stop)
    {
        var index = playing.FindIndex(one => one.Name == name);
        if (index < 0)
            return;
        stop(playing[index].Sound);
        playing.RemoveAt(index);
    }

    public void Forget(Predicate<T> isOver) => playing.RemoveAll(one => isOver(one.Sound));
}
