namespace OSTREL.Common;

/// <summary>One piece of music at a time: an intro, then a loop without a seam.</summary>
public static class Bgm
{
    static readonly TimeSpan FadeTime = TimeSpan.FromSeconds(1);

    sealed class State
    {
        public string Name = "";
        public (string Name, long Position) Interrupted = ("", 0);
        public int Fade;
    }

    static State Now => GameContext.Current.GetOrAdd<State>();
    static SoundPlayer Player => GameContext.Current.Find<SoundPlayer>() ?? SoundPlayer.Silent;

    public static string CurrentName => Now.Name;

    /// <param name="level">0 to 10, as the options keep it.</param>
    public static void VolumeSet(int level) => Player.MusicVolume = level / 10f;

    public static void Play(string name, bool isLoop = true) => Play(name, isLoop, position: 0);

    /// <summary>Another piece for a while. <see cref="Resume"/> goes on with this one where it was.</summary>
    public static void Interrupt(string name)
    {
        // Whoever fades the music out wants it quiet.
        if (Now.Name.Length == 0 || Now.Name == name || Player.MusicFade < 1)
            return;
        var interrupted = (Now.Name, Player.MusicPosition);
        Play(name);
        Now.Interrupted = interrupted;
    }

    /// <summary>Does nothing if the music has changed for another reason.</summary>
    public static void Resume()
    {
        var (name, position) = Now.Interrupted;
        Play(name, isLoop: true, position);
    }

    static void Play(string name, bool isLoop, long position)
    {
        if (name.Length == 0 || name == Now.Name)
            return;
        (Now.Name, Now.Interrupted) = (name, ("", 0));
        Now.Fade++;
        Player.MusicFade = 1;
        Player.PlayMusic(name, isLoop, position);
    }

    public static void Stop()
    {
        (Now.Name, Now.Interrupted) = ("", ("", 0));
        Player.StopMusic();
    }

    public static void FadeOut() => FadeTo(0);
    public static void FadeIn() => FadeTo(1);

    static void FadeTo(float target)
    {
        var fade = ++Now.Fade; // a later fade ends this one
        Frames.Current.Forget(async () =>
        {
            var (frames, from, start) = (Frames.Current, Player.MusicFade, Frames.Current.RealTime);
            for (var part = 0f; part < 1 && fade == Now.Fade;)
            {
                await frames.NextFrame(Phase.Update);
                part = (float)Math.Min(1, (frames.RealTime - start) / FadeTime);
                if (fade == Now.Fade)
                    Player.MusicFade = from + (target - from) * part;
            }
        });
    }
}
