using Raylib_cs;

namespace Engine;

/// <summary>
/// Plays an intro clip and then a loop clip for ever, exact to the sample. A thread of its own hands them on: while the
/// game loads a place it may show no frame for a second or two, and the music must not stop with it.
/// </summary>
sealed unsafe class MusicPlayer : IDisposable
{
    const int Rate = 44100;

    /// <summary>There are two of these, each a third of a second long.</summary>
    const int BufferFrames = 16384;

    static readonly TimeSpan Pause = TimeSpan.FromSeconds(0.1);

    /// <summary>Nobody hears a volume below this.</summary>
    const float Silence = 0.01f;

    readonly Wave intro;
    readonly Wave loop;
    readonly bool isLoop;
    readonly ManualResetEventSlim end = new();
    Thread? feeder;
    AudioStream stream;

    /// <summary>Decodes both clips, which takes about 0.3 s: do it on a worker thread. Either may be missing.</summary>
    /// <param name="position">Where it begins, as <see cref="Position"/> was once.</param>
    public MusicPlayer(string introPath, string loopPath, bool isLoop, long position = 0)
    {
        Position = position;
        intro = File.Exists(introPath) ? Raylib.LoadWave(introPath) : default;
        loop = File.Exists(loopPath) ? Raylib.LoadWave(loopPath) : default;
        this.isLoop = isLoop;
    }

    /// <summary>In samples, from the beginning of the intro.</summary>
    public long Position { get; private set; }

    public bool IsSilent => intro.SampleCount + loop.SampleCount == 0;

    public float Volume { get; private set; }

    public bool HasFaded => Volume < Silence;

    public void Start(float firstVolume)
    {
        Volume = firstVolume;
        Raylib.SetAudioStreamBufferSizeDefault(BufferFrames);
        stream = Raylib.LoadAudioStream(Rate, 16, 2);
        Raylib.SetAudioStreamVolume(stream, Volume);
        Raylib.PlayAudioStream(stream);
        feeder = new(Feed) { IsBackground = true, Name = "music" };
        feeder.Start();
    }

    /// <summary>Call it in every frame.</summary>
    /// <param name="target">The volume to glide to: down in a fifth of a second, up in one.</param>
    public void Update(float target, float seconds)
    {
        Volume += (target - Volume) * Math.Min(1, seconds * (target < Volume ? 15 : 3));
        Raylib.SetAudioStreamVolume(stream, Volume);
    }

    void Feed()
    {
        var buffer = new short[BufferFrames * 2];
        do
            while (Raylib.IsAudioStreamProcessed(stream))
            {
                Fill(buffer);
                fixed (short* data = buffer)
                    Raylib.UpdateAudioStream(stream, data, BufferFrames);
            }
        while (!end.Wait(Pause));
    }

    void Fill(Span<short> samples)
    {
        while (samples.Length > 0)
        {
            var isIntro = Position < intro.SampleCount;
            var clip = isIntro ? intro : loop;
            if (clip.SampleCount == 0 || (!isIntro && !isLoop && Position >= intro.SampleCount + loop.SampleCount))
            {
                samples.Clear();
                return;
            }
            var at = isIntro ? Position : (Position - intro.SampleCount) % loop.SampleCount;
            var frames = (int)Math.Min(samples.Length / 2, clip.SampleCount - at);
            new Span<short>((short*)clip.Data + at * 2, frames * 2).CopyTo(samples);
            samples = samples[(frames * 2)..];
            Position += frames;
        }
    }

    public void Dispose()
    {
        end.Set();
        feeder?.Join();
        end.Dispose();
        if (stream.Buffer != default)
            Raylib.UnloadAudioStream(stream);
        if (intro.SampleCount > 0)
            Raylib.UnloadWave(intro);
        if (loop.SampleCount > 0)
            Raylib.UnloadWave(loop);
    }
}
