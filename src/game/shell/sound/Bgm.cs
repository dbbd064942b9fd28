using Engine;
using Loomwork;
using OSTREL.Shared;

namespace OSTREL.Common;

/// <summary>One piece of music at a time: an intro, then a loop without a seam.</summary>
public static class Bgm
{
    static readonly TimeSpan FadeTime = TimeSpan.FromSeconds(1);

    sealed class State
    {
        public string Name = "";
        public int Fade;
    }

    static State Now => GameContext.Current.GetOrAdd<State>();
    static SoundPlayer Player => GameContext.Current.Find<SoundPlayer>() ?? SoundPlayer.Silent;

    public static string CurrentName => Now.Name;

    /// <param name="level">0 to 10, as the options keep it.</param>
    public static void VolumeSet(int level) => Player.MusicVolume = level / 10f;

    public static void Play(string name, bool isLoop = true)
    {
        if (name.Length == 0 || name == Now.Name)
            return;
        Now.Name = name;
        Now.Fade++;
        Player.MusicFade = 1;
        Player.PlayMusic(name, isLoop);
    }

    public static void Stop()
    {
        Now.Name = "";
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
