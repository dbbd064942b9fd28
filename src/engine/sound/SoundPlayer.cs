using Raylib_cs;

namespace Engine;

/// <summary>
/// Music and effects. A machine without a sound card, or without rendered sounds, stays silent and plays on.
/// </summary>
public sealed class SoundPlayer : IDisposable
{
    const float MusicLevel = 0.56f; // -5 dB: the clips are as loud as the effects
    const float DuckedLevel = 0.5f; // -6 dB
    const float MurmurLevel = 0.63f; // -4 dB

    readonly string? folder;
    readonly Dictionary<string, Sound[]> effects = [];
    readonly MixingDesk<Sound> desk = new();
    readonly Dictionary<string, int> lastTake = [];
    readonly Action<string> warn;
    readonly List<MusicPlayer> leaving = [];
    MusicPlayer? music;
    Task<MusicPlayer?>? coming;
    double time;

    SoundPlayer(string? folder, Action<string> warn) => (this.folder, this.warn) = (folder, warn);

    public static SoundPlayer Silent => new(null, _ => { });

    /// <param name="content">The folder with the sounds' texts.</param>
    /// <param name="cache">Where they have been rendered to.</param>
    public static SoundPlayer Open(string content, string cache, Action<string> warn)
    {
        var folder = GameSound.SoundCache.FolderFor(Path.Combine(content, "sound"), cache);
        if (!Directory.Exists(folder))
        {
            warn($"There are no sounds in {folder}; the start script renders them.");
            return Silent;
        }
        Raylib.InitAudioDevice();
        if (!Raylib.IsAudioDeviceReady())
        {
            warn("No sound card answers.");
            return Silent;
        }
        var player = new SoundPlayer(folder, warn);
        player.LoadEffects();
        return player;
    }

    public float MusicVolume { get; set; } = 1;
    public float EffectVolume { get; set; } = 1;

    /// <summary>Fades are separate from the player's own volume.</summary>
    public float MusicFade { get; set; } = 1;

    public bool IsMuted { get; set; }

    /// <summary>Nobody has touched the game for long, so the fight becomes a murmur.</summary>
    public bool IsMurmuring { get; set; }

    /// <summary>How far the music has come. What is still being decoded has yet to begin.</summary>
    public long MusicPosition => coming is null && music is not null ? music.Position : 0;

    /// <summary>
    /// Decodes in the background while the last piece goes on, and then takes its place. The last call wins.
    /// </summary>
    /// <param name="position">A former <see cref="MusicPosition"/> of this piece, to go on from there.</param>
    public void PlayMusic(string name, bool isLoop = true, long position = 0)
    {
        if (folder is null)
            return;
        ForgetComing();
        var (intro, loop) = (
            Path.Combine(folder, "music", name + "_Intro.ogg"), Path.Combine(folder, "music", name + "_Loop.ogg"));
        coming = Task.Run<MusicPlayer?>(() =>
        {
            var player = new MusicPlayer(intro, loop, isLoop, position);
            if (!player.IsSilent)
                return player;
            warn($"There is no music {name}.");
            player.Dispose();
            return null;
        });
    }

    public void StopMusic()
    {
        ForgetComing();
        Leave();
    }

    /// <summary>A track that is still being decoded is thrown away when it is ready.</summary>
    void ForgetComing()
    {
        coming?.ContinueWith(late => late.Result?.Dispose(), TaskContinuationOptions.OnlyOnRanToCompletion);
        coming = null;
    }

    void Leave()
    {
        if (music is not null)
            leaving.Add(music);
        music = null;
    }

    /// <returns>Whether there is such a sound.</returns>
    public bool Play(string name, Mixing kind)
    {
        if (folder is null || IsMuted || EffectVolume <= 0)
            return true;
        if (!effects.TryGetValue(name, out var takes))
        {
            warn($"There is no sound {name}.");
            return false;
        }
        var isMurmur = IsMurmuring && kind == Mixing.Blows;
        if ((isMurmur && Random.Shared.Next(2) == 0) || !desk.MakeRoom(name, kind, time, Raylib.StopSound))
            return true;
        // Any take but the one that was played last.
        var take = takes.Length == 1
            ? 0
            : (lastTake.GetValueOrDefault(name) + Random.Shared.Next(1, takes.Length)) % takes.Length;
        lastTake[name] = take;
        Raylib.SetSoundVolume(takes[take], EffectVolume * (isMurmur ? MurmurLevel : 1));
        Raylib.PlaySound(takes[take]);
        desk.Add(name, kind, time, takes[take]);
        return true;
    }

    public void Stop(string name) => desk.Stop(name, Raylib.StopSound);

    /// <summary>Call it in every frame, also while the window is hidden.</summary>
    public void Update(float seconds)
    {
        if (folder is null)
            return;
        time += seconds;
        desk.Forget(static sound => !Raylib.IsSoundPlaying(sound));
        var target = IsMuted ? 0 : MusicVolume * MusicFade * MusicLevel * (desk.DucksMusic ? DuckedLevel : 1);
        if (coming is { IsCompleted: true } ready)
        {
            coming = null;
            Leave();
            music = ready.IsCompletedSuccessfully ? ready.Result : null;
            // A piece that goes on from somewhere in its middle fades in.
            music?.Start(music.Position > 0 ? 0 : target);
        }
        // A piece that is about to end does not get louder once more.
        music?.Update(coming is null ? target : Math.Min(target, music.Volume), seconds);
        foreach (var old in leaving)
            old.Update(0, seconds / 4);
        foreach (var old in leaving.FindAll(old => old.HasFaded))
        {
            leaving.Remove(old);
            old.Dispose();
        }
    }

    public void Dispose()
    {
        if (folder is null)
            return;
        StopMusic();
        foreach (var old in leaving)
            old.Dispose();
        foreach (var sound in effects.Values.SelectMany(takes => takes).Distinct())
            Raylib.UnloadSound(sound);
        Raylib.CloseAudioDevice();
    }

    /// <summary>
    /// A sound with several takes answers to its name as well as to each take's own, such as TapAttack02.
    /// </summary>
    void LoadEffects()
    {
        var files = Directory.GetFiles(Path.Combine(folder!, "effects"), "*.wav").Order(StringComparer.Ordinal);
        foreach (var group in files.GroupBy(file => Path.GetFileNameWithoutExtension(file).TrimEnd([.. "0123456789"])))
        {
            var sounds = group.ToDictionary(file => Path.GetFileNameWithoutExtension(file), Raylib.LoadSound);
            effects.TryAdd(group.Key, [.. sounds.Values]);
            foreach (var (name, sound) in sounds)
                effects[name] = name == group.Key ? effects[name] : [sound];
        }
    }
}
