namespace OSTREL.Common;

/// <summary>One piece of music at a time: an intro, then a loop without a seam.</summary>
public static class Bgm
{
    static readonly TimeSpan FadeTime = TimeSpan.FromSeconds(1);

    sealed class State
    {
        public string Name = "";

        /// <summary>What the place itself plays, and from where it goes on.</summary>
        public (string Name, long Position) Interrupted = ("", 0);

        /// <summary>Pieces that play instead for a while. The last of them sounds.</summary>
        public readonly List<string> Interruptions = [];

        public int Fade;
    }

    static State Now => GameContext.Current.GetOrAdd<State>();
    static SoundPlayer Player => GameContext.Current.Find<SoundPlayer>() ?? SoundPlayer.Silent;

    public static string CurrentName => Now.Name;

    /// <param name="level">0 to 10, as the options keep it.</param>
    public static void VolumeSet(int level) => Player.MusicVolume = level / 10f;

    public static void Play(string name, bool isLoop = true)
    {
        if (name.Length == 0)
            return;
        Now.Interruptions.Clear();
        Change(name, isLoop, position: 0);
    }

    /// <summary>Plays another piece until <see cref="Resume"/>. Several may overlap and end in any order.</summary>
    public static void Interrupt(string name)
    {
        // Whoever fades the music out wants it quiet.
        if (Now.Name.Length == 0 || Now.Interruptions.Contains(name) || Player.MusicFade < 1)
            return;
        if (Now.Interruptions.Count == 0)
            Now.Interrupted = (Now.Name, Player.MusicPosition);
        Now.Interruptions.Add(name);
        Change(name, isLoop: true, position: 0);
    }

    /// <summary>Ends an interruption. Does nothing if the music has changed for another reason.</summary>
    public static void Resume(string interruption)
    {
        if (!Now.Interruptions.Remove(interruption))
            return;
        var (name, position) = Now.Interruptions is [.., var other] ? (other, 0) : Now.Interrupted;
        Change(name, isLoop: true, position);
    }

    static void Change(string name, bool isLoop, long position)
    {
        if (name == Now.Name)
            return;
        Now.Name = name;
        Now.Fade++;
        Player.MusicFade = 1;
        Player.PlayMusic(name, isLoop, position);
    }

    public static void Stop()
    {
        Now.Name = "";
        Now.Interruptions.Clear();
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
