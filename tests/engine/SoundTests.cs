using GameSound;
using GameSound.Music;
using GameSound.Synth;

namespace Tests;

public class SoundTests
{
    static readonly SoundLibrary Library = SoundLibrary.Load(
        Path.Combine(TestContext.Content, "sound"));

    public static TheoryData<string> ScoreNames => [.. Library.Scores.Keys];

    [Theory]
    [MemberData(nameof(ScoreNames))]
    public void Music_loops_without_a_seam_and_is_as_loud_as_all_music(string name)
    {
        var track = new Performance(Library.Scores[name], Library.Instruments).Render(name);

        // Whatever follows the intro also follows the loop if both end alike.
        const int compared = 2000;
        var worst = Enumerable.Range(1, compared).Max(i => Math.Max(
            Math.Abs(track.Intro.Left[^i] - track.Loop.Left[^i]),
            Math.Abs(track.Intro.Right[^i] - track.Loop.Right[^i])));
        Assert.True(worst < 0.001, $"the ends of intro and loop differ by {worst}");

        Assert.InRange(Loudness.Integrated(track.Loop), -19, -17);
        Assert.True(track.Loop.Peak() < Decibels.ToGain(-1));
        Assert.True(Math.Abs(track.Loop.Left.Average()) < 0.0005, "direct current");
    }

    [Theory]
    [MemberData(nameof(ScoreNames))]
    public void Music_has_no_wrong_notes(string name) =>
        Assert.Empty(GameSound.Music.Theory.Check(Library.Scores[name]));

    [Fact]
    public void Effects_are_clean_and_short()
    {
        foreach (var (name, sound) in Library.Effects.SelectMany(effect => effect.Render()))
        {
            Assert.True(sound.Peak() is > 0.02f and < 0.9f, $"{name} peaks at {sound.Peak()}");
            Assert.True(Math.Abs(sound.Left[0]) < 0.01 && Math.Abs(sound.Left[^1]) < 0.001, $"{name} clicks");
            Assert.InRange(sound.Seconds, 0.1, 4);
        }
    }
}
